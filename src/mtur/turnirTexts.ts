import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CELanguageTurnir as Keys } from '../overall/language/CELanguageTurnir';
import { CTFunStat } from '../overall/object/CTFunStat';
import { CTUserInfo } from '../overall/struct/CTUserInfo';
import { CTBetData } from './CTBetData';
import type { CTTurnir } from './CTTurnir';
import * as Const from './CTTurnirConst';
import { CTWinData, type TWins } from './CTWinData';
import { gameName, htmlBlod, turText } from './turText';

const STATE_NAMES = new Map<number, string>([
  [Const.TURNIR_STATUS_SLEEP, Keys.TUR_NAME_STATE_SLEEP],
  [Const.TURNIR_STATUS_START, Keys.TUR_NAME_STATE_START],
  [Const.TURNIR_STATUS_WAITPL, Keys.TUR_NAME_STATE_WAITPL],
  [Const.TURNIR_STATUS_TOTE, Keys.TUR_NAME_STATE_RUN],
  [Const.TURNIR_STATUS_RUN, Keys.TUR_NAME_STATE_RUN],
  [Const.TURNIR_STATUS_END, Keys.TUR_NAME_STATE_END],
  [Const.TURNIR_STATUS_CLOSE, Keys.TUR_NAME_STATE_CLOSE],
  [Const.TURNIR_STATUS_ERROR, Keys.TUR_NAME_STATE_ERROR],
]);
const STATUSES = [CTUserInfo.STATUS_ORDINARY, CTUserInfo.STATUS_CLUB, CTUserInfo.STATUS_VIP];

export function getStatusStr(state: number): string {
  const key = STATE_NAMES.get(state);
  return key ? turText(key) : '';
}

/** The statuses that may take part. */
export function getStatusInStr(mask: number): string {
  const isAny = (mask & CTUserInfo.MASK_STATUS_ANY) === CTUserInfo.MASK_STATUS_ANY;
  const admitted = isAny ? [] : STATUSES.filter((status) => mask & CTUserInfo.getStatusMask(status));
  if (!admitted.length) return CELanguageConst.getLanguageStr(CELanguageConst.ANY_BASE_TEXT_NAME);
  return admitted.map((status) => CELanguageConst.getStatusName(status)).join(', ');
}

/** The prizes of a place, as plain text. */
export function getWinsStr(place: number, wins: TWins | null, short = true): string {
  const names = (wins?.get(place) ?? []).map((win) => CTWinData.getNameLang(win.m_type, win.m_value, short));
  return names.map((name, index) => name && `${index > 0 ? ',' : ''}+${name}`).join('');
}

/** The fees, as markup. In the short form several prices become a range. */
export function getBetsStr(fees: readonly CTBetData[] | null, short = true): string {
  if (!fees) return '';
  const prices = fees.filter((fee) => !isTicket(fee));
  const ticket = ticketHtml(fees.filter(isTicket), short);
  const range = short ? priceRange(prices) : '';
  if (range) return ticket ? `${ticket}(${range})` : range;
  const names = fees.map((fee) => (isTicket(fee) ? '' : ` ${CTBaseConst.convertHtmlText(fee.getNameLang(short))}`));
  return `${names.join(';')} ${ticket}`;
}

function isTicket(fee: CTBetData): boolean {
  return fee.m_type === CTBetData.TYPE_BET_BILET;
}

function ticketHtml(tickets: readonly CTBetData[], short: boolean): string {
  if (!tickets.length) return '';
  const isHeld = tickets.some((ticket) => CElementsConst.isBilet(ticket.m_value));
  const name = `<font color="${isHeld ? '#00FF00' : '#FFFFFF'}">${tickets[0].getNameLang(short)}</font>`;
  return isHeld && !short ? `${name}<font color="#006600">(${turText(Keys.TUR_NAME_SET_IN_BILET)}).</font>` : name;
}

/** Empty when all cost the same. A limit of 0 counts as not found yet. */
function priceRange(prices: readonly CTBetData[]): string {
  let [min, max] = [0, 0];
  for (const price of prices) {
    const coins = CTFunStat.parseIntDef(price.m_value);
    if (min === 0 || min > coins) min = coins;
    if (max === 0 || max < coins) max = coins;
  }
  return min === max ? '' : `${min}-${max}`;
}

/** A line of a sheet: a caption and its value, which is markup. */
export function sheetLine(key: string, value: string | number): string {
  return `${turText(key)} ${htmlBlod(value)}`;
}

/** The lines of a sheet about the prizes. */
export function prizeLines(wins: TWins): string[] {
  const line = (place: number): string =>
    `${turText(Keys.TUR_TITLE_SET_PLACE, { place })} ${htmlBlod(getWinsStr(place, wins, false))}`;
  return [turText(Keys.TUR_TITLE_WINS), ...Const.PRIZE_PLACES.map(line)];
}

/** A paragraph is a line or several. */
export function joinSheet(paragraphs: readonly (string | readonly string[])[]): string {
  return paragraphs.map((lines) => [lines].flat().join('<br/>')).join('<br/><br/>');
}

/** All that a player wants to know before entering, as markup. */
export function getHtmlParams(tur: CTTurnir | null): string {
  if (!tur) return '';
  return joinSheet([
    sheetLine(Keys.TUR_TITLE_TYPE_GAME, gameName(tur.m_hand_game)),
    sheetLine(Keys.TUR_TITLE_DATA_START, `${CTFunStat.getStrDateTime(tur.m_dataS, 'dd.mm.yyyy HH:MN')} (MSK)`),
    sheetLine(Keys.TUR_TITLE_BET_IN, getBetsStr(tur.m_bets, false)),
    sheetLine(Keys.TUR_TITLE_SET_STATUS, getStatusInStr(tur.m_status_mask)),
    [...prizeLines(tur.m_wins), ...(tur.isWinProc() ? [turText(Keys.TUR_TITLE_BANK_INFO)] : [])],
    sheetLine(Keys.TUR_TITLE_COUNT_GAME, tur.m_min_countg),
    sheetLine(Keys.TUR_TITLE_MIN_PLRS, tur.m_pl_min),
    sheetLine(Keys.TUR_TITLE_MAX_PLRS, tur.m_pl_max),
    ...(tur.m_type_tote > 0 ? [toteLines(tur)] : []),
    ...(tur.m_blchat ? [` ${htmlBlod(turText(Keys.TUR_CHATBLOCK_NAME_TEXT))}`] : []),
  ]);
}

function toteLines(tur: CTTurnir): string[] {
  return [
    htmlBlod(turText(Keys.TUR_TOTE_TITLE_ALL)),
    sheetLine(Keys.TUR_TOTE_MIN_BET, tur.m_min_bet_ob),
    sheetLine(Keys.TUR_TOTE_STEP_BET, tur.m_step_bet),
    sheetLine(Keys.TUR_TOTE_MAX_BET, tur.m_max_bet_ob || turText(Keys.TUR_TOTE_NO_LIMIT)),
  ];
}
