/*
 * Turns what a social network hands to the framed client into the identity that the club's sign-in
 * takes, with one function for each network. VK's record arrives inside a launch parameter,
 * Mail.ru's and OK's are passed in by the caller, and Facebook's data is read from launch
 * parameters alone. Each result is built by spreading `launched` fields first and adding the
 * converted profile after them, so a later field would win over an earlier one of the same name.
 */
import type { CBase } from '../../base/CBase';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { readJson, textAt, valueAt } from '../../overall/social/outside';
import { joinSorted } from '../../overall/social/signQuery';
import { CTMLUser } from '../../overall/struct/CTMLUser';
import type { CTSOCUser } from '../../overall/struct/CTSOCUser';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CTVKUser } from '../../overall/struct/CTVKUser';
import type { TFrameIdentity } from '../../overall/struct/user/socialRequests';
import { delSymbolsNick, facebookPicture, languageOf, readBirthday, readGenderVK } from './socialProfile';

/** Who plays, as the launch parameters and the network's record of the player say. */
export type TLaunchIdentity = Omit<TFrameIdentity, 'loctopday'>;

const { LANGUAGE_CODE_RU, LANGUAGE_CODE_EN } = CELanguageConst;
/**
 * Stands in wherever `readBirthday` gives an empty string, so these identities always carry a
 * birthday text.
 */
const NO_BIRTHDAY = '0000-00-00';
const VK_ENGLISH = 3;
/** The pictures of those who have none. */
const VK_NO_PHOTO = 'images/question_c.gif';
/**
 * Both pictures are looked for as a part of the address, so the server or path before them does
 * not matter.
 */
const OK_NO_PHOTO = 'stub_50x50.gif';
/** Launch parameters that Mail.ru has not signed. */
const UNSIGNED = [
  ...['app_id', 'sig', 'refererurl', 'social', 'cache', 'singlegame', 'socialgame', 'urlflash', 'socgame'],
  ...['debug', 'smobile'],
];

/** Gives each field the launch parameter that is named for it. */
function launched<F extends string>(core: CBase, names: Record<F, string>): Record<F, string> {
  // A parameter that was not launched becomes an empty string, so no field is null.
  const fields = Object.entries<string>(names).map(([field, name]) => [field, core.paramGet(name) ?? '']);
  return Object.fromEntries(fields);
}

function personal({ m_first_name, m_last_name, m_nickname, m_bdate, m_country, m_city }: CTSOCUser) {
  // `map` also passes the index, which `delSymbolsNick` ignores; a second parameter added there
  // would receive it.
  const [fname, lname, nickn] = [m_first_name, m_last_name, m_nickname].map(delSymbolsNick);
  return { fname, lname, nickn, birthday: readBirthday(m_bdate) || NO_BIRTHDAY, country: m_country, city: m_city };
}

/**
 * Any `language` other than 3, a missing one included, gives Russian. The gender is swapped on the
 * way: 2 becomes '1', and 1 becomes '2'.
 */
export function identityVK(core: CBase): TLaunchIdentity {
  const user = CTVKUser.parseVK(readFirstResult(core.paramGet('api_result') ?? ''));
  return {
    ...launched(core, { aid: 'api_id', vuid: 'viewer_id', ruid: 'user_id', rgid: 'group_id', isa: 'is_app_user' }),
    ...launched(core, { referrer: 'referrer', akey: 'auth_key', secret: 'secret', api_settings: 'api_settings' }),
    ...personal(user),
    project: '3',
    purl: user.m_photo.includes(VK_NO_PHOTO) ? '' : user.m_photo,
    gender: readGenderVK(user.m_sex),
    language: parseIntDef(core.paramGet('language')) === VK_ENGLISH ? LANGUAGE_CODE_EN : LANGUAGE_CODE_RU,
  };
}

