import { CELanguageConst } from '../../language/CELanguageConst';
import type { CTThing } from '../../struct/CTThing';
import { CTUserItem } from '../../struct/CTUserItem';
import { CElementsConst } from '../CElementsConst';
import { CEIconList } from '../lists/CEIconList';
import type { TEid } from '../lists/CEListElement';

const FIRST_ITEMS = 12;
/** Pixels below the view that are kept filled. */
const RESERVE = 100;

type TEntry = CTThing | CTUserItem;

/**
 * The grid of things: those on sale with their prices, or a player's with where they came from. It grows as it is
 * scrolled. A click raises "click" with the eid; the item's data is its entry, and the owner selects.
 */
export class CEThingsContainers extends CEIconList {
  private m_market = false;
  /** All entries that can be shown; the first of them have items. */
  private m_array_data: TEntry[] = [];
  /** A grid that is filled while hidden, or that gets more room, has no scroll to wait for. */
  private readonly m_size = new ResizeObserver(() => this.onScroll());

  constructor(private readonly m_list: HTMLElement) {
    super(m_list);
    m_list.replaceChildren();
    this.walkByArrows();
  }

  override onDestroy(): void {
    this.removeAll();
    super.onDestroy();
  }

  setDataMarket(things: readonly CTThing[]): void {
    this.fill(things, true);
  }

  setDataUser(items: readonly TEntry[]): void {
    this.fill(items, false);
  }

  override removeAll(): void {
    this.unwatch();
    this.m_array_data = [];
    super.removeAll();
  }

  /** Builds the items up to that one, if it is among the entries. */
  buildUpTo(eid: TEid): void {
    const index = this.m_array_data.findIndex((entry) => eidOf(entry) === String(eid));
    this.build(index + 1);
  }

  override updateLanguage(): void {
    for (const [index, item] of this.getListElements().entries()) item.setText(this.labelOf(this.m_array_data[index]));
  }

  override addItem(): number {
    return 0;
  }

  override addItemEl(): number {
    return 0;
  }

  override deleteItemInd(): boolean {
    return false;
  }

  private fill(entries: readonly TEntry[], market: boolean): void {
    this.removeAll();
    this.m_market = market;
    this.m_array_data = entries.filter(({ m_id }) => {
      const thing = CElementsConst.getThingData(m_id);
      return thing?.isInitXml() && (!market || thing.isInitServ());
    });
    this.build(FIRST_ITEMS);
    if (this.isWhole()) return;
    this.listenElement(this.m_list, 'scroll', this.onScroll);
    this.m_size.observe(this.m_list);
    this.onScroll();
  }

  private isWhole(): boolean {
    return this.getListElements().length >= this.m_array_data.length;
  }

  private build(count: number): void {
    for (const entry of this.m_array_data.slice(this.getListElements().length, count)) {
      const item = this.getNewElement();
      const element = item?.display();
      if (!item || !element) throw new Error('the list of things has no sample item');
      this.addItemEx(eidOf(entry), entry, item);
      item.setIcon(CElementsConst.getThingUrl(entry.m_id));
      item.setText(this.labelOf(entry));
      item.getIcon()?.setAttribute('alt', CEThingsContainers.getName(entry.m_id));
      // cells of a grid cannot stand in the groups of a long list
      CEThingsContainers.appendChildLUL(this.m_list, element);
    }
  }

  /** The name of a thing in the current language. */
  static getName(id: string): string {
    return CElementsConst.getThingData(id)?.m_name?.get(CELanguageConst.getCurLanguage()) ?? '';
  }

  private labelOf(entry: TEntry): string {
    if (!(entry instanceof CTUserItem)) return this.m_market ? String(entry.m_period_price) : '';
    if (entry.isThing()) return entry.m_user_from_nick;
    const isBirthday = entry.isBirthDayThing();
    const key = isBirthday ? CELanguageConst.THINGS_BIRTHDAY_NAME : entry.m_game + CELanguageConst.PREFIX_GAMES_NAME;
    return CELanguageConst.getLanguageStr(key);
  }

  private unwatch(): void {
    this.unlistenElement(this.m_list, 'scroll', this.onScroll);
    this.m_size.disconnect();
  }

  private isNearEnd(): boolean {
    const { clientHeight, scrollHeight, offsetHeight, scrollTop } = this.m_list;
    const content = Math.max(scrollHeight, offsetHeight, clientHeight);
    return content > 0 && content - scrollTop <= clientHeight + RESERVE;
  }

  private onScroll(): void {
    while (!this.isWhole() && this.isNearEnd()) this.build(this.getListElements().length + 1);
    if (this.isWhole()) this.unwatch();
  }
}

function eidOf(entry: TEntry): string {
  return entry instanceof CTUserItem ? entry.m_id_item : entry.m_id;
}
