import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEThingsContainers } from '../../overall/elements/things/CEThingsContainers';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { isolateNick } from '../../overall/object/isolateNick';
import { CTRequests } from '../../overall/struct/CTRequests';
import type { CTThing } from '../../overall/struct/CTThing';
import { CTUserItem } from '../../overall/struct/CTUserItem';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';
import { DAY, getThingPrice } from './thingTerms';

const ERROR_NO_COINS = 1;
const REFUSALS = new Map<number, string>([
  [ERROR_NO_COINS, CELanguageConst.THINGS_LOBBY_MESSAGE_NO_MANY],
  [15, CELanguageConst.THINGS_MESSAGE_NO_PAY_CHATBAN],
  [16, CELanguageConst.THINGS_MESSAGE_NO_PAY_BLACK],
  [CTRequests.ERROR_SILENCE, 'CASH_ERROR_NO_ANSWER'],
]);

/** A gift as the player has put it together. */
export interface TGift {
  readonly thing: CTThing;
  readonly days: number;
  readonly user_to: string;
  readonly comment: string;
}

/** Buys gifts, one at a time, and tells how each purchase has ended. The market window owns it. */
export class CTThingPurchase {
  private readonly m_requests: CTRequests | null;

  constructor(private readonly m_view: CVLobby) {
    const handler = m_view.lobby().session?.handler('/thing/');
    this.m_requests = handler ? new CTRequests(handler) : null;
  }

  destroy(): void {
    if (this.isWaiting()) this.m_view.m_return.leavePurchase();
    this.m_requests?.destroy();
  }

  isWaiting(): boolean {
    return this.m_requests?.isWaiting() ?? false;
  }

  /** `onEnd` runs when a request that went out has ended, and hears whether the gift was bought. */
  buy({ thing, days, user_to, comment }: TGift, onEnd: (isBought: boolean) => void): void {
    const { user } = this.m_view.lobby();
    if (!user || this.isWaiting()) return;
    if (getThingPrice(thing, days) > user.getBalanceFun()) {
      this.outErrorThing(ERROR_NO_COINS);
      return;
    }
    const info = CTFunStat.codeURL_COI_1251(comment);
    const request = requestNode('thing', { id: thing.m_id, period: days * DAY, user_from: user.m_id, user_to, info });
    const onBuyThing = (error: number, answer: CTNode | null): void => {
      const isBought = !error && this.tellBought(answer);
      onEnd(isBought);
      if (!isBought) this.outErrorThing(error);
    };
    const onLate = (answer: CTNode | null): boolean => this.tellBought(answer);
    this.m_requests?.send('buy', request, onBuyThing, { adress: CNConst.ADRESS_TO_PROGRAM, onLate });
  }

  /** False when the answer holds no thing. */
  private tellBought(answer: CTNode | null): boolean {
    const node = answer && childNode(answer, 'ok.item');
    if (!node) return false;
    const item = new CTUserItem();
    item.parseItem(node);
    item.m_id_item = node.getAttr('item_id');
    // of an own thing the club tells by a push
    if (item.m_user_to !== String(this.m_view.lobby().user?.m_id)) CElementsConst.sendAddNewThing(item);
    const text = CELanguageConst.getLanguageStr(CELanguageConst.THINGS_WIN_MARKET_MESS_PAY)
      .replace('{thing}', () => CEThingsContainers.getName(item.m_id))
      .replace('{player}', () => isolateNick(item.m_user_to_nick));
    showBox(this.m_view, { text });
    return true;
  }

  private outErrorThing(error: number): void {
    const key = REFUSALS.get(error);
    const text = CELanguageConst.getLanguageStr(key ?? 'THINGS_ERROR_NOT_BOUGHT');
    this.m_view.onShowError(key ? text : `${text} Error: ${error}`);
  }
}
