import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCard } from '../cards/CTCard';
import { CTCardTable } from '../cards/CTCardTable';
import { readGroups } from '../cards/readCards';
import { PACK } from './bkozelConst';
import type { CEBkozelTable } from './CEBkozelTable';
import type { CTBkozelPlace } from './CTBkozelPlace';

/** The logic of a Bura table: the plays of the trick, trumps and deck, and what follows a finished trick. */
export class CTBkozelTable extends CTCardTable<CTBkozelPlace, CEBkozelTable> {
  static readonly GAMES_COMB_NONE = 0;
  static readonly GAMES_COMB_BURA = 1;
  static readonly GAMES_COMB_MOLODKA = 2;
  static readonly GAMES_COMB_4END = 3;
  static readonly GAMES_COMB_MOSCOW = 4;

  /** The plays of the trick, as the last board named them. */
  m_cards: number[][] = [];
  /** The combination that leads them; a server need not tell it. */
  m_tcomb = CTBkozelTable.GAMES_COMB_NONE;
  /** The report that is being read finishes the trick. */
  m_clear = false;
  m_count_deck = PACK;
  /** The plays made in this trick, and so the place of the next one. */
  m_cur_hand = 0;
  /** A suit, or 0. */
  m_trump = 0;
  /** The own seat's new cards in the report that is being read. */
  m_deal: number[] | null = null;

  override clearGame(): void {
    this.m_cards = [];
    this.m_tcomb = CTBkozelTable.GAMES_COMB_NONE;
    super.clearGame();
  }

  override clearRound(): void {
    this.m_clear = false;
    this.m_count_deck = PACK;
    this.m_cur_hand = this.m_trump = 0;
    this.m_deal = null;
  }

  override parsingGame(game: CTNode): void {
    const board = childNode(game, 'players.board');
    if (!board) return;
    this.m_cards = readGroups(board, 'cards');
    this.m_tcomb = readInt(board, 'tcomb');
    if (board.isAttr('trump')) this.m_trump = CTCard.getSuit(readInt(board, 'trump'));
    if (board.isAttr('decknum')) this.m_count_deck = readInt(board, 'decknum');
  }

  /** The seat that takes the trick. */
  findPlaceBank(): CTBkozelPlace | null {
    return this.findPlace((seat) => seat.m_bank);
  }

  override onCommitGame(game: CTNode): void {
    this.m_cur_hand = this.m_cards.length;
    super.onCommitGame(game);
  }

  /** A finished trick lies on the table until all have drawn. */
  override onTableTurnMake(_data: CTNode, _places: number[]): void {
    if (this.m_clear) {
      this.viewTable().animAddDealPlaceCards();
      this.viewTable().animSetBank();
      this.m_cur_hand = 0;
    }
    this.m_clear = false;
    this.m_deal = null;
  }

  override onReceiveGameEnd(data: CTNode): void {
    super.onReceiveGameEnd(data);
    this.clearGame();
  }
}
