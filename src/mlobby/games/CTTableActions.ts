import { CEConvention } from '../../overall/convention/CEConvention';
import { CEFindConvention } from '../../overall/convention/CEFindConvention';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CVListTables } from '../../overall/elements/tables/CVListTables';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTUserSelfInfo } from '../../overall/struct/CTUserSelfInfo';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { requestNode } from '../../overall/struct/requestNode';
import type { TTableEntry } from '../stay/TTableEntry';
import { CTConventionMemory } from './CTConventionMemory';
import { TABLE_ERRORS } from './CTTableRefusals';
import type { CVNavigatorGames } from './CVNavigatorGames';
import { conventionNode, fillConvention } from './conventionNode';
import { getSeatPrice, limitWishes, showSeatPrice } from './seatPrice';
import { showKeyWindow } from './showKeyWindow';

/** What the player does with the tables of a room: creates, joins, watches and finds one. */
export class CTTableActions extends CTObject {
  private readonly m_memory: CTConventionMemory;
  /** The conditions that are being set. */
  private m_window: CEConvention | null = null;

  constructor(private readonly m_tab: CVNavigatorGames) {
    super();
    const { m_rooms: view } = m_tab.m_screen;
    this.m_memory = new CTConventionMemory(m_tab.lobby.getShared());
    this.listenTo(view, CElementsConst.EVENT_TABLE_CREATE, this.onCreate);
    this.listenTo(view, CElementsConst.EVENT_TABLE_AUTOIN, this.onFind);
    this.listenList(view.m_tables);
  }

  override onDestroy(): void {
    this.closeWindow();
    super.onDestroy();
  }

  /** A list whose play and watch buttons act. */
  listenList(list: CVListTables): void {
    this.listenTo(list, CElementsConst.EVENT_TABLE_CREATE, this.onCreate);
    this.listenTo(list, CElementsConst.EVENT_TABLE_PLAY, this.onPlay);
    this.listenTo(list, CElementsConst.EVENT_TABLE_VIEW, this.onView);
  }

  updateLanguage(): void {
    this.m_window?.updateTexts();
  }

  closeWindow(): void {
    const window = this.m_window;
    this.m_window = null;
    window?.removeParentChild();
    window?.destroy();
  }

  /** Takes a seat, or with `watch` a place among the spectators. */
  join(id: string, watch: boolean): void {
    const { m_refusals, m_rooms, m_stay } = this.m_tab;
    const table = m_rooms.getTable(id);
    if (!table || this.isHere(id, watch)) return;
    if (!watch && !m_refusals.canPlay(() => this.joinAgain(id), table.m_bet)) return;
    const join = (key: string): void => m_stay.askLeave(() => this.sendJoin(id, watch, key));
    if (table.m_private) this.askKey(join);
    else join('');
  }

  /** The list of tables that opens at a table names that one too; who watches there may still want a seat. */
  private isHere(id: string, watch: boolean): boolean {
    const { m_location, m_people, m_stay } = this.m_tab;
    return id === String(m_location.m_table) && (watch || !!m_stay.control?.isPlayer(m_people.getSelfId()));
  }

  /** Time has passed since the player chose that table. */
  private joinAgain(id: string): void {
    if (!this.isFree()) return;
    if (this.m_tab.m_rooms.getTable(id)) this.join(id, false);
    else this.m_tab.m_refusals.showError(TABLE_ERRORS.NOT_FOUND);
  }

  private sendJoin(id: string, watch: boolean, key: string): void {
    const request: Record<string, string | number> = { id, ...this.getPlace() };
    if (watch) request.watch = 'yes';
    if (key) request.key = key;
    const onRefuse = (error: number): boolean => {
      if (error !== TABLE_ERRORS.WRONG_KEY) return false;
      this.askKey((again) => this.sendJoin(id, watch, again), key !== '');
      return true;
    };
    this.enter(CNConst.METHOD_TABLE_JOIN, requestNode('table', request), watch, onRefuse);
  }

  private askKey(onKey: (key: string) => void, failed = false): void {
    showKeyWindow(this.m_tab.m_view, onKey, failed);
  }

  private onPlay(event: CTEvent<string>): void {
    if (this.isFree()) this.join(event.context, false);
  }

  private onView(event: CTEvent<string>): void {
    if (this.isFree()) this.join(event.context, true);
  }

  private onCreate(): void {
    const handler = this.m_tab.m_rooms.room?.m_handle;
    const root = handler && this.m_tab.m_view.getConventionWin(handler.m_name);
    if (!root || !this.isFree() || !this.m_tab.m_refusals.canPlay(() => this.onCreate())) return;
    const window = new CEConvention(root);
    const mayLock = this.m_tab.m_people.user?.isCapability(CTUserSelfInfo.TYPE_CAPABILITY_PRIVTABLE) ?? false;
    window.initConvention(handler.m_convention, true, mayLock);
    const before = this.m_memory.getCreate(handler.m_name);
    if (before) window.setValue(before);
    const typed = this.keepTyped(window, `table ${handler.m_name}`);
    if (typed) window.setValue(typed.conditions);
    if (typed) window.setKey(typed.key);
    const onOk = (): void => {
      const convention = window.getValue();
      this.m_memory.setCreate(handler.m_name, window.isDefault() ? null : convention);
      this.create(convention, window.getKey());
    };
    window.addEventListener(CElementsConst.EVENT_OK, CTEvent.CBind(this, onOk));
    this.openWindow(window);
  }

