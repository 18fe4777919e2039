import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt, readText } from '../../overall/struct/requestNode';
import type { CETableGame } from './CETableGame';
import type { CTBaseGame } from './CTBaseGame';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTTableState } from './CTTableState';

const PARAMS = [
  CTConventionData.NAME_PLACES,
  CTConventionData.NAME_BET,
  CTConventionData.NAME_CHCN,
  CTConventionData.NAME_CHPR,
  CTConventionData.NAME_GTM,
  CTConventionData.NAME_RTM,
  CTConventionData.NAME_TTM,
  CTConventionData.NAME_HASKEY,
  CTConventionData.NAME_KEY,
];

/**
 * What a table logic knows of its table: the convention, the seats with their players, and who the own player is
 * there. The own seat is always drawn in front: the seats' views are rotated, the seats keep their numbers.
 */
export class CTTableSeats extends CTTableState {
  m_places: CTPlaceGame[] = [];
  readonly m_convention = new CTConventionData();
  m_watcher = false;
  /** Made when the first answer has come. */
  m_table_v!: CETableGame;

  constructor(readonly m_base: CTBaseGame) {
    super();
  }

  /** The position `delta` steps on from `pos` on a ring. */
  static circleLen(pos: number, len: number, delta = 1): number {
    const next = pos + (delta % len);
    if (next >= len) return next - len;
    return next < 0 ? next + len : next;
  }

  getCore(): CTBaseGame {
    return this.m_base;
  }

  getConvention(): CTConventionData {
    return this.m_convention;
  }

  getTableV(): CETableGame {
    return this.m_table_v;
  }

  getPlaceCount(): number {
    return this.m_places.length;
  }

  getPlace(index: number): CTPlaceGame | null {
    return this.m_places[index] ?? null;
  }

  /** The seat of the own player; none for a watcher. */
  getSelfPlace(): CTPlaceGame | null {
    if (this.m_watcher) return null;
    const uid = this.m_base.getUID();
    return this.m_places.find((seat) => seat.m_uid === uid) ?? null;
  }

  isWatcher(): boolean {
    return this.m_watcher;
  }

  isPlayer(): boolean {
    return !this.m_watcher;
  }

  getBet(): number {
    return CTFunStat.parseIntDef(this.m_convention.m_object.get(CTConventionData.NAME_BET));
  }

  parseAtrTable(table: CTNode): void {
    this.m_convention.parseTable(table);
  }

  parseOptions(params: CTNode): void {
    for (const name of PARAMS) if (params.isAttr(name)) this.m_convention.setParam(name, params.getAttr(name));
  }

  /** A game that needs its own parameters calls this first. */
  parseConvention(convention: CTNode): void {
    for (const param of convention.getNodes('param') ?? []) {
      const id = param.getAttr('id');
      if (id) this.m_convention.setParam(id, param.getAttr('value'));
    }
  }

  /** Reads the state of a game; of several words the last one that is known counts. */
  parseServerState(text: string): void {
    for (const word of text.split(';')) {
      if (word === 'none') this.setState(CTTableState.STATE_NONE);
      if (word === 'ur_wait' || word === 'wait') this.setState(CTTableState.STATE_JOIN);
      if (word !== 'rd_run' && word !== 'run') continue;
      this.setState(CTTableState.STATE_GAME_RUN);
      this.addState(CTTableState.STATE_ROUND_RUN);
    }
  }

  parseGame(game: CTNode): void {
    this.parseServerState(game.getAttr('state'));
    this.onParseGame(game);
  }

  /** The state is read, the seats are not yet. */
  onParseGame(_game: CTNode): void {
    // a game's own
  }

  /** Everything is read and every seat is drawn. */
  onCommitGame(_game: CTNode): void {
    // a game's own
  }

  /** Takes the whole state of the table; does nothing when a part is missing. */
  parsingContext(answer: CTNode): void {
    const game = childNode(answer, 'game');
    const users = childNode(answer, 'table.users');
    if (!game || !users) return;
    this.parseGame(game);
    if (this.isSitLocked()) for (const seat of this.m_places) seat.getPlaceV().enabledSit(false);
    this.parseUsers(users);
    this.updatePlacesV();
    this.onCommitGame(game);
  }

