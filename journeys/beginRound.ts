import type { IVisitor } from './IVisitor';

/** A game's first round is offered, or it has begun by itself for who takes longer than a few seconds. */
export const ROUND = ':is(.eo_game_continue:enabled, .eo_hand_0 use, .eo_turn_0, .eo_turn_1)';

export async function beginRound(visitor: IVisitor): Promise<void> {
  await visitor.sees(ROUND);
  await visitor.tap('.eo_game_continue:enabled');
}
