import type { CVLobby } from '../mlobby/CVLobby';
import type { CNHandler } from '../overall/network/CNHandler';

/** A new handler, which its caller destroys. A tab lives no longer than its session. */
export function openService(lobby: CVLobby, path: string): CNHandler {
  const handler = lobby.lobby().session?.handler(path);
  if (!handler) throw new Error(`No session for ${path}`);
  return handler;
}
