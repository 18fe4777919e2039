import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTPanelEventData } from '../../overall/elements/bars/CTPanelEventData';
import type { CVPanel } from '../../overall/elements/bars/CVPanel';
import { CVPanelNavigator } from '../../overall/elements/bars/CVPanelNavigator';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { CTTitle } from '../../overall/struct/navigator/CTTitle';
import type { TGameEntry } from './CVListGames';
import type { CVNavigatorGames } from './CVNavigatorGames';
import { sortTitles } from './sortTitles';

/** How many games the folded menu shows. */
const FOLDED = 6;

/** The titles of the games tab: their order, the side menu and the list of games. */
export class CTGamesMenu extends CTObject {
  private readonly m_titles: readonly CTTitle[];
  private m_current: CTTitle | null = null;
  /** The list of games is open: of the current title, or with none of all titles. */
  private m_open: CTTitle | 'all' | null = 'all';
  /** Names of the titles in the side menu. */
  private m_filled = '';

  constructor(
    private readonly m_tab: CVNavigatorGames,
    titles: readonly CTTitle[],
    /** The side menu's group; a build for one game has none. */
    private readonly m_panel: CVPanel | null,
  ) {
    super();
    this.m_titles = sortTitles(titles, m_tab.lobby.getSorts('default'));
    if (m_panel) this.listenTo(m_panel, CTEvent.EVENT_CLICK, this.onClickItem);
  }

  /** The games that have rooms, or the numbers of players, have changed. */
  update(): void {
    this.fillPanel();
    if (this.m_open) this.showList();
  }

  updateLanguage(): void {
    this.m_panel?.updateLanguage();
    if (this.m_open) this.showList();
  }

  /** The current title's name, else the first's. */
  getCurrent(): string {
    return (this.m_current ?? this.m_titles[0])?.m_name ?? '';
  }

  /** Whether the room has a list of games to go back to. */
  hasGames(): boolean {
    const isMany = CTBaseConst.isSingleGame() && this.getActive().length > 1;
    return this.m_current?.m_type === CTTitle.TYPE_GROUP || isMany;
  }

  loadFirstRoom(handler: string, init: boolean): void {
    if (init && this.m_current) return;
    const isFrame = CTBaseConst.isSocials();
    const named = isFrame || !handler ? null : this.findTitle(handler);
    const title = named ?? (isFrame ? this.m_current : null) ?? this.getActive()[0];
    if (title) this.showTitle(title, named ? handler : '');
  }

  /** -1: the current title. */
  showIndex(index: number, room: number): void {
    const title = index < 0 ? this.m_current : this.m_titles[index];
    if (title) this.showTitle(title, '', room);
  }

  /** Shows the games of the current group, else all games. */
  showGames(): void {
    this.openList(this.m_current?.m_type === CTTitle.TYPE_GROUP ? this.m_current : 'all');
  }

  showAll(): void {
    this.openList('all');
  }

  /** A marked item takes no click, so it must be the one that is shown. The lobby marks the current game itself. */
  markShown(): void {
    if (this.m_open === 'all' && this.m_tab.isShown()) this.m_panel?.setSelect(CVPanelNavigator.DEF_SID_ONLY);
  }

  /** A room of this game is shown. */
  setHandler(handler: string): void {
    this.m_open = null;
    const title = this.findTitle(handler);
    if (title) this.select(title);
  }

  private showTitle(title: CTTitle, handler: string, room = -1): void {
    if (title !== this.m_current) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_GAME_LIST);
    this.select(title);
    const game = title.m_handler ?? title.getHandlers().find((one) => one.m_name === handler);
    if (game) this.m_tab.m_rooms.enter(game, room);
    else this.openList(title);
  }

  private openList(title: CTTitle | 'all'): void {
    this.m_open = title;
    this.markShown();
    this.m_tab.m_rooms.leave();
    this.showList();
    this.m_tab.m_screen.showGames();
  }

  private showList(): void {
    const group = this.m_open === 'all' ? null : this.m_open;
    const games = group
      ? group.getHandlers().filter(hasRooms).map(describeHandler)
      : this.getActive().map(describeTitle);
    const name = CVPanelNavigator.DEF_SID_ONLY + CELanguageConst.PREFIX_GAMES_NAME;
    this.m_tab.m_screen.m_games.setGames(group ? getTitleName(group) : CELanguageConst.getLanguageStr(name), games);
  }

  /** The player has chosen from the list of games. */
  onChooseGame(id: string): void {
    const title = this.m_open === 'all' ? this.m_titles.find((one) => one.m_name === id) : this.m_current;
    if (title) this.showTitle(title, id);
  }

  private select(title: CTTitle): void {
    this.m_current = title;
    if (this.m_tab.isShown()) this.m_panel?.setSelect(title.m_name);
  }

  private fillPanel(): void {
    const panel = this.m_panel;
    if (!panel) return;
    const active = this.getActive();
    const names = active.map((title) => title.m_name).join();
    if (names !== this.m_filled) {
      this.m_filled = names;
      panel.clearPanel();
      panel.addItem(CVPanelNavigator.DEF_SID_ONLY);
      for (const title of active) panel.addItem(title.m_name, this.m_titles.indexOf(title));
      panel.setVisible(FOLDED);
      panel.updateLanguage();
      if (this.m_current) this.select(this.m_current);
      this.markShown();
    }
    for (const title of active) panel.getItem(title.m_name)?.setTCount(countText(title.m_usersc));
  }

  private getActive(): CTTitle[] {
    return this.m_titles.filter((title) => title.m_active);
  }

  private findTitle(handler: string): CTTitle | null {
    const holds = (title: CTTitle): boolean => title.getHandlers().some((one) => one.m_name === handler);
    return this.m_titles.find((title) => title.m_active && holds(title)) ?? null;
  }

  /**
   * The lobby opens any other game by itself. It takes the current one for shown already, and that is wrong while the
   * list of games is open. The first item leads back to the current game, and from there to all games.
   */
  private onClickItem(event: CTEvent<CTPanelEventData>): void {
    const { m_sid, m_id } = event.context;
    if (!this.m_tab.isFree()) return;
    if (m_sid === CVPanelNavigator.DEF_SID_ONLY) {
      if (!this.m_tab.isJustOpened()) this.showAll();
    } else if (this.m_open && m_sid === this.getCurrent()) this.showIndex(m_id, -1);
  }
}

function hasRooms(handler: CTHandlerData): boolean {
  return handler.m_rooms.length > 0;
}

function getTitleName(title: CTTitle): string {
  const isGroup = title.m_type === CTTitle.TYPE_GROUP;
  const suffix = isGroup ? CELanguageConst.PREFIX_TITLE_NAME : CELanguageConst.PREFIX_GAMES_NAME;
  return CELanguageConst.getLanguageStr(title.m_name + suffix);
}

function describeTitle(title: CTTitle): TGameEntry {
  return { m_id: title.m_name, m_name: getTitleName(title), m_count: title.m_usersc };
}

function describeHandler(handler: CTHandlerData): TGameEntry {
  const count = handler.m_rooms.reduce((sum, room) => sum + room.m_userCount, 0);
  const name = CELanguageConst.getLanguageStr(handler.m_name + CELanguageConst.PREFIX_GAMES_NAME);
  return { m_id: handler.m_name, m_name: name, m_count: count };
}

function countText(count: number): string {
  return count > 0 ? String(count) : '';
}
