import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CTUser } from '../../overall/struct/user/CTUser';

/** A status for coins. */
export class CTStatusPrice {
  m_id = 0;
  m_status = '';
  /** Coins. */
  m_price = 0;
  /** Days. */
  m_duratin = 0;

  /** Nobody buys a status below their own, or one they cannot pay. */
  isAvailable(user: CTUser): boolean {
    return !this.isLower(user) && this.m_price <= user.getBalanceFun();
  }

  isLower(user: CTUser): boolean {
    return CTUserInfo.getRangStatus(this.m_status) < CTUserInfo.getRangStatus(user.status);
  }
}
