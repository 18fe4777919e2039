import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CVListTables } from '../../overall/elements/tables/CVListTables';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';

const METHOD = CNConst.METHOD_TABLE_INFO;

/** Shows who is at the chosen table in the side panel; not beside a game, whose people the panel shows then. */
export class CTTurTableInfo extends CTObject {
  /** The table that has been asked about; empty: none. */
  private m_id_table_info = '';

  constructor(
    private readonly m_view: CVNavigatorTurnir,
    private readonly m_list: CVListTables,
  ) {
    super();
    this.listenTo(m_list, CElementsConst.EVENT_ITEM_CHANGE, this.showParamTableEv);
    this.listenTo(m_list, CElementsConst.EVENT_TABLE_INFO, () => m_view.m_game_tools.setTabInfo());
  }

  cancel(): void {
    this.m_id_table_info = '';
    this.m_view.m_requests.cancel(METHOD);
  }

  clear(): void {
    if (!this.m_view.isLocationTable()) this.m_view.m_game_tools.clearList();
  }

  showParamTable(id: string): void {
    if (!this.m_view.isInTurnir() || this.m_view.isLocationTable()) return;
    if (this.m_view.m_tables.tables.has(id)) this.tableInfo(id);
    else this.clear();
  }

  private tableInfo(id: string): void {
    const tur = this.m_view.m_tur;
    if (!tur || this.m_id_table_info === id) return;
    this.m_id_table_info = id;
    const onEnd = (error: number, answer: CTNode | null): void => {
      this.m_id_table_info = '';
      if (error) return;
      this.read(answer);
      this.showTableInfo(id);
    };
    const request = requestNode('table', { id, tur: tur.m_id, handle: tur.m_hand });
    this.m_view.m_requests.send(METHOD, request, onEnd, { topic: METHOD, onLate: (answer) => this.read(answer) });
  }

  private read(answer: CTNode | null): void {
    const { m_tur: tur, m_tables, m_players } = this.m_view;
    const node = answer && childNode(answer, 'table');
    const table = node && m_tables.tables.get(node.getAttr('id'));
    if (!tur || !node || !table) return;
    const readIds = (list: string): string[] =>
      (node.getNodes(`${list}.user`) ?? []).flatMap((user) => m_players.readUser(user)?.m_id ?? []);
    table.m_players = readIds('users');
    table.m_spectators = readIds('watchers');
    tur.m_convention ??= new CTConventionData();
    tur.m_convention.parseTable(node);
  }

  private showTableInfo(id: string): void {
    const { m_people, m_tables, m_game_tools } = this.m_view;
    const table = m_tables.tables.get(id);
    if (!table || id !== this.m_list.getSelectedId() || this.m_view.isLocationTable()) return;
    const left = m_people.getUsers(table.m_exiters, CELanguageConst.LOBBY_PLAYER_EXITERS);
    const players = [...m_people.getUsers(table.m_players), ...left];
    m_game_tools.setEls(players, m_people.getUsers(table.m_spectators), m_people.getSelfId());
  }

  private showParamTableEv(event: CTEvent<string>): void {
    this.showParamTable(event.context);
  }
}
