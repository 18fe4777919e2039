import type { Member } from '../members/Member';
import type { Fee } from './fees';
import type { Pairing } from './Pairing';

/** Somebody who takes part in a tournament, from the entry on, also after going out. */
export class Entrant {
  /** Of the stage that the player has reached. */
  step = 0;
  /** The place; 0 while the player is still in. */
  finish = 0;
  /** The match that is on, or the next one. None while the player has no seat to wait for. */
  pairing: Pairing | null = null;
  /** The table that the last sign-in has named to the player's client, or 0. */
  toldTable = 0;

  constructor(
    readonly member: Member,
    readonly fee: Fee = {},
  ) {}

  get uid(): number {
    return this.member.uid;
  }

  get isIn(): boolean {
    return this.finish === 0;
  }

  /** The id of the table at which the player's match is on, or 0. */
  get playsAt(): number {
    return this.pairing?.isOn ? this.pairing.table.id : 0;
  }
}
