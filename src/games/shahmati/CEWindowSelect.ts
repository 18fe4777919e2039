/*
 * Shows up to four pieces on fixed buttons and reports the one that is clicked. The owner calls
 * init with codes, drawings and attacks, then updateLanguage to name the buttons. Items and
 * buttons are matched by index, so an event finds its piece through the position of its button.
 * One mark is shared by all buttons and moves to the one under the pointer.
 */
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';

/** The piece that a pawn becomes, and what the move gives with it. */
export interface TFigureChoice {
  readonly id: number;
  readonly attack: number;
}

interface TItem {
  readonly m_id: number;
  /**
   * Null when the piece has no drawing; the item can still be chosen.
   */
  readonly m_obj: Element | null;
  readonly m_attack: number;
}

/** Lets the player choose what a pawn becomes, of four pieces at most. The board's view shows it and takes it away. */
export class CEWindowSelect extends CVObject {
  private readonly m_select_obj: Element | null;
  private readonly m_name: Element | null;
  private readonly m_arr_butts: (Element | null)[];
  /** By button. */
  private m_arrs: TItem[] = [];
  private m_fun: ((choice: TFigureChoice) => void) | null = null;

  constructor(element: Element) {
    super();
    this.create(element);
    // Taken out of the drawing at the start and kept here, so no button is marked until the
    // pointer is over one.
    this.m_select_obj = CVObject.removeChildLUL(this.getHtmlObject('eo_select_obj'));
    this.m_name = this.getHtmlObject('eo_name_text');
    // A button that isn't found keeps its place as null, so the indexes still fit m_arrs.
    this.m_arr_butts = [0, 1, 2, 3].map((i) => this.getHtmlObject(`eo_pos${i}`));
    for (const [button, type, method] of this.getListeners()) this.listenElement(button, type, method);
  }

  override onDestroy(): void {
    for (const [button, type, method] of this.getListeners()) this.unlistenElement(button, type, method);
    this.clearArr();
    super.onDestroy();
  }

  /**
   * Used both to add and to remove the listeners, so the two sets can't drift apart.
   */
  private getListeners(): [Element | null, string, (event: Event) => void][] {
    return this.m_arr_butts.flatMap((button): [Element | null, string, (event: Event) => void][] => [
      [button, CTEvent.MOUSE_CLICK, this.onPosClick],
      [button, CTEvent.MOUSE_OVER, this.onPosOver],
      [button, CTEvent.MOUSE_OUT, this.onPosOut],
    ]);
  }

  init(
    codes: readonly number[],
    sprites: readonly (Element | null)[],
    attacks: readonly number[],
    callback: (choice: TFigureChoice) => void,
  ): void {
    // The drawings of the last offer must leave the buttons before new ones are added, or they
    // would lie on top of each other.
    this.clearArr();
    this.onPosOut();
    this.m_arrs = codes.slice(0, 4).map((m_id, i) => ({ m_id, m_obj: sprites[i], m_attack: attacks[i] }));
    for (const [i, { m_obj }] of this.m_arrs.entries()) CVObject.appendChildLUL(this.m_arr_butts[i], m_obj);
    this.m_fun = callback;
  }

  /** `nameOf` gives the spoken name of a piece. */
  updateLanguage(title: string, nameOf: (code: number) => string): void {
    if (this.m_name) this.m_name.textContent = title;
    for (const [i, button] of this.m_arr_butts.entries()) {
      // A button beyond the offer gets null for a name: with two pieces, that is buttons 2 and 3.
      if (button) setDrawnButton(button, this.m_arrs[i] ? nameOf(this.m_arrs[i].m_id) : null);
    }
  }

  clearArr(): void {
    // `splice(0)` empties the list while its old items are walked, so a later click finds no item
    // and calls nothing.
    for (const { m_obj } of this.m_arrs.splice(0)) CVObject.removeChildLUL(m_obj);
  }

  private getItem({ currentTarget }: Event): TItem | undefined {
    // `currentTarget` is the button that listens, even when the pointer is on the drawing inside
    // it.
    return this.m_arrs[this.m_arr_butts.indexOf(currentTarget as Element)];
  }

  private onPosOver(event: Event): void {
    const button = event.currentTarget as Element;
    if (this.getItem(event) && this.m_select_obj?.parentNode !== button)
      CVObject.appendChildLUL(button, this.m_select_obj);
  }

  private onPosOut(): void {
    CVObject.removeChildLUL(this.m_select_obj);
  }

  private onPosClick(event: Event): void {
    const item = this.getItem(event);
    if (!item) return;
    // On mobile the press itself sets the mark, before the callback is told.
    if (CTBaseConst.MOBILE) this.onPosOver(event);
    this.m_fun?.({ id: item.m_id, attack: item.m_attack });
  }
}
