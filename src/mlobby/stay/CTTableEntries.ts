import type { CTBaseGame } from '../../games/sdk/CTBaseGame';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { TRatingRefusal } from '../../overall/struct/games/CTControlGame';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import type { CVNavigatorGames } from '../games/CVNavigatorGames';
import type { TTableEntry } from './TTableEntry';

/** Refusals of the server. */
export const TABLE_ERRORS = {
  NOT_SIGNED_IN: 101102,
  NO_COINS: 101106,
  LOW_RATING: 101107,
  NO_SEAT: 101108,
  BAD_CONVENTION: 101110,
  NOT_FOUND: 101118,
  WRONG_KEY: 101144,
} as const;

/** The one road to a table: loads the game, asks for the place and hands over to the stay. */
export class CTTableEntries extends CTObject {
  static readonly STATE_RUN_OK = 0;
  /** A game is loading or a place is asked for; whatever else is pressed counts for nothing. */
  static readonly STATE_RUN_LOAD = 1;

  private m_state: number = CTTableEntries.STATE_RUN_OK;
  /** Number of the newest attempt; what older ones bring is too late. */
  private m_token = 0;

  constructor(private readonly m_tab: CVNavigatorGames) {
    super();
  }

  override onDestroy(): void {
    this.m_token++;
    super.onDestroy();
  }

  isLoad(): boolean {
    return this.m_state === CTTableEntries.STATE_RUN_LOAD;
  }

  /** False when another attempt is under way. */
  enter(entry: TTableEntry): boolean {
    if (this.isLoad()) return false;
    this.m_state = CTTableEntries.STATE_RUN_LOAD;
    const token = ++this.m_token;
    this.m_tab.m_screen.showWait();
    const onLoad = (event: CTEvent): void => {
      if (token === this.m_token) this.onLoad(entry, token, event.error);
    };
    this.m_tab.lobby.cacheGames.loadGame(entry.m_handler.m_name, CTEvent.CBind(this, onLoad));
    return true;
  }

  /** Gives up the attempt under way; a place that it still gets is given back. */
  cancel(): void {
    this.m_token++;
    this.finish();
  }

