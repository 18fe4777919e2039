import { CTBaseConst } from '../../base/CTBaseConst';
import type { IFlightTarget } from '../sdk/anim/IFlight';
import type { CEDominoHand } from './CEDominoHand';
import type { CEDominoTable } from './CEDominoTable';
import { CTAnimationDomino } from './CTAnimationDomino';
import type { CTDieObject } from './CTDieObject';
import { CTDomino } from './CTDomino';
import type { TDominoMove } from './dominoTurns';

/** Milliseconds. */
const FLIGHT = 200;

/**
 * Queues the flight of a tile that the hand shows as `face`. Its place is found when the flight begins: only then does
 * the board hold every earlier move.
 */
export function flyToBoard(
  table: CEDominoTable,
  hand: CEDominoHand,
  { end, id, lock }: TDominoMove,
  face: number,
): void {
  const board = table.m_board;
  let place: CTDieObject | null = null;
  const target: IFlightTarget = {
    getLanding() {
      place = board.getPositions(id)[board.isEmpty() ? 0 : end - 1];
      return place ? board.toScreen(place) : hand.getLanding(id);
    },
    flyIn() {
      table.startSoundStr('lib_fishka_step');
      if (place) board.addNewDomino(end, place, lock);
      else CTBaseConst.logDEB('flyToBoard', `No place for tile ${id} at end ${end}`)();
    },
  };
  table.addAnimQueue(
    new CTAnimationDomino(table.getLayerAnim(), hand, target, lock ? CTDomino.CidNone : id, FLIGHT, face),
  );
}
