/*
 * Signs a player in through Mail.ru: after the login it asks for the user's record and makes an
 * identity of it. Session values such as the id, signature and signed parameters come from
 * `MLJScript`, the personal ones from the record. `attempt.step` guards both callbacks, and null
 * ends the try without an identity.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import { parseIntDef } from '../../../overall/object/parseIntDef';
import { textAt, valueAt } from '../../../overall/social/outside';
import { MLJScript } from '../../../overall/social/site/MLJScript';
import { CTMLUser } from '../../../overall/struct/CTMLUser';
import { delSymbolsNick, readBirthday } from '../socialProfile';
import type { ISiteTry, TNetworkIdentity } from './ISiteNetwork';

export const cancel = MLJScript.cancelLoginML;
export const isReached = (): boolean => MLJScript.m_mailru !== null;
export const isAsking = (): boolean => isReached() && !MLJScript.isInitML();

export function signIn(attempt: ISiteTry): void {
  const onLogin = attempt.step(() => onSocialLoginML(attempt));
  // If no login could be started, the step runs directly and ends the try, unless a session is
  // already there.
  if (!MLJScript.loginML(onLogin, 0, attempt.isAutomatic)) onLogin();
}

function onSocialLoginML(attempt: ISiteTry): void {
  // The answer is a list, of which the first entry is the player.
  const onInfo = attempt.step((answer: unknown) => attempt.end(onSocialGetInfoML(valueAt(answer, 0))));
  if (MLJScript.isInitML()) MLJScript.m_mailru?.common.users.getInfo(onInfo);
  else attempt.end(null);
}

function onSocialGetInfoML(record: unknown): TNetworkIdentity | null {
  const user = CTMLUser.parseML(record);
  // The record's id just proves that a profile came; the id sent is the session's.
  if (!user.m_vuid) return null;
  const [fname, lname, nickn] = [user.m_first_name, user.m_last_name, user.m_nickname].map(delSymbolsNick);
  // Sex 0 becomes '1' and 1 becomes '2', as inside the frame, but an unreadable birthday stays
  // empty here.
  return {
    aid: CTBaseConst.getParametrStr(MLJScript.MAIL_LOGIN_APP_ID),
    ...{ vuid: MLJScript.getVID(), akey: MLJScript.getSIG(), project: '4', purl: user.m_photo, fname, lname, nickn },
    gender: String(parseIntDef(user.m_sex) + 1),
    birthday: readBirthday(user.m_bdate),
    language: CELanguageConst.getCurLanguage(),
    country: user.m_country || textAt(record, 'country'),
    city: user.m_city,
    email: textAt(record, 'email'),
    data: MLJScript.getParams(),
  };
}