  /** Conditions that were left half set wait for the next window for that game. */
  private keepTyped(window: CEConvention, id: string): { conditions: CTConventionData; key: string } | null {
    const { m_forms } = this.m_tab.m_view;
    const typed = m_forms.take<{ conditions: CTConventionData; key: string }>(id);
    const onAnswer = ({ context: isClosed }: CTEvent<unknown>): void => {
      if (isClosed !== true) m_forms.drop(window);
    };
    m_forms.watch(window, { id, getTyped: () => ({ conditions: window.getValue(), key: window.getKey() }) });
    for (const type of [CElementsConst.EVENT_OK, CElementsConst.EVENT_CANCLE])
      window.addEventListener(type, CTEvent.CBind(this, onAnswer));
    return typed;
  }

  private create(convention: CTConventionData, key = ''): void {
    const node = requestNode('table', key ? { ...this.getPlace(), key } : this.getPlace());
    node.addNode(conventionNode(convention));
    this.enter(CNConst.METHOD_TABLE_CREATE, node);
  }

  /** Context: 0 at once, 1 after the wishes have been told. */
  private onFind(event: CTEvent<number>): void {
    const handler = this.m_tab.m_rooms.room?.m_handle;
    if (!handler || !this.isFree() || !this.m_tab.m_refusals.canPlay(() => this.onFind(event))) return;
    const { wishes, kind } = this.m_memory.getFind(handler.m_name);
    if (event.context === 0 && !this.isOutgrown(handler, wishes)) {
      this.find(handler, wishes, kind);
      return;
    }
    const root = this.m_tab.m_view.getConventionWin(handler.m_name);
    if (!root) return;
    const window = new CEFindConvention(root, (ok, wanted) => showSeatPrice(ok, getSeatPrice(handler, wanted)));
    window.initConvention(handler.m_convention);
    window.setValue(wishes);
    window.setKind(kind);
    const onChange = (change: CTEvent<CTConventionData>): void => {
      this.m_memory.setFind(handler.m_name, change.context, window.getKind());
      this.showPrice(handler);
      this.find(handler, change.context, window.getKind());
    };
    window.addEventListener(CElementsConst.EVENT_CHANGE, CTEvent.CBind(this, onChange));
    this.openWindow(window);
  }

  /** "Quick game" names what its seat costs. */
  showPrice(handler: CTHandlerData): void {
    this.m_tab.m_screen.m_rooms.setPrice(getSeatPrice(handler, this.m_memory.getFind(handler.m_name).wishes));
  }

  /** The wishes are from richer days: without them the coins would do. The player sees them then. */
  private isOutgrown({ m_convention }: CTHandlerData, wishes: CTConventionData): boolean {
    const coins = this.getCoins();
    const isDear = (wanted: CTConventionData): boolean => fillConvention(m_convention, wanted, coins).getBet() > coins;
    return isDear(wishes) && !isDear(new CTConventionData());
  }

  private getCoins(): number {
    const { user } = this.m_tab.m_people;
    return user?.isBalanceFun() ? user.getBalanceFun() : Number.POSITIVE_INFINITY;
  }

  private find(handler: CTHandlerData, wishes: CTConventionData, kind: number): void {
    // only the client knows what a game's conditions may be, so it makes the new table itself
    const createNew = (): void => this.create(fillConvention(handler.m_convention, wishes, this.getCoins()));
    if (kind === CEFindConvention.KIND_NEW) {
      createNew();
      return;
    }
    const node = requestNode('find', { ...this.getPlace(), type: kind });
    node.addNode(conventionNode(limitWishes(handler, wishes)));
    const onRefuse = (error: number): boolean => {
      if (error !== TABLE_ERRORS.NOT_FOUND) return false;
      if (kind === CEFindConvention.KIND_ANY) createNew();
      else {
        const text = CELanguageConst.getLanguageStr('LOBBY_FIND_NO_TABLE');
        this.m_tab.m_screen.showBox({ text });
      }
      return true;
    };
    this.enter(CNConst.METHOD_TABLE_FIND, node, false, onRefuse);
  }

  private enter(method: string, node: CTNode, watch = false, onRefuse?: TTableEntry['onRefuse']): void {
    const room = this.m_tab.m_rooms.room;
    if (!room?.m_handle) return;
    this.m_tab.m_entry.enter({
      m_handler: room.m_handle.m_name,
      m_room: room.m_id,
      m_currency: room.m_currency,
      m_request: { method, node },
      m_table: 0,
      m_watch: watch,
      m_replace: false,
      onRefuse,
    });
  }

  private getPlace(): { room: number; handle: string } {
    const room = this.m_tab.m_rooms.room;
    return { room: room?.m_id ?? 0, handle: room?.m_handle?.m_name ?? '' };
  }

  private isFree(): boolean {
    return !this.m_tab.m_entry.isLoad();
  }

  private openWindow(window: CEConvention): void {
    this.closeWindow();
    this.m_window = window;
    this.m_tab.m_screen.addWindow(window);
  }
}
