import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTLocation } from '../../overall/struct/CTLocation';
import { CTRequests } from '../../overall/struct/CTRequests';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import { gameFailure } from '../stay/gameFailure';
import { TABLE_ERRORS } from './CTTableRefusals';
import type { TGameBox } from './CVGamesScreen';
import type { CVNavigatorGames } from './CVNavigatorGames';
import { showKeyWindow } from './showKeyWindow';

/** Where to go: to a player, or to a place that a link names. */
export interface TGoal {
  /** Empty: the place counts. */
  readonly uid: string;
  readonly handler: string;
  readonly room: string;
  readonly table: string;
  readonly key: string;
  /** Give up a game that runs. */
  readonly any: boolean;
  /** The club has let the player go there. */
  readonly onArrive?: () => void;
}

const PLACE_NOT_FOUND = 101141;
const HERE_ALREADY = 101142;
const GAME_RUNS = 101143;

const TEXTS = new Map<number, string>([
  [CTUserConst.ERROR_UNKNOWN_USER, CELanguageConst.LOBBY_GOTO_USER_NOT_FOUND],
  [PLACE_NOT_FOUND, CELanguageConst.LOBBY_GOTO_LOCATION_NOT_FOUND],
  [TABLE_ERRORS.NOT_FOUND, CELanguageConst.LOBBY_GOTO_LOCATION_NOT_FOUND],
  [CTRequests.ERROR_SILENCE, 'LOBBY_ERROR_NO_ANSWER'],
  [HERE_ALREADY, CELanguageConst.LOBBY_GOTO_LOCATION_DUBLICATE],
]);

/** Takes the player to other places: where another player is, where a link leads, or back to their own seat. */
export class CTGamesTravel {
  /** The server is being asked. */
  private m_wait = false;
  /** The own seat, to which the way back has failed; while a game runs there, the server refuses every room. */
  private m_seat: CTLocation | null = null;

  constructor(private readonly m_tab: CVNavigatorGames) {}

  /** `ask`: the player is asked first in any case. */
  go(goal: TGoal, ask: boolean): void {
    const { m_entry, m_stay } = this.m_tab;
    if (this.m_wait || m_entry.isLoad()) return;
    const isPlaying = m_stay.isPlaying() && !this.isHere(goal);
    if (!goal.any && (ask || isPlaying)) this.ask(goal, isPlaying);
    else this.send(goal);
  }

