/*
 * Runs one round as a state machine whose phase follows from the seat on turn, the cube's open
 * question, the dice and the steps. `ask` derives a seat's offer from that state, and `play`
 * accepts a turn only from a seat that has an offer, then changes the state and returns what to
 * tell. Steps gather in `Steps` and reach the round's own checkers only on commit, which also
 * passes the turn. `ask`, `skip` and `answer` test the phases in the same order, opening, double,
 * dice, steps, and have to stay in line with each other. Scores, colours and the match point state
 * reach the next round through `last`.
 */
import { codes, Refusal } from '../../Refusal';
import { betOf } from '../../tables/Conditions';
import type { Offer, Report, Result, Round, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { Cube } from './Cube';
import { BLACK, type Player, WHITE, writeMoves, writeOffer, writeSide } from './notation';
import { readPosition } from './readPosition';
import { chooseMoves, likesDouble, standsWorse, takesDouble } from './robot';
import { type Board, beginTurn, hasWon, movesOf, pointsAgainst, type Side, TRAY, type Variant } from './rules';
import { Steps } from './Steps';

/** Seconds for which players see: dice roll, both opening dice, a step, dice that allow none, a word, the last position. */
const SHOW = { roll: 0.5, opening: 1.5, step: 0.85, noStep: 1.2, word: 0.8, end: 2 };
/** A round lost in these ways counts more: the result names them, by the points against the loser. */
const LOSSES: Readonly<Record<number, string>> = { 2: 'mars', 3: 'koks' };
/**
 * The values of `upstake` in an answer. A first double is also sent as 1, so the number means
 * something only together with the phase.
 */
const DOUBLE = { decline: 0, accept: 1, again: 2 };

type Pair<T> = [T, T];

/** One round of either kind of backgammon: the opening, then rolls and their steps, and doubles between them. */
export class NardiRound implements Round {
  private readonly m_whiteSeat: number;
  /** By seat. The checkers as they stood when the dice fell. */
  private readonly m_sides: Pair<Side>;
  private readonly m_scores: number[];
  /** Somebody began the round one point short of the match. */
  private readonly m_isMatchPoint: boolean;
  private readonly m_cube: Cube;
  /** Dice of a given position. */
  private readonly m_loaded: number[];
  /**
   * By seat, 0 for a die not yet thrown. Both go back to 0 once the second has fallen.
   */
  private m_opening: Pair<number> = [0, 0];
  /** The seat on turn; -1 during the opening. */
  private m_seat: number;
  /**
   * Set while `m_steps` is still null only after an opening in the short game, until `follow`
   * reports the roll.
   */
  private m_dice: Pair<number> | null = null;
  /** Null until the dice are reported. */
  private m_steps: Steps | null = null;
  /** The seat on turn has had its chance to double. */
  private m_hasDoubled = false;
  private m_winner: number | null = null;

  constructor(
    private readonly m_variant: Variant,
    private readonly m_setup: Omit<Setup, 'last'>,
    last: NardiRound | null,
  ) {
    const given = readPosition(m_variant, m_setup.position);
    // Must come before the sides, because `playerOf` reads it. A given position puts white on seat
    // 0, so that only a round without position or predecessor draws lots.
    this.m_whiteSeat = given.whiteSeat ?? last?.m_whiteSeat ?? (m_setup.position ? 0 : m_setup.random.below(2));
    this.m_sides = [given.sides[this.playerOf(0).color], given.sides[this.playerOf(1).color]];
    // A copy, since `win` adds to the array in place and the previous round must keep its own
    // scores.
    this.m_scores = [...(given.scores ?? last?.m_scores ?? [0, 0])];
    this.m_isMatchPoint = this.goal > 1 && this.m_scores.includes(this.goal - 1);
    // At match point the cube rests for one round only: it is back if the round before was at
    // match point too.
    const isCubeRound = !this.m_isMatchPoint || Boolean(last?.m_isMatchPoint);
    this.m_cube = new Cube(m_setup.conditions.own.upstake === '1' && isCubeRound, given.stake, given.cube ?? null);
    this.m_loaded = [...given.dice];
    this.m_seat = given.turn ?? -1;
  }

  get isOver(): boolean {
    return this.m_winner !== null;
  }

  /** A single game of the short kind is paid by its points. */
  get result(): Result | null {
    // Without a winner the index is -1 and the points are 0, below any goal of 1 or more. A round
    // can also be over with null here, when the match goes on.
    const points = this.m_scores[this.m_winner ?? -1] ?? 0;
    if (points < this.goal) return null;
    const { conditions } = this.m_setup;
    const outcomes = [0, 1].map((seat) => (seat === this.m_winner ? 'win' : 'lose'));
    if (!this.m_variant.isShort || this.goal > 1) return { outcomes };
    // With `chpr` 10 and `chcn` 5, 4 points pay 40, and 6 points pay 50.
    const paid = conditions.chpr * Math.min(points, conditions.chcn);
    const cash = outcomes.map((outcome) => betOf(conditions) + (outcome === 'win' ? paid : -paid));
    // Dividing by the stake gives back the kind of loss: 4 points at stake 2 make 2. A plain loss
    // gives 1, which has no name, so the reason is undefined.
    return { outcomes, cash, reason: LOSSES[points / this.m_cube.stake] };
  }

  ask(seat: number): Offer | null {
    const { asked, stake } = this.m_cube;
    if (this.m_seat < 0) return this.m_opening[seat] ? null : { own: el('turn', { firstbrick: 1 }) };
    // An open double goes before the turn: the seat that was asked must answer, and the seat on
    // turn waits.
    if (seat !== (asked ?? this.m_seat)) return null;
    if (asked !== null) return { own: el('turn', { upstake: 1 }), robotSeconds: SHOW.word };
    if (!this.m_dice) return { own: el('turn', { brick: 1, ...(this.mayDouble(seat) && { stake: 2 * stake }) }) };
    // The dice are known but not yet reported, so nobody is asked until `follow` has run.
    if (!this.m_steps) return null;
    const step = writeOffer(this.playerOf(seat), movesOf(this.m_steps.turn));
    // A roll without any legal step still has to be committed by the player. The mark tells that
    // the turn has begun, so the clock runs on.
    return { own: el('turn', step ? { step } : { nostep: 1 }), isSameTurn: this.m_steps.isBegun };
  }

  play(seat: number, turn: XmlNode): Report {
    const report = this.ask(seat) && this.answer(seat, turn);
    // Nothing has changed when this is thrown: either the seat had no offer, or `answer` returned
    // null before touching the state.
    if (!report) throw new Refusal(codes.wrongMove, `not asked for: ${turn}`);
    return report;
  }

  /** The opening dice of the short game are its first roll. */
  follow(): Report | null {
    return this.m_dice && !this.m_steps ? this.roll(this.m_dice) : null;
  }

  think(seat: number): XmlNode {
    // Before the roll a leading robot doubles, and in all other cases it does what `skip` does.
    // Neither ever answers with a redouble.
    const isDouble = !this.m_dice && this.m_seat === seat && this.mayDouble(seat) && likesDouble(this.boardOf(seat));
    return isDouble ? el('turn', { upstake: 1 }) : this.skip(seat);
  }

  /** What is left of the turn goes in one message, since nobody sees single steps. */
  skip(seat: number): XmlNode {
    if (this.m_seat < 0) return el('turn', { firstbrick: 1 });
    if (this.m_cube.asked !== null) return el('turn', { upstake: Number(takesDouble(this.boardOf(seat))) });
    if (!this.m_steps) return el('turn', { brick: 1 });
    // The moves are chosen from the turn as it stands, after the steps already made, so `set`
    // holds only the rest.
    return el('turn', { commit: 1, set: writeMoves(this.playerOf(seat), chooseMoves(this.m_steps.turn)).set });
  }

  onReturn(seat: number): void {
    // The steps are dropped, but `Steps` still counts as begun, so returning does not win new
    // time.
    if (seat === this.m_seat) this.m_steps?.takeBack();
  }

  likesDraw(seat: number): boolean {
    return standsWorse(this.boardOf(seat));
  }

  describe(): XmlNode[] {
    // Reads the checkers as they stood at the roll, so open steps of the current turn do not show.
    const write = (seat: number): string => writeSide(this.playerOf(seat), this.boardOf(seat).own);
    const sides = { white: write(this.m_whiteSeat), black: write(1 - this.m_whiteSeat) };
    return [el('board', { ...sides, ...(this.m_variant.isShort && { stake: this.m_cube.stake }) })];
  }

  describeSeat(seat: number): XmlNode[] {
    // `brick` and `firstbrick` are 0 where there are no dice to show; the dice of a turn appear
    // only with the seat that rolled them.
    const values = {
      score: this.m_scores[seat] ?? 0,
      color: this.playerOf(seat).color,
      scoreraund: this.boardOf(seat).own[TRAY] ?? 0,
      brick: (seat === this.m_seat && this.m_dice?.join('')) || 0,
      firstbrick: this.m_opening[seat] ?? 0,
    };
    return [el('game', values)];
  }

  /** The points that win the game. */
  private get goal(): number {
    return Number(this.m_setup.conditions.own.maxscore ?? 1);
  }

  private playerOf(seat: number): Player {
    return { variant: this.m_variant, color: seat === this.m_whiteSeat ? WHITE : BLACK };
  }

  private boardOf(seat: number): Board {
    const [first, second] = this.m_sides;
    return seat === 0 ? { own: first, other: second } : { own: second, other: first };
  }

  /** Once a lost single game costs the whole bet, a double could only frighten somebody into giving it up. */
  private mayDouble(seat: number): boolean {
    const isWorth = this.goal > 1 || this.m_cube.stake < this.m_setup.conditions.chcn;
    // Matters when a redouble comes back and is accepted: seat 0 doubles to 2, seat 1 to 4, and
    // seat 0 then owns the cube while still on turn. Without the flag it could go to 8 before
    // rolling.
    const isFree = this.m_cube.asked !== null || !this.m_hasDoubled;
    return isWorth && isFree && this.m_cube.mayDouble(seat);
  }

  private throwDie(): number {
    // The dice of the position go first, in their order; after them come random ones from 1 to 6.
    return this.m_loaded.shift() ?? this.m_setup.random.below(6) + 1;
  }

  /** Null for a turn that is no answer to the seat's offer. */
  private answer(seat: number, turn: XmlNode): Report | null {
    if (this.m_seat < 0) return turn.has('firstbrick') ? this.open(seat) : null;
    if (this.m_cube.asked !== null) return turn.has('upstake') ? this.answerDouble(seat, turn.int('upstake')) : null;
    if (this.m_steps) return this.move(this.m_steps, turn);
    if (turn.has('brick')) return this.roll([this.throwDie(), this.throwDie()]);
    // Only 1 starts a double; 2 is valid just as an answer to one.
    return turn.int('upstake') === 1 && this.mayDouble(seat) ? this.double(seat, 1) : null;
  }

  private open(seat: number): Report {
    const firstbrick = this.throwDie();
    this.m_opening[seat] = firstbrick;
    const [first, second] = this.m_opening;
    if (!first || !second) return { seat, turn: el('turn', { firstbrick }) };
    // Cleared in any case: with equal dice the seat stays -1, and the zeros make `ask` invite both
    // again.
    this.m_opening = [0, 0];
    if (first !== second) this.m_seat = Number(second > first);
    // The larger die first, so 5 and 6 are told as "65".
    if (first !== second && this.m_variant.isShort) this.m_dice = [Math.max(first, second), Math.min(first, second)];
    return { seat, turn: el('turn', { firstbrick }), seconds: SHOW.opening };
  }

  private roll(dice: Pair<number>): Report {
    const seat = this.m_seat;
    this.m_dice = dice;
    // Built from the checkers of the round, and from here on the dice count as reported.
    this.m_steps = new Steps(this.playerOf(seat), beginTurn(this.m_variant, this.boardOf(seat), dice));
    return { seat, turn: el('turn', { brick: dice.join('') }), seconds: SHOW.roll };
  }

  private move(steps: Steps, turn: XmlNode): Report | null {
    const seat = this.m_seat;
    if (turn.has('commit')) {
      // "8,5;6,5" becomes two steps. An empty `set` splits into one empty text, which the filter
      // removes, as it would be read as a step.
      const rest = turn.get('set').split(';').filter(Boolean);
      // Throws if a step is illegal or a die could still be played; the steps made so far then
      // stay as they were.
      steps.add(
        rest.map((step) => step.split(',').map(Number)),
        true,
      );
      return this.commit(steps);
    }
    if (turn.has('rollback')) steps.takeBack();
    else if (turn.has('begin')) steps.add([[turn.int('begin'), turn.int('end')]], false);
    else return null;
    // Only the player hears of it, since every step can still be taken back.
    return { seat, turn: el('turn', turn.has('rollback') ? { rollback: 1 } : { step: 1 }), isPrivate: true };
  }

  private commit({ turn: { own, other }, made }: Steps): Report {
    const seat = this.m_seat;
    this.m_sides[seat] = own;
    // The other side is stored as well, because hits have changed it.
    this.m_sides[1 - seat] = other;
    this.m_seat = 1 - seat;
    this.m_dice = this.m_steps = null;
    this.m_hasDoubled = false;
    // Uses the seat saved above, as `m_seat` already points to the opponent.
    if (hasWon(own)) this.win(seat, this.m_variant.isShort ? pointsAgainst(other) : 1);
    // Two steps are shown for 1.7 seconds. No steps give 0, which falls through to the time for
    // dice that allow none.
    const seconds = (made.length * SHOW.step || SHOW.noStep) + (this.isOver ? SHOW.end : 0);
    return { seat, turn: el('turn', writeMoves(this.playerOf(seat), made)), seconds };
  }

  private double(seat: number, upstake: number): Report {
    this.m_cube.double(seat);
    this.m_hasDoubled = true;
    return { seat, turn: el('turn', { upstake, value: this.m_cube.stake }) };
  }

  private answerDouble(seat: number, upstake: number): Report | null {
    // `mayDouble` still applies, so an answer of 2 is refused once the cube has reached its limit
    // or a higher stake would not count.
    if (upstake === DOUBLE.again) return this.mayDouble(seat) ? this.double(seat, upstake) : null;
    if (upstake !== DOUBLE.accept && upstake !== DOUBLE.decline) return null;
    if (upstake === DOUBLE.accept) this.m_cube.accept();
    else {
      // Before `win`, which multiplies by the stake: a declined 4 must count as 2.
      this.m_cube.decline();
      this.win(1 - seat, 1);
    }
    const turn = el('turn', { upstake, value: this.m_cube.stake, upstakeanswer: 1 });
    return { seat, turn, seconds: this.isOver ? SHOW.end : SHOW.word };
  }

  private win(seat: number, points: number): void {
    this.m_winner = seat;
    this.m_scores[seat] = (this.m_scores[seat] ?? 0) + points * this.m_cube.stake;
  }
}
