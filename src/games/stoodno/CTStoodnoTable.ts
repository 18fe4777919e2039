import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCardTable } from '../cards/CTCardTable';
import { roundFrom } from '../cards/dealCards';
import { readCards } from '../cards/readCards';
import type { CEStoodnoTable } from './CEStoodnoTable';
import type { CTStoodnoPlace } from './CTStoodnoPlace';
import { planDraw, type TDrawPlan } from './planDraw';
import { MAX_COUNT_DECK } from './stoodnoConst';

/** The logic of a table of 101: the pile, the named suit, and the deck, which the client counts by itself. */
export class CTStoodnoTable extends CTCardTable<CTStoodnoPlace, CEStoodnoTable> {
  /** The pile; its top card is the last. */
  m_cards: number[] = [];
  /** The suit that was named with a queen, or 0. */
  m_trump = 0;
  /** The cards in the deck as the server last told them, and as they are counted here. */
  m_cdeck = MAX_COUNT_DECK;
  m_count_deck = MAX_COUNT_DECK;
  /** The seat that moved last. */
  m_cur_turn = 0;

  override clearGame(): void {
    this.m_cdeck = MAX_COUNT_DECK;
    super.clearGame();
  }

  override clearRound(): void {
    this.m_cards = [];
    this.m_trump = this.m_cur_turn = 0;
    this.m_count_deck = MAX_COUNT_DECK;
  }

  override parsingGame(game: CTNode): void {
    const round = childNode(game, 'stoodno');
    if (!round) return;
    this.m_cards = readCards(round, 'table_cards');
    if (round.isAttr('trump')) this.m_trump = readInt(round, 'trump');
    if (round.isAttr('cdeck')) this.m_cdeck = readInt(round, 'cdeck');
  }

  /** Takes the cards off the deck, into which the pile may go for that. */
  takeDraw(drawn: readonly number[]): TDrawPlan {
    const plan = planDraw(drawn, this.m_count_deck, this.m_cards.length);
    this.m_count_deck = plan.deck;
    this.m_cards = this.m_cards.slice(plan.reshuffled);
    return plan;
  }

  override onCommitGame(game: CTNode): void {
    this.m_count_deck = this.m_cdeck;
    super.onCommitGame(game);
  }

  override onReceiveRoundBegin(data: CTNode): void {
    this.readGame(data);
    const dealt = this.logicPlaces().flatMap((seat) => seat.m_cards);
    this.m_count_deck -= dealt.length + this.m_cards.length;
    this.viewTable().animRoundBegin();
  }

  override receiveMsgTurnMake(data: CTNode, error: number, id: number): void {
    if (CTBaseConst.DEBUG) CTBaseConst.logDEB('receiveMsgTurnMake', String(error))();
    super.receiveMsgTurnMake(data, error, id);
  }

  /** The seats draw in their order, from the one that has moved. */
  override onTableTurnMake(_data: CTNode, _places: number[]): void {
    for (const seat of roundFrom(this.logicPlaces(), this.m_cur_turn)) {
      seat.viewPlace().animAddDealCards();
      seat.m_cards_add = [];
    }
  }
}
