import type { CEBeatsCards } from '../cards/CEBeatsCards';
import { CTCard } from '../cards/CTCard';
import { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import { trickPlace } from './trickPlace';

const TIME = 300;

/** The cards of a trick turn face down where they lie. */
export function turnOver(layer: Element, trick: CEBeatsCards): CTAnimElementCard[] {
  return trick.getCardsAndCoords().map(({ m_id, m_pos }) => {
    const place = trickPlace(trick, m_pos);
    const card = new CTAnimElementCard();
    card.initCard(layer, place, place, CTCard.CidNone, TIME, m_id);
    return card;
  });
}
