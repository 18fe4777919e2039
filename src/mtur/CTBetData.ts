import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../overall/language/CELanguageTurnir';
import { turText } from './turText';

/** One way to pay for a place in a tournament: coins, coins for a status, or a ticket. */
export class CTBetData {
  static readonly TYPE_BET_ANY = 'any';
  static readonly TYPE_BET_STATUS_CLUB = 'club';
  static readonly TYPE_BET_STATUS_VIP = 'vip';
  static readonly TYPE_BET_BILET = 'bilet';

  /** The value is coins or the id of a ticket, as the server wrote it. */
  constructor(
    readonly m_type = '',
    readonly m_value = '',
  ) {}

  /** Plain text. */
  static getNameLang(type: string, value: string, short = false, _bank = 0): string {
    if (type === CTBetData.TYPE_BET_BILET) {
      return turText(short ? CELanguageTurnir.TUR_NAME_BET_BILET_SHORT : CELanguageTurnir.TUR_NAME_BET_BILET);
    }
    const isClub = type === CTBetData.TYPE_BET_STATUS_CLUB;
    if (!isClub && type !== CTBetData.TYPE_BET_STATUS_VIP) return value;
    const key = short ? CELanguageTurnir.TUR_NAME_BET_STATUS_SHORT : CELanguageTurnir.TUR_NAME_BET_STATUS;
    return turText(key, { value, type: short && isClub ? 'Club' : CELanguageConst.getStatusName(type) });
  }

  getNameLang(short = false): string {
    return CTBetData.getNameLang(this.m_type, this.m_value, short);
  }
}