  /** The player may sit in the current room; tells them why not. */
  canPlay(bet = 0): boolean {
    const { m_people, m_rooms } = this.m_tab;
    const room = m_rooms.room;
    const handler = room?.m_handle?.m_name ?? '';
    const { user } = m_people;
    if (!user || !m_people.isLogin()) {
      CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WARNING);
      this.m_tab.m_view.beginAuthorization();
      return false;
    }
    const refusal = this.describeRating(handler, room?.m_id ?? 0);
    if (refusal.m_rating < refusal.m_rate) this.showRating(refusal);
    else if (user.isBalanceFun() && bet > user.getBalanceFun()) this.showNoCoins();
    else return true;
    return false;
  }

  /** Offers the room that fits the player's rating. */
  showRating({ m_handler, m_room, m_rate, m_rating }: TRatingRefusal): void {
    const { lobby, m_screen } = this.m_tab;
    const fitting = lobby.getRoomRating(m_handler, m_rating);
    const handler = lobby.handlers.get(m_handler);
    const text = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_ERR_RATING_ROOM_MSG);
    const isOther = !!handler && fitting > 0 && fitting !== m_room;
    m_screen.showBox({
      text: text.replace('{rate}', String(m_rate)).replace('{rating}', String(m_rating)),
      title: CELanguageConst.LOBBY_NAME_WINDOW_WARNING,
      onOk: () => isOther && this.m_tab.m_stay.askLeave(() => this.m_tab.m_rooms.enter(handler, fitting)),
      onCancel: isOther ? () => undefined : undefined,
    });
  }

  /** Tells of a refusal by its code. */
  showError(error: number): void {
    const { LOBBY_ERROR_CREATE_TABLE, LOBBY_GOTO_LOCATION_NOT_FOUND } = CELanguageConst;
    const room = this.m_tab.m_rooms.room;
    const texts = new Map<number, string>([
      [TABLE_ERRORS.NO_SEAT, 'LOBBY_ERROR_TABLE_FULL'],
      [TABLE_ERRORS.BAD_CONVENTION, LOBBY_ERROR_CREATE_TABLE],
      [TABLE_ERRORS.NOT_FOUND, LOBBY_GOTO_LOCATION_NOT_FOUND],
    ]);
    const text = texts.get(error);
    if (error === TABLE_ERRORS.NOT_SIGNED_IN) this.m_tab.m_view.beginAuthorization();
    else if (error === TABLE_ERRORS.NO_COINS) this.showNoCoins();
    else if (error === TABLE_ERRORS.LOW_RATING && room?.m_handle) {
      this.showRating(this.describeRating(room.m_handle.m_name, room.m_id));
    } else if (text) this.showErrorText(CELanguageConst.getLanguageStr(text));
    else
      this.showErrorText(`${CELanguageConst.getLanguageStr('LOBBY_ERROR_LOAD_GAME')} ${error > 0 ? error : ''}`.trim());
  }

  /** The room's list still names a table that is gone. */
  refresh(error: number): void {
    if (error === TABLE_ERRORS.NOT_FOUND && !this.m_tab.isLocationGame()) this.m_tab.m_rooms.enterAgain();
  }

  private onLoad(entry: TTableEntry, token: number, error: number): void {
    const game = error ? null : this.m_tab.lobby.cacheGames.getGame(entry.m_handler.m_name)?.newGame();
    if (!game) this.fail(entry, 0);
    else if (entry.m_request) this.ask(entry, token, game);
    else this.start(entry, game, entry.m_table, null);
  }

  private ask(entry: TTableEntry, token: number, game: CTBaseGame): void {
    const { method, node } = entry.m_request as NonNullable<TTableEntry['m_request']>;
    const onEnd = (error: number, answer: CTNode | null): void => {
      const table = answer && childNode(answer, 'table');
      if (token !== this.m_token) {
        if (!error) this.giveBack(entry, answer);
      } else if (error || !table) this.fail(entry, error);
      else this.start(entry, game, readInt(table, 'id'), table);
    };
    this.m_tab.m_requests.send(method, node, onEnd, { onLate: (answer) => this.giveBack(entry, answer) });
  }

  /** The place came when nobody wanted it any more. */
  private giveBack(entry: TTableEntry, answer: CTNode | null): void {
    const table = answer && childNode(answer, 'table');
    const request = { id: table ? readInt(table, 'id') : 0, room: entry.m_room, handle: entry.m_handler.m_name };
    if (request.id > 0) this.m_tab.m_requests.tell(CNConst.METHOD_TABLE_LEAVE, requestNode('table', request));
  }

  private start(entry: TTableEntry, game: CTBaseGame, table: number, answer: CTNode | null): void {
    this.finish();
    this.m_tab.m_stay.start(entry, game, table, answer);
  }

  private fail(entry: TTableEntry, error: number): void {
    const { m_rooms } = this.m_tab;
    this.finish();
    // who has left another table for this one, or was placed here by the server, is in no room now
    const isLost = !entry.m_replace && (!entry.m_request || !m_rooms.isFollowed());
    if (isLost) m_rooms.enterAgain();
    if (entry.onRefuse?.(error)) return;
    this.showError(error);
    if (!isLost) this.refresh(error);
  }

  private finish(): void {
    this.m_state = CTTableEntries.STATE_RUN_OK;
    this.m_tab.m_screen.hideWait();
  }

  private describeRating(handler: string, room: number): TRatingRefusal {
    const rating = this.m_tab.m_people.user?.getUserGRating(handler) ?? 0;
    return {
      m_handler: handler,
      m_room: room,
      m_rate: this.m_tab.lobby.getRatingRoom(handler, room),
      m_rating: rating,
    };
  }

  private showNoCoins(): void {
    this.showErrorText(CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_ERROR_JOIN_GAME_NO_COINS), () =>
      this.m_tab.m_people.user?.setBalanceRefund(),
    );
  }

  private showErrorText(text: string, onOk?: () => void): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
    this.m_tab.m_screen.showBox({ text, title: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, onOk });
  }
}
