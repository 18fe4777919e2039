import { Rectangle } from '../../overall/object/Rectangle';
import { CESVGObject } from '../../visuals/CESVGObject';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import { CTRect } from '../sdk/anim/CTRect';
import type { IDealDeck } from '../sdk/anim/IDeal';
import type { IFlightSource, IFlightTarget } from '../sdk/anim/IFlight';
import { readDesign } from '../sdk/anim/readDesign';
import { CTCard } from './CTCard';

/** How the pile is drawn; what is left out stays. */
export interface IDeckSettings {
  /** Number of backs in the pile, above 6. */
  readonly count_obj?: number;
  readonly dx?: number;
  readonly dy?: number;
  readonly minx?: number;
  readonly miny?: number;
}

/** So many cards are drawn one by one; above that, one drawn back stands for several. */
const SINGLE = 6;
/** How far, and by how many degrees, the lowest backs give way. */
const SHIFTS = [0, 1.4, 2.6, 3.6, 4.4, 6];
const TURNS = [0, 1.9, 3.5, 4.8, 5.8, 6.5];
const DEF_TIME_TRUMP = 1100;

/** The undealt cards: a leaning pile of backs, and across under it the trump, which is dealt last. */
export class CECardsDeck extends CVObject implements IFlightSource, IFlightTarget, IDealDeck {
  static readonly DEF_DX = 28;
  static readonly DEF_DY = 26;
  static readonly DEF_MINX = 0;
  static readonly DEF_MINY = 0;
  /** How much of a trump is seen that has left the deck. */
  static readonly DEF_TRUMP_ALFA = 0.2;

  private readonly m_sizeRect = new Rectangle(0, 0, CTCard.getWidthCard(), CTCard.DEF_HEIGHT);
  /** From the lowest up. */
  private readonly m_cards: CESVGObject[] = [];
  private readonly m_last: CESVGObject;
  private m_trump: CESVGObject | null = null;
  /** Cards in the pile without the trump; -1 once the pile is gone. */
  private m_count = 0;
  private m_max_count = 52;
  private m_settings: Required<IDeckSettings> = {
    count_obj: 17,
    dx: CECardsDeck.DEF_DX,
    dy: CECardsDeck.DEF_DY,
    minx: CECardsDeck.DEF_MINX,
    miny: CECardsDeck.DEF_MINY,
  };
  /** The layers above and under the pile in which the trump is turned up. */
  private m_layer_first: SVGGElement | null = null;
  private m_layer_back: SVGGElement | null = null;
  private m_temp_id = 0;

  constructor(display: Element | null) {
    super();
    this.create(display);
    readDesign(display, this.m_sizeRect);
    this.m_last = this.newCard(CTCard.getCardObj(this.document(), CTCard.CidNone, this.getHeightCard()));
    this.init();
  }

  init(count = 52, full = 52, settings: IDeckSettings | null = null): void {
    this.m_max_count = full;
    this.m_count = count;
    this.m_settings = { ...this.m_settings, ...settings };
    this.createMovie();
  }

  createMovie(): void {
    const { count_obj } = this.m_settings;
    for (const card of this.m_cards.splice(count_obj)) CVObject.removeChildLUL(card.display());
    while (this.m_cards.length < count_obj) {
      this.m_cards.push(this.newCard(CTCard.getBackCard(this.document(), this.getHeightCard())));
    }
    CVObject.appendChildLUL(this.m_display, this.m_last.display());
    this.updateCoord();
    this.updateDeck();
  }

  updateCoord(): void {
    const { count_obj, dx, dy, minx, miny } = this.m_settings;
    this.m_cards.forEach((card, i) => {
      const step = i / (count_obj - 1);
      const shift = SHIFTS[i] ?? SHIFTS[5];
      card.setTransform(minx - step * dx - shift, miny - step * dy - shift, -(TURNS[i] ?? TURNS[5]));
    });
  }

  /** The place of the top card among the backs. */
  getCurObj(): number {
    const { count_obj } = this.m_settings;
    if (this.m_count <= SINGLE) return Math.max(this.m_count - 1, 0);
    const cardsPerBack = (this.m_max_count - SINGLE) / (count_obj - SINGLE);
    return count_obj - 1 - Math.floor((this.m_max_count - this.m_count) / cardsPerBack);
  }

  updateDeck(): void {
    const top = this.m_count > 0 ? this.getCurObj() : -1;
    this.m_cards.forEach((card, i) => {
      card.visible = i < top;
    });
    this.m_last.visible = top >= 0;
    if (top >= 0) this.putTop(top);
    if (this.m_count < 0) this.setTrumpAlpha(CECardsDeck.DEF_TRUMP_ALFA);
  }

  /** The trump is one of the counted cards. */
  setCount(count: number): void {
    this.m_count = Math.min(Math.max(count, 0), this.m_max_count) - (this.m_trump ? 1 : 0);
    if (this.m_count >= 0) this.setTrumpAlpha(1);
    this.updateDeck();
  }

  /** The cards in the pile without the trump. */
  getCount(): number {
    return Math.max(this.m_count, 0);
  }

  reset(): void {
    this.setCount(this.m_max_count);
  }

  clearDeck(): void {
    this.setCount(0);
  }

  /** Where the next card leaves the deck: on the screen, or in the deck's own coordinates. */
  getNextCardRect(global = true): Rectangle {
    const { x, y, width, height } = this.nextCard();
    const rect = new Rectangle(x, y, width, height);
    return global ? this.toScreen(rect) : rect;
  }

