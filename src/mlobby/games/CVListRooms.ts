import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import { CECheckBox } from '../../overall/elements/controls/CECheckBox';
import { CVListTables } from '../../overall/elements/tables/CVListTables';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import type { CTRoomData } from '../../overall/struct/games/CTRoomData';
import { CVObject } from '../../visuals/CVObject';
import { getWebSiteName } from '../writeWebSite';
import { CVRoomTab } from './CVRoomTab';
import { showSeatPrice } from './seatPrice';

const TABS = [1, 2, 3, 4];

/** A game's rooms and the tables of one of them. It tells what the player wants; `m_tables` tells of single tables. */
export class CVListRooms extends CVObject {
  /** Back to the list of games. */
  static readonly EVENT_GAMES = 'event_games';
  /** The room is to follow the rating, or no longer. */
  static readonly EVENT_AUTO = 'event_auto_rooms';

  readonly m_tables = new CVListTables();
  private m_tabs: CVRoomTab[] = [];
  private m_auto: CECheckBox | null = null;
  private m_buttons = new Map<string, Button | null>();
  private m_handler: CTHandlerData | null = null;
  private m_room = 0;
  private m_rating: number | null = null;
  private m_price = 0;

  override create(root: Element | null): boolean {
    if (!super.create(root) || !this.m_tables.create(this.getHtmlObject('eo_tables_list'))) return false;
    this.m_tables.init();
    this.m_tabs = TABS.flatMap((number) => {
      const tab = this.getHtmlObject(`eo_room_${number}`);
      return tab ? new CVRoomTab(tab, number) : [];
    });
    for (const tab of this.m_tabs) this.listenTo(tab, CElementsConst.EVENT_ITEM_CHANGE_ROOM, this.dispatchEvent);
    this.m_auto = CECheckBox.newCheckBox(this.getHtmlObject('eo_rooms_auto'));
    this.m_auto?.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(this, this.onChangeAuto));
    this.initButton('eo_b_games', CVListRooms.EVENT_GAMES);
    this.initButton('eo_b_create', CElementsConst.EVENT_TABLE_CREATE);
    this.initButton('eo_b_auto', CElementsConst.EVENT_TABLE_AUTOIN, 0);
    this.initButton('eo_b_auto_ed', CElementsConst.EVENT_TABLE_AUTOIN, 1);
    this.comment('eo_b_create', CELanguageConst.COMMENT_CREATE_TABLE);
    this.comment('eo_b_auto', CELanguageConst.COMMENT_AUTO_IN_TABLE);
    this.comment('eo_rooms_rating', CELanguageConst.COMMENT_BASE_RATING);
    this.showSite();
    this.updateLanguage();
    return true;
  }

  override onDestroy(): void {
    for (const part of ['eo_b_create', 'eo_b_auto', 'eo_rooms_rating']) {
      const element = this.getHtmlObject(part);
      if (element) CElementsConst.delObjectComment(element);
    }
    for (const part of [...this.m_tabs, ...this.m_buttons.values(), this.m_auto, this.m_tables]) part?.destroy();
    super.onDestroy();
  }

  updateLanguage(): void {
    if (this.m_display) CELanguageConst.labelParts(this.m_display); // it may stand outside the page
    const single = CTBaseConst.isSingleGame();
    const { LOBBY_TABLE_CREATE, LOBBY_TABLE_CREATE_SINGLE } = CELanguageConst;
    this.setLabel('eo_b_create', single ? LOBBY_TABLE_CREATE_SINGLE : LOBBY_TABLE_CREATE);
    this.showPrice();
    if (this.m_auto) this.m_auto.label = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_NAME_AUTO_SET_ROOMS);
    this.m_tables.updateLanguage();
    this.showHandler();
    this.showRating();
  }

  /** `games`: there are other games to go back to. */
  setRoom(handler: CTHandlerData, room: number, games: boolean): void {
    const icon = this.m_handler === handler ? null : CTBaseConst.getGameImg(handler.m_name);
    const old = CVObject.getHtmlObj(this.getHtmlObject('eo_rooms_header'), 'eo_icon');
    if (icon && old) {
      icon.setAttribute('class', old.getAttribute('class') ?? '');
      old.replaceWith(icon);
    }
    this.m_handler = handler;
    this.m_tables.setGame(handler);
    this.m_room = room;
    CVObject.setVisibleD(this.getHtmlObject('eo_b_games'), games);
    this.showHandler();
  }

  /** What the seat may cost that "Quick game" finds; 0: nothing is paid for it. */
  setPrice(price: number): void {
    this.m_price = price;
    this.showPrice();
  }

  /** The rooms' numbers of players have changed. */
  updateRooms(): void {
    this.showHandler();
  }

  /** The own rating in the game; null: nobody is signed in. */
  setRating(rating: number | null): void {
    this.m_rating = rating;
    this.showRating();
  }

  get auto(): boolean {
    return this.m_auto?.checked ?? false;
  }

  set auto(auto: boolean) {
    if (this.m_auto) this.m_auto.checked = auto;
  }

  private showPrice(): void {
    this.setLabel('eo_b_auto', CELanguageConst.LOBBY_TABLE_AUTO_IN);
    showSeatPrice(this.m_buttons.get('eo_b_auto'), this.m_price);
  }

  private showHandler(): void {
    const handler = this.m_handler;
    const name = this.getHtmlObject('eo_rooms_name');
    if (!handler) return;
    if (name) name.textContent = CELanguageConst.getLanguageStr(handler.m_name + CELanguageConst.PREFIX_GAMES_NAME);
    for (const tab of this.m_tabs)
      tab.setRooms(
        handler.m_rooms.filter((room) => tabOf(room) === tab.m_number),
        this.m_room,
      );
  }

  private showRating(): void {
    const rating = this.getHtmlObject('eo_rooms_rating');
    const text = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_RATING_TEXT);
    if (rating) rating.textContent = this.m_rating === null ? '' : `${text}: ${this.m_rating}`;
  }

  private showSite(): void {
    const site = this.getHtmlObject('eo_rooms_site');
    if (site) site.textContent = getWebSiteName(); // no link: a second page would sign the player out of this one
  }

  private initButton(part: string, type: string, context: unknown = null): void {
    const button = Button.newButton(CVObject.getHtmlObj(this.getHtmlObject('eo_rooms_header'), part));
    this.m_buttons.set(part, button);
    const cast = () => this.dispatchEvent(new CTEvent(type, 0, context, null, this));
    button?.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(this, cast));
  }

  private setLabel(part: string, key: string): void {
    const button = this.m_buttons.get(part);
    if (button) button.label = CELanguageConst.getLanguageStr(key);
  }

  private comment(part: string, key: string): void {
    const element = this.getHtmlObject(part);
    if (element) CElementsConst.addObjectComment(element, key);
  }

  private onChangeAuto(): void {
    this.dispatchEvent(new CTEvent(CVListRooms.EVENT_AUTO, 0, this.auto, null, this));
  }
}

/** Rooms without a tab of their own join the first one. */
function tabOf(room: CTRoomData): number {
  return TABS.includes(room.m_id) ? room.m_id : TABS[0];
}
