import type { CTNode } from '../../overall/object/CTNode';
import { CTBoardTable } from '../board/CTBoardTable';
import type { CEShahmatiTable } from './CEShahmatiTable';
import { readEntries } from './TShahmatiStep';

/** The logic of a chess table. The last position stays until the next game begins. */
export class CTShahmatiTable extends CTBoardTable {
  /** A piece's tens are its colour, its units its kind. */
  static readonly F_PESHKA_W = 11;
  static readonly F_KON_W = 12;
  static readonly F_SLON_W = 13;
  static readonly F_TURA_W = 14;
  static readonly F_FERS_W = 15;
  static readonly F_KOROL_W = 16;
  static readonly F_PESHKA_B = 21;
  static readonly F_KON_B = 22;
  static readonly F_SLON_B = 23;
  static readonly F_TURA_B = 24;
  static readonly F_FERS_B = 25;
  static readonly F_KOROL_B = 26;

  override viewTable(): CEShahmatiTable {
    return this.m_table_v as CEShahmatiTable;
  }

  /** The cell of the king that this piece plays against; -1 when there is none. */
  findKingAgainst(code: number): number {
    const isWhite = code <= CTShahmatiTable.F_KOROL_W;
    return this.m_board.indexOf(isWhite ? CTShahmatiTable.F_KOROL_B : CTShahmatiTable.F_KOROL_W);
  }

  protected readBoard(board: CTNode): [number, number][] {
    return readEntries(board, 'set').filter((entry): entry is [number, number] => entry.length === 2);
  }

  override onReceiveRoundBegin(data: CTNode): void {
    this.clearRound();
    super.onReceiveRoundBegin(data);
  }

  override onReceiveRoundEnd(): void {
    this.viewTable().animRoundEnd();
  }
}