  /** Where on the screen the lowest card lies. */
  getRectOrigin(): Rectangle {
    return this.toScreen(new Rectangle(0, 0, this.getWidthCard(), this.getHeightCard()));
  }

  /** Degrees. */
  getNextCardRotation(global = true): number {
    const card = this.nextCard();
    return global ? EBase.localToGlobalAngle(card.display() as SVGGraphicsElement) : card.rotate;
  }

  /** The next card has left the deck. */
  setNextCard(): void {
    if (this.m_count > 0) {
      this.m_count--;
      const top = this.getCurObj();
      this.m_cards[top].visible = false;
      this.putTop(top);
    } else this.m_count = -1;
    if (this.m_count > 0) return;
    this.m_last.visible = false;
    if (!this.m_trump) return;
    // the last back has left, so the trump is next; or the trump itself has left
    this.setTrumpAlpha(this.m_count === 0 ? 1 : CECardsDeck.DEF_TRUMP_ALFA);
    this.m_count = -1;
  }

  takeNext(): CTRect {
    const place = new CTRect(this.getNextCardRect(), this.getNextCardRotation());
    this.setNextCard();
    return place;
  }

  /** A single flight doesn't change the count: the game sets it. */
  flyOut(): CTRect {
    return new CTRect(this.getNextCardRect(), this.getNextCardRotation());
  }

  getLanding(): CTRect {
    return this.flyOut();
  }

  flyIn(): void {
    // the game sets the count
  }

  getRotationTrump(): number {
    return 90;
  }

  getRectTrump(): Rectangle {
    const [width, height] = [this.getWidthCard(), this.getHeightCard()];
    return new Rectangle(height / 3, (height - width) / 2, width, height);
  }

  setTrump(id: number): void {
    this.delTrump();
    const { x, y } = this.getRectTrump();
    const card = CTCard.getCardObj(this.document(), id, this.getHeightCard());
    CVObject.appendBeforeLUL(this.m_display, card);
    this.m_trump = new CESVGObject(card);
    this.m_trump.setTransform(x, y, this.getRotationTrump());
    if (this.m_count > 0) return;
    this.m_count = -1;
    this.setTrumpAlpha(CECardsDeck.DEF_TRUMP_ALFA);
  }

  delTrump(): void {
    CVObject.removeChildLUL(this.m_trump?.display());
    this.m_trump = null;
  }

  /** The top card turns over beside the pile and slides under it. Null while another one is on its way. */
  getAnimTrump(id: number, time = DEF_TIME_TRUMP): CTAnimation | null {
    if (this.m_layer_first || this.m_layer_back) return null;
    const total = time < 0 ? DEF_TIME_TRUMP : time;
    const above = EBase.createGroupSvg(this.document());
    const under = EBase.createGroupSvg(this.document());
    CVObject.appendChildLUL(this.m_display, above);
    CVObject.appendBeforeLUL(this.m_display, under);
    this.m_layer_first = above;
    this.m_layer_back = under;
    this.m_temp_id = id;
    const start = new CTRect(this.getNextCardRect(false), this.m_last.rotate);
    const end = new CTRect(this.getRectTrump(), this.getRotationTrump());
    const pause = end.cloneRect();
    pause.x -= this.getHeightCard() / 1.5;
    const [turn, hold, slide] = [1, 2, 3].map(() => new CTAnimElementCard());
    turn.initCard(above, start, pause, id, (total * 5) / 11, CTCard.CidNone, () => this.beginAnimTrump());
    hold.initCard(under, pause, pause, id, (total * 3) / 11);
    slide.initCard(under, pause, end, id, (total * 3) / 11, -1, null, () => this.endAnimTrump());
    const animation = new CTAnimation();
    animation.init([turn, hold, slide]);
    animation.m_style = CTAnimation.STYLE_LINE;
    return animation;
  }

  beginAnimTrump(): void {
    this.setNextCard();
  }

  endAnimTrump(): void {
    CVObject.removeChildLUL(this.m_layer_first);
    CVObject.removeChildLUL(this.m_layer_back);
    this.m_layer_first = null;
    this.m_layer_back = null;
    this.setTrump(this.m_temp_id);
  }

  getWidthCard(): number {
    return CTCard.getWidthCard(this.getHeightCard());
  }

  getHeightCard(): number {
    return Math.min(this.m_sizeRect.height, CTCard.DEF_HEIGHT);
  }

  private toScreen(rect: Rectangle): Rectangle {
    const display = this.displaySVG();
    return display instanceof SVGGraphicsElement ? EBase.localToGlobalRect(display, rect) : rect;
  }

  private nextCard(): CESVGObject {
    return this.m_count <= 0 && this.m_trump ? this.m_trump : this.m_last;
  }

  private newCard(card: SVGElement): CESVGObject {
    CVObject.appendChildLUL(this.m_display, card);
    const object = new CESVGObject(card);
    object.visible = false;
    return object;
  }

  private putTop(place: number): void {
    const { x, y, rotate } = this.m_cards[place];
    this.m_last.setTransform(x, y, rotate);
  }

  private setTrumpAlpha(alpha: number): void {
    // not the opacity of the fill alone, which leaves the lines of a picture standing
    if (this.m_trump) this.m_trump.display().style.opacity = String(alpha);
  }
}
