import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTFunStat } from '../../object/CTFunStat';
import { parseIntDef } from '../../object/parseIntDef';
import type { CTUser } from './CTUser';
import { SOCIAL_CALLS } from './demandSocialCalls';
import { NO_COUNTRY, socialCountry } from './socialCountry';
import type { TFrameIdentity } from './socialRequests';

const MAX_CITY = 64;
/** Stands for the year of a birthday when the player hides it in the network. */
export const HIDDEN_YEAR = 1900;

/** After a sign-in inside a network's frame, the profile follows what the network has told. The rest of it stays. */
export class CTUserUpdate {
  private m_upd_name = '';
  private m_upd_birthday = '';
  private m_upd_id_country = '';
  private m_upd_gender = '';
  /** VK gives an id, the others a name. */
  private m_upd_id_city = '';

  constructor(private readonly m_user: CTUser) {}

  keep({ fname = '', birthday = '', country = '', gender = '', city = '' }: TFrameIdentity): void {
    this.m_upd_name = fname;
    this.m_upd_birthday = birthday;
    this.m_upd_id_country = country;
    this.m_upd_gender = gender;
    this.m_upd_id_city = city;
  }

  doUpdateData(): void {
    this.m_user.m_first_update_data = false;
    if (!CTBaseConst.isSocialsIN()) return;
    const city = this.m_upd_id_city;
    if (!CTBaseConst.isSocialsVK()) this.doUpdateParams(city);
    else if (parseIntDef(city) <= 0) this.doUpdateParams('');
    else void SOCIAL_CALLS.load().then((calls) => calls?.askCity(city, (name) => this.doUpdateParams(name)));
  }

  private doUpdateParams(city: string): void {
    const user = this.m_user;
    const country = socialCountry(this.m_upd_id_country);
    const gender = parseIntDef(this.m_upd_gender);
    const birthday = givenBirthday(this.m_upd_birthday, user.m_birthday);
    const told = {
      m_name: this.m_upd_name || user.m_name,
      m_country: country === NO_COUNTRY ? user.m_country : country,
      m_gender: gender === 1 || gender === 2 ? gender : user.m_gender,
      m_city: city || user.m_city,
    };
    const fields = Object.keys(told) as (keyof typeof told)[];
    if (fields.every((field) => told[field] === user[field]) && !isOtherDay(birthday, user.m_birthday)) return;
    user.setInfo(user.m_newData);
    Object.assign(user.m_newData, told, { m_birthday: birthday }, city && { m_city: city.slice(0, MAX_CITY) });
    user.doProfileSave();
  }
}

/** The network's birthday if it names a day, with the stored year where its own is hidden; else the stored one. */
function givenBirthday(given: string, stored: string): string {
  const [year, month, day] = given.split('-').map((part) => parseIntDef(part));
  if (!readDay(given) || year < HIDDEN_YEAR || month < 1 || day < 1) return stored;
  return year === HIDDEN_YEAR ? `${Math.max(year, parseIntDef(stored))}-${month}-${day}` : given;
}

function isOtherDay(one: string, other: string): boolean {
  const [first, second] = [readDay(one), readDay(other)];
  return !!first && !!second && first.getTime() !== second.getTime();
}

function readDay(text: string): Date | null {
  return CTFunStat.parsingDate(text, '-', 2, 1, 0);
}
