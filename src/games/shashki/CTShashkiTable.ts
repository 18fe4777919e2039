/*
 * Serves two games with one class, told apart by the type given to the constructor. The type is
 * fixed for the life of the table, so exactly one of the two stays in force for each type
 * constant.
 */
import { CTChipsTable } from '../board/CTChipsTable';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import type { CEShashkiTable } from './CEShashkiTable';

/** The logic of a table of draughts or giveaway draughts. */
export class CTShashkiTable extends CTChipsTable {
  static readonly TYPE_GAME_SHASHKI = 1;
  static readonly TYPE_GAME_PODDAVKI = 2;

  /**
   * Without a second argument the table is one of ordinary draughts.
   */
  constructor(
    base: CTBaseGame,
    private readonly m_type_game: number = CTShashkiTable.TYPE_GAME_SHASHKI,
  ) {
    super(base);
  }

  override viewTable(): CEShashkiTable {
    return this.m_table_v as CEShashkiTable;
  }

  getTypeGame(): number {
    return this.m_type_game;
  }

  isGShashki(): boolean {
    return this.m_type_game === CTShashkiTable.TYPE_GAME_SHASHKI;
  }

  isGPoddavri(): boolean {
    return this.m_type_game === CTShashkiTable.TYPE_GAME_PODDAVKI;
  }
}
