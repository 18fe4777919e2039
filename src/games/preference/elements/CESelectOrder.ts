import { CElementsConst } from '../../../overall/elements/CElementsConst';
import { CTEvent } from '../../../overall/events/CTEvent';
import { CVObject } from '../../../visuals/CVObject';
import { findByArrow } from '../../../visuals/findByArrow';
import { BIDS, writeBid } from './bids';
import { CEButtonOrderPref } from './CEButtonOrderPref';
import { CTPreferenceConst as Pref } from './CTPreferenceConst';

/** What an offer closes beside the bids that are too low. */
const LOCK_MISERE = 1;
const LOCK_NUMBERS = 2;

/** The grid of bids, owned by the table's view. A press on an open bid raises "event_ok" with its code. */
export class CESelectOrder extends CVObject {
  /** The numbered bids by code. */
  private readonly m_object = new Map<number, CEButtonOrderPref>();
  /** Misere, misere without talon, and pass or the exit without three. */
  private readonly m_button1: CEButtonOrderPref;
  private readonly m_button2: CEButtonOrderPref;
  private readonly m_button3: CEButtonOrderPref;
  private m_pass = '';
  private m_tbes3 = '';
  private m_miser = '';
  private m_miserbp = '';
  /** Of the last offer. */
  private m_minorder = 0;
  private m_lockmin = 0;
  private m_order = true;
  private m_bes3 = false;

  /** `m_getName`: a code in words, for those who listen. */
  constructor(
    display: Element | null,
    private readonly m_getName: (code: number) => string,
  ) {
    super();
    this.create(display);
    for (const [code, bid] of BIDS) {
      const cell = this.addButton(`eo_oder_${code}`);
      cell.setNumber(code);
      cell.setText(writeBid(bid, '', ''));
      cell.setMasti(bid.icon);
      this.m_object.set(code, cell);
    }
    [this.m_button1, this.m_button2, this.m_button3] = [1, 2, 3].map((n) => this.addButton(`eo_oder_p_${n}`));
    this.listenElement(display, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    for (const button of [...this.m_object.values(), this.m_button1, this.m_button2, this.m_button3]) button.destroy();
    super.onDestroy();
  }

  updateLanguage(bk: string, bp: string, pass: string, miser: string, miserbp: string, bes3: string): void {
    for (const [code, bid] of BIDS) {
      this.m_object.get(code)?.setText(writeBid(bid, bk, bp));
      this.m_object.get(code)?.setName(this.m_getName(code));
    }
    [this.m_pass, this.m_miser, this.m_miserbp, this.m_tbes3] = [pass, miser, miserbp, bes3];
    if (this.parent) this.setMinOrder(this.m_minorder, this.m_lockmin, this.m_order, this.m_bes3);
  }

  /** `order`: true in the bidding, false when the contract is declared. `bes3`: the table allows the exit. */
  setMinOrder(minorder: number, lockmin: number, order: boolean, bes3: boolean): void {
    [this.m_minorder, this.m_lockmin, this.m_order, this.m_bes3] = [minorder, lockmin, order, bes3];
    for (const [code, cell] of this.m_object) {
      cell.enabled = code >= minorder && lockmin !== LOCK_NUMBERS && (order || !!BIDS.get(code)?.hasTalon);
    }
    const setMisere = (button: CEButtonOrderPref, code: number, text: string): void =>
      this.setButton(button, code, text, code >= minorder && lockmin !== LOCK_MISERE);
    setMisere(this.m_button1, Pref.GAME_ORDER_MIZER, this.m_miser);
    setMisere(this.m_button2, Pref.GAME_ORDER_MIZER_NO_PRI, this.m_miserbp);
    if (order) this.setButton(this.m_button3, Pref.GAME_ORDER_PASS, this.m_pass, true);
    else this.setButton(this.m_button3, Pref.GAME_NO_3_CARDS_PASS, this.m_tbes3, bes3);
    this.placePass(order);
  }

  private setButton(button: CEButtonOrderPref, code: number, text: string, enabled: boolean): void {
    button.setNumber(code);
    button.setText(text);
    button.setName(this.m_getName(code));
    button.enabled = enabled;
  }

  /** Tab meets the pass before thirty bids, for it is said most often; the exit, which costs a deal, behind them. */
  private placePass(isFirst: boolean): void {
    const [button, ground] = [this.m_button3.display(), this.m_display?.firstElementChild];
    if (!button || !ground) return;
    if (!isFirst) this.m_display?.append(button);
    else if (ground.nextElementSibling !== button) ground.after(button);
  }

  private addButton(className: string): CEButtonOrderPref {
    const button = CEButtonOrderPref.newCEButtonOrderPref(this.getElObject<Element>(className));
    if (!button) throw new Error(`No ${className} in the grid of bids`);
    this.listenTo(button, CElementsConst.EVENT_OK, this.onClickM);
    return button;
  }

  /** By Tab alone the last bid would be thirty presses away. */
  private onKeyDown(event: Event): void {
    const pass = this.m_button3.display();
    const open = [...(this.m_display?.querySelectorAll<SVGElement>('[role=button]') ?? [])];
    open.sort((a, b) => Number(a === pass) - Number(b === pass)); // it lies below the bids
    const next = findByArrow(open, event.target as SVGElement, (event as KeyboardEvent).key, true)?.[0];
    if (!next) return;
    event.preventDefault();
    next.focus({ preventScroll: true });
  }

  private onClickM({ target, context }: CTEvent<number>): void {
    if ((target as CEButtonOrderPref).enabled) this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, context));
  }
}
