import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import type { ICardEvent } from '../cards/CECardContent';
import type { CECardsHand } from '../cards/CECardsHand';
import { CTCard } from '../cards/CTCard';
import { cardFlight, flyTogether, moveCards, showing, turnOver } from '../cards/cardFlights';
import { CTAnimationCard } from '../sdk/anim/CTAnimationCard';
import type { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import type { IFlightTarget } from '../sdk/anim/IFlight';
import type { CEPreferencePlace } from './CEPreferencePlace';
import type { CEPreferenceTable } from './CEPreferenceTable';

// Milliseconds: a card turns over, the talon lies open, it flies by itself, a card flies at a press.
const TURN = 300;
const SHOW = 3000;
const FLIGHT = 400;
const PRESS = 200;

const CLOSED = [CTCard.CidNone, CTCard.CidNone];

/** The way of the talon to the declarer and back, and the own player's choice of the two cards. The table's view owns it. */
export class CEPrefTalon extends CTObject {
  /** The own seat while it discards. */
  private m_seat: CEPreferencePlace | null = null;
  /** The first card given away; it can be taken back. */
  private m_temp_v: number | null = null;

  constructor(
    private readonly m_table_v: CEPreferenceTable,
    private readonly m_widow: CECardsHand,
  ) {
    super();
    this.listenTo(m_widow, CElementsConst.EVENT_OK, this.onClickWidow);
  }

  /** The others get time to read the cards, which then go into a closed hand. */
  animShowWidow({ m_hand }: CEPreferencePlace, widow: readonly number[], self: boolean): void {
    turnOver(this.m_table_v, this.m_widow, widow, TURN);
    if (!self) this.m_table_v.addPause(SHOW);
    moveCards(this.m_table_v, this.m_widow, m_hand, widow, self ? widow : widow.map(() => CTCard.CidNone), FLIGHT);
  }

  /** All cards are in the hand again, also after a refused discard. */
  setPulling(seat: CEPreferencePlace): void {
    this.m_seat = seat;
    this.m_temp_v = null;
    this.m_widow.clearCards();
    seat.updateHand();
    seat.unlocksHand();
  }

  close(): void {
    this.m_seat = this.m_temp_v = null;
    this.m_table_v.stopAnimAtOnce();
    this.m_widow.locks();
  }

  /** The second card sends the turn. */
  discard({ id, isDouble }: ICardEvent): void {
    const { m_seat: seat, m_temp_v: first, m_table_v: table } = this;
    // after the first click of a double click another card lies under the pointer
    if (!seat || (first !== null && isDouble && seat.isSettingsHandOneClick())) return;
    table.stopAnimAtOnce();
    if (first === null) {
      this.m_temp_v = id;
      table.addAnimAtOnce(this.newFlight(seat.m_hand, this.m_widow, id, () => this.m_widow.unlocks()));
    } else {
      table.addAnimQueue(this.newFlight(seat.m_hand, showing(this.m_widow, [first, id]), id));
      table.logicTable().sendChoice(`${first},${id}`);
    }
  }

  /** What lies in the talon turns face down, and what the hand has still to give flies there. */
  animPulling({ m_hand }: CEPreferencePlace, kept: readonly number[], self: boolean): void {
    const build = (): CTAnimElementCard[] => {
      const lying = this.m_widow.getCards().slice(0, self ? CLOSED.length : 0);
      const leaving = self ? m_hand.getCards().filter((card) => !kept.includes(card)) : CLOSED;
      const places = this.m_widow.layDealt(CLOSED, false).map(({ m_pos }) => this.m_widow.toScreen(m_pos));
      this.m_widow.clearCards();
      return [...lying, ...leaving].slice(0, places.length).map((card, i) => {
        const [from, time] = i < lying.length ? [places[i], TURN] : [m_hand, FLIGHT];
        return cardFlight(this.m_table_v, from, places[i], [card, CTCard.CidNone], time);
      });
    };
    flyTogether(this.m_table_v, build, () => this.m_widow.setCards(CLOSED));
  }

  private newFlight(from: CECardsHand, to: IFlightTarget, card: number, onEnd?: () => void): CTAnimationCard {
    const onLanded = (): void => {
      if (this.m_seat) onEnd?.();
      this.m_table_v.m_words.update();
    };
    return new CTAnimationCard(this.m_table_v.getLayerAnim(), from, to, card, PRESS, card, null, onLanded);
  }

  private onClickWidow({ context: { id } }: CTEvent<ICardEvent>): void {
    const seat = this.m_seat;
    if (!seat) return;
    this.m_temp_v = null;
    seat.locksHand();
    this.m_table_v.addAnimAtOnce(this.newFlight(this.m_widow, seat.m_hand, id, () => seat.unlocksHand()));
  }
}
