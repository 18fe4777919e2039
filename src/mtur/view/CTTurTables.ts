import { findFriends } from '../../mlobby/games/showTable';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CVTurListTables } from '../../overall/elements/tables/CVTurListTables';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTTableTurnir } from './CTTableTurnir';
import { CTTurTableInfo } from './CTTurTableInfo';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';

/** The tables of the entered tournament, their list, and the table number of each player. */
export class CTTurTables extends CTObject {
  readonly m_list_tables = new CVTurListTables();
  m_cur_step = 0;
  m_next_step = 0;
  private readonly m_info: CTTurTableInfo;

  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
    const list = this.m_list_tables;
    list.create(m_view.m_page.center('eo_tables_list'));
    list.init();
    this.m_info = new CTTurTableInfo(m_view, list);
    this.listenTo(list, CElementsConst.EVENT_TABLE_VIEW, (event: CTEvent<string>) =>
      m_view.m_play.watch(event.context),
    );
  }

  override onDestroy(): void {
    this.m_info.destroy();
    this.m_list_tables.destroy();
    super.onDestroy();
  }

  /** By id; they lie in the tournament's record. */
  get tables(): Map<string, CTTableTurnir> {
    const tur = this.m_view.m_tur;
    if (tur) tur.m_tables ??= new Map();
    return tur?.m_tables ?? new Map();
  }

  updateLanguage(): void {
    this.m_list_tables.updateLanguage();
    this.m_view.m_page.setSteps(this.m_cur_step, this.m_next_step);
  }

  /** The tournament is left. */
  close(): void {
    this.m_info.cancel();
    this.m_list_tables.clearTable();
  }

  /** Takes and shows all tables of a message that has them. */
  readAll(message: CTNode | null): void {
    if (!this.m_view.isInTurnir() || !message?.isNode('tables')) return;
    this.parseTables(message);
    this.updateAllPlayerOfTables();
    this.viewAllTables();
  }

  parseTables(message: CTNode): void {
    const root = childNode(message, 'tables');
    this.m_cur_step = root ? readInt(root, 'step') : 0;
    this.m_next_step = root ? readInt(root, 'next') : 0;
    this.tables.clear();
    for (const node of root?.getNodes('table') ?? []) this.parseTable(node);
  }

  /** Some tables have come, changed or gone. */
  readChanges(message: CTNode): void {
    for (const change of message.getChildren() ?? []) {
      const node = childNode(change, 'table');
      if (!node) continue;
      if (change.isName('table_del')) this.delTable(node.getAttr('id'));
      else if (change.isName('table_set') || change.isName('table_add')) this.addSetTable(this.parseTable(node));
    }
    this.updateAllPlayerOfTables();
  }

  setSteps(step: number, next: number): void {
    this.m_cur_step = step;
    this.m_next_step = next;
    this.m_info.clear();
    this.viewAllTables();
  }

  /** The list loses its choice. */
  viewAllTables(): void {
    if (this.m_list_tables.getSelectedId()) this.m_info.clear();
    this.m_list_tables.clearTable();
    this.m_list_tables.initStep(this.m_cur_step, this.m_next_step);
    this.m_view.m_page.setSteps(this.m_cur_step, this.m_next_step);
    this.updateMarks();
  }

  /** Friends or awaited opponents have changed. */
  updateMarks(): void {
    for (const table of this.tables.values()) this.showTable(table);
    this.m_view.m_standing.redraw();
  }

  /** Refreshes the rows of those whose number has changed. */
  updateAllPlayerOfTables(): void {
    const { m_players } = this.m_view;
    const seats = this.getSeats();
    for (const [uid, player] of m_players.m_player_list) {
      const m_ntable = seats.get(uid)?.m_num ?? 0;
      if (player.m_finish <= 0 && player.m_ntable !== m_ntable) m_players.change(uid, { m_ntable });
    }
    this.m_view.m_standing.redraw();
  }

  /** The table of each seated player. A winner is at two for a while; the newer one counts. */
  getSeats(): Map<string, CTTableTurnir> {
    const seats = new Map<string, CTTableTurnir>();
    for (const table of [...this.tables.values()].sort((a, b) => Number(a.m_id) - Number(b.m_id))) {
      for (const uid of table.m_players) seats.set(uid, table);
    }
    return seats;
  }

  private parseTable(node: CTNode): CTTableTurnir {
    const table = new CTTableTurnir(this.m_view.m_tur);
    table.m_id = node.getAttr('id');
    table.parseVars(node.getAttr('vars'));
    this.tables.set(table.m_id, table);
    return table;
  }

  private delTable(id: string): void {
    if (this.tables.delete(id)) this.m_list_tables.delEl(id);
  }

  private addSetTable(table: CTTableTurnir): void {
    this.showTable(table);
    if (this.m_list_tables.getSelectedId() === table.m_id) this.m_info.showParamTable(table.m_id);
  }

  private showTable(table: CTTableTurnir): void {
    const own = this.m_view.m_players.getSelfPlayer();
    const { friend, social } = findFriends(table);
    this.m_list_tables.setEl(
      table.m_id,
      table.m_placeCount,
      table.m_players.length,
      table.m_grates,
      table.m_exiters.length,
      0,
      table.m_spectators.length > 0,
      table.m_step,
      table.m_players.some((uid) => own?.isWaitUser(uid)),
      friend,
      social,
      table.m_num,
    );
  }
}