  /** Asks whether to leave the table, and goes on. A game that has begun during the question is asked about anew. */
  leaveFor(next: () => void): void {
    const { m_stay } = this.m_tab;
    const warn = m_stay.isPlaying();
    const question = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_GAME_CHANGE_LOCATION);
    m_stay.askAnywhere(question, warn, () => (warn ? m_stay.leave(true, next) : m_stay.askLeave(next)));
  }

  /** A room was refused. False when no seat of the player can be the reason. */
  offerSeat(): boolean {
    const seat = this.m_seat;
    const text = CELanguageConst.getLanguageStr('LOBBY_GAME_SEAT_WAITS');
    if (seat) this.offer({ text, onOk: () => this.move(seat, false) });
    return seat !== null;
  }

  /** The server has let the player go elsewhere. */
  forgetSeat(): void {
    this.m_seat = null;
  }

  /** `follow`: somebody else is there, and the own player only watches; else the player's own seat waits there. */
  move(location: CTLocation, follow: boolean): void {
    const { lobby, m_actions, m_entry, m_location, m_menu, m_rooms, m_stay } = this.m_tab;
    const { m_handler, m_room, m_table } = location;
    const handler = lobby.handlers.get(m_handler);
    this.forgetSeat();
    m_actions.closeWindow();
    m_entry.cancel();
    m_stay.drop();
    if (!handler) m_menu.showAll();
    else if (m_table <= 0) m_rooms.enter(handler, m_room);
    else {
      Object.assign(m_location, { m_handler, m_room, m_table: -1 });
      m_menu.setHandler(m_handler);
      this.sit(handler, location, follow);
    }
  }

  private sit(handler: CTHandlerData, { m_handler, m_room, m_table }: CTLocation, follow: boolean): void {
    const onRefuse = (error: number): boolean => {
      if (follow) return false;
      const seat = Object.assign(new CTLocation(), { m_handler, m_room, m_table });
      this.m_seat = seat;
      this.offer(gameFailure(this.m_tab.m_view, error, () => this.move(seat, false)));
      return true;
    };
    const place = { m_handler, m_room, m_table, m_currency: handler.findRoom(m_room)?.m_currency, m_request: null };
    this.m_tab.m_entry.enter({ ...place, m_watch: follow, m_replace: !follow, onRefuse });
  }

  /** The seat may be in the middle of a game, so the player decides. */
  private offer(way: TGameBox): void {
    const title = CELanguageConst.LOBBY_NAME_WINDOW_WARNING;
    this.m_tab.m_screen.showBox({ ...way, title, onCancel: () => this.m_tab.m_menu.showAll() });
  }

  private isHere({ uid, handler, room, table }: TGoal): boolean {
    const { m_handler, m_room, m_table } = this.m_tab.m_location;
    return !uid && handler === m_handler && room === String(m_room) && table === String(m_table);
  }

  /** The player may be in another tab. Only who was warned gives up a game. */
  private ask(goal: TGoal, warn: boolean): void {
    const { m_stay, m_view } = this.m_tab;
    const link = ['url', goal.handler, goal.room, goal.table].filter(Boolean).join(':');
    const question = CELanguageConst.getLanguageStr(
      goal.uid ? 'LOBBY_GOTO_USER_ASK' : CELanguageConst.LOBBY_GOTO_ISGOTO_MESSAGE,
    );
    const text = question.replace('{location}', () => m_view.getLocationText(link));
    m_stay.askAnywhere(text, warn, () => this.send({ ...goal, any: warn }));
  }

  private send(goal: TGoal): void {
    const { m_requests, m_screen } = this.m_tab;
    const { uid: id, handler: handle, room, table, key, any } = goal;
    const request = requestNode('user', { id, handle, room, table, key, any: any ? 1 : 0 });
    this.m_wait = true;
    m_screen.showWait();
    const onEnd = (error: number, answer: CTNode | null): void => {
      this.m_wait = false;
      m_screen.hideWait();
      const place = answer && childNode(answer, 'location');
      if (error || !place) this.refuse(goal, error);
      else this.follow(goal, place);
    };
    m_requests.send(CNConst.METHOD_LOBBY_UGOTO, request, onEnd, { onLate: () => this.comeBack() });
  }

  /** The server has moved the player when nobody expected it any more. */
  private comeBack(): void {
    const { m_entry, m_rooms, m_stay } = this.m_tab;
    if (m_entry.isLoad()) return;
    m_stay.drop();
    m_rooms.enterAgain();
  }

  private follow(goal: TGoal, place: CTNode): void {
    const location = new CTLocation();
    location.m_handler = place.getAttr('handle');
    location.m_room = readInt(place, 'room') || -1;
    location.m_table = readInt(place, 'table') || -1;
    goal.onArrive?.();
    this.m_tab.m_stay.drop();
    this.m_tab.m_view.setActiveGame();
    this.move(location, true);
  }

  private refuse(goal: TGoal, error: number): void {
    const { m_refusals, m_view } = this.m_tab;
    // the player may be in no room at all
    const text = goal.uid && error === PLACE_NOT_FOUND ? 'LOBBY_GOTO_USER_NO_PLACE' : TEXTS.get(error);
    if (error === GAME_RUNS) this.ask(goal, true);
    else if (error === TABLE_ERRORS.WRONG_KEY) {
      showKeyWindow(m_view, (key) => this.send({ ...goal, key }), goal.key !== '');
    } else {
      m_view.onShowError(text ? CELanguageConst.getLanguageStr(text) : `Error location ${error}`);
      m_refusals.refresh(error);
    }
  }
}
