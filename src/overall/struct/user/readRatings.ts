/*
 * Keeps two views of the ratings in step: the player's own pair, and a map by game with the keys
 * `r_` (real) and `f_` (fun) before the game's code. `readRatings` builds both from a profile,
 * `updateRating` changes them after a push and tells the listeners.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import type { CTNode } from '../../object/CTNode';
import { childNode, readInt } from '../requestNode';
import type { CTUser } from './CTUser';
import { CTUserConst } from './CTUserConst';

/** Reads the ratings of the profile. A client of a single game shows that game's rating as the player's own. */
export function readRatings(user: CTUser, data: CTNode | null): void {
  if (!data) return;
  if (!CTBaseConst.isSingleGame()) setRating(user, readInt(data, 'fun'), readInt(data, 'real'));
  // A new map, so games that the answer leaves out disappear.
  user.m_rating_game = new Map();
  for (const row of data.getNodes('rating') ?? []) {
    const game = user.lobby.getCodeGame(row.getAttr('game'));
    const fun = readInt(row, 'fun');
    const real = readInt(row, 'real');
    user.m_rating_game.set(`r_${game}`, real).set(`f_${game}`, fun);
    // Only a game that the lobby handles counts; if several rows match, the last one wins.
    if (CTBaseConst.isSingleGame() && user.lobby.handlers.has(game)) setRating(user, fun, real);
  }
}

/** A game has changed somebody's rating. */
export function updateRating(user: CTUser, push: CTNode): void {
  const data = childNode(push, 'rating');
  if (!data) {
    user.dispatchEvent(CTUserConst.EVENT_RATING_UPDATE, 1);
    return;
  }
  // Ratings of other players pass without an event.
  if (readInt(data, 'user') !== user.m_uid) return;
  const fun = readInt(data, 'grfun');
  const real = readInt(data, 'grreal');
  if (CTBaseConst.isSingleGame()) setRating(user, fun, real);
  else setRating(user, readInt(data, 'urfun'), readInt(data, 'urreal'));
  const game = user.lobby.getCodeGame(data.getAttr('gid'));
  // Without a map, as before the first profile, only the own pair changes.
  user.m_rating_game?.set(`r_${game}`, real).set(`f_${game}`, fun);
  user.dispatchEvent(CTUserConst.EVENT_RATING_UPDATE);
}

function setRating(user: CTUser, fun: number, real: number): void {
  user.m_rating = fun;
  user.m_rating_real = real;
}
