import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import { isolateNick } from '../../overall/object/isolateNick';
import type { CECardChoice } from '../cards/CECardChoice';
import type { ICardEvent } from '../cards/CECardContent';
import type { CECardsHand } from '../cards/CECardsHand';
import { CTCard } from '../cards/CTCard';
import { cardFlight, faceIn, flyTogether, moveCards, showing, turnOver } from '../cards/cardFlights';
import { roundFrom } from '../cards/dealCards';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import type { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import type { IFlightTarget } from '../sdk/anim/IFlight';
import type { CEThousandPlace } from './CEThousandPlace';
import type { CEThousandTable } from './CEThousandTable';
import type { CTThousandPlace } from './CTThousandPlace';

// Milliseconds: the talon turns, lies open, and flies to the hand; a card is put aside, and goes to its receiver.
const TURNING = 300;
const SHOWING = 5000;
const TAKING = 400;
const ASIDE = 200;
const PASSING = 700;

/**
 * The declarer takes the talon and passes a card to each other seat. The own player puts these cards on the talon's
 * spot, from where the first of two can be taken back. A seat's view owns it.
 */
export class CETalonExchange extends CTObject {
  /** The cards that the own player has put aside. */
  private m_temp_v: readonly number[] = [];
  private readonly m_table: CEThousandTable;
  private readonly m_hand: CECardsHand;

  constructor(
    private readonly m_seat: CEThousandPlace,
    private readonly m_choice: CECardChoice,
    private readonly m_spot: CECardsHand,
  ) {
    super();
    this.m_table = m_seat.viewTable();
    this.m_hand = m_seat.m_hand;
    this.listenTo(m_spot, CElementsConst.EVENT_OK, this.onClickWidow);
  }

  clear(): void {
    this.m_temp_v = [];
  }

  /** Everybody but the declarer gets time to look at the talon. */
  animShowWidow(widow: readonly number[], self: boolean): void {
    const { m_table: table, m_spot: spot, m_hand: hand } = this;
    const { m_cards } = this.m_seat.logicPlace();
    // a whole state has drawn the talon in the hand already
    if (self && !table.m_anim_queue.isAnim() && hand.countCards() === m_cards.length) return;
    turnOver(table, spot, widow, TURNING);
    if (!self) {
      table.addStep(() => table.m_words.updateNow());
      table.addPause(SHOWING);
    }
    const faces = self ? widow : widow.map(() => CTCard.CidNone);
    moveCards(table, spot, hand, widow, faces, TAKING, () => hand.setCards(m_cards));
  }

  /** The player chooses the next card. */
  setPulling(): void {
    const receiver = this.findReceivers()[this.m_temp_v.length];
    if (!receiver) return;
    this.m_choice.open();
    this.m_spot.unlocks();
    this.m_table.setHint(['GAMES_TH_PASS_CARD', isolateNick(receiver.m_nick)]);
    this.m_table.m_words.update();
  }

  close(): void {
    this.m_table.stopAnimAtOnce();
    this.m_spot.locks();
    this.m_table.setHint(null);
  }

  /** With the last card the turn is sent. */
  putAside(card: number): void {
    this.m_table.stopAnimAtOnce();
    const cards = [...this.m_temp_v, card];
    const to = showing(this.m_spot, cards);
    this.m_temp_v = cards;
    if (cards.length < this.findReceivers().length) {
      this.flyBeside(this.m_hand, to, card);
      return;
    }
    this.m_seat.logicPlace().sendAnswer(...cards.map((one, i) => [`c${i + 1}`, one] as const));
    flyTogether(this.m_table, () => [cardFlight(this.m_table, this.m_hand, to, [card, card], ASIDE)]);
  }

  /** What was put aside returns to the hand. */
  takeBack(): void {
    const cards = this.m_temp_v;
    this.clear();
    if (cards.length > 0) moveCards(this.m_table, this.m_spot, this.m_hand, cards, cards, ASIDE);
  }

  /** The reported cards go to their receivers: from the spot when they are the ones put there, else from the hand. */
  animPulling(c1: number, c2: number): void {
    const seat = this.m_seat.logicPlace();
    const receivers = this.findReceivers();
    const cards = [c1, c2].slice(0, receivers.length);
    const isAside = cards.join() === this.m_temp_v.join();
    if (isAside) this.clear();
    else this.takeBack();
    const targets = receivers.map((receiver) => receiver.viewPlace().getReceiver());
    const from = isAside ? this.m_spot : this.m_hand;
    const fly = (card: number, i: number): CTAnimElementCard =>
      cardFlight(this.m_table, from, targets[i], [faceIn(from, card), seat.isSelfUID() ? 0 : card], PASSING);
    const { m_cards } = seat;
    flyTogether(
      this.m_table,
      () => cards.map(fly),
      () => this.m_hand.setCards(m_cards),
    );
  }

  private findReceivers(): CTThousandPlace[] {
    const seat = this.m_seat.logicPlace();
    return roundFrom(seat.logicTable().logicPlaces(), seat.getId()).slice(1);
  }

  /** A flight that nothing waits for; behind it the player chooses again. */
  private flyBeside(from: CECardsHand, to: IFlightTarget, card: number): void {
    const onEnd = this.m_seat.logicPlace().whileOfferOpen(() => this.setPulling());
    const animation = new CTAnimation();
    animation.init([cardFlight(this.m_table, from, to, [card, card], ASIDE)], null, onEnd);
    this.m_table.addAnimAtOnce(animation);
  }

  private onClickWidow({ context: { id } }: CTEvent<ICardEvent>): void {
    if (!this.m_temp_v.includes(id)) return;
    this.clear();
    this.m_seat.setHandMin();
    this.flyBeside(this.m_spot, this.m_hand, id);
  }
}
