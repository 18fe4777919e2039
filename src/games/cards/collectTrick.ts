import { Rectangle } from '../../overall/object/Rectangle';
import type { TAnimCall } from '../sdk/anim/CTAnimElement';
import type { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import { CTRect } from '../sdk/anim/CTRect';
import type { CETableGame } from '../sdk/CETableGame';
import type { CECardsHand } from './CECardsHand';
import type { CESeatScore } from './CESeatScore';
import { CTCard } from './CTCard';
import { cardFlight, flyTogether } from './cardFlights';

export interface TCollect {
  /** Milliseconds for which the whole trick lies still, and those of its flight. */
  readonly pause: number;
  readonly time: number;
  /** The cards have left their spots. */
  readonly onBegin?: TAnimCall;
  /** They have arrived: the time to count them. */
  readonly onEnd?: TAnimCall;
}

/**
 * All that lies on the spots shrinks to the taker's counter, face down. Call it with the report of the last card and
 * not from a step, which would put it behind the next trick's first card.
 */
export function collectTrick(
  table: CETableGame,
  spots: readonly CECardsHand[],
  taker: CESeatScore,
  { pause, time, onBegin, onEnd }: TCollect,
): void {
  const build = (): CTAnimElementCard[] => {
    const bank = new CTRect(taker.getRectBank() ?? new Rectangle());
    const flights = spots.flatMap((spot) =>
      spot.getCards().map((card, i) => {
        const from = spot.toScreen(spot.getObjCard(i)?.m_pos ?? spot.getRectFirstCard());
        return cardFlight(table, from, bank, [card, CTCard.CidNone], time);
      }),
    );
    for (const spot of spots) spot.clearCards();
    table.startSoundStr('lib_card_bets');
    onBegin?.();
    return flights;
  };
  taker.sayTaken();
  table.m_words.endTurn();
  table.addPause(pause);
  flyTogether(table, build, onEnd);
}
