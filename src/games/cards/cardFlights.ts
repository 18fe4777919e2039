import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimationCard } from '../sdk/anim/CTAnimationCard';
import type { TAnimCall } from '../sdk/anim/CTAnimElement';
import { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import type { CTRect } from '../sdk/anim/CTRect';
import type { IFlightSource, IFlightTarget } from '../sdk/anim/IFlight';
import type { CETableGame } from '../sdk/CETableGame';
import type { CECardsHand } from './CECardsHand';
import { CTCard } from './CTCard';

/*
 * Each of these joins the table's queue, and reads hands and places only when its turn has come: a card may be
 * reported while the deal still flies. Times are milliseconds.
 */

/** Side by side; `build` makes the flights when the queue has come to them. */
export function flyTogether(
  table: CETableGame,
  build: () => readonly CTAnimElementCard[],
  onEnd: TAnimCall | null = null,
): void {
  const animation = new CTAnimation();
  const begin = (): void => {
    for (const flight of build()) animation.addElement(flight);
  };
  animation.init(null, begin, onEnd);
  table.addAnimQueue(animation);
}

/** One flight for `flyTogether`. The card shows `face` first and turns over to `id`. */
export function cardFlight(
  table: CETableGame,
  from: IFlightSource | CTRect,
  to: IFlightTarget | CTRect,
  [face, id]: readonly [face: number, id: number],
  time: number,
): CTAnimElementCard {
  const flight = new CTAnimElementCard();
  flight.initCard(table.getLayerAnim(), from, to, id, time, face);
  return flight;
}

/** How a card looks in this hand: hidden hands show only backs. */
export function faceIn(hand: CECardsHand, card: number): number {
  return hand.getObjCard(0)?.m_id === CTCard.CidNone ? CTCard.CidNone : card;
}

/** A card flies from a hand to the table, with its sounds. From a hidden hand it turns face up on its way. */
export function playCard(
  table: CETableGame,
  hand: CECardsHand,
  to: IFlightTarget,
  card: number,
  time: number,
  onEnd: TAnimCall | null = null,
): void {
  const build = (): CTAnimElementCard[] => {
    table.startSoundStr('lib_card_go');
    return [cardFlight(table, hand, to, [faceIn(hand, card), card], time)];
  };
  flyTogether(table, build, () => {
    table.startSoundStr('lib_card_table');
    onEnd?.();
  });
}

/** A target for `playCard`: once the card has landed, the spot shows exactly these cards. */
export function showing(spot: CECardsHand, cards: readonly number[]): IFlightTarget {
  const shown = [...cards];
  return {
    getLanding: () => spot.toScreen(spot.layDealt(shown, false).at(-1)?.m_pos ?? spot.getRectFirstCard()),
    flyIn: () => spot.setCards(shown),
  };
}

/** A refused card flies back. The hand then shows these cards, all locked. */
export function returnCard(
  table: CETableGame,
  from: IFlightSource,
  hand: CECardsHand,
  card: number,
  cards: readonly number[],
  time: number,
): void {
  const shown = [...cards];
  const to: IFlightTarget = { getLanding: () => hand.getLanding(card), flyIn: () => hand.setCards(shown) };
  table.addAnimQueue(new CTAnimationCard(table.getLayerAnim(), from, to, card, time));
}

/**
 * Several cards go from one hand to another at once, and join what lies there. They arrive as `faces`: backs for a
 * hidden hand or a closed play.
 */
export function moveCards(
  table: CETableGame,
  from: CECardsHand,
  to: CECardsHand,
  cards: readonly number[],
  faces: readonly number[],
  time: number,
  onEnd: TAnimCall | null = null,
): void {
  const build = (): CTAnimElementCard[] => {
    const leaving = cards.map((card) => faceIn(from, card));
    const starts = from.getPosCards(leaving).map((pos) => from.getObjCard(pos)?.m_pos ?? from.getRectFirstCard());
    const flights = to
      .calculateAddCards(faces)
      .map(({ m_pos, m_id }, i) =>
        cardFlight(table, from.toScreen(starts[i]), to.toScreen(m_pos), [leaving[i], m_id], time),
      );
    from.delCards(leaving);
    return flights;
  };
  flyTogether(table, build, () => {
    to.setCards([...to.getCards(), ...faces]);
    onEnd?.();
  });
}

/** The closed cards of a talon turn face up where they lie. The spot then shows all of `faces`, however many it held. */
export function turnOver(table: CETableGame, spot: CECardsHand, faces: readonly number[], time: number): void {
  const shown = [...faces];
  const build = (): CTAnimElementCard[] => {
    const flights = shown.slice(0, spot.countCards()).map((card, i) => {
      const place = spot.toScreen(spot.getObjCard(i)?.m_pos ?? spot.getRectFirstCard());
      return cardFlight(table, place, place, [CTCard.CidNone, card], time);
    });
    spot.clearCards();
    return flights;
  };
  flyTogether(table, build, () => spot.setCards(shown));
}
