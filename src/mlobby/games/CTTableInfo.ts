import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CVToolsListUsers } from '../../overall/elements/people/CVToolsListUsers';
import type { CVListTables } from '../../overall/elements/tables/CVListTables';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import type { CTRoomData } from '../../overall/struct/games/CTRoomData';
import type { CTTableData } from '../../overall/struct/games/CTTableData';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import { storeGameUser } from '../../overall/struct/storeGameUser';
import type { CVNavigatorGames } from './CVNavigatorGames';

/** Shows who is at the chosen table of a list, and what they have agreed on, in the panel beside the list. */
export class CTTableInfo extends CTObject {
  /** Number of the newest question; what older ones bring is too late. */
  private m_token = 0;

  constructor(
    private readonly m_tab: CVNavigatorGames,
    private readonly m_list: CVListTables,
    private readonly m_tools: CVToolsListUsers,
    private readonly m_get_room: () => CTRoomData | null,
  ) {
    super();
    this.listenTo(m_list, CElementsConst.EVENT_ITEM_CHANGE, (event: CTEvent<string>) => this.ask(event.context));
    this.listenTo(m_list, CElementsConst.EVENT_TABLE_INFO, this.onOpen);
  }

  /** The list has been emptied, and its choice with it. */
  clear(): void {
    this.m_token++;
    this.m_tools.clearList();
  }

  /** A table has changed. */
  update(id: string): void {
    const table = this.m_get_room()?.m_tables.get(id);
    if (this.m_list.getSelectedId() === id && table?.m_convention) this.show(table);
  }

  /** The player wants to read it, so the panel comes to the fore. */
  private onOpen(): void {
    this.m_tools.setTabInfo();
  }

  private ask(id: string): void {
    const room = this.m_get_room();
    if (!id || !room?.m_handle) {
      this.clear();
      return;
    }
    const token = ++this.m_token;
    const request = requestNode('table', { id, room: room.m_id, handle: room.m_handle.m_name });
    this.m_tab.m_requests.send(CNConst.METHOD_TABLE_INFO, request, (error, answer) => {
      const table = room.m_tables.get(id);
      const node = answer && childNode(answer, 'table');
      if (token !== this.m_token) return;
      if (!error && table && node) this.read(table, node);
      else this.refuse(error);
    });
  }

  /** The panel must not go on showing the table before this one. */
  private refuse(error: number): void {
    this.clear();
    // who is on the way to that table hears of it there
    if (error <= 0 || this.m_tab.m_entry.isLoad()) return;
    this.m_tab.m_refusals.showError(error);
    this.m_tab.m_refusals.refresh(error);
  }

  private read(table: CTTableData, node: CTNode): void {
    const people = ['users', 'watchers'].flatMap((list) => node.getNodes(`${list}.user`) ?? []);
    for (const user of people) storeGameUser(this.m_tab.m_people.cache, user);
    table.m_convention = new CTConventionData();
    table.m_convention.parseTable(node);
    this.show(table);
  }

  private show(table: CTTableData): void {
    const { m_people } = this.m_tab;
    const players = m_people.getUsers(table.m_players);
    const left = m_people.getUsers(table.m_exiters, CELanguageConst.LOBBY_PLAYER_EXITERS);
    const params = this.m_get_room()?.m_handle?.m_convention ?? [];
    this.m_tools.clearList(false);
    this.m_tools.setEls([...players, ...left], m_people.getUsers(table.m_spectators), m_people.getSelfId());
    this.m_tools.setConvention(table.m_convention?.getStrConv(params) ?? '');
  }
}
