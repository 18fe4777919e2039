import { holdAnswers } from '../overall/elements/windows/unasked';
import { CTEvent } from '../overall/events/CTEvent';
import type { CTObject } from '../overall/object/CTObject';
import { onceProfile } from './account/afterProfile';
import type { CVLobby } from './CVLobby';
import type { ILobbyPart } from './ILobbyPart';

/** Something that the player fills in. */
export interface TForm<Typed> {
  /** By it the next one of its kind finds what was typed here. */
  readonly id: string;
  /** Null: nothing that is worth keeping. */
  readonly getTyped: () => Typed | null;
  /** Opens it anew. Without it what was typed waits until the player does. */
  readonly reopen?: () => void;
  /** What was typed also waits for the next one when this one ends without a lost connection. */
  readonly isLasting?: boolean;
}

interface TLostForm {
  readonly typed: unknown;
  readonly reopen?: () => void;
  /** Who has typed it; empty: a guest. */
  readonly uid: string;
}

/**
 * What the player was filling in when the connection was lost, until it is there again. Passwords may be among it: it
 * lives in memory only, and ends when somebody signs in who has not typed it. What a guest has typed ends with any
 * sign-in; the letter to support and the line for the chat do not, and are kept by `CTLobbyReturn`. The lobby owns it.
 */
export class CTTypedForms implements ILobbyPart {
  private readonly m_open = new Map<CTObject, TForm<unknown>>();
  private readonly m_lost = new Map<string, TLostForm>();

  constructor(private readonly m_view: CVLobby) {}

  /** The form is filled in as long as its owner lives. */
  watch<Typed>(owner: CTObject, form: TForm<Typed>): void {
    this.m_open.set(owner, form);
    owner.addEventListener(
      CTEvent.EVENT_DESTROY,
      CTEvent.CBind(this, () => {
        if (this.m_open.delete(owner) && form.isLasting) this.lose(form);
      }),
    );
  }

  /** Hands over what the player had typed into the form of that name; null: nothing. */
  take<Typed>(id: string): Typed | null {
    const lost = this.m_lost.get(id);
    if (lost?.uid !== this.m_view.lobby().uid) return null;
    this.m_lost.delete(id);
    return lost.typed as Typed;
  }

  /** Opens the windows again, unless a game waits for the player; false when there is none. */
  reopen(): boolean {
    const { user, uid } = this.m_view.lobby();
    const lost = [...this.m_lost.values()].filter((form) => form.reopen && form.uid === uid);
    if (lost.length === 0) return false;
    const open = (): void => {
      if (this.m_view.lobby().isLocationGame()) return;
      for (const form of lost) form.reopen?.();
      const win = this.m_view.layerModal().getLayer().lastElementChild;
      if (win) holdAnswers(win); // the player may be pressing what told of the lost connection
    };
    if (user?.isLogin) onceProfile(user, open);
    else open();
    return true;
  }

  startSession(uid: string): void {
    for (const [id, form] of this.m_lost) if (form.uid !== uid) this.m_lost.delete(id);
  }

  /** What the session before has left, and nobody has found yet, stays. */
  endSession(): void {
    for (const form of this.m_open.values()) this.lose(form);
    this.m_open.clear();
  }

  forget(): void {
    this.m_lost.clear();
  }

  private lose({ id, getTyped, reopen }: TForm<unknown>): void {
    const typed = getTyped();
    if (typed !== null) this.m_lost.set(id, { typed, reopen, uid: this.m_view.lobby().uid });
  }
}
