import { CTEvent } from '../overall/events/CTEvent';
import type { CVObject } from '../visuals/CVObject';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import type { ILobbyPart } from './ILobbyPart';

export interface TWindowTerms {
  /** The window is found again by it, and takes the place of the one before. */
  readonly name?: string;
  /** Writes the window in the language that the player has changed to. */
  readonly relabel?: () => void;
}

/** The lobby's windows and boxes. Each ends with the session at the latest, also when its layer was emptied before. */
export class CVLobbyWindows implements ILobbyPart {
  private readonly m_open = new Map<CVObject, TWindowTerms>();
  /** Those of them that have come by themselves. */
  private readonly m_unasked = new Set<CVObject>();

  constructor(private readonly m_view: CVLobby) {}

  get size(): number {
    return this.m_open.size;
  }

  /** Puts a window on the modal layer. */
  open(win: CVObject, terms?: TWindowTerms): void {
    this.keep(win, terms);
    const element = win.display();
    if (element) this.m_view.layerModal().addChild(element);
  }

  /**
   * For a window that comes by itself. It never locks an own game that runs: there it waits, or makes way as soon as the
   * game calls its player. Then it comes beneath the question that the lobby is asking: who has lost the seat for want of
   * coins reads that first, and then what can be done.
   */
  openUnasked(win: CVObject, terms?: TWindowTerms): void {
    this.keep(win, terms);
    this.m_unasked.add(win);
    this.followGames();
  }

  /** An own game has called the player, or is over. */
  followGames(): void {
    const isPlaying = [...this.m_view.m_sign_out.m_stays].some((stay) => stay.isPlaying());
    for (const win of this.m_unasked) {
      if (isPlaying) win.removeParentChild();
      else if (!win.parent) this.addBeneathQuestion(win);
    }
  }

  /** For a window that somebody else puts on the page. */
  keep(win: CVObject, terms: TWindowTerms = {}): void {
    if (terms.name) this.close(terms.name);
    this.m_open.set(win, terms);
    win.addEventListener(
      CTEvent.EVENT_DESTROY,
      CTEvent.CBind(this, () => this.drop(win)),
    );
  }

  find<W extends CVObject>(name: string): W | null {
    for (const [win, terms] of this.m_open) if (terms.name === name) return win as W;
    return null;
  }

  close(name: string): void {
    const win = this.find(name);
    if (win) this.end(win);
  }

  updateLanguage(): void {
    for (const { relabel } of [...this.m_open.values()]) relabel?.();
  }

  endSession(): void {
    for (const win of [...this.m_open.keys()]) this.end(win);
  }

  private addBeneathQuestion(win: CVObject): void {
    const layer = this.m_view.layerModal();
    const first = [this.m_view.m_cur_dialog, this.find(CVLobbyConst.WIN_SEAT_LOST)].map((one) => one?.display());
    const place = [...layer.getLayer().children].findIndex((one) => first.includes(one));
    const element = win.display();
    if (element) layer.addChildAt(element, place);
  }

  /** It is forgotten first: a tab around it presses its Close as it goes. */
  private end(win: CVObject): void {
    this.drop(win);
    win.removeParentChild();
    win.destroy();
  }

  private drop(win: CVObject): void {
    this.m_open.delete(win);
    this.m_unasked.delete(win);
  }
}
