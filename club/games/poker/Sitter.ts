import type { Seat } from '../../tables/Seat';
import type { Player } from './Betting';

/** A player for as long as they sit at a poker table. Their chips are the coins of the seat. */
export class Sitter {
  stat: Player['stat'] | 'outgame' | '' = '';
  /** Their part in the hand on the table, if they were dealt in. */
  player: Player | null = null;
  /** The club has had to make a turn of this hand for them, and they have made none since. */
  hasMissed = false;
  /** They have dropped out of a game for one winner. */
  isLoser = false;
  /** Hands played here. */
  hands = 0;
  /** When one who sits out loses the seat, in ms. */
  outUntil = 0;
  /** Calls off the step that would take the seat away. */
  stopLeaving: () => void = () => undefined;

  constructor(
    readonly place: number,
    readonly seat: Seat,
  ) {}

  get isRobot(): boolean {
    return this.seat.member.isRobot;
  }

  /** They hold cards, or did when the hand ended. */
  get hasCards(): boolean {
    return this.stat === 'game' || this.stat === 'allin';
  }

  /** Takes over what the hand has changed. After a fold the seat's coins are their own business again. */
  follow(): void {
    if (!this.player || !this.hasCards) return;
    this.stat = this.player.stat;
    this.seat.coins = this.player.balance;
  }
}
