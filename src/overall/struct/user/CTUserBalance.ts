import type { CTNode } from '../../object/CTNode';
import { childNode, requestNode } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst } from './CTUserConst';

/** The balances, which travel scrambled with the session's key. */
export class CTUserBalance extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    ['/banker/balance_get', (answer, error) => this.onBalanceGet(answer, error, false)],
    ['/bankerfun/balance_get', (answer, error) => this.onBalanceGet(answer, error, true)],
  ]);
  override readonly commands = new Map<string, TRoute>([
    ['/banker/balance_update', (push) => this.onBalanceGet(push, 0, false)],
    ['/bankerfun/balance_update', (push) => this.onBalanceGet(push, 0, true)],
  ]);

  doBalanceGet(fun: boolean): boolean {
    if (!this.m_user.isLogin) return false;
    const request = requestNode('user', { id: this.m_user.m_id });
    const handler = fun ? this.m_user.m_casherVirtIO : this.m_user.m_casherRealIO;
    const onSilence = () => this.m_user.dispatchEvent(eventOf(fun), 1);
    const sent = this.m_user.m_requests.send(handler, 'balance_get', request, { onSilence });
    this.m_user.trace(request.toPrint());
    return sent;
  }

  /** An answer or a push. Away from the tables the player may now be due free coins. */
  onBalanceGet(answer: CTNode, error: number, fun: boolean): void {
    const event = eventOf(fun);
    const data = error ? null : childNode(answer, 'user');
    const balance = data ? this.readBalance(data, 'balance') : null;
    if (!data || balance === null) {
      this.m_user.dispatchEvent(event, 1);
      return;
    }
    if (fun) {
      this.m_user.m_balanceVirt = balance;
      this.m_user.m_balanceVirt_loc = this.readBalance(data, 'b2') ?? balance;
    } else this.m_user.m_balanceReal = balance;
    this.m_user.dispatchEvent(event);
    if (!this.m_user.lobby.isLocationGame()) this.m_user.setBalanceRefund();
  }

  private readBalance(data: CTNode, attribute: string): number | null {
    const text = data.getAttr(attribute);
    const balance = Number.parseFloat((text && this.m_user.session.decode(text)) || '');
    return Number.isNaN(balance) ? null : balance;
  }
}

function eventOf(fun: boolean): string {
  return fun ? CTUserConst.EVENT_BALANCE_VIRT_GET : CTUserConst.EVENT_BALANCE_REAL_GET;
}
