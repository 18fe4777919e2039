/*
 * Signs a player in through VK on the web site: login, then `users.get`, then the identity. The
 * session held by `VKJScript` supplies the id and the signature with the values it belongs to, and
 * the answer supplies the profile. Both callbacks go through `attempt.step`, so they do nothing
 * once the try is over.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import { textAt, valueAt } from '../../../overall/social/outside';
import { VKJScript } from '../../../overall/social/site/VKJScript';
import { CTUserInfo } from '../../../overall/struct/CTUserInfo';
import { delSymbolsNick, readBirthday, readGenderVK } from '../socialProfile';
import type { ISiteTry, TNetworkIdentity } from './ISiteNetwork';

const FIELDS = 'photo_100,sex,nickname,bdate,city,screen_name,country,lists';
/**
 * Asked for at login and reported to the club as `api_settings`, so both must come from this one
 * constant.
 */
const RIGHTS = CTUserInfo.USER_ACCEPT_SETINGS_FRIENDS;

export const cancel = VKJScript.cancelLoginVK;
export const isReached = VKJScript.isReady;
export const isAsking = (): boolean => isReached() && !VKJScript.isInitVK();

export function signIn(attempt: ISiteTry): void {
  const onLogin = attempt.step(() => onSocialLoginVK(attempt));
  // False from `loginVK` moves straight on to the step, which ends the try if there is no session.
  if (!VKJScript.loginVK(onLogin, RIGHTS, attempt.isAutomatic)) onLogin();
}

function onSocialLoginVK(attempt: ISiteTry): void {
  const onInfo = attempt.step((answer: unknown) => attempt.end(onSocialGetInfoVK(valueAt(answer, 'response', 0))));
  if (VKJScript.isInitVK()) VKJScript.callApiVK('users.get', { uids: VKJScript.getMID(), fields: FIELDS }, onInfo);
  else attempt.end(null);
}

function onSocialGetInfoVK(record: unknown): TNetworkIdentity | null {
  const read = (...path: string[]): string => textAt(record, ...path);
  // A failed call has no `response`, so the id reads as empty and the try ends with null.
  if (!read('id')) return null;
  // Taken off the class, these getters are called without `this` and must not depend on it.
  const { getExpire, getMID, getSecret, getSID, getSIG } = VKJScript;
  const [fname, lname, nickn] = ['first_name', 'last_name', 'nickname'].map((name) => delSymbolsNick(read(name)));
  // A missing sex is read as '1', which `readGenderVK` turns into '2'. In `data` the session
  // values follow each other by name without separators.
  return {
    aid: CTBaseConst.getParametrStr(VKJScript.VK_LOGIN_APP_ID),
    ...{ vuid: getMID(), akey: getSIG(), project: '3', purl: read('photo_100'), fname, lname, nickn },
    gender: readGenderVK(read('sex') || '1'),
    birthday: readBirthday(read('bdate')),
    language: CELanguageConst.getCurLanguage(),
    country: read('country', 'id'),
    city: read('city', 'title'),
    api_settings: String(RIGHTS),
    data: `expire=${getExpire()}mid=${getMID()}secret=${getSecret()}sid=${getSID()}`,
  };
}
