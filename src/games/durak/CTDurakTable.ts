import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { findNewCards } from '../cards/findNewCards';
import { CTTableGame } from '../sdk/CTTableGame';
import type { CEDurakTable } from './CEDurakTable';
import type { CTDurakPlace } from './CTDurakPlace';

/** The logic of a durak table: the trick, the deck and what happens when a trick is over. The server knows the rules. */
export class CTDurakTable extends CTTableGame {
  static readonly COMMIT_NONE = 0;
  /** The trick is beaten and leaves the game. */
  static readonly COMMIT_BEATEN = 1;
  /** The defender takes the trick. */
  static readonly COMMIT_TAKEN = 2;

  /** The attack cards of the trick in their order. */
  m_table_cards1: number[] = [];
  /** What beats them: by position after a whole state, null for none; later cards stand at the end. */
  m_table_cards2: (number | null)[] = [];
  /** Requests to add a card without an answer, the oldest first. */
  m_send_ids: number[] = [];
  /** The card under the deck; 0 = none. */
  m_trump = 0;
  /** Cards that have left the game. */
  m_beatc = 0;
  /** Cards in the deck, the trump among them. */
  m_deckc = 0;
  /** How the trick ends with the turns that are being read. */
  m_commit = CTDurakTable.COMMIT_NONE;

  viewTable(): CEDurakTable {
    return this.m_table_v as CEDurakTable;
  }

  logicPlace(i: number): CTDurakPlace {
    return this.m_places[i] as CTDurakPlace;
  }

  private logicPlaces(): CTDurakPlace[] {
    return this.m_places as CTDurakPlace[];
  }

  clearGame(): void {
    this.clearTrick();
    this.m_trump = this.m_beatc = this.m_deckc = 0;
    for (const seat of this.m_places) seat.clearGame();
    this.clearRound();
    this.viewTable().clearGame();
  }

  clearRound(): void {
    this.m_commit = CTDurakTable.COMMIT_NONE;
  }

  private clearTrick(): void {
    this.m_table_cards1 = [];
    this.m_table_cards2 = [];
    this.m_send_ids = [];
  }

  /** Who has run out of cards leaves the others to play on. With two players the game is over then anyway. */
  override isGameExit(): boolean {
    const own = this.getSelfPlace() as CTDurakPlace | null;
    return !own || (own.m_exit && this.getPlaceCount() > 2);
  }

  /** Columns such as "5,18:23": 5 is open, 18 is beaten by 23. */
  parsingGame(game: CTNode): void {
    const board = childNode(game, 'players.board');
    if (!board) return;
    this.m_trump = readInt(board, 'trump');
    this.m_deckc = readInt(board, 'deckcount');
    this.m_beatc = readInt(board, 'beatcount');
    const columns = CTFunStat.setMas(board.getAttr('cards'), CTFunStat.SET_MAS_STRING).filter(Boolean);
    const pairs = columns.map((column) => CTFunStat.setMas(column, CTFunStat.SET_MAS_NUMBER, ':'));
    this.m_table_cards1 = pairs.map(([attack]) => attack);
    this.m_table_cards2 = pairs.map(([, beaten]) => beaten ?? null);
  }

  override onParseGame(game: CTNode): void {
    this.parsingGame(game);
    this.viewTable().animReplace();
  }

  override onReceiveGameBegin(_data: CTNode): void {
    this.clearGame();
  }

  override onReceiveRoundBegin(data: CTNode): void {
    const game = childNode(data, 'game');
    if (game) this.parsingGame(game);
    this.viewTable().animRoundBegin();
    this.viewTable().sayDeal();
  }

  override onReceiveRoundEnd(_data: CTNode): void {
    this.viewTable().animRoundEnd();
  }

  override onReceiveGameEnd(_data: CTNode): void {
    this.viewTable().animGameEnd();
  }

  /** A turn ends the trick; it is cleared when all seats have read the message. */
  setCommit(turn: CTNode): void {
    this.m_commit = readInt(turn, 'commit');
    this.m_deckc = readInt(turn, 'deckcount');
    this.m_beatc = readInt(turn, 'beatcount');
  }

  override onTableTurnMake(_data: CTNode, _places: number[]): void {
    if (this.m_commit === CTDurakTable.COMMIT_NONE) return;
    const seats = this.logicPlaces();
    for (const seat of seats) if (this.m_deckc === 0 && seat.m_cards.length === 0) seat.m_exit = true;
    let isTaken = false;
    for (const seat of seats) if (!seat.isFree()) isTaken = this.endTrick(seat) || isTaken;
    if (this.m_commit === CTDurakTable.COMMIT_BEATEN) this.viewTable().animCardsOtBet();
    else if (!isTaken) this.viewTable().animClearTable();
    this.clearTrick();
    this.viewTable().animTurnCommit();
    this.viewTable().m_words.endTurn(); // who has beaten all cards attacks next
    this.clearRound();
  }

  /** True when the seat takes the trick: its cards come with it, not from the deck. */
  private endTrick(seat: CTDurakPlace): boolean {
    seat.endTrick();
    seat.m_cards_add = findNewCards(seat.m_cards, seat.m_cards_old);
    if (!seat.m_defence_old || this.m_commit !== CTDurakTable.COMMIT_TAKEN) return false;
    seat.viewPlace().animDefence();
    seat.m_cards_add = [];
    return true;
  }

  /** A refused extra card is simply free again; for any other turn the framework shows the offer once more. */
  override receiveMsgTurnMake(answer: CTNode, error: number, id: number): void {
    const isRefused = error > 0 || !!childNode(answer, 'turn')?.isAttr('noadd');
    if (this.m_send_ids[0] === id) this.m_send_ids = isRefused ? [] : this.m_send_ids.slice(1);
    const isAdd = isRefused && this.logicPlaces().some((seat) => seat.takeBack(id));
    if (!isAdd) super.receiveMsgTurnMake(answer, error, id);
    else if (id > 0) this.viewTable().showErrorAdd();
  }
}
