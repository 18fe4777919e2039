import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { isolateNick } from '../../overall/object/isolateNick';
import type { CVLobby } from '../CVLobby';
import { closeWindow } from '../lobbyWindows';
import { CEWinCashSelect, type TPaySystem } from './CEWinCashSelect';
import type { IPayChannel, TPurchase } from './IPayChannel';
import { getPayFields, sendPostToUrl } from './payForm';
import { getPaySystems, type TWebSystem } from './paySystems';
import { getPayStr } from './priceTexts';
import { tellNoStart } from './tellNoStart';

const { getLanguageStr } = CELanguageConst;

/** Paying on the club's own site: the player chooses a system, whose page opens in a new window. */
export class CTWebPayment implements IPayChannel {
  private readonly m_paysystems = getPaySystems();
  private m_select: CEWinCashSelect | null = null;

  constructor(private readonly m_view: CVLobby) {}

  destroy(): void {
    this.m_select = closeWindow(this.m_select);
  }

  pay(purchase: TPurchase): void {
    const [first, second] = this.m_paysystems;
    if (second) this.choose(purchase);
    else if (first) this.onSendClickPay(first.type, purchase);
    else {
      CTBaseConst.logDEB('Error pay - empty pay system in net.xml (SYSTEMS_PAY_CASH)')();
      this.m_view.onShowError('Error empty pay system.');
    }
  }

  private choose(purchase: TPurchase): void {
    closeWindow(this.m_select);
    this.m_select = new CEWinCashSelect(this.m_view.load(CEWinCashSelect.DEF_ID_WINDOW));
    this.m_select.initCash(
      getLanguageStr(CELanguageConst.CASH_WIN_SELECT_PAY_NAME),
      getLanguageStr(CELanguageConst.PROVODNIK_B_CLOSE),
      describePurchase(purchase),
      getLanguageStr(CELanguageConst.CASH_WIN_SELECT_PAY_COMMENT),
      this.m_paysystems.map(describeSystem),
      purchase,
      (type, chosen) => this.onSendClickPay(type, chosen),
    );
    this.m_view.m_windows.open(this.m_select);
  }

  private onSendClickPay(type: string, purchase: TPurchase): void {
    const system = this.m_paysystems.find((one) => one.type === type);
    if (!system) return;
    const url = CTBaseConst.getParametrStr(system.target);
    const fields = getPayFields(system, purchase, this.m_view.lobby().user?.m_email ?? '');
    if (!url) tellNoStart(this.m_view);
    else if (!sendPostToUrl(url, fields)) this.m_view.onShowError(getLanguageStr('CASH_ERROR_PAY_WINDOW'));
  }
}

/** Markup. */
function describePurchase({ type, offer, nick }: TPurchase): string {
  const markup = (key: string): string => CELanguageConst.convertTextToHtml(getLanguageStr(key));
  const what = markup(CELanguageConst.CASH_WIN_SELECT_PAY_TXT).replace('{pay}', getPayStr(type, offer));
  const name = Object.assign(document.createElement('b'), { textContent: isolateNick(nick) }).outerHTML;
  return nick ? `${what} ${markup(CELanguageConst.CASH_FOR_PLAYER_PAY).replace('{player}', () => name)}` : what;
}

function describeSystem({ type, icon }: TWebSystem): TPaySystem {
  const m_name = getLanguageStr(CELanguageConst.PREFIX_PAY_SYS_NAME + type);
  return { m_type: type, m_name, m_comment: getLanguageStr(CELanguageConst.PREFIX_PAY_SYS_INFO + type), m_icon: icon };
}
