import type { TListedUser } from '../../overall/elements/people/CEUserRow';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { readInt } from '../../overall/struct/requestNode';
import { storeGameUser } from '../../overall/struct/storeGameUser';
import { CVObject } from '../../visuals/CVObject';
import { CETurListUsers } from './CETurListUsers';
import { CTTurnirPlayer } from './CTTurnirPlayer';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';

/** Everybody who takes part in the entered tournament, also who is out, and their list. */
export class CTTurPlayers extends CTObject {
  readonly m_player_list = new Map<string, CTTurnirPlayer>();
  readonly m_list_pl_control: CETurListUsers;
  /** The signed-in player takes part and has not finished. */
  m_self_players = false;

  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
    const list = m_view.m_page.left('eo_list_view');
    const template = m_view.m_page.left('eo_template_user_el');
    template.classList.remove('eo_template_user_el');
    CVObject.removeAllChildren(list);
    this.m_list_pl_control = new CETurListUsers(list, template);
  }

  override onDestroy(): void {
    this.m_list_pl_control.destroy();
    super.onDestroy();
  }

  clear(): void {
    this.m_player_list.clear();
    this.m_list_pl_control.setUsers(new Map());
    this.m_list_pl_control.clearRows();
  }

  get(uid: string): CTTurnirPlayer | null {
    return this.m_player_list.get(uid) ?? null;
  }

  /** Takes part, and has neither finished nor left. */
  isActive(uid: string): boolean {
    return this.get(uid)?.isActive() ?? false;
  }

  getActive(): CTTurnirPlayer[] {
    return [...this.m_player_list.values()].filter((player) => player.isActive());
  }

  /** The own record, while its player is still in. */
  getSelfPlayer(): CTTurnirPlayer | null {
    const own = this.get(this.m_view.m_people.getSelfId());
    return own && this.m_self_players && !own.m_out && own.m_finish === 0 ? own : null;
  }

  /** Tells the cache of users what a node says, and gives all that the cache knows. Null: the node names nobody. */
  readUser(node: CTNode | null): CTUserInfo | null {
    const { cache } = this.m_view.m_people;
    return node && cache.isInfoGame(storeGameUser(cache, node).m_id);
  }

  /** Takes the players and the own bets from the description of the whole tournament. The list is not drawn. */
  parsePlayers(snapshot: CTNode): void {
    for (const node of snapshot.getNodes('plrs.user') ?? []) {
      const user = this.readUser(node);
      if (user) this.store(user, node);
    }
    this.m_self_players = this.isActive(this.m_view.m_people.getSelfId());
    for (const node of snapshot.getNodes('tote.pl') ?? []) {
      const player = this.get(node.getAttr('uid'));
      if (player) player.m_self_bet = readInt(node, 'bet');
    }
  }

  /** A player who is listed already is described anew. */
  addNewPlayer(user: CTUserInfo, node: CTNode): void {
    this.updateUser(this.store(user, node));
  }

  delPlayer(uid: string): void {
    this.m_player_list.delete(uid);
    this.m_list_pl_control.delUser(uid);
    this.m_view.m_standing.redraw();
  }

  /** Changes a listed player and the row. */
  change(uid: string, fields: Partial<CTTurnirPlayer>): void {
    const player = this.get(uid);
    if (player) this.updateUser(Object.assign(player, fields));
  }

  /** The record has changed. */
  updateUser(player: CTTurnirPlayer): void {
    this.m_list_pl_control.setUser(toEntry(player));
    this.m_view.m_standing.redraw();
  }

  showSortAndFiltrList(): void {
    this.m_list_pl_control.setUsers(new Map([...this.m_player_list].map(([uid, player]) => [uid, toEntry(player)])));
    this.m_view.m_standing.redraw();
  }

  private store(user: CTUserInfo, node: CTNode): CTTurnirPlayer {
    const player = this.get(user.m_id) ?? new CTTurnirPlayer();
    user.setInfo(player);
    player.parseUser(node);
    player.m_self = user.m_id === this.m_view.m_people.getSelfId();
    this.m_player_list.set(user.m_id, player);
    return player;
  }
}

/** The list finds a row by what it showed before, so it gets a copy. */
function toEntry(player: CTTurnirPlayer): TListedUser {
  return { user: player.clone(), self: player.m_self };
}
