import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTNode } from '../../object/CTNode';
import { requestNode } from '../requestNode';
import { NO_COUNTRY, socialCountry } from './socialCountry';

/** A player for whom a platform vouches. What is left out counts as empty. */
interface TIdentity {
  /** The application's id on the platform. */
  aid: string;
  /** The player's id there, without a prefix. */
  vuid: string;
  /** The platform's signature for the player. */
  akey: string;
  /** The platform's number among the club's projects. */
  project: string;
  /** The stamp by which the club knows this browser. */
  loctopday: string;
  language: string;
  /** Addresses of the player's photo and page. */
  purl?: string;
  lurl?: string;
  fname?: string;
  lname?: string;
  nickn?: string;
  /** "1" male, "2" female, "0" not given. */
  gender?: string;
  /** Year-month-day. */
  birthday?: string;
  /** As the platform names them. */
  country?: string;
  city?: string;
  /** The access bits that the player has granted. */
  api_settings?: string;
  /** What else the server needs to check `akey`. */
  data?: string;
}

export interface TSiteIdentity extends TIdentity {
  email?: string;
}

export interface TFrameIdentity extends TIdentity {
  /** The user and the community from whose page the application was opened. */
  ruid?: string;
  rgid?: string;
  /** The player has installed the application. */
  isa?: string;
  referrer?: string;
  /** Of the platform's session; kept, never sent. */
  secret?: string;
  phone?: string;
  hobby?: string;
  credo?: string;
  meet?: string;
}

export type TAnyIdentity = Required<TSiteIdentity & TFrameIdentity>;

const NOTHING = {
  ...{ purl: '', lurl: '', fname: '', lname: '', nickn: '', gender: '', birthday: '', country: '', city: '' },
  ...{ api_settings: '', data: '', email: '', ruid: '', rgid: '', isa: '', referrer: '', secret: '' },
  ...{ phone: '', hobby: '', credo: '', meet: '' },
};

const code = CTFunStat.codeURL_COI_1251;

/** As the club takes it: with a first name, a country code, and a city only where the platform gives its name. */
export function forClub(given: TSiteIdentity | TFrameIdentity): TAnyIdentity {
  const who = { ...NOTHING, ...given };
  return {
    ...who,
    fname: who.fname || makeName(),
    country: CTBaseConst.isSocialsVK() ? NO_COUNTRY : socialCountry(who.country),
    city: CTBaseConst.isSocialsML_all() || CTBaseConst.isSocialsOK_all() ? who.city : '',
  };
}

function makeName(): string {
  const now = new Date();
  return `nick_${now.getDate()}${now.getMonth()}${now.getFullYear()}${Math.random() * 1000}`;
}

/** The two letters by which a client of one game goes; empty in the whole club. */
export function clientType(): string {
  return CTBaseConst.isSingleGame() ? CTBaseConst.getParametrStr(CTBaseConst.ID_TYPE_CLIENT) : '';
}

export function siteRequest(who: TAnyIdentity): CTNode {
  const { loctopday, aid, vuid, email, language: lang, country } = who;
  const rest = { email, lang, country, city: code(who.city), data: code(who.data) };
  return requestNode('user', { loctopday, aid, vuid, ...person(who), ...rest });
}

export function frameRequest(who: TAnyIdentity): CTNode {
  const { loctopday, aid, vuid, ruid, rgid, isa, referrer, phone, language: lang, country, data } = who;
  const gs = clientType();
  return requestNode('user', {
    ...{ loctopday, aid, vuid, ...(gs && { gs }), ruid, rgid, isa, referrer, ...person(who), phone, lang, country },
    ...{ city: code(who.city), hobby: code(who.hobby), credo: code(who.credo), meet: code(who.meet) },
    ...((CTBaseConst.isSocialsML() || CTBaseConst.isSocialsOK()) && { data }),
    ver: '2',
  });
}

function person({ purl, lurl, akey, project, fname, lname, nickn, gender, birthday }: TAnyIdentity) {
  const names = { fname: code(fname), lname: code(lname), nickn: code(nickn) };
  return { purl: code(purl), lurl, akey, project, ...names, gender, birthday };
}
