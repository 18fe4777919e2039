import type { CNHandler } from '../../network/CNHandler';
import type { CNCallback } from '../../network/callAnswer';
import type { CNOKQuery } from '../../social/CNOKQuery';

/** What the signed-in user needs of the session facade that owns it. */
export interface CTUserSession {
  readonly lobby: CTUserLobby;
  readonly id: string | null;
  readonly key: string | null;
  handler(path: string): CNHandler | null;
  decode(text: string): string | null;
}

/** What the signed-in user needs of the lobby controller. */
export interface CTUserLobby {
  /** The game handlers by game code. */
  readonly handlers: ReadonlyMap<string, unknown>;
  readonly network: CTUserNetwork | null;
  /** Only inside OK. */
  readonly okquery?: CNOKQuery | null;
  /** The game code that belongs to the server's number; empty: unknown. */
  getCodeGame(id: string): string;
  /** The player is at a table. */
  isLocationGame(): boolean;
  /** Offers ways to more coins; `seconds` until the next free ones. */
  showWindowRefundPay(mask: number, seconds: number): void;
}

interface CTUserNetwork {
  urlSendAsync(url: string, form: URLSearchParams, callback: CNCallback<string>, delay: number): unknown;
}
