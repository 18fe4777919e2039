import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { Point } from '../../overall/object/Point';
import { Rectangle } from '../../overall/object/Rectangle';
import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';
import { EBase } from '../../visuals/EBase';
import { CTRect } from '../sdk/anim/CTRect';
import type { IFlightSource } from '../sdk/anim/IFlight';
import { readDesign } from '../sdk/anim/readDesign';
import { CardElemBeat } from './CardElemBeat';
import { CTCard } from './CTCard';
import { nameBeating } from './cardNames';

type Ids = readonly (number | null)[] | null;

/** The cards of one row and the layers that hold them and their lights. */
interface IRow {
  cards: (CardElemBeat | null)[];
  readonly layer: Element;
  readonly lights: Element;
}

/** What a light may lie over. */
interface ILit {
  m_svet: SVGElement | null;
}

const FREE_PLACE = -1;

/**
 * The cards in play at a durak table: above the attack, below what beats it, pair by pair. A light over a card, or over
 * the free place behind the last pair, can be pressed.
 */
export class CEBeatsCards extends CVObject implements IFlightSource {
  /** A light is pressed. Context: the id of the attacking card of its pair; -1 for the free place. */
  static readonly EVENT_MOUSE_CLICK = 'event_mouse_click';

  private readonly m_sizeRect = new Rectangle(0, 0, CTCard.getWidthCard(), CTCard.DEF_HEIGHT);
  private m_height_card = CTCard.DEF_HEIGHT;
  /** Between two pairs. */
  private readonly m_sx = 3;
  private m_count_cards = 0;
  private readonly m_up: IRow;
  private readonly m_down: IRow;
  private readonly m_free: ILit = { m_svet: null };

