import type { CECardsHand } from '../cards/CECardsHand';
import { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import { CTRect } from '../sdk/anim/CTRect';
import type { CEDurakTable } from './CEDurakTable';
import { trickPlace } from './trickPlace';

const TIME = 300;

/**
 * The cards that a hand receives fly from the trick to their places in it. `cards`: those of the trick, which the hidden
 * ones among the received stand for in their order.
 */
export function takeTrick(
  table: CEDurakTable,
  hand: CECardsHand,
  received: readonly number[],
  cards: readonly (number | null)[],
): CTAnimElementCard[] {
  const trick = table.m_beats;
  return hand.calculateAddCards(received).map(({ m_pos }, i) => {
    const id = received[i];
    const shown = id || cards[i] || id;
    const lying = trick.getRectCard(shown);
    const from = lying ? trick.toScreen(lying) : trickPlace(trick, trick.getCoord(0));
    const { x, y, rotation } = hand.toScreen(m_pos);
    const card = new CTAnimElementCard();
    card.initCard(table.getLayerAnim(), from, new CTRect(x, y, from.width, from.height, rotation), id, TIME, shown);
    return card;
  });
}
