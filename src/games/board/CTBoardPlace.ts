import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTPlaceGame, type TTurnValues } from '../sdk/CTPlaceGame';
import type { CTBoardTable } from './CTBoardTable';

/** A move that the server has reported. */
export interface TBoardMove {
  /** Equal to the key of a sent move when it is that move. */
  readonly key: string;
  /** `isDrawn`: it is the move that was picked here, which is on the board already. */
  readonly show: (isDrawn: boolean) => void;
}

/** A seat at a board: its colour, and for the own seat the moves that are offered, one `Step` for each piece. */
export abstract class CTBoardPlace<Step = unknown> extends CTPlaceGame {
  /** 1 white, 2 black; 0 until the server has told. */
  m_color = 0;
  m_steps: Step[] = [];

  /** Null when the node holds no offer at all. */
  protected abstract readSteps(place: CTNode): Step[] | null;
  /** Null for a turn that is no move. */
  protected abstract readMove(turn: CTNode): TBoardMove | null;
  /** The cells of the pieces that may move. */
  abstract getMovable(): number[];
  /** Where the piece on a cell may go first. */
  abstract getTargets(cell: number): number[];

  logicTable(): CTBoardTable {
    return this.m_table as CTBoardTable;
  }

  override clearGame(): void {
    this.clearTurn();
  }

  clearTurn(): void {
    this.m_steps = [];
  }

  parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (game) this.m_color = readInt(game, 'color');
  }

  /** Sends the move that has been played on the board; `key` is what its report will have. */
  sendMove(key: string, values: TTurnValues): void {
    this.logicTable().setMoveSent(key);
    this.sendTurnMake(values);
  }

  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
  }

  override onReceiveRoundBegin(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    return true;
  }

  /** A seat that is listed without a move has none left. */
  override bringsOffer(): boolean {
    return true;
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    if (!this.isSelfUID()) return true;
    const steps = this.readSteps(place);
    this.m_steps = steps ?? [];
    if (!steps) return false;
    // Who is asked again before their move was reported is asked about the board without it.
    this.logicTable().takeMoveBack();
    this.logicTable().viewTable().showTurnOffer();
    return true;
  }

  /** Half a move, such as a capture that was not walked to its end, can't stay. */
  override onEndOffer(): void {
    this.clearTurn();
    if (this.logicTable().getMoveSent() === null) this.logicTable().takeMoveBack();
  }

  /** The own seat's report may be of a move that the server made when the time was up. */
  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
    const turn = childNode(place, 'turn');
    const move = turn && this.readMove(turn);
    if (!move) return;
    const table = this.logicTable();
    const isDrawn = this.isSelfUID() && move.key === table.getMoveSent();
    if (this.isSelfUID() && !isDrawn) table.takeMoveBack();
    table.confirmMove();
    const before = [...table.m_board];
    move.show(isDrawn);
    if (!isDrawn) table.viewTable().sayMove(this.m_place_v, before);
  }
}
