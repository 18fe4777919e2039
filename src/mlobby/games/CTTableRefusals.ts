import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTRequests } from '../../overall/struct/CTRequests';
import type { TRatingRefusal } from '../../overall/struct/games/CTControlGame';
import { afterProfile } from '../account/afterProfile';
import { gameFailure } from '../stay/gameFailure';
import type { TGameBox } from './CVGamesScreen';
import type { CVNavigatorGames } from './CVNavigatorGames';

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

/** Tells the player why a room or a table is not for them, and offers what can be done about it. */
export class CTTableRefusals {
  constructor(private readonly m_tab: CVNavigatorGames) {}

  /** The player may sit in the current room; tells them why not. A guest signs in, and `again` follows that. */
  canPlay(again: () => void, bet = 0): boolean {
    const { m_people, m_rooms } = this.m_tab;
    const room = m_rooms.room;
    const handler = room?.m_handle?.m_name ?? '';
    const { user } = m_people;
    if (!user || !m_people.isLogin()) {
      CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WARNING);
      this.signIn(again);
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
      [CTRequests.ERROR_SILENCE, 'LOBBY_ERROR_NO_ANSWER'],
    ]);
    const text = texts.get(error);
    if (error === TABLE_ERRORS.NOT_SIGNED_IN) this.m_tab.m_view.beginAuthorization();
    else if (error === TABLE_ERRORS.NO_COINS) this.showNoCoins();
    else if (error === TABLE_ERRORS.LOW_RATING && room?.m_handle) {
      this.showRating(this.describeRating(room.m_handle.m_name, room.m_id));
    } else if (text) this.showErrorText(CELanguageConst.getLanguageStr(text));
    else {
      const failure = gameFailure(this.m_tab.m_view, error);
      this.showErrorBox({ ...failure, onCancel: failure.onOk && (() => undefined) });
    }
  }

  /** The room's list still names a table that is gone. */
  refresh(error: number): void {
    if (error === TABLE_ERRORS.NOT_FOUND && !this.m_tab.isLocationGame()) this.m_tab.m_rooms.enterAgain();
  }

  private signIn(wish: () => void): void {
    const { m_view } = this.m_tab;
    if (CTBaseConst.isSocials()) m_view.onLoginTab();
    else m_view.beginAuthorization(() => afterProfile(m_view, wish));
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
    this.showErrorBox({ text, onOk });
  }

  private showErrorBox(box: TGameBox): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
    this.m_tab.m_screen.showBox({ title: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, ...box });
  }
}