  constructor(display: Element | null, size: Point | null = null) {
    super();
    this.create(display);
    readDesign(display, this.m_sizeRect);
    this.m_up = this.newRow();
    this.m_down = this.newRow();
    // a light that was a button of its own would end the tap on an iPad that lights it
    this.listenElement(display, CTEvent.MOUSE_CLICK, this.onClickSvet);
    this.init(null, null, size);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onClickSvet);
    this.clearSvet();
    this.clearCards();
    super.onDestroy();
  }

  init(cards1: Ids = null, cards2: Ids = null, size: Point | null = null, height: number | null = null): void {
    if (height !== null) this.m_height_card = height;
    if (size) [this.m_sizeRect.width, this.m_sizeRect.height] = [size.x, size.y];
    this.setCards(cards1, cards2);
    this.updateCards();
  }

  /** The corner of a pair's card. With `resize`: as if the pair were there already. */
  getCoord(ind: number, up = true, resize = false): Point {
    const { x, y, width, height } = this.m_sizeRect;
    const count = resize ? Math.max(this.m_count_cards, ind + 1) : this.m_count_cards;
    const card = this.getWidthCard();
    const step = this.getStep(count, width - card, card + this.m_sx);
    const left = x + (width - (count > 0 ? (count - 1) * step + card : 0)) / 2;
    return new Point(left + ind * step, up ? y : y + height - this.m_height_card);
  }

  /** Pairs that have no room side by side cover each other. */
  private getStep(count: number, room: number, step: number): number {
    return count > 1 && room > step ? Math.min(step, room / (count - 1)) : step;
  }

  getRectCard(id: number): Rectangle | null {
    const card = this.search(id)?.card;
    return card ? new Rectangle(card.m_pos.x, card.m_pos.y, this.getWidthCard(), this.getHeightCard()) : null;
  }

  /** The pair of a card of that row, or -1. */
  getPos(id: number, up = true): number {
    return this.rowOf(up).cards.findIndex((card) => card?.m_id === id);
  }

  getCount(): number {
    return this.m_count_cards;
  }

  newCard(id: number, pos: number, up: boolean): CardElemBeat {
    const corner = this.getCoord(pos, up);
    const picture = CTCard.getCardObj(this.document(), id, this.m_height_card);
    movePicture(picture, corner);
    return new CardElemBeat(id, picture, corner);
  }

  clearCard(card: CardElemBeat | null | undefined): void {
    if (!card) return;
    CVObject.removeChildLUL(card.m_obj);
    this.putOut(card);
  }

  /** The light over the free place stays. */
  clearCards(): void {
    for (const { cards } of this.rows()) for (const card of cards.splice(0)) this.clearCard(card);
    this.m_count_cards = 0;
  }

  /** Shows exactly these rows; 0 or nothing leaves a place empty. Without any list nothing changes. */
  setCards(cards1: Ids = null, cards2: Ids = null): void {
    if (!cards1 && !cards2) return;
    this.setRow(true, cards1 ?? []);
    this.setRow(false, cards2 ?? []);
    this.resize(Math.max(cards1?.length ?? 0, cards2?.length ?? 0));
    this.updateCards();
  }

  /** Without a pair the card opens a new one. Without `update` the pairs stay where they are until the next change. */
  addCard(id: number, up = true, i = -1, update = true): void {
    const pair = i < 0 ? this.m_count_cards : i;
    this.putCard(up, pair, id);
    if (!update) return;
    if (pair >= this.m_count_cards) this.resize(pair + 1);
    this.updateCards();
  }

  /** An emptied pair leaves a gap, unless it is the last. */
  delCard(id: number, update = true): void {
    const found = this.search(id);
    if (!found) return;
    const { row, pair, card } = found;
    this.clearCard(card);
    row.cards[pair] = null;
    const isLast = pair === this.m_count_cards - 1 && this.rows().every(({ cards }) => !cards[pair]);
    if (!update || !isLast) return;
    this.resize(pair);
    this.updateCards();
  }

  updateCoord(): void {
    for (const up of [true, false]) {
      this.rowOf(up).cards.forEach((card, i) => {
        if (card) card.m_pos = this.getCoord(i, up);
      });
    }
  }

  updateCards(): void {
    for (const card of this.rows().flatMap(({ cards }) => cards)) {
      if (!card) continue;
      movePicture(card.m_obj, card.m_pos);
      movePicture(card.m_svet, card.m_pos);
    }
    movePicture(this.m_free.m_svet, this.getCoord(this.m_count_cards));
  }

  /** Pair by pair, the attack first, without pictures. */
  getCardsAndCoords(): CardElemBeat[] {
    const pairs = Array.from({ length: this.m_count_cards }, (_, i) => this.rows().map(({ cards }) => cards[i]));
    return pairs.flat().flatMap((card) => (card ? [new CardElemBeat(card.m_id, null, card.m_pos)] : []));
  }

  /** The ids pair by pair, the attack first. */
  getPairs(): number[][] {
    const pairs = this.m_up.cards.map((attack, i) => [attack, this.m_down.cards[i]]);
    return pairs.map((pair) => pair.flatMap((card) => card?.m_id ?? [])).filter((pair) => pair.length > 0);
  }

  newSvet(coord: Point): SVGElement {
    const light = CTCard.getSvetCard(this.document(), this.m_height_card);
    light.style.cursor = 'pointer';
    movePicture(light, coord);
    return light;
  }

  /** Lights a card, or the free place for -1. */
  setSvet(id: number): void {
    if (id === FREE_PLACE) {
      const name = CELanguageConst.getLanguageStr('GAMES_WORDS_PASS_ON');
      this.m_free.m_svet ??= this.addSvet(this.m_display, this.getCoord(this.m_count_cards), name);
      return;
    }
    const found = this.search(id);
    if (found) found.card.m_svet ??= this.addSvet(found.row.lights, found.card.m_pos, nameBeating(id));
  }

  setSvets(ids: readonly number[] | null = null): void {
    for (const id of ids ?? []) this.setSvet(id);
  }

  unsetSvet(id: number): void {
    this.putOut(id === FREE_PLACE ? this.m_free : this.search(id)?.card);
  }

  unsetSvets(ids: readonly number[] | null = null): void {
    for (const id of ids ?? []) this.unsetSvet(id);
  }

  clearSvet(): void {
    for (const card of [this.m_free, ...this.rows().flatMap(({ cards }) => cards)]) this.putOut(card);
  }

  onClickSvet({ target: light }: Event): void {
    const pair = this.m_up.cards.findIndex((card, i) =>
      [card, this.m_down.cards[i]].some((of) => of?.m_svet === light),
    );
    const id = light === this.m_free.m_svet ? FREE_PLACE : this.m_up.cards[pair]?.m_id;
    if (id !== undefined) this.dispatchEvent(new CTEvent(CEBeatsCards.EVENT_MOUSE_CLICK, 0, id, null, this));
  }

  getWidthCard(): number {
    return CTCard.getWidthCard(this.m_height_card);
  }

  getHeightCard(): number {
    return this.m_height_card;
  }

  /** Where a part of the rows lies on the screen. */
  toScreen(rect: Rectangle): CTRect {
    const display = this.displaySVG();
    if (!(display instanceof SVGGraphicsElement)) return new CTRect(rect);
    return new CTRect(EBase.localToGlobalRect(display, rect), EBase.localToGlobalAngle(display));
  }

  flyOut(id: number): CTRect {
    const place = this.toScreen(this.getRectCard(id) ?? new Rectangle());
    this.delCard(id);
    return place;
  }

  private rows(): IRow[] {
    return [this.m_up, this.m_down];
  }

  private rowOf(up: boolean): IRow {
    return up ? this.m_up : this.m_down;
  }

  private newRow(): IRow {
    const [layer, lights] = [1, 2].map(() => EBase.createGroupSvg(this.document()));
    for (const group of [layer, lights]) CVObject.appendChildLUL(this.m_display, group);
    return { cards: [], layer, lights };
  }

  /** The attack first. */
  private search(id: number): { row: IRow; pair: number; card: CardElemBeat } | null {
    for (const row of this.rows()) {
      const pair = row.cards.findIndex((card) => card?.m_id === id);
      const card = row.cards[pair];
      if (card) return { row, pair, card };
    }
    return null;
  }

  private setRow(up: boolean, ids: readonly (number | null)[]): void {
    const places = Math.max(ids.length, this.rowOf(up).cards.length);
    for (let i = 0; i < places; i++) this.putCard(up, i, ids[i] ?? 0);
  }

  /** A card that lies there already stays, picture, light and all. */
  private putCard(up: boolean, pair: number, id: number): void {
    const { cards, layer } = this.rowOf(up);
    if (cards[pair] && cards[pair].m_id === id) return;
    this.clearCard(cards[pair]);
    cards[pair] = id ? this.newCard(id, pair, up) : null;
    CVObject.appendChildLUL(layer, cards[pair]?.m_obj);
  }

  private resize(count: number): void {
    this.m_count_cards = count;
    for (const { cards } of this.rows()) {
      cards.length = Math.min(cards.length, count);
      while (cards.length < count) cards.push(null);
    }
    this.updateCoord();
  }

  private addSvet(layer: Element | null, coord: Point, name: string): SVGElement {
    const light = this.newSvet(coord);
    setDrawnButton(light, name);
    CVObject.appendChildLUL(layer, light);
    return light;
  }

  private putOut(lit: ILit | null | undefined): void {
    if (!lit) return;
    CVObject.removeChildLUL(lit.m_svet);
    lit.m_svet = null;
  }
}

function movePicture(picture: SVGElement | null, { x, y }: Point): void {
  if (!picture) return;
  EBase.setAttribute(picture, 'x', x);
  EBase.setAttribute(picture, 'y', y);
}
