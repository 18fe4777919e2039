import type { Member } from '../members/Member';

/** A taken seat. */
export class Seat {
  /** The player's client shows the table. */
  isReady: boolean;
  /** New games refused one after another. */
  refusals = 0;
  /** Stops the wait for a player whose connection is lost. */
  stopWaiting: () => void = () => undefined;

  constructor(readonly member: Member) {
    this.isReady = member.isRobot;
  }
}
