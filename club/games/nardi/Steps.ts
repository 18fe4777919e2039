import { codes, Refusal } from '../../Refusal';
import { type Player, translate } from './notation';
import { type Move, makeMove, movesOf, type Turn } from './rules';

/** A turn from its roll on, with the steps that its player has made and can still take back. */
export class Steps {
  made: readonly Move[] = [];
  /** The player has sent something since the roll, so the clock is not set anew. */
  isBegun = false;

  constructor(
    private readonly m_player: Player,
    private readonly m_first: Turn,
  ) {}

  get turn(): Turn {
    return this.made.reduce(makeMove, this.m_first);
  }

  /** Steps by the numbers of the board: all of them, or with a `Refusal` none. `isAll`: they must end the turn. */
  add(steps: readonly (readonly number[])[], isAll: boolean): void {
    const moves: Move[] = [];
    let turn = this.turn;
    for (const step of steps) {
      const [from, to] = step.map((point) => translate(this.m_player, point));
      const move = movesOf(turn).find((one) => one.from === from && one.to === to);
      if (!move) throw new Refusal(codes.wrongMove, `no step: ${step}`);
      moves.push(move);
      turn = makeMove(turn, move);
    }
    if (isAll && movesOf(turn).length > 0) throw new Refusal(codes.wrongMove, 'a die is left to play');
    this.made = [...this.made, ...moves];
    this.isBegun = true;
  }

  takeBack(): void {
    this.made = [];
  }
}
