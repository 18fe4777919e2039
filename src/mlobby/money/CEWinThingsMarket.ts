import { CTBaseConst } from '../../base/CTBaseConst';
import { Button } from '../../overall/elements/controls/Button';
import { ComboBox } from '../../overall/elements/controls/ComboBox';
import { TextInputTextArea } from '../../overall/elements/controls/TextInputTextArea';
import { CEThingsContainers } from '../../overall/elements/things/CEThingsContainers';
import { CEDialogWinOk } from '../../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTThing } from '../../overall/struct/CTThing';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CVObject } from '../../visuals/CVObject';
import { CTLobbyConst } from '../CTLobbyConst';
import type { CVLobby } from '../CVLobby';
import { showFailure } from '../lobbyWindows';
import { getCoinsStr, getDaysStr, getDealStr } from '../price/priceTexts';
import { CTThingPurchase } from './CTThingPurchase';
import { getThingPrice, getUnitChoices, getUnitDays, listForSale } from './thingTerms';

/** The gift shop: the things on sale, and beside the chosen one for whom, for how long and with which words. */
export class CEWinThingsMarket extends CEDialogWinOk {
  static readonly DEF_ID_WINDOW = 'vm_win_market_things';

  private readonly m_grid = new CEThingsContainers(this.requirePart('eo_th_list'));
  private readonly m_to_user = new ComboBox(this.requirePart('eo_to_user_val'));
  private readonly m_period = new ComboBox(this.requirePart('eo_step_period'));
  private readonly m_comment = new TextInputTextArea(this.requirePart<HTMLTextAreaElement>('eo_th_comment_v'));
  private readonly m_pay = new Button(this.requirePart('eo_pay_item'));
  private readonly m_purchase: CTThingPurchase;
  private m_users: readonly CTUserInfo[] = [];
  private m_cur: CTThing | null = null;
  /** The player has been told that the things did not come. */
  private m_failed = false;

  constructor(
    element: Element | null,
    private readonly m_view: CVLobby,
  ) {
    super(element);
    this.m_purchase = new CTThingPurchase(m_view);
    this.m_to_user.initComboBox();
    this.m_period.initComboBox();
    this.m_period.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(this, this.onChangeStep));
    this.m_grid.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onSelectThing));
    this.listenPress(this.m_pay, this.onClikPay);
    m_view.lobby().addEventListener(CTLobbyConst.EVENT_LOADTHINGS, CTEvent.CBind(this, this.onInitThings));
    this.selectThing(null);
  }

  override onDestroy(): void {
    this.m_view.lobby().removeEventListener(CTLobbyConst.EVENT_LOADTHINGS, CTEvent.CBind(this, this.onInitThings));
    for (const part of [this.m_purchase, this.m_grid, this.m_pay, this.m_to_user, this.m_period, this.m_comment]) {
      part.destroy();
    }
    super.onDestroy();
  }

  initWindowMarket(users: readonly CTUserInfo[] | null): void {
    if (!users?.length) return;
    this.m_users = users;
    const { getLanguageStr, THINGS_WIN_LK_USER_MARKET, PROVODNIK_B_CLOSE } = CELanguageConst;
    const own = String(this.m_view.lobby().user?.m_id);
    const title = users.every(({ m_id }) => m_id === own) ? 'THINGS_WIN_MARKET_SELF' : THINGS_WIN_LK_USER_MARKET;
    this.initOK(getLanguageStr(title), getLanguageStr(PROVODNIK_B_CLOSE), true);
    if (CTBaseConst.isReSizeRem()) this.setFullScreenWin();
  }

  /** The things need both their descriptions and their terms of sale, which come in any order. */
  setInitThings(): void {
    const lobby = this.m_view.lobby();
    this.m_failed = false;
    lobby.initThingsXml(() => this.onFailure());
    lobby.initThingsServer(() => (lobby.isInitThingsServer() ? this.onInitThings() : this.onFailure()));
  }

  setDataThings(things: readonly CTThing[], users: readonly CTUserInfo[]): void {
    this.m_to_user.removeAll();
    for (const user of users) this.m_to_user.addItem(user.m_nick, String(user.m_id));
    this.m_to_user.selectedIndex = 0;
    this.selectThing(null);
    this.m_grid.setDataMarket(things);
  }

  /** The labels stand in the template. */
  override updateLanguage(): void {
    this.selectThing(this.m_cur);
  }

  selectThing(thing: CTThing | null): void {
    this.m_cur = thing;
    CVObject.setVisibleD(this.requirePart('eo_thing_right'), thing !== null);
    CVObject.setVisibleD(this.requirePart('eo_th_hint'), thing === null);
    this.requirePart('eo_th_name').textContent = thing && CEThingsContainers.getName(thing.m_id);
    this.m_period.removeAll();
    if (thing) this.showTerms(thing);
    this.onChangeStep();
    this.updatePay();
  }

  /** What goes with the gift. */
  get words(): string {
    return this.m_comment.text;
  }

  set words(words: string) {
    this.m_comment.text = words;
  }

  /** Days. */
  getPeriod(): number {
    return Number(this.m_period.selectedItemData);
  }

  getUserId(): string {
    return String(this.m_to_user.selectedItemData ?? '');
  }

  private showTerms(thing: CTThing): void {
    const days = getUnitDays(thing);
    this.requirePart('eo_th_unit').textContent = getDealStr(getDaysStr(days), getCoinsStr(thing.m_period_price));
    for (const units of getUnitChoices(thing)) this.m_period.addItem(getDaysStr(units * days), units * days);
    if (!this.m_period.setSelectedItem(thing.m_period_def * days)) this.m_period.selectedIndex = 0;
  }

  /** Choosing another thing does not free the button while a purchase is under way. */
  private updatePay(): void {
    this.m_pay.enabled = this.m_cur !== null && !this.m_purchase.isWaiting();
  }

  private onInitThings(): void {
    if (!this.isDestroy())
      this.setDataThings(listForSale(this.m_view.lobby().getThingsData()?.values() ?? []), this.m_users);
  }

  private onFailure(): void {
    if (this.isDestroy() || this.m_failed) return;
    this.m_failed = true;
    showFailure(this.m_view, 'THINGS_ERROR_LIST', () => this.setInitThings());
  }

  private onSelectThing({ context }: CTEvent<string>): void {
    const item = this.m_grid.getItemEid(context);
    const thing = item?.getData();
    if (!(thing instanceof CTThing)) return;
    this.m_grid.selectEid(context);
    this.selectThing(thing);
    item?.getElement().scrollIntoView({ block: 'nearest' }); // on a phone the panel has just taken half of the grid
  }

  private onChangeStep(): void {
    this.requirePart('eo_price_val').textContent = this.m_cur && String(getThingPrice(this.m_cur, this.getPeriod()));
  }

  private onClikPay(): void {
    if (!this.m_cur || !this.getUserId()) return;
    const gift = { thing: this.m_cur, days: this.getPeriod(), user_to: this.getUserId(), comment: this.m_comment.text };
    this.m_purchase.buy(gift, (isBought) => {
      if (isBought) this.words = '';
      this.updatePay();
    });
    this.updatePay();
  }
}
