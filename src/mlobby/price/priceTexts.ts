import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { PriceData } from './PriceData';

export const CURRENCY = 'RUR';

const { getLanguageStr, getCaseName } = CELanguageConst;

/** Titles of the groups of offers, by payment type. */
const GROUP_NAMES: ReadonlyMap<string, string> = new Map([
  [CTUserInfo.TYPE_PAY_TARIF_COINS, CELanguageConst.LOBBY_CASH_WIN_TEXT_COINS],
  [CTUserInfo.TYPE_PAY_TARIF_STAT_CL, CELanguageConst.LOBBY_CASH_WIN_TEXT_CLUB],
  [CTUserInfo.TYPE_PAY_TARIF_STAT_VIP, CELanguageConst.LOBBY_CASH_WIN_TEXT_VIP],
]);

export function getDaysStr(days: number): string {
  return `${days} ${CELanguageConst.getTimePeriodName(CELanguageConst.PERIOD_CODE_DAY_TIME, days)}`;
}

export function getCoinsStr(coins: number): string {
  return `${coins} ${getLanguageStr(CELanguageConst.LOBBY_COINS_BASE_NAME)}`;
}

/** "7 days for 79 RUB". */
export function getDealStr(value: string, price: string): string {
  return getLanguageStr(CELanguageConst.LOBBY_CASH_WIN_PRICE_TEXT)
    .replace('{value}', value)
    .replace('{price}', () => price);
}

export function getOfferStr(offer: PriceData): string {
  const { m_store, m_price } = offer;
  const money = m_store ? CELanguageConst.getCurrencyName(m_store.currency) : getMoneyName(m_price);
  return getDealStr(getValueStr(offer), `${m_store?.price ?? m_price} ${money}`);
}

/** What is bought, as the payment system shows it. */
export function getPayStr(type: string, offer: PriceData): string {
  const group = GROUP_NAMES.get(type);
  return group ? `${getLanguageStr(group)} - ${getValueStr(offer)}` : ` - ${offer.m_value}`;
}

function getValueStr({ m_code, m_value }: PriceData): string {
  return m_code === PriceData.CODE_COINS ? getCoinsStr(m_value) : getDaysStr(m_value);
}

/** The social networks have money of their own. */
function getMoneyName(price: number): string {
  if (CTBaseConst.isSocialsVK()) return getCaseName(CELanguageConst.LOBBY_CASH_WIN_NAME_SVK, price);
  if (CTBaseConst.isSocialsML()) return getCaseName(CELanguageConst.LOBBY_CASH_WIN_NAME_MAIL, price);
  if (CTBaseConst.isSocialsOK()) return getLanguageStr(CELanguageConst.LOBBY_CASH_WIN_NAME_OK);
  if (CTBaseConst.isSocialsFB()) return getCaseName(CELanguageConst.LOBBY_CASH_WIN_NAME_SFB, price);
  return CELanguageConst.getCurrencyName(CURRENCY);
}
