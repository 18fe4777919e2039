import { Random } from '../Random';
import { XmlNode } from '../wire/XmlNode';
import { makeConditions } from './Conditions';
import type { Round, RoundRules, Thinking } from './Game';

// For tests of a game's rounds without a table.

interface Wishes<R> {
  readonly seed?: number;
  readonly conditions?: Record<string, number>;
  readonly position?: string;
  readonly last?: R | null;
}

export function beginRound<R extends Round>(rules: RoundRules<R>, wishes: Wishes<R> = {}): R {
  const { seed = 1, position = '', last = null } = wishes;
  const conditions = makeConditions(rules, wishes.conditions);
  return rules.begin({ seats: conditions.places, conditions, random: new Random(seed), last, position });
}

/** The nodes that the seat's player is offered. */
export function ownOffer(round: Round, seat: number): XmlNode[] {
  return [round.ask(seat)?.own ?? []].flat();
}

/** Robots play the round to its end, each with the first move that it finds. Throws where a table would stand still. */
export function playOut(round: Round, seats: number): void {
  for (;;) {
    while (round.follow?.());
    if (round.isOver) return;
    const seat = Array.from({ length: seats }, (_none, one) => round.ask(one)).findIndex(
      (one) => one && !one.isOptional,
    );
    const move = seat < 0 ? undefined : firstMove(round.think(seat));
    if (!move || 'answer' in round.play(seat, move, false)) throw new Error('the round is not over, and nobody moves');
  }
}

function firstMove(thinking: Thinking | null): XmlNode | undefined {
  if (thinking instanceof XmlNode) return thinking;
  for (const move of thinking ?? []) if (move) return move;
  return undefined;
}
