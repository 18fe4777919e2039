import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { readInt } from '../../overall/struct/requestNode';
import { CTBoardTable } from './CTBoardTable';

/** A board with round pieces, as draughts and corners have it. It is emptied when the round is over. */
export class CTChipsTable extends CTBoardTable {
  static readonly SHASHKA_WHITE = 1;
  static readonly SHASHKA_BLACK = 2;
  static readonly DAMKA_WHITE = 4;
  static readonly DAMKA_BLACK = 8;

  protected readBoard(board: CTNode): [number, number][] {
    return (board.getNodes('chip') ?? []).flatMap((chip) =>
      CTFunStat.setMas(chip.getAttr('set')).map((cell): [number, number] => [cell, readInt(chip, 'color')]),
    );
  }

  override onReceiveRoundEnd(): void {
    this.clearRound();
    this.viewTable().clearRound();
  }

  override onReceiveGameEnd(): void {
    this.clearGame();
  }
}
