import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CEContainerMovie } from '../overall/elements/controls/CEContainerMovie';
import { CESwimUot } from '../overall/elements/windows/CESwimUot';
import { CTEvent } from '../overall/events/CTEvent';
import { CTTimer } from '../overall/events/CTTimer';
import { CTTimerEvent } from '../overall/events/CTTimerEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { TextTable } from '../overall/language/TextTable';
import { CVObject } from '../visuals/CVObject';
import type { ILobbyPart } from './ILobbyPart';

/** The pointer has to rest so long, in milliseconds. */
const REST = 400;
/** Pixels between the pointer and the tail of the note. */
const GAP = 2;
/** Pixels between a notice and the side of the window. */
const EDGE = 4;

/** How long a notice stays, in milliseconds, and how it takes to the pointer. */
export interface TNoticeTimes {
  readonly hold: boolean;
  readonly time: number;
  readonly fade: number;
  readonly held: number;
  readonly close: boolean;
}

/**
 * Explains elements on which the pointer rests, where there is a pointer. The same notes tell news beside an element.
 * `m_layer` gives the layer on which they float, which is not there yet when the lobby is made.
 */
export class CVHoverNotes extends CVObject implements ILobbyPart {
  private m_array_obj_str: CEContainerMovie[] = [];
  private m_active_obj: CEContainerMovie | null = null;
  /** Where the pointer was last, in the window. */
  private m_gp: { x: number; y: number } | null = null;
  private readonly m_timer_comment = new CTTimer(REST, 1);
  private m_win_out: CESwimUot | null = null;
  /** From the top down: a new notice goes below those that are still shown, and none covers another. */
  private m_notices: CESwimUot[] = [];

  constructor(private readonly m_layer: () => Element) {
    super();
    this.m_timer_comment.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerComment));
    this.listenElement(window, CTEvent.EVENT_RESIZE, this.onResize);
  }

  override onDestroy(): void {
    this.unlistenElement(window, CTEvent.EVENT_RESIZE, this.onResize);
    this.destroyObjectsStatus();
    this.hideNotices();
    this.m_win_out = CVObject.destroyCVObject(this.m_win_out);
    super.onDestroy();
  }

  /** Explains an element by the text of `key`, from `table` or from the common texts. */
  addObjectStatus(element: Element | null, key: string, table: TextTable | null = null): void {
    if (CTBaseConst.isMobilDevice() || !element || !key) return;
    const known = this.m_array_obj_str.find((one) => one.getObj() === element);
    if (known) {
      known.upDate(key, table);
      return;
    }
    const holder = new CEContainerMovie();
    holder.init(element, key, CTEvent.CBind(this, this.onFunOver), CTEvent.CBind(this, this.onFunOut), table);
    this.m_array_obj_str.push(holder);
  }

  delObjectStatus(element: Element | null): void {
    const holder = this.m_array_obj_str.find((one) => one.getObj() === element);
    if (!holder) return;
    if (holder === this.m_active_obj) this.onFunOut();
    holder.distroyObj();
    this.m_array_obj_str = this.m_array_obj_str.filter((one) => one !== holder);
  }

  /** The elements go with the session. */
  endSession(): void {
    CElementsConst.initFunComment(null, null);
    this.destroyObjectsStatus();
  }

  destroyObjectsStatus(): void {
    this.onFunOut();
    for (const holder of this.m_array_obj_str) holder.distroyObj();
    this.m_array_obj_str = [];
  }

  /** A notice of the lobby's own that goes by itself. `text` is markup with every value in it escaped. */
  showNotice(x: number, y: number, text: string, times: TNoticeTimes): void {
    const notice = this.newNote(times);
    notice.display()?.classList.add('vmcl_bar_notice');
    this.m_notices = this.m_notices.filter((shown) => shown.display()?.isConnected);
    this.place(notice, x, Math.max(y, ...this.m_notices.map(bottomOf)), text);
    keepInWindow(notice);
    this.m_notices.push(notice);
    notice.startTimer();
  }

  hideNotices(): void {
    for (const notice of this.m_notices.splice(0)) notice.destroy();
  }

  /** A note that stays until the pointer moves on. */
  showNote(x: number, y: number, text: string): void {
    this.m_win_out ??= this.newNote({ hold: false, time: 2000, fade: 3000, held: 1, close: false });
    this.place(this.m_win_out, x, y, text);
  }

  private newNote({ hold, time, fade, held, close }: TNoticeTimes): CESwimUot {
    const note = new CESwimUot(document);
    note.init(hold, false, time, fade, held, 1, Number.NaN, Number.NaN, null, close);
    return note;
  }

  /** Opens towards the larger part of the page. */
  private place(note: CESwimUot, x: number, y: number, text: string): void {
    const { clientWidth, clientHeight } = document.documentElement;
    const [dx, dy] = [2 * x > clientWidth ? -1 : 1, 2 * y > clientHeight ? -1 : 1];
    const style = note.displayHTML()?.style;
    if (!style) return;
    style.left = `${x + GAP * dx}px`;
    style.top = `${y + GAP * dy}px`;
    CVObject.appendChildLUL(this.m_layer(), note.display());
    note.redrawRect(text, dx, dy, true);
  }

  /** A phone that is turned has less room at the side. */
  private onResize(): void {
    this.m_notices.forEach(keepInWindow);
  }

  private onFunOver(holder: CEContainerMovie, event: MouseEvent): void {
    this.m_active_obj = holder;
    this.m_gp = { x: event.clientX, y: event.clientY };
    for (const type of [CTEvent.MOUSE_MOVE, CTEvent.MOUSE_CLICK]) {
      this.listenElement(document, type, this.onMouseMoveComment);
    }
  }

  private onFunOut(): void {
    this.m_win_out?.removeParentChild();
    this.m_active_obj = null;
    this.m_timer_comment.stop();
    for (const type of [CTEvent.MOUSE_MOVE, CTEvent.MOUSE_CLICK]) {
      this.unlistenElement(document, type, this.onMouseMoveComment);
    }
  }

  private onMouseMoveComment(event: MouseEvent): void {
    this.m_win_out?.removeParentChild();
    this.m_timer_comment.reset();
    if (!this.m_active_obj) return;
    this.m_gp = { x: event.clientX, y: event.clientY };
    this.m_timer_comment.start();
  }

  private onTimerComment(): void {
    const holder = this.m_active_obj;
    if (!holder || !this.m_gp || !holder.getObj()?.isConnected) return;
    this.showNote(this.m_gp.x, this.m_gp.y, CELanguageConst.getLanguageStr(holder.getStr(), holder.getLang()));
  }
}

function bottomOf(note: CESwimUot): number {
  return note.getHtmlObject(CESwimUot.DEFAULT_CLASS_SWIMUOT)?.getBoundingClientRect().bottom ?? 0;
}

/** On a narrow screen neither side of the anchor may have room: the box moves, and the tail stays. */
function keepInWindow(note: CESwimUot): void {
  const box = note.getHtmlObject(CESwimUot.DEFAULT_CLASS_SWIMUOT);
  if (!box) return;
  box.style.translate = '';
  const { left, right } = box.getBoundingClientRect();
  const shift = Math.max(EDGE - left, Math.min(0, document.documentElement.clientWidth - EDGE - right));
  box.style.translate = `${shift}px`;
}
