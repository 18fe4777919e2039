import type { CTNode } from '../../overall/object/CTNode';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CTUserItem } from '../../overall/struct/CTUserItem';
import { childNode, readInt, readText } from '../../overall/struct/requestNode';
import type { CTLobby } from '../CTLobby';

/** Stores an answer about a player in the cache and gives the record; null when the answer lacks its element. */
export type TReadProfile = (lobby: CTLobby, uid: string, answer: CTNode) => CTUserInfo | null;

export const readInfo: TReadProfile = ({ cacheUsers }, uid, answer) => {
  const user = childNode(answer, 'user');
  if (!user) return null;
  return cacheUsers.addInfo(
    uid,
    user.getAttr('vuid'),
    readText(user, 'nick'),
    user.getAttr('status'),
    readInt(user, 'avatar'),
    readInt(user, 'rating'),
    readInt(user, 'gender'),
    user.getAttr('register'),
    readInt(user, 'pictures'),
    readInt(user, 'things_count'),
    user.getAttr('language'),
    readInt(user, 'furl') > 0,
    user.getAttr('lurl'),
  );
};

export const readPersonal: TReadProfile = ({ cacheUsers }, uid, answer) => {
  const user = childNode(answer, 'user');
  if (!user) return null;
  return cacheUsers.addPersonal(
    uid,
    readText(user, 'name'),
    user.getAttr('birthday'),
    user.getAttr('country'),
    user.getAttr('language'),
    readInt(user, 'gender'),
    readText(user, 'city'),
    readText(user, 'hobby'),
    readText(user, 'credo'),
    readText(user, 'meet'),
  );
};

export const readStatGame: TReadProfile = ({ cacheUsers }, uid, answer) => {
  const games = childNode(answer, 'games');
  return games && cacheUsers.addStatGame(uid, games.toString());
};

export const readStatGameTur: TReadProfile = ({ cacheUsers }, uid, answer) => {
  const games = childNode(answer, 'games');
  return games && cacheUsers.addStatGameTur(uid, games.toString());
};

export const readRatingGame: TReadProfile = (lobby, uid, answer) => {
  const rating = childNode(answer, 'rating');
  if (!rating) return null;
  const ratings = new Map<string, number>();
  for (const game of rating.getNodes('game') ?? []) {
    ratings.set(`f_${lobby.getCodeGame(game.getAttr('id'))}`, readInt(game, 'rating'));
  }
  return lobby.cacheUsers.addRatingGame(uid, ratings);
};

export const readItems: TReadProfile = ({ cacheUsers }, uid, answer) =>
  cacheUsers.addItemsUser(uid, (answer.getNodes('items.item') ?? []).map(CTUserItem.read));
