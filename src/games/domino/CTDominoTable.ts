import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CTTableGame } from '../sdk/CTTableGame';
import { CEDominoBasar } from './CEDominoBasar';
import type { CEDominoTable } from './CEDominoTable';
import type { CTDominoPlace } from './CTDominoPlace';
import { readBoard } from './readBoard';

/** The logic of a domino table. The board lives in the view; the server tells of it only with a whole state. */
export class CTDominoTable extends CTTableGame {
  /** A line with two ends. */
  static readonly TYPE_GAME_KOZEL = 1;
  /** A cross around the first double, whose ends can be locked. */
  static readonly TYPE_GAME_OSEL = 2;

  /** Tiles that are not on the board, while a state is read. */
  private m_temp_count = 0;

  constructor(
    base: CTBaseGame,
    private readonly m_type_domino: number,
  ) {
    super(base);
  }

  isDKozel(): boolean {
    return this.m_type_domino === CTDominoTable.TYPE_GAME_KOZEL;
  }

  isDOsel(): boolean {
    return this.m_type_domino === CTDominoTable.TYPE_GAME_OSEL;
  }

  viewTable(): CEDominoTable {
    return this.m_table_v as CEDominoTable;
  }

  logicPlace(i: number): CTDominoPlace {
    return this.m_places[i] as CTDominoPlace;
  }

  /** What still moves belongs to the time before. */
  override onParseGame(game: CTNode): void {
    this.viewTable().stopAnimQueue();
    this.viewTable().hidesLight();
    this.parsingGame(game);
  }

  override onCommitGame(): void {
    for (const seat of this.m_places as CTDominoPlace[]) if (!seat.isFree()) this.m_temp_count -= seat.m_domino.length;
    this.viewTable().m_basar.setCount(this.m_temp_count);
  }

  override onReceiveGameBegin(): void {
    this.clearGame();
  }

  clearGame(): void {
    for (const seat of this.m_places) seat.clearGame();
    this.viewTable().clearGame();
  }

  override onReceiveRoundBegin(data: CTNode): void {
    this.viewTable().clearGame();
    this.parsingGame(childNode(data, 'game'));
    this.viewTable().animRoundBegin(this.m_temp_count);
  }

  override receiveMsgTurnMake(data: CTNode, error: number, id: number): void {
    (this.getRefusedPlace() as CTDominoPlace | null)?.takeBack();
    super.receiveMsgTurnMake(data, error, id);
  }

  override onReceiveRoundEnd(): void {
    this.viewTable().animRoundEnd();
  }

  override onReceiveGameEnd(): void {
    this.viewTable().animGameEnd();
  }

  private parsingGame(game: CTNode | null): void {
    const board = game && readBoard(game, this.isDOsel());
    if (board) this.viewTable().m_board.setLayout(board.layout);
    this.m_temp_count = CEDominoBasar.MAX_COUNT_BASAR - (board?.count ?? 0);
  }
}