  parseUsers(users: CTNode): void {
    for (const user of users.getNodes('user') ?? []) this.onReceiveUserContext(user);
  }

  onReceiveUserContext(user: CTNode): void {
    const uid = readInt(user, 'uid');
    this.eachPlace([user], (_user, place, seat) => {
      if (seat.m_uid !== uid) return;
      seat.timerSet(place);
      seat.endOffer();
      seat.receiveContext(user, place);
    });
  }

  /** Finds out whether the own player watches, and the seat to draw in front; -1 when nothing is to be rotated. */
  findRotation(users: CTNode): number {
    this.m_watcher = true;
    const self = this.m_base.getUID();
    if (self <= 0) return -1;
    for (const user of users.getNodes('user') ?? []) {
      if (readInt(user, 'uid') !== self) continue;
      this.m_watcher = false;
      const places = user.getNodes('place');
      if (places?.length === 1) return readInt(places[0], 'id') - 1;
    }
    return -1;
  }

  /** Draws this seat in front and the others round the table after it. False when nothing changes. */
  rotationPlaces(index: number): boolean {
    const first = this.getPlace(index);
    if (!first || first.getPlaceV().getPos() === 0) return false;
    for (const [i, seat] of this.m_places.entries()) {
      const view = this.m_table_v.getPlaceV(CTTableSeats.circleLen(i, this.m_places.length, -index));
      seat.setPlaceV(view);
      view.setPlace(seat);
    }
    return true;
  }

  userJoinToPlace(user: CTNode, seat: CTPlaceGame): void {
    seat.m_nick = readText(user, 'nick');
    seat.m_icon = user.getAttr('icon');
    seat.m_status = user.getAttr('status');
    seat.m_things = user.getAttr('things');
    seat.userJoin(readInt(user, 'uid'));
  }

  userLeavePlace(_user: CTNode, seat: CTPlaceGame): void {
    seat.userLeave();
  }

  /** A player takes the seats that stand beside their node. */
  addPlaces(data: CTNode): void {
    const user = childNode(data, 'user');
    const uid = user ? readInt(user, 'uid') : 0;
    if (!user || uid <= 0) return;
    const places = data.getNodes('place') ?? [];
    const self = uid === this.m_base.getUID() && places.length === 1 ? readInt(places[0], 'id') - 1 : -1;
    for (const place of places) {
      const seat = this.getPlace(readInt(place, 'id') - 1);
      if (!seat || seat.m_uid === uid) continue;
      this.userJoinToPlace(user, seat);
      if (self !== 0) this.updatePlace(seat.getId());
    }
    if (self <= 0) return;
    this.rotationPlaces(self);
    this.updatePlacesV();
  }

  delPlaces(user: CTNode): void {
    const uid = readInt(user, 'uid');
    for (const seat of this.m_places) {
      if (seat.isFree() || seat.m_uid !== uid) continue;
      this.userLeavePlace(user, seat);
      this.updatePlace(seat.getId());
    }
  }

  /** Watchers see free seats too. */
  updatePlace(index: number): void {
    const seat = this.getPlace(index);
    if (!seat) return;
    const view = seat.getPlaceV();
    view.updatePlace();
    view.showPlace(this.m_watcher || !seat.isFree());
    if (!this.m_watcher && this.isSitLocked()) view.enabledSit(false);
  }

  updatePlacesV(): void {
    for (const i of this.m_places.keys()) this.updatePlace(i);
  }

  private isSitLocked(): boolean {
    return this.isGameRun() || this.m_base.isTurnir();
  }

  /** Goes through the seats that the nodes of players name. A visit that gives false skips the player's other seats. */
  protected eachPlace(
    users: readonly CTNode[] | null,
    visit: (user: CTNode, place: CTNode, seat: CTPlaceGame) => unknown,
  ): void {
    for (const user of users ?? []) {
      for (const place of user.getNodes('place') ?? []) {
        const seat = this.getPlace(readInt(place, 'id') - 1);
        if (seat && visit(user, place, seat) === false) break;
      }
    }
  }
}
