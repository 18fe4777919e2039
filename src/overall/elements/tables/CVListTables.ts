import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import type { CTHandlerData } from '../../struct/games/CTHandlerData';
import { CElementsConst } from '../CElementsConst';
import { CETableColumn } from './CETableColumn';
import type { CTTableRow } from './CTTableRow';

const HEADS = new Map([
  ['eo_num', CELanguageConst.LOBBY_NAME_NUMBER_GTABLE],
  ['eo_places', CELanguageConst.LOBBY_NAME_PLACES],
  ['eo_actions', CELanguageConst.TABLE_LIST_ACTIONS],
]);

/**
 * The tables of a room. Its events are `EVENT_ITEM_CHANGE`, whose context is the chosen table or empty, and
 * `EVENT_TABLE_…` of `CElementsConst`, whose context is the table that was pressed.
 */
export class CVListTables extends CVObject {
  protected m_columns: CETableColumn[] = [];
  private m_head: HTMLElement | null = null;
  private m_empty: HTMLElement | null = null;
  private m_create: HTMLElement | null = null;
  private m_selected = '';
  private m_wait = false;
  private m_bet_name: string = CELanguageConst.LOBBY_NAME_BET;

  override create(root: Element | null): boolean {
    const template = CVObject.getHtmlObj(root, 'eo_template_table');
    const columns = ['eo_tab_rows', 'eo_tab_rows2'].map((name) => CVObject.getHtmlObj(root, name));
    if (!template || !columns[0] || !super.create(root)) return false;
    CVObject.removeChildLUL(template);
    template.classList.remove('eo_template_table');
    this.m_columns = columns.filter((rows) => rows !== null).map((rows) => new CETableColumn(rows, template));
    this.m_head = this.getHtmlObject('eo_tab_head');
    this.m_empty = this.getHtmlObject('eo_tab_empty');
    this.m_create = CVObject.getHtmlObj(this.m_empty, 'eo_b_create');
    return true;
  }

  init(): void {
    for (const column of this.m_columns) {
      this.listenTo(column, CTEvent.EVENT_CLICK, this.onClickTable);
      for (const type of [
        CElementsConst.EVENT_TABLE_PLAY,
        CElementsConst.EVENT_TABLE_VIEW,
        CElementsConst.EVENT_TABLE_INFO,
      ]) {
        this.listenTo(column, type, this.onTableAction);
      }
    }
    this.listenElement(this.m_create, CTEvent.MOUSE_CLICK, this.onClickCreate);
    this.updateLanguage();
    this.updateEmpty();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_create, CTEvent.MOUSE_CLICK, this.onClickCreate);
    for (const column of this.m_columns) column.destroy();
    super.onDestroy();
  }

  updateLanguage(): void {
    for (const [name, key] of HEADS) setText(CVObject.getHtmlObj(this.m_head, name), key);
    this.nameBet(this.m_bet_name);
    setText(CVObject.getHtmlObj(this.m_empty, 'eo_text'), CELanguageConst.TABLE_LIST_EMPTY_TABLES);
    setText(this.m_create, CELanguageConst.TABLE_LIST_CREATE_TABLE);
    for (const column of this.m_columns) column.updateLanguage();
  }

  /** The coins of a table have the name that the game's conditions give them. */
  setGame({ m_convention }: CTHandlerData): void {
    this.nameBet(m_convention.find(({ m_id }) => m_id === 'bet')?.m_name ?? CELanguageConst.LOBBY_NAME_BET);
  }

  private nameBet(key: string): void {
    this.m_bet_name = key;
    setText(CVObject.getHtmlObj(this.m_head, 'eo_bet'), key);
  }

  /** Also forgets the choice, without an event. */
  clearTable(): void {
    this.m_selected = '';
    for (const column of this.m_columns) column.clearTables();
    this.updateEmpty();
  }

  /** While the tables are on their way, an empty list says nothing. */
  setWait(wait: boolean): void {
    this.m_wait = wait;
    this.updateEmpty();
  }

  /**
   * Adds a table or changes it. `players` does not count the robots. `see`: null where nobody may watch, else whether
   * somebody does. `conv` tells of the table's times.
   */
  setEl(
    id: string,
    places: number,
    players: number,
    grates: readonly number[],
    exiters: number,
    robots: number,
    see: boolean | null,
    bet: number,
    isPrivate: boolean,
    closed: boolean,
    friend: boolean,
    social: boolean,
    conv = '',
  ): void {
    const people = { m_places: places, m_players: players, m_grates: grates, m_exiters: exiters, m_robots: robots };
    this.putTable(this.m_columns[0], id, {
      ...people,
      m_see: see === true,
      m_open: see !== null,
      m_bet: bet,
      m_private: isPrivate,
      m_closed: closed,
      m_friend: friend,
      m_social: social,
      m_conv: conv,
    });
  }

  /** Marks a table where friends are. */
  updateFriend(id: string, friend: boolean, social: boolean): void {
    const column = this.findColumn(id);
    column?.setTable(id, { m_friend: friend, m_social: social });
  }

  /** The chosen table takes the choice with it. */
  delEl(id: string): void {
    this.findColumn(id)?.delTable(id);
    this.updateEmpty();
    if (this.m_selected === id) this.setSelected('');
  }

  /** Empty: none. */
  getSelectedId(): string {
    return this.m_selected;
  }

  protected putTable(column: CETableColumn | undefined, id: string, fields: Partial<CTTableRow>): void {
    const old = this.findColumn(id);
    if (old !== column) old?.delTable(id);
    column?.setTable(id, fields);
    this.updateEmpty();
  }

  private findColumn(id: string): CETableColumn | null {
    return this.m_columns.find((column) => column.getTable(id)) ?? null;
  }

  private setSelected(id: string): void {
    this.m_selected = id;
    for (const column of this.m_columns) column.select(id);
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_ITEM_CHANGE, 0, id, null, this));
  }

  private updateEmpty(): void {
    const isEmpty = this.m_columns.every((column) => column.isEmpty());
    CVObject.setVisibleD(this.m_empty, isEmpty && !this.m_wait);
    CVObject.setVisibleD(this.m_columns[0]?.displayHTML(), !isEmpty || !this.m_empty);
  }

  private onClickTable(event: CTEvent<string>): void {
    this.setSelected(event.context);
  }

  /** Who watches a table or asks about it chooses it first, so that its row and what is told of it go together. */
  private onTableAction(event: CTEvent<string>): void {
    if (event.type !== CElementsConst.EVENT_TABLE_PLAY) this.setSelected(event.context);
    this.dispatchEvent(new CTEvent(event.type, 0, event.context, null, this));
  }

  private onClickCreate(): void {
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_TABLE_CREATE, 0, null, null, this));
  }
}

function setText(element: HTMLElement | null, key: string): void {
  if (element) element.textContent = CELanguageConst.getLanguageStr(key);
}
