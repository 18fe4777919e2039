import { CTBaseConst } from '../base/CTBaseConst';
import { setCaretEnd } from '../overall/elements/chat/chatField';
import { CEHeldLine } from '../overall/elements/windows/CEHeldLine';
import { CTEvent } from '../overall/events/CTEvent';
import type { CTObject } from '../overall/object/CTObject';
import { readTab, writeTab } from '../overall/struct/store/tabStore';
import { CVObject } from '../visuals/CVObject';
import { TEXT_FIELD } from '../visuals/textField';
import { onceProfile } from './account/afterProfile';
import type { CVLobby } from './CVLobby';
import type { ILobbyPart } from './ILobbyPart';

const TAB_FORMS = 'vm_tab_forms';

/** Something that the player fills in. */
export interface TForm<Typed> {
  /** By it the next one of its kind finds what was typed here. */
  readonly id: string;
  /** Null: nothing that is worth keeping. */
  readonly getTyped: () => Typed | null;
  /** Opens it anew. Without it what was typed waits until the player does. */
  readonly reopen?: () => void;
  /** A guest who signs in finds it, too. */
  readonly isOpen?: boolean;
  /** No secret is typed there: it outlives the page, too, which a phone may drop while it is out of sight. */
  readonly isPlain?: boolean;
  /** Where its fields are, unless its owner shows them. */
  readonly getRoot?: () => Element | null | undefined;
}

interface TLostForm extends Pick<TForm<unknown>, 'reopen' | 'isOpen' | 'isPlain'> {
  readonly typed: unknown;
  /** Empty: a guest. */
  readonly writer: string;
}

/**
 * What is half filled in waits until it is there again, however its window has gone: by its cross, for another screen, with
 * the connection. Only what was sent or given up is dropped, and what a guest has closed, since the next one may be
 * somebody else. Passwords may be among it: it lives in memory only, unless it is plain, and ends when somebody signs in
 * who has not typed it. The lobby owns it.
 */
export class CTTypedForms implements ILobbyPart {
  private readonly m_open = new Map<CTObject, TForm<unknown>>();
  private readonly m_lost = readPlain();
  /** Where the player was writing when the connection was lost: a form, and the number of its field. */
  private m_written: { readonly id: string; readonly field: number } | null = null;

  constructor(private readonly m_view: CVLobby) {
    document.addEventListener('visibilitychange', this.keepPlain);
  }

  /**
   * The form is filled in as long as its owner lives, which is destroyed already when `getTyped` is asked for the last
   * time. Who was writing in it writes on as soon as it is shown.
   */
  watch<Typed>(owner: CTObject, form: TForm<Typed>): void {
    this.m_open.set(owner, form);
    owner.addEventListener(
      CTEvent.EVENT_DESTROY,
      // a tab that only puts its window away says the same, and lives on
      CTEvent.CBind(this, () => owner.isDestroy() && this.end(owner)),
    );
    queueMicrotask(() => this.goOn(owner));
  }

  /** Hands over what the player had typed into the form of that name; null: nothing. */
  take<Typed>(id: string): Typed | null {
    const lost = this.m_lost.get(id);
    if (!lost || !isFor(lost, this.m_view.lobby().uid)) return null;
    this.m_lost.delete(id);
    return lost.typed as Typed;
  }

  /** It was sent, or given up by Cancel. */
  drop(owner: CTObject): void {
    this.m_open.delete(owner);
  }

  /** The open form of that name ends, and what stands there waits for the next one. The result forgets it again. */
  putAway(id: string): () => void {
    for (const [owner, form] of [...this.m_open]) if (form.id === id) this.end(owner);
    const lost = this.m_lost.get(id);
    return () => {
      if (this.m_lost.get(id) === lost) this.m_lost.delete(id);
    };
  }

  /** Gives the focus back to the field that had it, with the caret at its end. On a phone that would call up the keyboard. */
  goOn(owner: CTObject): void {
    const form = this.m_open.get(owner);
    if (!form || form.id !== this.m_written?.id) return;
    const field = listFields(owner, form)[this.m_written.field];
    if (!field?.isConnected) return;
    this.m_written = null;
    // there the window has it, in which no key presses anything
    if (CTBaseConst.isMobilDevice()) field.closest<HTMLElement>('[tabindex="-1"]')?.focus({ preventScroll: true });
    else if (field.isContentEditable) setCaretEnd(field);
    else field.focus({ preventScroll: true });
  }

  /** Opens the windows again, unless a game waits for the player; false when there is none. */
  reopen(): boolean {
    const { user, uid } = this.m_view.lobby();
    const lost = [...this.m_lost.values()].filter((form) => form.reopen && isFor(form, uid));
    if (lost.length === 0) return false;
    const open = (): void => {
      if (this.m_view.lobby().isLocationGame()) return;
      for (const form of lost) form.reopen?.();
    };
    if (user?.isLogin) onceProfile(user, open);
    else open();
    return true;
  }

  startSession(uid: string): void {
    for (const [id, form] of this.m_lost) if (!isFor(form, uid)) this.m_lost.delete(id);
  }

  /** What the session before has left, and nobody has found yet, stays. */
  endSession(): void {
    const written = CEHeldLine.findWritten();
    for (const [owner, form] of this.m_open) {
      const fields: readonly (Element | null)[] = listFields(owner, form);
      const field = fields.indexOf(written);
      if (field >= 0) this.m_written = { id: form.id, field };
      this.lose(form);
    }
    this.m_open.clear();
  }

  forget(): void {
    this.m_lost.clear();
    this.m_written = null;
  }

  destroy(): void {
    document.removeEventListener('visibilitychange', this.keepPlain);
  }

  private end(owner: CTObject): void {
    const form = this.m_open.get(owner);
    this.m_open.delete(owner);
    if (form && (form.isOpen || this.m_view.lobby().uid)) this.lose({ ...form, reopen: undefined });
  }

  private lose(form: TForm<unknown>): void {
    const typed = form.getTyped();
    if (typed !== null) this.m_lost.set(form.id, this.note(form, typed));
  }

  private note({ reopen, isOpen, isPlain }: TForm<unknown>, typed: unknown): TLostForm {
    return { typed, reopen, isOpen, isPlain, writer: this.m_view.lobby().uid };
  }

  /** A page in sight has it all itself. */
  private readonly keepPlain = (): void => {
    const open = [...this.m_open.values()].map((form) => [form.id, this.note(form, form.getTyped())] as const);
    const plain = [...this.m_lost, ...open].filter(([, form]) => form.isPlain && form.typed !== null);
    writeTab(TAB_FORMS, document.hidden && plain.length > 0 ? JSON.stringify(plain) : '');
  };
}

/** What the page before this one has left. It does not open by itself. */
function readPlain(): Map<string, TLostForm> {
  const plain = new Map<string, TLostForm>(JSON.parse(readTab(TAB_FORMS) || '[]'));
  writeTab(TAB_FORMS, '');
  return plain;
}

function isFor({ writer, isOpen }: TLostForm, uid: string): boolean {
  return uid === writer || (!!isOpen && !writer);
}

function listFields(owner: CTObject, { getRoot }: TForm<unknown>): HTMLElement[] {
  const root = getRoot ? getRoot() : owner instanceof CVObject && owner.display();
  return root ? [...root.querySelectorAll<HTMLElement>(TEXT_FIELD)] : [];
}