/** VK may put an error before the player's record. In its own applications the loader has decoded the text. */
function readFirstResult(result: string): unknown {
  // A text that is already decoded must stay as it is: a second pass would turn `%22` within a
  // value into a quote and break the JSON.
  const text = CTBaseConst.isPlatformVKNative() ? result : CTFunStat.decodeSTR(result);
  // With an error in front, reading starts at `{"response"`. If that is not found, `indexOf` gives
  // -1, and the clamp to 0 keeps the whole text, where `slice(-1)` would leave its last character.
  const begin = text.includes('error_code') ? Math.max(0, text.indexOf('{"response"')) : 0;
  return valueAt(readJson(text.slice(begin)), 'response', 0);
}

/**
 * Sex 0 becomes '1' and 1 becomes '2'. The picture gets its `.jpg` just when there is one, so a
 * player without a picture keeps an empty `purl`.
 */
export function identityML(core: CBase, record: unknown): TLaunchIdentity {
  const user = CTMLUser.parseML(record);
  return {
    ...launched(core, { aid: 'app_id', vuid: 'vid', ruid: 'oid', isa: 'is_app_user', referrer: 'referer_id' }),
    ...launched(core, { akey: 'sig' }),
    ...personal(user),
    project: '4',
    purl: user.m_photo && `${user.m_photo}.jpg`,
    lurl: user.m_link,
    gender: String(parseIntDef(user.m_sex) + 1),
    language: LANGUAGE_CODE_RU,
    api_settings: String(CTUserInfo.converStrToBitSettingsML(CTFunStat.decodeSTR(core.paramGet('ext_perm') ?? ''))),
    data: signedText(core),
  };
}

/** What the server needs to check the signature of Mail.ru. */
function signedText(core: CBase): string {
  const query = new Map<string, string>();
  core.getLoaderParams(query);
  // The names must go before joining, since the signature does not cover them and one left in
  // would change the text.
  for (const name of UNSIGNED) query.delete(name);
  // Values are decoded before the sort, and the pairs are joined with nothing between them:
  // `a=x%20y` and `vid=5` give `a=x yvid=5`.
  return joinSorted([...query].map(([name, value]) => [name, CTFunStat.decodeSTR(value)] as const));
}

export function identityFB(core: CBase): TLaunchIdentity {
  // Decoding has to come first: '%' is not among the signs a nick may hold, so cleaning an encoded
  // name would leave its bare hex digits.
  const readName = (name: string) => delSymbolsNick(CTFunStat.decodeSTR(core.paramGet(name) ?? ''));
  return {
    ...launched(core, { aid: 'app_id', vuid: 'user_id', akey: 'sign', country: 'user_country' }),
    project: '5',
    purl: facebookPicture(core.paramGet('user_id') ?? ''),
    fname: readName('first_name'),
    lname: readName('last_name'),
    gender: core.paramGet('gender') === 'male' ? '1' : '2',
    birthday: NO_BIRTHDAY,
    language: languageOf(core.paramGet('user_locale') ?? ''),
  };
}

/**
 * Whatever is not 'female' counts as '1', the reverse of Facebook's default, and an unknown locale
 * gives Russian. The birthday comes year first, hence the '-' separator.
 */
export function identityOK(core: CBase, record: unknown): TLaunchIdentity {
  const photo = textAt(record, 'pic_1');
  return {
    ...launched(core, { aid: 'application_key', vuid: 'logged_user_id', isa: 'authorized', akey: 'auth_sig' }),
    ...launched(core, { data: 'session_key' }),
    project: '6',
    purl: photo.includes(OK_NO_PHOTO) ? '' : photo,
    lurl: textAt(record, 'url_profile'),
    fname: delSymbolsNick(textAt(record, 'first_name')),
    lname: delSymbolsNick(textAt(record, 'last_name')),
    gender: textAt(record, 'gender') === 'female' ? '2' : '1',
    birthday: readBirthday(textAt(record, 'birthday'), '-') || NO_BIRTHDAY,
    language: languageOf(textAt(record, 'locale'), LANGUAGE_CODE_RU),
    country: textAt(record, 'location', 'country'),
    city: textAt(record, 'location', 'city'),
  };
}
