import { CElementsConst } from '../../elements/CElementsConst';
import { CTEvent } from '../../events/CTEvent';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTNode } from '../../object/CTNode';
import { readInt, requestNode } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst, type TRefundTimer } from './CTUserConst';

/** When the server gives free coins; times in seconds of its own clock. */
export interface TRefund {
  m_now: number;
  /** When the coins are due. */
  m_time: number;
  m_period: number;
  m_cash: number;
}

/** Choices of the window that offers coins. */
const TAKE_FREE = 1;
const BUY_COINS = 2;
const BUY_CLUB = 4;
const BUY_VIP = 8;

/** Coins count as just received for so many seconds. */
const FRESH_INFO = 60;
const FRESH_REFUND = 30;

const { STATE_REFUND_NONE, STATE_REFUND_INFO, STATE_REFUND_REFUND, STATE_REFUND_TIMER } = CTUserConst;

/**
 * Free coins for a player who has fewer than the account's minimum: at once, or after a countdown. `m_stat_ref` of the
 * user tells which answer or moment is waited for, so that answers and balances may come in any order.
 */
export class CTUserRefund extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    ['balanc_refund_inf', (answer, error) => this.onBalanceRefundInfo(answer, error)],
    ['balanc_refund', (answer, error) => this.onBalanceRefund(answer, error)],
  ]);
  /** When the countdown runs out, on the clock of `performance.now()`. */
  private m_end = 0;

  /** Looks whether the player needs free coins; true while they do or while coins are on their way. */
  setBalanceRefund(): boolean {
    const user = this.m_user;
    if (!user.isLogin || !user.isBalanceFun() || !this.isMinimum()) return false;
    if (user.m_balanceVirt >= this.getMinimum()) return this.recover();
    if (user.m_stat_ref !== STATE_REFUND_NONE) return true;
    if (!this.doBalanceRefundInfo()) return false;
    user.m_stat_ref = STATE_REFUND_INFO;
    return true;
  }

  doBalanceRefundInfo(): boolean {
    return this.ask('balanc_refund_inf');
  }

  doBalanceRefund(): boolean {
    if (!this.m_user.isLogin) return false;
    this.stopTimer();
    this.stopWaiting();
    const sent = this.ask('balanc_refund');
    this.m_user.m_stat_ref = sent ? STATE_REFUND_REFUND : STATE_REFUND_NONE;
    return sent;
  }

  /** The player has signed out: what was asked for that account is not waited for. A countdown goes on. */
  forgetRequests(): void {
    if (this.m_user.m_stat_ref !== STATE_REFUND_TIMER) this.m_user.m_stat_ref = STATE_REFUND_NONE;
  }

  stopTimer(): void {
    CElementsConst.m_global_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerRefund));
  }

  onBalanceRefundInfo(answer: CTNode, error: number): void {
    const user = this.m_user;
    if (error) {
      if (user.m_stat_ref === STATE_REFUND_INFO) user.m_stat_ref = STATE_REFUND_NONE;
      user.dispatchEvent(CTUserConst.EVENT_BALANCE_REFUND_INFO, 1);
      return;
    }
    this.readRefunds(answer);
    if (user.m_stat_ref !== STATE_REFUND_INFO || !this.isMinimum()) return;
    // coins at a table may come back
    if (this.getMinimum() > Math.max(user.m_balanceVirt, user.m_balanceVirt_loc)) this.offer();
    else user.m_stat_ref = STATE_REFUND_NONE;
  }

  onBalanceRefund(answer: CTNode, error: number): void {
    const user = this.m_user;
    if (user.m_stat_ref !== STATE_REFUND_REFUND) return;
    if (error) {
      user.m_stat_ref = STATE_REFUND_NONE;
      // only the answer may be lost: the balance comes by another road
      if (this.getMinimum() > user.m_balanceVirt) user.dispatchEvent(CTUserConst.EVENT_BALANCE_REFUND, error);
      return;
    }
    this.readRefunds(answer);
    // the answer comes by another road than the balance, and may be the first
    const isBehind = this.getMinimum() > user.m_balanceVirt && user.doBalanceVirtGet();
    if (isBehind) user.addEventListener(CTUserConst.EVENT_BALANCE_VIRT_GET, CTEvent.CBind(this, this.tellRefund));
    else this.tellRefund();
  }

  /** The balance holds the free coins: it tells whether they were enough. */
  private tellRefund(): void {
    const user = this.m_user;
    this.stopWaiting();
    if (user.m_stat_ref !== STATE_REFUND_REFUND) return;
    user.m_stat_ref = STATE_REFUND_NONE;
    const later = user.m_refunds_types[2];
    const received = this.getReceived(FRESH_REFUND);
    if (later && this.getMinimum() > user.m_balanceVirt) {
      this.startTimer(later, CTUserConst.EVENT_BALANCE_REFUND_CONTINUE, received);
    } else user.dispatchEvent(CTUserConst.EVENT_BALANCE_REFUND, 0, received);
  }

  private stopWaiting(): void {
    this.m_user.removeEventListener(CTUserConst.EVENT_BALANCE_VIRT_GET, CTEvent.CBind(this, this.tellRefund));
  }

  /** The player has enough coins. */
  private recover(): boolean {
    const user = this.m_user;
    if (user.m_stat_ref === STATE_REFUND_REFUND) return true;
    const counting = user.m_stat_ref === STATE_REFUND_TIMER;
    user.m_stat_ref = STATE_REFUND_NONE;
    if (counting) {
      user.m_timer_ref = 0;
      this.stopTimer();
      user.dispatchEvent(CTUserConst.EVENT_STOP_BALANCE_REFUND);
    }
    return false;
  }

  private offer(): void {
    const [, atOnce, later] = this.m_user.m_refunds_types;
    if (atOnce && isDue(atOnce)) this.doBalanceRefund();
    else if (later && isDue(later)) {
      this.m_user.m_stat_ref = STATE_REFUND_NONE;
      this.showWindow(TAKE_FREE);
    } else if (later) {
      const received = this.getReceived(FRESH_INFO);
      if (received > 0) this.startTimer(later, CTUserConst.EVENT_BALANCE_REFUND_CONTINUE, received);
      else this.startTimer(later, CTUserConst.EVENT_START_TIMER_REFUND, later.m_cash);
      this.showWindow(0, this.m_user.m_timer_ref);
    }
  }

  private startTimer(refund: TRefund, event: string, coins: number): void {
    const seconds = refund.m_time - refund.m_now;
    this.m_user.m_timer_ref = seconds;
    this.m_user.m_stat_ref = STATE_REFUND_TIMER;
    this.m_end = performance.now() + seconds * 1000;
    CElementsConst.m_global_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerRefund));
    this.m_user.dispatchEvent(event, 0, { m_time: seconds, m_val: coins } satisfies TRefundTimer);
  }

  /** Browsers slow the ticks of a hidden tab down, so the clock counts too. */
  private onTimerRefund(): void {
    const user = this.m_user;
    user.m_timer_ref = Math.min(user.m_timer_ref - 1, Math.ceil((this.m_end - performance.now()) / 1000));
    if (user.m_timer_ref > 0) return;
    this.stopTimer();
    user.m_stat_ref = STATE_REFUND_NONE;
    // coins may have been bought at a table meanwhile
    if (user.isLogin && this.getMinimum() > user.m_balanceVirt) this.showWindow(TAKE_FREE);
    user.dispatchEvent(CTUserConst.EVENT_STOP_TIMER_REFUND);
  }

  private ask(method: string): boolean {
    if (!this.m_user.isLogin) return false;
    const request = requestNode('user', { id: this.m_user.m_id });
    const sent = this.m_user.m_userIO.httpSend(method, request) > 0;
    this.m_user.trace(request.toPrint());
    return sent;
  }

  private showWindow(free: number, seconds = 0): void {
    const { m_status } = this.m_user;
    const club = m_status === CTUserConst.STATUS_ORDINARY ? BUY_CLUB | BUY_VIP : 0;
    const vip = m_status === CTUserConst.STATUS_CLUB ? BUY_VIP : 0;
    this.m_user.lobby.showWindowRefundPay(free | BUY_COINS | club | vip, seconds);
  }

  private isMinimum(): boolean {
    return this.m_user.isCapability(CTUserConst.TYPE_CAPABILITY_MINBALANCE);
  }

  private getMinimum(): number {
    return CTFunStat.parseIntDef(this.m_user.getCapability(CTUserConst.TYPE_CAPABILITY_MINBALANCE));
  }

  private readRefunds(answer: CTNode): void {
    for (const node of answer.getNodes('refunds.refund') ?? []) {
      const type = readInt(node, 'type');
      if (type !== 1 && type !== 2) continue;
      this.m_user.m_refunds_types[type] = {
        m_now: readInt(node, 'now'),
        m_time: readInt(node, 'time'),
        m_period: readInt(node, 'period'),
        m_cash: readInt(node, 'cash'),
      };
    }
  }

  /** The free coins that came less than `seconds` ago. */
  private getReceived(seconds: number): number {
    return this.m_user.m_refunds_types
      .filter((refund) => refund && refund.m_now + refund.m_period - refund.m_time < seconds)
      .reduce((sum, refund) => sum + (refund?.m_cash ?? 0), 0);
  }
}

function isDue(refund: TRefund): boolean {
  return refund.m_now >= refund.m_time;
}
