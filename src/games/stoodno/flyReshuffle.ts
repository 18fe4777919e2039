import { EBase } from '../../visuals/EBase';
import { CECardsDeck } from '../cards/CECardsDeck';
import type { CECardsHand } from '../cards/CECardsHand';
import { CTCard } from '../cards/CTCard';
import { CTAnimationObj } from '../sdk/anim/CTAnimationObj';
import type { CETableGame } from '../sdk/CETableGame';

/** Milliseconds. */
const FLIGHT = 400;

/** Queues the flight of so many cards from the pile to the deck, as one pack. `top` stays on the pile. */
export function flyReshuffle(
  table: CETableGame,
  pile: CECardsHand,
  deck: CECardsDeck,
  count: number,
  top: number,
): void {
  const flying = EBase.createGroupSvg(table.getDocument());
  const scaled = flying.appendChild(EBase.createGroupSvg(table.getDocument()));
  const picture = new CECardsDeck(scaled);
  const from = pile.toScreen(pile.getRectFirstCard());
  const to = deck.getRectOrigin();
  // the layer of flights counts in the page's pixels
  scaled.setAttribute('transform', `scale(${to.height / CTCard.DEF_HEIGHT})`);
  picture.setCount(count);
  const onBegin = (): void => pile.setCards([top]);
  const onEnd = (): void => {
    picture.destroy();
    deck.setCount(count);
  };
  table.addAnimQueue(new CTAnimationObj(table.getLayerAnim(), flying, to, FLIGHT, from, null, onBegin, onEnd));
}
