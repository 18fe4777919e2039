import type { CNConnect } from './CNConnect';

/**
 * The order in which to try the proxies, as indexes: the best priority first, equal ones in random order. As long as
 * one of them has a WebSocket, those without are of no use to the game.
 */
export function proxyOrder(proxies: readonly CNConnect[]): number[] {
  const sockets = proxies.some((proxy) => proxy.hasSocket());
  return proxies
    .map((proxy, index) => ({ proxy, index, turn: Math.random() }))
    .filter(({ proxy }) => proxy.hasSocket() || !sockets)
    .sort((a, b) => a.proxy.priority - b.proxy.priority || a.turn - b.turn)
    .map(({ index }) => index);
}
