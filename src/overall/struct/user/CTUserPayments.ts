import { CElementsConst } from '../../elements/CElementsConst';
import { CTEvent } from '../../events/CTEvent';
import { CTTimer } from '../../events/CTTimer';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import type { CNCommandPack } from '../../network/CNCommandPack';
import { CTNode } from '../../object/CTNode';
import { CTPayInfo } from '../CTPayInfo';
import type { CTSinglePay } from '../CTSinglePay';
import { CTUserInfo } from '../CTUserInfo';
import { childNode, readInt, readText, readTime, requestNode } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst, type TNewPay } from './CTUserConst';

const { TYPE_PAY_TARIF_COINS, TYPE_PAY_TARIF_STAT_CL, TYPE_PAY_TARIF_STAT_VIP } = CTUserInfo;

/** Payments that arrive, and the one-time offers that they open. */
export class CTUserPayments extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    ['lpay', (answer, error, pack) => this.onLastPayInfo(answer, error, readTariff(pack))],
  ]);
  override readonly commands = new Map<string, TRoute>([
    ['/banker/checkdeposit', (push) => this.onDepositCheck(push)],
    ['/bankerfun/checkdeposit', (push) => this.onDepositCheck(push)],
    ['/lobby/status', (push) => this.onUpdateStatus(push)],
    ['/lobby/info_pay', (push) => this.onPayToResult(push)],
  ]);

  doGetSinglePay(type: string): void {
    if (this.m_user.isLogin) this.m_user.m_userIO.httpSend('lpay', requestNode('user', { type }));
  }

  /** Coins were bought, or another payment changed the account. */
  onDepositCheck(push: CTNode): void {
    this.m_user.trace('need check deposits');
    const data = childNode(push, 'info');
    if (!data) return;
    if (readInt(data, 'limit') > 0) this.m_user.m_flimit = true;
    this.m_user.dispatchEvent(CTUserConst.EVENT_DEPOSIT_CHECK);
    if (readInt(data, 'action') !== CTUserConst.TYPE_ACTION_DEPOSIT_PAY_C) return;
    this.m_user.m_fnewPayC = true;
    this.doGetSinglePay(TYPE_PAY_TARIF_COINS);
  }

  /** The player's status has changed or was paid for. */
  onUpdateStatus(push: CTNode): void {
    const data = childNode(push, 'status');
    if (!data) return;
    if (readInt(data, 'limit') > 0) this.m_user.m_flimit = true;
    const type = data.getAttr('type');
    const status = data.getAttr('id');
    if (type) {
      this.m_user.m_fnewPayS = this.getStatusPay(type, status);
      this.doGetSinglePay(type);
    }
    if (type || status !== this.m_user.m_status) this.m_user.doProfileLoad();
  }

  /** The last payment of one tariff; `asked` is the tariff of the request. */
  onLastPayInfo(answer: CTNode, error: number, asked: string): void {
    const data = error ? null : childNode(answer, 'pays');
    const letter = data?.getAttr('type').toLowerCase() ?? '';
    if (error) this.stopWaiting(asked.toLowerCase());
    const pair = this.getPair(letter);
    if (!data || !pair) return;
    this.readOffer(pair.offer, childNode(data, 'pay'));
    pair.last.clear();
    const last = childNode(data, 'lok');
    if (last) {
      readPayment(pair.last, last);
      const kind = letter === TYPE_PAY_TARIF_COINS ? 0 : this.m_user.m_fnewPayS;
      if (this.isWaiting(letter)) this.announce({ m_pay: pair.last, m_type: letter, m_tpay: kind });
    }
    this.stopWaiting(letter);
    this.m_user.dispatchEvent(CTUserConst.EVENT_SINGLE_PAY_UPDATE, 0, letter);
  }

  /** The player has paid for somebody else. */
  onPayToResult(push: CTNode): void {
    const data = childNode(push, 'info_pay');
    if (!data) return;
    const pay = new CTPayInfo();
    pay.m_currency = data.getAttr('cur').toUpperCase();
    pay.m_local = readInt(data, 'loc') / 100;
    pay.m_pay = readInt(data, 'pay');
    this.announce({ m_pay: pay, m_type: data.getAttr('type'), m_tpay: 0, m_to_user: readText(data, 'payto') });
  }

  stopOffers(): void {
    CElementsConst.m_global_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerSinglePay));
  }

  private readOffer(offer: CTSinglePay, data: CTNode | null): void {
    offer.clear();
    if (!data || readInt(data, 'dtm') >= CTUserConst.MAX_TIME_SINGLE_PAY) return;
    readPayment(offer, data);
    offer.m_time = (CTUserConst.MAX_TIME_SINGLE_PAY - readInt(data, 'dtm')) * 1000;
    offer.m_start = CTTimer.getTimer();
    CElementsConst.m_global_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerSinglePay));
  }

  private onTimerSinglePay(): void {
    const now = CTTimer.getTimer();
    const letters = [TYPE_PAY_TARIF_COINS, TYPE_PAY_TARIF_STAT_CL, TYPE_PAY_TARIF_STAT_VIP];
    const running = letters.filter((letter) => {
      const offer = this.getPair(letter)?.offer;
      if (!offer || offer.m_time <= 0) return false;
      offer.m_time -= now - offer.m_start;
      offer.m_start = now;
      if (offer.m_time > 0) return true;
      offer.clear();
      this.m_user.dispatchEvent(CTUserConst.EVENT_SINGLE_PAY_UPDATE, 0, letter);
      return false;
    });
    if (running.length === 0) this.stopOffers();
  }

  private getPair(letter: string): { offer: CTSinglePay; last: CTPayInfo } | null {
    const user = this.m_user;
    if (letter === TYPE_PAY_TARIF_COINS) return { offer: user.m_singlePayC, last: user.m_lastPayC };
    if (letter === TYPE_PAY_TARIF_STAT_CL) return { offer: user.m_singlePayW, last: user.m_lastPayW };
    if (letter === TYPE_PAY_TARIF_STAT_VIP) return { offer: user.m_singlePayG, last: user.m_lastPayG };
    return null;
  }

  private getStatusPay(type: string, status: string): number {
    if (type === CTUserInfo.getPayTypeOfStatus(status)) {
      return status === this.m_user.m_status ? CTUserConst.TYPE_PAY_STATUS_NEXT : CTUserConst.TYPE_PAY_STATUS_NEW;
    }
    return this.m_user.isBlocked(status) ? CTUserConst.TYPE_PAY_STATUS_BLOCK : CTUserConst.TYPE_PAY_STATUS_OLD;
  }

  private isWaiting(letter: string): boolean {
    return letter === TYPE_PAY_TARIF_COINS ? this.m_user.m_fnewPayC : this.m_user.m_fnewPayS !== 0;
  }

  /** Only for the tariff that was answered: a payment of the other kind may still wait for its answer. */
  private stopWaiting(letter: string): void {
    if (letter === TYPE_PAY_TARIF_COINS) this.m_user.m_fnewPayC = false;
    else this.m_user.m_fnewPayS = 0;
  }

  private announce(pay: TNewPay): void {
    this.m_user.dispatchEvent(CTUserConst.EVENT_NEW_PAY_SET, 0, pay);
  }
}

/** The tariff that was asked for. */
function readTariff(pack: CNCommandPack): string {
  return pack.request instanceof CTNode ? pack.request.getAttr('type') : '';
}

function readPayment(pay: CTPayInfo, data: CTNode): void {
  pay.m_data = readTime(data, 'dat');
  pay.m_currency = data.getAttr('cur').toUpperCase();
  pay.m_gid = readInt(data, 'gid');
  pay.m_local = readInt(data, 'loc') / 100;
  pay.m_usd = readInt(data, 'usd') / 100;
  pay.m_pay = readInt(data, 'pay');
}
