import type { CEWinSendMessage, TLetter } from '../overall/elements/account/CEWinSendMessage';
import { onceProfile } from './account/afterProfile';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { CTSentLines } from './chat/CTSentLines';
import { DEMANDED_TABS } from './demandedTabs';
import type { ILobbyPart } from './ILobbyPart';
import { CTOwnSeat } from './stay/CTOwnSeat';

/** A room of the lobby chat, and what stood in the line to write in. */
export interface TChatPlace {
  readonly m_room: number;
  readonly m_line: string;
}

/**
 * What a player finds again after a lost connection: the tab that was open, the game in the rooms, the line for the chat,
 * what was on its way there, and a letter that is not finished or has not arrived. Of a seat that is gone they read. A
 * guest who signs in keeps it all, unlike what `CTTypedForms` holds. The lobby owns it.
 */
export class CTLobbyReturn implements ILobbyPart {
  /** To support: half written, or on its way. */
  private m_letter: TLetter | null = null;
  readonly m_lines = new CTSentLines();
  readonly m_seat: CTOwnSeat;
  private m_tab = '';
  private m_game = '';
  private m_chat: TChatPlace | null = null;

  constructor(private readonly m_view: CVLobby) {
    this.m_seat = new CTOwnSeat(m_view);
  }

  get letter(): TLetter | null {
    return this.m_letter;
  }

  /** The letter is on its way. */
  keepLetter(letter: TLetter): void {
    this.m_letter = letter;
  }

  /** The letter has arrived. */
  dropLetter(letter: TLetter): void {
    if (this.m_letter === letter) this.m_letter = null;
  }

  /** What the session before has left, and nobody has found yet, stays. */
  endSession(): void {
    const { m_cur_navigator, m_navigator_chat, m_navigator_game } = this.m_view;
    const tab = m_cur_navigator?.getPid() ?? '';
    const game = m_navigator_game?.getHandlerLocation() ?? '';
    if (tab === CVLobbyConst.PID_TAB_CHAT || DEMANDED_TABS.has(tab)) this.m_tab = tab;
    if (this.m_view.lobby().handlers.has(game)) this.m_game = game;
    this.m_chat = m_navigator_chat?.getPlace() ?? this.m_chat;
    this.m_lines.close();
    this.m_seat.endSession();
    const letter = this.m_view.m_windows.find<CEWinSendMessage>(CVLobbyConst.WIN_LETTER)?.getLetter();
    if (letter) this.m_letter = letter.m_str ? letter : null;
  }

  forget(): void {
    this.m_letter = null;
    this.m_lines.clear();
    this.m_seat.forget();
    this.m_tab = '';
    this.m_game = '';
    this.m_chat = null;
  }

  /** The game whose rooms the player looked at; empty: none. */
  getGame(): string {
    return this.m_game;
  }

  /** Shows the tab again once the profile tells what the player may see there. False when it was that of the games. */
  showTab(): boolean {
    if (!this.m_tab) return false;
    const show = (): void => {
      const { m_cur_navigator, m_navigator_game } = this.m_view;
      const tab = this.m_tab;
      this.m_tab = '';
      const isElsewhere = m_cur_navigator !== m_navigator_game || this.m_view.lobby().isLocationGame();
      if (tab && !isElsewhere) this.m_view.setActiveTab(tab);
    };
    const { user } = this.m_view.lobby();
    if (user?.isLogin) onceProfile(user, show);
    else show();
    return true;
  }

  /** A game waits for the player, and comes first. */
  dropTab(): void {
    this.m_tab = '';
  }

  /** Null for anybody but the one who was there. */
  takeChat(): TChatPlace | null {
    if (!this.isOwner) return null;
    const place = this.m_chat;
    this.m_chat = null;
    return place;
  }

  /** Their lines that may never have reached that room. */
  takeLines(room: string): string[] {
    return this.isOwner ? this.m_lines.takeLost(room) : [];
  }

  private get isOwner(): boolean {
    return this.m_view.m_parts.isOwner(this.m_view.lobby().uid);
  }
}
