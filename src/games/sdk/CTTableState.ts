import { CTEventor } from '../../overall/events/CTEventor';

/**
 * The state word of a table. It holds five fields: the game, its round, its turns, the open offer and the question
 * whether to join a new game. Each field but the turns has one value at a time; turns are independent bits.
 */
export class CTTableState extends CTEventor {
  static readonly STATE_MASK_BASE = 0x000f;
  static readonly STATE_NONE = 0;
  static readonly STATE_INIT = 1;
  /** No game runs; the table waits for players. */
  static readonly STATE_JOIN = 2;
  /** The own request for a seat is on its way. */
  static readonly STATE_SEND_JOIN = 3;
  /** A game is offered. */
  static readonly STATE_GAME_BEGIN = 4;
  static readonly STATE_GAME_RUN = 5;
  static readonly STATE_GAME_END = 6;

  static readonly STATE_MASK_ROUND = 0x00f0;
  /** The first round of a game is offered. */
  static readonly STATE_ROUND_BEGIN = 1 << 4;
  static readonly STATE_ROUND_RUN = 2 << 4;
  static readonly STATE_ROUND_END = 3 << 4;

  static readonly STATE_MASK_TURN = 0x0f00;
  static readonly STATE_TURN_OFFER = 1 << 8;
  static readonly STATE_OPPONENT_TURN_OFFER = 2 << 8;
  static readonly STATE_TURN_MAKE = 4 << 8;
  static readonly STATE_OPPONENT_TURN_MAKE = 8 << 8;

  static readonly STATE_MASK_OFFER = 0x7000;
  static readonly STATE_OFFER = 1 << 12;
  static readonly STATE_ACCEPT = 2 << 12;
  static readonly STATE_DECLINE = 3 << 12;

  /** The own player is asked whether to join the game that another one has accepted. */
  static readonly STATE_IN_QUESTION = 1 << 15;

  private static readonly FIELDS = [
    CTTableState.STATE_MASK_BASE,
    CTTableState.STATE_MASK_ROUND,
    CTTableState.STATE_MASK_OFFER,
  ];
  private static readonly BITS = CTTableState.STATE_MASK_TURN | CTTableState.STATE_IN_QUESTION;

  m_state = 0;
  /** The word before its latest change. */
  m_stateOld = 0;

  getState(): number {
    return this.m_state;
  }

  setState(state: number): void {
    this.m_stateOld = this.m_state;
    this.m_state = state;
  }

  /** Sets the fields that `state` has; its turns are added to those there. */
  addState(state: number): void {
    let word = this.m_state | (state & CTTableState.BITS);
    for (const mask of CTTableState.FIELDS) if (state & mask) word = (word & ~mask) | (state & mask);
    this.setState(word);
  }

  /** Empties the fields that `state` has. An offer takes the question with it; of turns only the given ones go. */
  delState(state: number): void {
    let mask = state & CTTableState.BITS;
    for (const field of CTTableState.FIELDS) if (state & field) mask |= field;
    if (state & CTTableState.STATE_MASK_OFFER) mask |= CTTableState.STATE_IN_QUESTION;
    this.setState(this.m_state & ~mask);
  }

  /** Compares only the fields that `state` has; no field at all means that nothing is known of the table. */
  isState(state: number): boolean {
    if (!state) return !this.m_state;
    const bits = state & CTTableState.BITS;
    return (
      (this.m_state & bits) === bits &&
      CTTableState.FIELDS.every((mask) => !(state & mask) || (this.m_state & mask) === (state & mask))
    );
  }

  clearState(): void {
    this.m_state = 0;
  }

  isGameRun(): boolean {
    return this.isState(CTTableState.STATE_GAME_RUN);
  }
}
