import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import { CEDialogWinAvatar } from '../../overall/elements/windows/CEDialogWinAvatar';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CEDialogWinWait } from '../../overall/elements/windows/CEDialogWinWait';
import { sayOverWindows } from '../../overall/elements/windows/sayOverWindows';
import { holdAnswers, UNASKED } from '../../overall/elements/windows/unasked';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import { isolateNick } from '../../overall/object/isolateNick';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { childNode, readInt, readText } from '../../overall/struct/requestNode';
import { CVFrame } from '../../visuals/CVFrame';
import { CVObject } from '../../visuals/CVObject';
import type { CTBaseGame } from './CTBaseGame';
import { OFFER, type TAnswers, type TAsk, type TBox, type TNotice, TURNIR_OFFER } from './tableBoxes';
import { writeForSides, writeStake } from './tableStake';

/**
 * The windows on the modal layer of a table; belongs to the table's view. One dialog is open at a time, and the next one
 * takes its place; other windows, like the result and the score, stand beside it.
 */
export class CETableWindows {
  /** The current dialog. One that a game puts here stays the game's to destroy. */
  m_dialog: CVObject | null = null;
  /** The current dialog, when it is a question or waits for an answer. */
  private m_request: CVObject | null = null;
  /** All windows that were opened here and may still be there. */
  private m_opened: CVObject[] = [];
  /** The lobby locks the table while something of its own lies over it. */
  private readonly m_covers = new MutationObserver(() => this.keepInView());
  /** Another tab takes the table off the page. */
  private readonly m_tabs = new ResizeObserver(() => this.keepInView());
  /** Above all that can cover the table. */
  private readonly m_above: CEDialogs | null;

  constructor(
    private readonly m_base: CTBaseGame,
    private readonly m_layer: CEDialogs,
  ) {
    const above = document.getElementById(CVFrame.LAYER_ERROR_ID);
    this.m_above = above && new CEDialogs(above);
    this.m_covers.observe(m_layer.getLayer(), { attributeFilter: ['inert'] });
    this.m_tabs.observe(m_layer.getLayer());
  }

  destroy(): void {
    this.m_covers.disconnect();
    this.m_tabs.disconnect();
    this.m_above?.observerStop();
    for (const win of this.m_opened) win.destroy();
  }

  /** A window beside the dialog, on top of it. */
  open<W extends CVObject>(win: W, index = this.m_layer.getLengthChildren()): W {
    this.m_opened = this.m_opened.filter((other) => !other.isDestroy());
    this.m_opened.push(win);
    this.m_layer.addChildAt(win.display() as Element, index);
    return win;
  }

  /** The same for a window that comes late: a question that is open by then stays on top. */
  openBeneathQuestion<W extends CVObject>(win: W): W {
    const question = this.m_request?.display() as Element;
    return this.open(win, [...this.m_layer.getLayer().children].indexOf(question));
  }

  /** A message box beside the dialog. */
  openMessage(...args: Parameters<CEDialogWinBase['initBase']>): CEDialogWinBase {
    const win = new CEDialogWinBase(copyWindow(this.m_base, CElementsConst.VM_DIALOG_WIN_BASE));
    win.initBase(...args);
    return this.open(win);
  }

  /** The same with texts of a game's own; it removes itself when it is answered. */
  openOwn(
    name = '',
    text = '',
    one_ok = false,
    text_ok = 'ok',
    text_cancle = 'cancle',
    time_ok = 0,
    time_cancle = 0,
    fun_ok: TListener | null = null,
    fun_cancle: TListener | null = null,
  ): CEDialogWinBase {
    return this.openMessage(name, text, one_ok, text_ok, text_cancle, time_ok, time_cancle, true, fun_ok, fun_cancle);
  }

  openNotice({ name, text }: TNotice): void {
    this.openOwn(this.m_base.getLanguageStr(name), this.m_base.getLanguageStr(text), true);
  }

  closeDialog(): void {
    const win = this.m_dialog;
    this.m_dialog = this.m_request = null;
    win?.removeParentChild();
    if (win && this.m_opened.includes(win)) win.destroy();
  }

  closeRequest(): void {
    if (this.m_request && this.m_request === this.m_dialog) this.closeDialog();
  }

  showBox(sound: number, box: TBox, text = this.writeText(box)): void {
    CTSoundConst.playSoundType(sound);
    this.closeDialog();
    const win = this.openMessage(this.m_base.getLanguageStr(box.name), text, ...this.readButtons(box));
    if (box.isAside) win.addStyle('vmcl_aside');
    // what begins by itself is told with its first turn
    if (box.no) sayUnlessFocused(win, `${this.m_base.getLanguageStr(box.name)}. ${text}`);
    this.m_dialog = win;
    if (box.no || box.onYes) this.m_request = win;
    this.keepInView();
  }

