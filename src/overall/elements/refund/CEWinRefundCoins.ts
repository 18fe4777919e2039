import { CVObject } from '../../../visuals/CVObject';
import { CTEvent, type TListener } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CEItemButton } from '../controls/CEItemButton';
import { CEDialogWinOk } from '../windows/CEDialogWinOk';

/** Coins that come with a status. */
const COINS_CLUB = '+300';
const COINS_VIP = '+5000';
const COINS_FREE = 20;

/** Offers coins to a player who has run out of them. A choice is told by "event_item_change" with its code. */
export class CEWinRefundCoins extends CEDialogWinOk {
  static readonly DEF_ID_WINDOW_REFUND = 'vm_dialog_win_refund_add_coins';
  static readonly BUTTON_FREE = 1;
  static readonly BUTTON_COINS = 2;
  static readonly BUTTON_CLUB = 4;
  static readonly BUTTON_VIP = 8;

  /** The choices that can be taken. */
  m_mask = 0;
  private m_items: CEItemButton[] = [];

  /** `coins`: what the free choice brings. */
  initWindow(mask = 0xff, auto_remov = false, fun_ok: TListener | null = null, coins = COINS_FREE): void {
    this.m_mask = mask;
    const text = (key: string): string => CELanguageConst.getLanguageStr(key);
    this.initOK(text(CELanguageConst.WIN_PAY_REFUND_NAME), text(CELanguageConst.PROVODNIK_B_CLOSE), auto_remov, fun_ok);
    const { BUTTON_FREE, BUTTON_COINS, BUTTON_CLUB, BUTTON_VIP } = CEWinRefundCoins;
    const [pay, get] = [text(CELanguageConst.WIN_PAY_REFUND_PAY), text(CELanguageConst.WIN_PAY_REFUND_AND_GET)];
    const free = [CELanguageConst.WIN_PAY_REFUND_COINS, CELanguageConst.WIN_PAY_REFUND_FREE].map(text);
    const [club, vip] = [CTUserInfo.STATUS_CLUB, CTUserInfo.STATUS_VIP].map((one) =>
      CELanguageConst.getStatusName(one),
    );
    this.addItem('eo_coins_free', BUTTON_FREE, mask, text(CELanguageConst.WIN_PAY_REFUND_GET), `+${coins}`, ...free);
    this.addItem('eo_pay_coins', BUTTON_COINS, mask, pay, text(CELanguageConst.CASH_TEXT_METOD_PAY_COINS));
    this.addItem('eo_pay_club', BUTTON_CLUB, mask, pay, club, get, COINS_CLUB);
    this.addItem('eo_pay_vip', BUTTON_VIP, mask, pay, vip, get, COINS_VIP);
  }

  override onDestroy(): void {
    for (const item of this.m_items) CVObject.destroyCVObject(item);
    super.onDestroy();
  }

  override updateLanguage(): void {
    // the window is short-lived
  }

  private addItem(className: string, code: number, mask: number, first: string, ...more: string[]): void {
    const element = this.getHtmlObject(className);
    if (!element) return;
    const item = new CEItemButton(element, String(code));
    this.m_items.push(item);
    item.setText(first, ...more);
    if (mask & code) {
      item.setEnable();
      item.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickItem, code));
    } else item.setDisable();
    item.enabled = (mask & code) !== 0;
  }

  private onClickItem(_event: CTEvent, code: number): void {
    this.eventCast(CElementsConst.EVENT_ITEM_CHANGE, 0, code);
  }
}
