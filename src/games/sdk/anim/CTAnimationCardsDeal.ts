import { Point } from '../../../overall/object/Point';
import { CVObject } from '../../../visuals/CVObject';
import { CTAnimation } from './CTAnimation';
import { CTAnimDataCard } from './CTAnimDataCard';
import { CTAnimElement, type TAnimCall } from './CTAnimElement';
import type { CTRect } from './CTRect';
import { dealOrder } from './dealOrder';
import { flightLine } from './flightLine';
import type { IDealDeck, IDealHand } from './IDeal';
import type { ObjElem } from './ObjElem';
import { putSprite } from './putSprite';

/** A hand and the cards that it gets. */
export interface IDealt {
  readonly m_hand: IDealHand;
  readonly m_cards: readonly number[];
}

interface IDealing extends IDealt {
  m_slots: readonly ObjElem[];
}

/** A card on its way to one slot of a hand. */
class DealtCard extends CTAnimElement {
  constructor(
    private readonly m_dealing: IDealing,
    private readonly m_piece: number,
  ) {
    super();
  }

  /** Where on the screen the card will lie. */
  findEnd(): CTRect {
    return this.m_dealing.m_hand.toScreen(this.m_dealing.m_slots[this.m_piece].m_pos);
  }

  /** One that has landed lies there, as drawn last, until the whole deal is over. */
  override aim(): void {
    if (this.m_stat < CTAnimElement.STAT_RUN) return;
    this.m_data?.turnTo(this.findEnd());
    if (this.m_stat === CTAnimElement.STAT_END) this.m_funState?.(this.m_time_run, this);
  }
}

/** Deals cards from the deck into several hands in turn. The hands change once, when the last card has landed. */
export class CTAnimationCardsDeal extends CTAnimation {
  /** Milliseconds of one flight. */
  static readonly DEF_TIME_FLIGHT = 700;
  /** Milliseconds from one start to the next. */
  static readonly DEF_TIME_DELAY = 70;
  /** The motion of every card that flies. */
  static readonly onFlightLine = flightLine;

  private m_hands: IDealing[] = [];
  private m_window: Element | null = null;
  private m_deck: IDealDeck | null = null;
  private m_add = false;
  private m_funBegin_grp: TAnimCall | null = null;

  /**
   * With `add` the hands keep the cards that they hold. `count`: the cards of a hand in one turn. `funBegin` and
   * `funEnd` are called for every flight, `funAllBegin` and `funAllEnd` for the whole deal.
   */
  initDeal(
    window: Element,
    hands: readonly IDealt[],
    deck: IDealDeck | null,
    add = false,
    time_flight = CTAnimationCardsDeal.DEF_TIME_FLIGHT,
    wait = CTAnimationCardsDeal.DEF_TIME_DELAY,
    count = 1,
    funBegin: TAnimCall | null = null,
    funEnd: TAnimCall | null = null,
    funAllBegin: TAnimCall | null = null,
    funAllEnd: TAnimCall | null = null,
  ): void {
    this.init(null, funAllBegin, funAllEnd);
    this.m_style = CTAnimation.STYLE_TIME;
    this.m_wait = wait;
    this.m_window = window;
    this.m_deck = deck;
    this.m_add = add;
    this.m_funBegin_grp = funBegin;
    this.m_hands = hands.map((dealt) => ({ ...dealt, m_slots: dealt.m_hand.layDealt(dealt.m_cards, add) }));
    const sizes = this.m_hands.map((dealt) => dealt.m_slots.length);
    for (const { hand, piece } of dealOrder(sizes, count)) this.addFlight(hand, piece, time_flight, funEnd);
  }

  override drop(): void {
    super.drop();
    this.removeSprites();
  }

  protected newData(): CTAnimDataCard {
    return new CTAnimDataCard();
  }

  /** Cards that were on their way when the deal was built have arrived by now, and the new ones lie beside them. */
  protected override onStart(): void {
    if (!this.m_add) return;
    for (const dealt of this.m_hands) dealt.m_slots = dealt.m_hand.layDealt(dealt.m_cards, true);
  }

  protected override onEnd(): void {
    this.removeSprites();
    for (const { m_hand, m_cards } of this.m_hands) m_hand.takeDealt(m_cards, this.m_add);
  }

  /** Starts first and draws then: a place on the page costs nothing to read before the cards have moved. */
  protected override runElements(time: number): boolean {
    this.m_objects.forEach((flight, i) => {
      if (this.isStart(i, time)) flight.start(time);
    });
    return super.runElements(time);
  }

  /** The card flies face down until half time. */
  private addFlight(hand: number, piece: number, time: number, funEnd: TAnimCall | null): void {
    const data = this.newData();
    data.id = this.m_hands[hand].m_slots[piece].m_id;
    data.idbegin = 0;
    const flight = new DealtCard(this.m_hands[hand], piece);
    const onBegin = () => this.onNextCard(data, flight);
    flight.init(this.m_objects.length + 1, data, time, flightLine, onBegin, funEnd);
    this.addElement(flight);
  }

  private onNextCard(data: CTAnimDataCard, flight: DealtCard): void {
    this.m_funBegin_grp?.();
    const end = flight.findEnd();
    const begin = this.m_deck?.takeNext() ?? end;
    data.begin = begin;
    data.end = end;
    data.rotation = new Point(begin.rotation, end.rotation);
    data.obj = data.newSprite(this.m_window?.ownerDocument ?? document, 0);
    putSprite(this.m_window, data.obj as SVGElement, data);
  }

  private removeSprites(): void {
    for (const flight of this.m_objects) CVObject.removeChildLUL(flight.getData()?.obj);
  }
}
