import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTUser } from '../../overall/struct/user/CTUser';
import { CTStatusPrice } from './CTStatusPrice';
import { getDaysStr } from './priceTexts';

const CELLS = ['eo_status', 'eo_dey', 'eo_price', 'eo_action', 'vmcl_cash_lack'];

/** A row of the statuses for coins. */
export class CEPayElement extends CHIconLabel {
  /** Key of the text that tells why the player cannot have the status; empty: they can. */
  private m_lack = '';

  get price(): CTStatusPrice | null {
    const data = this.getData();
    return data instanceof CTStatusPrice ? data : null;
  }

  initDataPay(eid: string, price: CTStatusPrice, user: CTUser): boolean {
    this.initData(eid, price);
    this.updateData(user);
    return true;
  }

  override clearAll(): void {
    this.clearItem();
    super.clearAll();
  }

  clearItem(): void {
    this.setCells([]);
  }

  updateData(user: CTUser): void {
    const isAvailable = this.price?.isAvailable(user) ?? false;
    const element = this.getElement();
    element.classList.toggle('cl_actions', isAvailable);
    element.classList.toggle('cl_cash_disable', !isAvailable);
    element.setAttribute('aria-disabled', String(!isAvailable));
    const lack = this.price?.isLower(user) ? 'CASH_LACK_HIGHER' : 'CASH_LACK_COINS';
    this.m_lack = isAvailable ? '' : lack;
    this.updateLanguageEl();
  }

  override updateLanguageEl(): void {
    if (!this.price) return;
    const { m_status, m_duratin, m_price } = this.price;
    const action = CELanguageConst.getLanguageStr(CELanguageConst.CASH_NAME_BUTTON_PAY);
    const lack = this.m_lack && CELanguageConst.getLanguageStr(this.m_lack);
    this.setCells([CELanguageConst.getStatusName(m_status), getDaysStr(m_duratin), String(m_price), action, lack]);
  }

  private setCells(texts: readonly string[]): void {
    for (const [place, name] of CELLS.entries()) this.getHtmlObject(name)?.replaceChildren(texts[place] ?? '');
  }
}
