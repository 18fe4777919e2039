import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEWinRefund } from '../../overall/elements/refund/CEWinRefund';
import { CEWinRefundCoins } from '../../overall/elements/refund/CEWinRefundCoins';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNErrors } from '../../overall/network/CNErrors';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TRefundTimer } from '../../overall/struct/user/CTUserConst';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';

const OFFER = 'refund_coins';
const PURCHASES = ['eo_pay_coins', 'eo_pay_club', 'eo_pay_vip'];

/** What becomes of the free coins for a player who has too few. */
export function onBalanceRefund(view: CVLobby, event: CTEvent): void {
  const { EVENT_BALANCE_REFUND, EVENT_START_TIMER_REFUND, EVENT_BALANCE_REFUND_CONTINUE } = CTUser;
  if (event.type === EVENT_START_TIMER_REFUND || event.type === EVENT_BALANCE_REFUND_CONTINUE) {
    const isMore = event.type === EVENT_BALANCE_REFUND_CONTINUE;
    startCountdown(view, event.context as TRefundTimer, isMore);
    return;
  }
  closeCountdown(view);
  if (event.type === EVENT_BALANCE_REFUND) view.m_money_news.tell(describeRefund(view, event));
}

function describeRefund(view: CVLobby, { error, context }: CTEvent): string {
  if (error === CNErrors.ERROR_NET_IO) return CELanguageConst.getLanguageStr('LOBBY_ERROR_NO_ANSWER');
  return error > 0 ? `error = ${error}` : fill(view, CELanguageConst.LOBBY_MESSAGE_TEXT_REFUND, Number(context));
}

function startCountdown(view: CVLobby, { m_time, m_val }: TRefundTimer, isMore: boolean): void {
  const { LOBBY_MESSAGE_TEXT_TIMER_REFUND, LOBBY_MESSAGE_TEXT_TIMER_REFUND_CONTINUE } = CELanguageConst;
  const win = new CEWinRefund(view.load(CElementsConst.VM_DIALOG_WIN_BASE));
  const key = isMore ? LOBBY_MESSAGE_TEXT_TIMER_REFUND_CONTINUE : LOBBY_MESSAGE_TEXT_TIMER_REFUND;
  win.initRef(fill(view, key, m_val));
  win.startTimer(m_time, m_val);
  view.m_user_tools?.startTimer(m_time, m_val);
  view.m_windows.openUnasked(win, { name: CVLobbyConst.WIN_REFUND });
}

function closeCountdown(view: CVLobby): void {
  view.m_user_tools?.stopTimer();
  view.m_windows.close(CVLobbyConst.WIN_REFUND);
}

function fill(view: CVLobby, key: string, coins: number): string {
  const minimum = view.lobby().user?.getCapability(CTUser.TYPE_CAPABILITY_MINBALANCE) ?? '';
  return CELanguageConst.getLanguageStr(key).replace('{min}', minimum).replace('{cash}', String(coins));
}

/** Offers free coins and purchases; `mask` tells which of them can be had. VK sells no coins on iPhones. */
export function showWindowRefundPay(view: CVLobby, mask: number): void {
  const isFreeOnly = CTBaseConst.isPlatformVKNativeIOS();
  if (isFreeOnly && !(mask & CEWinRefundCoins.BUTTON_FREE)) return; // the countdown to them is on show
  // what has waited for the end of a game may be on the way to a press when the club is asked anew
  if (view.m_windows.find<CEWinRefundCoins>(OFFER)?.m_mask === mask) return;
  const win = new CEWinRefundCoins(view.load(CEWinRefundCoins.DEF_ID_WINDOW_REFUND));
  if (isFreeOnly) {
    for (const part of PURCHASES) CVObject.setDisplayNone(win.getHtmlObject(part));
    win.getHtmlObject('eo_obj_window')?.classList.remove('vmcl_win_wide');
  }
  win.initWindow(mask, false, CTEvent.CBind(view, view.onRefundClose), view.lobby().user?.m_refunds_types[2]?.m_cash);
  win.addEventListener(CElementsConst.EVENT_ITEM_CHANGE, CTEvent.CBind(view, view.onClickRefundPay));
  view.m_windows.openUnasked(win, { name: OFFER });
}

export function onClickRefundPay(view: CVLobby, event: CTEvent<number> | null): void {
  if (!event) return;
  view.onRefundClose();
  if (event.context === CEWinRefundCoins.BUTTON_FREE) view.lobby().user?.doBalanceRefund();
  else view.onShowBalancePay();
}

export function onRefundClose(view: CVLobby): void {
  view.m_windows.close(OFFER);
}
