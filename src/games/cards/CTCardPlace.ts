import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTNode } from '../../overall/object/CTNode';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';

/** A seat of a `CTCardTable`. Every message tells its hand and numbers anew, and they are read before it acts. */
export abstract class CTCardPlace<T extends CTTableGame, V extends CEPlaceGame> extends CTPlaceGame {
  /** 0 for a hidden card. Replaced, never changed: a queued step may keep the list. */
  m_cards: readonly number[] = [];

  /** Forgets the deal. */
  abstract clearRound(): void;

  /** Reads the game's own nodes in the seat's part of a message. */
  abstract parseGame(place: CTNode): void;

  viewPlace(): V {
    return this.m_place_v as V;
  }

  logicTable(): T {
    return this.m_table as T;
  }

  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
  }

  override onReceiveRoundBegin(user: CTNode, place: CTNode): boolean {
    this.clearRound();
    this.onReceiveContext(user, place);
    return true;
  }

  override onParseTurnMake(_user: CTNode, place: CTNode): void {
    if (CTBaseConst.DEBUG) CTBaseConst.logDEB(`onParseTurnMake id = ${this.m_id}`)();
    this.parseGame(place);
  }
}
