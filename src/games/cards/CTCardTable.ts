import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { CTTableGame } from '../sdk/CTTableGame';
import type { CECardPlace } from './CECardPlace';
import type { CECardTable } from './CECardTable';

/**
 * The logic behind a `CECardTable`: a game of deals, each of which begins on a cleared table. A game reads its own
 * nodes and tells its view of the turns. What still moves belongs to the time before, so it ends before anything is
 * cleared or read anew.
 */
export abstract class CTCardTable<P extends CTPlaceGame, V extends CECardTable<CECardPlace>> extends CTTableGame {
  /** Forgets the deal. */
  abstract clearRound(): void;

  /** Reads the game's own nodes, of a whole state or of a deal's begin or end. */
  abstract parsingGame(game: CTNode): void;

  viewTable(): V {
    return this.m_table_v as V;
  }

  logicPlace(index: number): P {
    return this.m_places[index] as P;
  }

  /** In the order of the seats. */
  logicPlaces(): P[] {
    return this.m_places as P[];
  }

  override getSelfPlace(): P | null {
    return super.getSelfPlace() as P | null;
  }

  /** The first seat with a player that passes the test. */
  protected findPlace(test: (seat: P) => boolean): P | null {
    return this.logicPlaces().find((seat) => !seat.isFree() && test(seat)) ?? null;
  }

  clearGame(): void {
    for (const seat of this.m_places) seat.clearGame();
    this.clearRound();
    this.viewTable().clearGame();
  }

  override onParseGame(game: CTNode): void {
    this.viewTable().stopAnimations();
    this.parsingGame(game);
  }

  override onCommitGame(_game: CTNode): void {
    this.viewTable().animReplace();
  }

  override onReceiveGameBegin(_data: CTNode): void {
    this.viewTable().stopAnimations();
    this.clearGame();
  }

  override onClearRoundBegin(_data: CTNode): void {
    this.viewTable().stopAnimations();
    this.clearRound();
    this.viewTable().clearRound();
  }

  override onReceiveRoundBegin(data: CTNode): void {
    this.readGame(data);
    this.viewTable().animRoundBegin();
  }

  override onReceiveRoundEnd(data: CTNode): void {
    this.readGame(data);
    this.viewTable().animRoundEnd();
  }

  override onReceiveGameEnd(_data: CTNode): void {
    this.viewTable().animGameEnd();
  }

  protected readGame(message: CTNode): void {
    const game = childNode(message, 'game');
    if (game) this.parsingGame(game);
  }
}
