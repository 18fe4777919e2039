/*
 * Signs a player in through Yandex Games, where a single answer brings both the profile and its
 * signature. A missing player, id or signature ends the try with null.
 */
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import { CTYandexAPI } from '../../../overall/social/CTYandexAPI';
import { textAt } from '../../../overall/social/outside';
import type { YandexPlayer } from '../../../overall/social/yandexSDK';
import type { ISiteTry, TNetworkIdentity } from './ISiteNetwork';

const MIN_NAME = 3;

export const cancel = CTYandexAPI.cacnleGetPlayer;
export const isReached = CTYandexAPI.isInit;
export const isAsking = CTYandexAPI.isAsking;

export function signIn(attempt: ISiteTry): void {
  const onPlayer = attempt.step((player: YandexPlayer | null) => attempt.end(player && onYandexLoginReg(player)));
  // An automatic try passes false, since it must show no window.
  CTYandexAPI.getPlayer(!attempt.isAutomatic, onPlayer);
}

function onYandexLoginReg(player: YandexPlayer): TNetworkIdentity | null {
  const told = [player.getUniqueID(), player.signature, player.getName(), player.getPhoto('medium')];
  // Values that are not text become empty strings here, so the checks below need no null cases.
  const [vuid, akey, name, purl] = told.map((value) => textAt(value));
  if (!vuid || !akey) return null;
  // A name of two characters or fewer is replaced by `player_` and the current time in
  // milliseconds.
  const fname = name.length < MIN_NAME ? `player_${Date.now()}` : name;
  return { aid: '1', vuid, akey, project: '14', purl, fname, gender: '0', language: CELanguageConst.getCurLanguage() };
}
