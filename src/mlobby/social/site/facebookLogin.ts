/*
 * Signs a player in through Facebook as a chain of answers: the login, the club script's
 * signature, then the profile from `/me`. Each callback is wrapped by `attempt.step`, so an answer
 * that comes after the try is over does nothing. Every way out leads to `attempt.end`, with null
 * when a step fails.
 */
import { CTNode } from '../../../overall/object/CTNode';
import { textAt } from '../../../overall/social/outside';
import { FBJScript } from '../../../overall/social/site/FBJScript';
import { postForm, type TReply } from '../../account/clubScripts';
import { delSymbolsNick, facebookPicture, followLanguage, languageOf } from '../socialProfile';
import type { ISiteTry, TNetworkIdentity } from './ISiteNetwork';

const URL_SCRIPT_SIGNFB = 'URL_SCRIPT_SIGNFB';
const FIELDS = 'id,first_name,last_name,gender,locale';

export const cancel = FBJScript.cancelLoginFB;
export const isReached = (): boolean => FBJScript.m_FB !== null;
/**
 * True while the page interface is there but nobody is signed in yet, which lets the try wait
 * longer for the player.
 */
export const isAsking = (): boolean => isReached() && !FBJScript.isInitFB();

export function signIn(attempt: ISiteTry): void {
  const onLogin = attempt.step(() => onSocialLoginFB(attempt));
  // When `loginFB` returns false, the step is run at once, and it decides by `isInitFB` whether to
  // go on.
  if (!FBJScript.loginFB(onLogin, 0, attempt.isAutomatic)) onLogin();
}

/** The club's script checks Facebook's signed request, and gives a signature of its own for it. */
function onSocialLoginFB(attempt: ISiteTry): void {
  const onSign = attempt.step((reply: TReply) => onGetSignFB(attempt, reply));
  if (FBJScript.isInitFB()) postForm(attempt.view, URL_SCRIPT_SIGNFB, { data: FBJScript.getParams() }, onSign);
  else attempt.end(null);
}

function onGetSignFB(attempt: ISiteTry, { error, text }: TReply): void {
  const answer = new CTNode(text);
  // Only an `ok` node without a transport error carries a usable `sign`.
  if (error || !answer.isName('ok')) {
    attempt.end(null);
    return;
  }
  // Must be stored before the profile is asked for, as the identity reads it back through
  // `getSIG`.
  FBJScript.setSIG(answer.getAttr('sign'));
  const onInfo = attempt.step((record: unknown) => attempt.end(onSocialGetInfoFB(attempt, record)));
  FBJScript.m_FB?.api('/me', { fields: FIELDS }, onInfo);
}

function onSocialGetInfoFB({ view }: ISiteTry, record: unknown): TNetworkIdentity | null {
  const vuid = textAt(record, 'id');
  if (!vuid) return null;
  // A language the player has chosen here wins over Facebook's locale.
  const language = followLanguage(view, languageOf(textAt(record, 'locale')));
  return {
    ...{ aid: FBJScript.APP_ID, vuid, akey: FBJScript.getSIG(), project: '5', purl: facebookPicture(vuid), language },
    fname: delSymbolsNick(textAt(record, 'first_name')),
    lname: delSymbolsNick(textAt(record, 'last_name')),
    gender: textAt(record, 'gender') === 'male' ? '1' : '2',
  };
}
