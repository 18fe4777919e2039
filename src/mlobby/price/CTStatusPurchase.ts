import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTRequests } from '../../overall/struct/CTRequests';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';
import type { CEWinChashBase } from './CEWinChashBase';
import type { CTStatusPrice } from './CTStatusPrice';
import { getCoinsStr, getDaysStr } from './priceTexts';
import { readStatusPrice } from './readPrices';

/** Buys the statuses for coins that are chosen in one cash window, one at a time, and ends with that window. */
export class CTStatusPurchase {
  static readonly METHOD_CASH_PAY_STATUS = 'payst';

  private readonly m_requests: CTRequests;
  /** What is being asked about or paid. */
  private m_cur_price: CTStatusPrice | null = null;
  private m_wait_dialog: HTMLElement | null = null;

  constructor(
    private readonly m_view: CVLobby,
    win: CEWinChashBase,
    handler: CNHandler,
  ) {
    this.m_requests = new CTRequests(handler);
    win.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(this, this.onPayStatusOfCoins));
    win.addEventListener(CTEvent.EVENT_DESTROY, CTEvent.CBind(this, this.destroy));
  }

  private destroy(): void {
    if (this.m_requests.isWaiting()) this.m_view.m_return.leavePurchase();
    this.m_requests.destroy();
    this.end();
  }

  private end(): void {
    CVObject.removeChildLUL(this.m_wait_dialog);
    this.m_wait_dialog = null;
    this.m_cur_price = null;
  }

  private onPayStatusOfCoins({ context: price }: CTEvent<CTStatusPrice | null>): void {
    if (!price || this.m_cur_price) return;
    this.m_cur_price = price;
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    showBox(this.m_view, {
      text: describe(CELanguageConst.CASH_TEXT_WIN_YES_PAY_STATUS, price).replace('{many}', String(price.m_price)),
      ok: CELanguageConst.LOBBY_WINDOW_BUTTON_YES,
      cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_NO,
      onOk: () => this.onOkPayStatus(),
      onCancel: () => this.end(),
    });
  }

  private onOkPayStatus(): void {
    if (!this.m_cur_price || this.m_requests.isWaiting()) return;
    const { m_status: status, m_duratin: count, m_price: price } = this.m_cur_price;
    // the new status may be told by a push before the answer comes
    const before = this.m_view.lobby().user?.status ?? '';
    this.m_wait_dialog = this.m_view.load(CElementsConst.VM_WAIT_LOADER_1);
    if (this.m_wait_dialog) this.m_view.layerModal().addChild(this.m_wait_dialog);
    const onEnd = (error: number, answer: CTNode | null): void => {
      this.end();
      if (error || !this.tellBought(answer, before)) this.tellFailure(error);
    };
    this.m_requests.send(CTStatusPurchase.METHOD_CASH_PAY_STATUS, requestNode('pay', { status, count, price }), onEnd, {
      kind: CNHandler.TYPE_SEND_HTTP,
      onLate: (answer) => this.tellBought(answer, before),
    });
  }

  /** False when the answer tells of no purchase. */
  private tellBought(answer: CTNode | null, before: string): boolean {
    const pay = answer?.getName() === 'ok' ? childNode(answer, 'pay') : null;
    if (!pay) return false;
    const bought = readStatusPrice(pay, 'count');
    const { LOBBY_TEXT_PAY_STATUS_INFO, LOBBY_TEXT_PAY_STATUS_NEXT_INFO } = CELanguageConst;
    const key = bought.m_status === before ? LOBBY_TEXT_PAY_STATUS_NEXT_INFO : LOBBY_TEXT_PAY_STATUS_INFO;
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    showBox(this.m_view, { text: describe(key, bought).replace('{price}', getCoinsStr(bought.m_price)) });
    this.m_view.lobby().user?.doProfileLoad();
    return true;
  }

  private tellFailure(error: number): void {
    const { getLanguageStr } = CELanguageConst;
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
    if (error === CTRequests.ERROR_SILENCE) this.m_view.onShowError(getLanguageStr('CASH_ERROR_NO_ANSWER'));
    else this.m_view.onShowError(`${getLanguageStr('CASH_ERROR_STATUS')} Error = ${error}`);
  }
}

function describe(key: string, { m_status, m_duratin }: CTStatusPrice): string {
  return CELanguageConst.getLanguageStr(key)
    .replace('{status}', () => CELanguageConst.getStatusName(m_status))
    .replace('{day}', getDaysStr(m_duratin));
}