  /** The own player is asked before the others are. */
  confirm(box: TBox, onYes: () => void): void {
    this.showBox(CTSoundConst.SOUND_TYPE_WARNING, { ...box, onYes: CTEvent.CBind(null, onYes) });
  }

  /** A game is about to begin. */
  showOffer(...[onYes, onNo]: TAnswers): void {
    const box = this.m_base.isTurnir() ? TURNIR_OFFER : OFFER;
    this.showBox(CTSoundConst.SOUND_TYPE_WIN_MESSAGE, { ...box, onYes, onNo });
    const question = this.m_dialog?.displayHTML();
    // the player may be closing the last result, whose OK lies beneath "Play" on a phone
    if (question && this.m_layer.getLengthChildren() > 1) holdAnswers(question);
    // the player has come for this one, and it names the stake
    if (question?.contains(document.activeElement) && !question.hasAttribute(UNASKED))
      question.querySelector<HTMLElement>('.vm_eo_ok_view')?.focus();
  }

  /** A box with the player whom the message names. */
  showUserBox(data: CTNode, box: TBox): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    this.closeDialog();
    const user = childNode(data, 'user');
    const nick = user ? readText(user, 'nick') : '';
    const uid = user ? readInt(user, 'uid') : 0;
    const url = user ? this.m_base.getUrlAvatar(user.getAttr('icon'), uid) : '';
    const name = this.m_base.getLanguageStr(box.name);
    const text = this.writeText(box).replace('{nick}', () => isolateNick(nick));
    const win = new CEDialogWinAvatar(copyWindow(this.m_base, CElementsConst.VM_LIB_DIALOG_AVATAR));
    win.initAvatar(nick, url, `${uid}`, user?.getAttr('things') ?? '', name, text, ...this.readButtons(box));
    const element = win.display() as Element;
    if (box.isUnasked) {
      holdAnswers(element);
      element.setAttribute(UNASKED, '');
    }
    this.m_dialog = this.m_request = this.open(win);
    if (box.isUnasked) sayUnlessFocused(win, `${nick}: ${text}`);
    this.keepInView();
  }

  showWait(name: string, text: string): void {
    this.closeDialog();
    const win = new CEDialogWinWait(copyWindow(this.m_base, CElementsConst.VM_LIB_DIALOG_WAIT));
    win.initWait(name, text);
    this.m_dialog = this.m_request = this.open(win);
  }

  /** For the answer of the others. Without a request nobody was asked. */
  waitFor({ name }: TAsk, request: number): void {
    if (request <= 0) return;
    this.showWait(this.m_base.getLanguageStr(name), this.m_base.getLanguageStr('GAMES_WIN_TEXT_WAIT_OFFER'));
  }

  /** The others are asked: until they answer, the player can do nothing. */
  isWaiting(): boolean {
    return this.m_dialog instanceof CEDialogWinWait;
  }

  /** The question is being answered for a player who is silent. */
  isTimeUp(): boolean {
    return this.m_dialog instanceof CEDialogWinBase && this.m_dialog.isTimeUp();
  }

  /**
   * Silence answers a question too: above what covers the table it is seen, and leaves the focus where it is, and another
   * own game in view.
   */
  private keepInView(): void {
    const question = this.m_request instanceof CEDialogWinBase ? this.m_request.display() : null;
    const table = this.m_layer.getLayer();
    const isInView = !CVObject.islock(table) && table.getClientRects().length > 0;
    const layer = isInView ? this.m_layer : (this.m_above ?? this.m_layer);
    if (isInView) this.m_base.m_table?.m_table_v.m_words.endCall();
    if (!question?.parentNode || question.parentNode === layer.getLayer()) return;
    question.setAttribute(UNASKED, '');
    (question as Element).classList.add('vmcl_aside');
    if (!isInView) holdAnswers(question as Element);
    layer.addChild(question);
  }

  private writeText({ text, stake }: TBox): string {
    const cost = stake && writeStake(this.m_base, stake);
    return [writeForSides(this.m_base, text), cost].filter(Boolean).join(' ');
  }

  /** What a dialog is given after its texts. Each one removes itself when it is answered. */
  private readButtons(box: TBox) {
    const { yes, no = '', timeYes = 0, timeNo = 0, onYes = null, onNo = null } = box;
    const [ok, cancel] = [yes, no].map((key) => key && this.m_base.getLanguageStr(key));
    return [!no, ok, cancel, timeYes, timeNo, true, onYes, onNo] as const;
  }
}

/** A question that gets the focus is read then. Who writes a line keeps it, and so does who is elsewhere in the lobby. */
function sayUnlessFocused(question: CVObject, text: string): void {
  if (!question.displayHTML()?.contains(document.activeElement)) sayOverWindows(text);
}

export function copyWindow(base: CTBaseGame, id: string): HTMLElement {
  const element = base.getHtmlTemlate(id);
  if (!element) throw new Error(`No template ${id}`);
  return element;
}
