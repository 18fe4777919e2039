import type { Point } from '../../overall/object/Point';
import { Rectangle } from '../../overall/object/Rectangle';
import type { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import type { CTRect } from '../sdk/anim/CTRect';
import type { IFlightTarget } from '../sdk/anim/IFlight';
import type { CETableGame } from '../sdk/CETableGame';
import type { CEBeatsCards } from './CEBeatsCards';
import type { CECardsHand } from './CECardsHand';
import { CTCard } from './CTCard';
import { cardFlight } from './cardFlights';

/** Where on the screen a card of the pairs lies that has this corner. */
function placeOf(trick: CEBeatsCards, { x, y }: Point): CTRect {
  return trick.toScreen(new Rectangle(x, y, trick.getWidthCard(), trick.getHeightCard()));
}

/** A target for `playCard`: the attack or the defence of a pair. */
export function pairTarget(trick: CEBeatsCards, pair: number, isAttack: boolean): IFlightTarget {
  return {
    getLanding: () => placeOf(trick, trick.getCoord(pair, isAttack, true)),
    flyIn: (card) => trick.addCard(card, isAttack, pair),
  };
}

/** The cards of the pairs turn face down where they lie. */
export function turnOver(table: CETableGame, trick: CEBeatsCards, time: number): CTAnimElementCard[] {
  return trick.getCardsAndCoords().map(({ m_id, m_pos }) => {
    const place = placeOf(trick, m_pos);
    return cardFlight(table, place, place, [m_id, CTCard.CidNone], time);
  });
}

/**
 * The cards that a hand receives fly from the pairs to their places in it. `cards`: those of the trick, which the hidden
 * ones among the received stand for in their order.
 */
export function takeTrick(
  table: CETableGame,
  trick: CEBeatsCards,
  hand: CECardsHand,
  received: readonly number[],
  cards: readonly (number | null)[],
  time: number,
): CTAnimElementCard[] {
  return hand.calculateAddCards(received).map(({ m_pos, m_id }, i) => {
    const shown = m_id || cards[i] || m_id;
    const lying = trick.getRectCard(shown);
    const from = lying ? trick.toScreen(lying) : placeOf(trick, trick.getCoord(0));
    return cardFlight(table, from, hand.toScreen(m_pos), [shown, m_id], time);
  });
}
