import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CTNode } from '../../overall/object/CTNode';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { childNode } from '../../overall/struct/requestNode';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TNewPay } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { CASH_DESK } from '../demandedTabs';

/** The handlers of tournaments are called like their games with this at the end. */
const TOURNAMENT_ENDING = /turs$/;

/** A payment has gone through. */
export function onShowNewPay(view: CVLobby, event: CTEvent<TNewPay | null>): void {
  const pay = event.context;
  if (event.error > 0 || !pay?.m_pay) return;
  const text = describePay(pay);
  if (!text) return;
  const isForOther = !CTBaseConst.isSocials() && pay.m_to_user;
  const player = CELanguageConst.getLanguageStr(CELanguageConst.CASH_FOR_PLAYER_PAY);
  view.m_money_news.tell(isForOther ? `${text} ${player.replace('{player}', () => pay.m_to_user ?? '')}` : text);
}

function describePay({ m_pay, m_type, m_tpay }: TNewPay): string {
  const price = `${m_pay.m_local} ${CELanguageConst.getCurrencyName(m_pay.m_currency)}`;
  const { LOBBY_TEXT_NEW_PAY_INFO, LOBBY_TEXT_PAY_STATUS_INFO, LOBBY_TEXT_PAY_STATUS_NEXT_INFO } = CELanguageConst;
  if (m_type === CTUser.TYPE_PAY_TARIF_COINS) {
    const text = CELanguageConst.getLanguageStr(LOBBY_TEXT_NEW_PAY_INFO);
    return text.replace('{price}', price).replace('{coins}', String(m_pay.m_pay));
  }
  const status = CTUser.getStatusPayType(m_type);
  if (!status) return '';
  const isNext = m_tpay === CTUser.TYPE_PAY_STATUS_NEXT;
  const days = `${m_pay.m_pay} ${CELanguageConst.getTimePeriodName('day', m_pay.m_pay)}`;
  return CELanguageConst.getLanguageStr(isNext ? LOBBY_TEXT_PAY_STATUS_NEXT_INFO : LOBBY_TEXT_PAY_STATUS_INFO)
    .replace('{status}', CELanguageConst.getStatusName(status))
    .replace('{day}', days)
    .replace('{price}', price);
}

/** The club tells everybody of a tournament. In a hidden page timers hardly run: the notices would not go, and pile up. */
export function onReceiveBroadcast(view: CVLobby, event: CTEvent<CNCommandPack>): void {
  if (event.error || document.hidden) return;
  const { method, response } = event.context;
  const tournament = childNode(new CTNode(response), 'tur');
  const game = tournament?.getAttr('name').replace(TOURNAMENT_ENDING, '') ?? '';
  if (!tournament || !view.lobby().handlers.has(game)) return;
  const text = describeTournament(method, game, tournament);
  if (text) view.onSelectTurnirs(new CTEvent(CTEvent.EVENT_ACTION, 0, text));
}

/** Markup, into which only names of the client's own and numbers are put. */
function describeTournament(method: string, game: string, tournament: CTNode): string {
  const read = (name: string): number => parseIntDef(tournament.getAttr(name), 0);
  const write = (key: string, count: number): string =>
    CELanguageConst.getLanguageStr(key)
      .replace('{game}', () => CELanguageConst.getLanguageStr(game + CELanguageConst.PREFIX_GAMES_NAME))
      .replace('{count}', String(count));
  const missing = read('min') - read('pls');
  switch (method) {
    case 'tur_start':
      return write(CELanguageConst.TURNIR_MESSAGE_START, Math.round(read('wait') / 6) / 10);
    case 'tur_waitpl':
      return missing > 1
        ? write(CELanguageConst.TURNIR_MESSAGE_WAIT_PLRS, missing)
        : write(CELanguageConst.TURNIR_MESSAGE_WAIT_PLR, missing);
    case 'tur_waitch':
      return write(CELanguageConst.TURNIR_MESSAGE_WAIT_PLR, 1);
    case 'tur_runtur':
      return write(CELanguageConst.TURNIR_MESSAGE_RUN, 0);
    default:
      return '';
  }
}

export function onShowBalancePay(view: CVLobby, nick_to: string, uid_to: number): void {
  if (view.lobby().user?.isLogin) view.openScreen(CASH_DESK, (code) => code.openCashWindow(view, nick_to, uid_to));
}
