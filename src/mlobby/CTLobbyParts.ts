import type { CVLobby } from './CVLobby';
import type { ILobbyPart } from './ILobbyPart';

/** The one place where what the lobby keeps for a player comes to its end. The lobby makes it after the parts. */
export class CTLobbyParts {
  /** In the order in which they end. */
  private readonly m_parts: readonly ILobbyPart[];
  /** Whose things the parts keep; empty: a guest's. */
  private m_owner = '';

  constructor(view: CVLobby) {
    this.m_parts = [
      // these read from the tabs and windows what the player finds again
      view.m_return,
      view.m_forms,
      view.m_connection,
      view.m_club_news,
      view.m_screens,
      view.m_turnirs,
      view.m_tabs,
      view.m_inbox,
      view.m_bars,
      view.m_social,
      view.m_windows,
      view.m_money_news,
      view.m_sign_in,
      view.m_kept,
      view.m_sign_out,
      view.m_notes,
      view.m_cache_listeners,
      view.m_lobby.m_top_day,
      view.m_accounts,
      view.m_start,
      view.m_focus,
    ];
  }

  /** Somebody has signed in. */
  admit(uid: string): void {
    if (!this.isOwner(uid)) this.forget();
    this.m_owner = uid;
    for (const part of this.m_parts) part.startSession?.(uid);
  }

  /** For what nobody else may find, not even the guest who is left when the player is not signed in again. */
  isOwner(uid: string): boolean {
    return !this.m_owner || this.m_owner === uid;
  }

  endSession(): void {
    for (const part of this.m_parts) part.endSession?.();
  }

  forget(): void {
    this.m_owner = '';
    for (const part of this.m_parts) part.forget?.();
  }

  destroy(): void {
    for (const part of this.m_parts) part.destroy?.();
  }
}
