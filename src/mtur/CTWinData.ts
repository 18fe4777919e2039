import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CELanguageTurnir as Keys } from '../overall/language/CELanguageTurnir';
import { turText } from './turText';

/** Place → its prizes, in the server's order. */
export type TWins = ReadonlyMap<number, readonly CTWinData[]>;

/** One prize of one place in a tournament or a championship. */
export class CTWinData {
  static readonly TYPE_WIN_COINS = 'coins';
  /** Percent of the bank. */
  static readonly TYPE_WIN_PROCENT = 'proc';
  /** Days of the status. */
  static readonly TYPE_WIN_STATUS_CLUB = 'club';
  static readonly TYPE_WIN_STATUS_VIP = 'vip';
  static readonly TYPE_WIN_BILET = 'bilet';
  /** Credit for a phone. */
  static readonly TYPE_WIN_TELE_BAKS = 'tele';

  constructor(
    readonly m_place = 0,
    readonly m_type = '',
    readonly m_value = 0,
  ) {}

  /** Plain text; empty for a kind that the client does not know. With a bank, a share of it names its coins. */
  static getNameLang(type: string, value: number, short = false, bank = 0): string {
    switch (type) {
      case CTWinData.TYPE_WIN_COINS:
        return turText(short ? Keys.TUR_NAME_WIN_COINS_SHORT : Keys.TUR_NAME_WIN_COINS, { value });
      case CTWinData.TYPE_WIN_PROCENT: {
        const val = bank > 0 && value > 0 ? `(${shareOf(bank, value)})` : '';
        return turText(short ? Keys.TUR_NAME_WIN_PROC_SHORT : Keys.TUR_NAME_WIN_PROC, { value, val }).trimEnd();
      }
      case CTWinData.TYPE_WIN_STATUS_CLUB:
      case CTWinData.TYPE_WIN_STATUS_VIP:
        return turText(short ? Keys.TUR_NAME_WIN_STATUS_SHORT : Keys.TUR_NAME_WIN_STATUS, {
          value,
          day: CELanguageConst.getTimePeriodName(CELanguageConst.PERIOD_CODE_DAY_TIME, value),
          type: CELanguageConst.getStatusName(type),
        });
      case CTWinData.TYPE_WIN_TELE_BAKS:
        return turText(short ? Keys.TUR_NAME_WIN_TELE_SHORT : Keys.TUR_NAME_WIN_TELE, { value });
      case CTWinData.TYPE_WIN_BILET:
        return turText(short ? Keys.TUR_NAME_WIN_BILET_SHORT : Keys.TUR_NAME_WIN_BILET);
      default:
        return '';
    }
  }

  getNameLang(bank = 0): string {
    return CTWinData.getNameLang(this.m_type, this.m_value, false, bank);
  }
}

/** A true share has four decimals at most; whatever stands behind them is the noise of binary fractions. */
function shareOf(bank: number, percent: number): number {
  return Number(((bank * percent) / 100).toFixed(4));
}
