import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCard } from '../cards/CTCard';
import { CTCardPlace } from '../cards/CTCardPlace';
import { readCards } from '../cards/readCards';
import type { CEDebertzPlace } from './CEDebertzPlace';
import { CTDebertzTable } from './CTDebertzTable';

/** A seat of a debertz table: its hand, combinations and points, its offer, and what its reported turns set off. */
export class CTDebertzPlace extends CTCardPlace<CTDebertzTable, CEDebertzPlace> {
  // The actions of offers and turns. Each has its value in an attribute of the same name.
  static readonly STATE_SUIT = 'suit';
  static readonly STATE_SETCARD = 'set_card';
  static readonly STATE_REPLACE = 'replace';
  /** The fines for baits and for a round without a trick. */
  static readonly TEXT_FINE_BAID = 'TEXT_FINE_BAID';
  static readonly TEXT_FINE_LIGI = 'TEXT_FINE_LIGI';

  /** The hand before the last message that told it. */
  m_cards_old: readonly number[] = [];
  /** The cards that the own offer allows. */
  m_v_turns: number[] = [];
  m_actions: string[] = [];
  /** Runs of four and of three, each as its top card, or 0 while that is a secret. */
  m_comb_fifty: number[] = [];
  m_comb_tres: number[] = [];
  m_bella = false;
  /** "game" for the seat that has named trumps, "vist" for the others. */
  m_stat = '';
  /** The seat takes the trick. */
  m_bank = false;
  /** Baits in this game, and before this round. */
  m_bd = 0;
  private m_bd_old = 0;
  /** The seat is the next to play. */
  m_turn = false;
  /** Tricks and points of the round. */
  m_vsat = 0;
  m_scoreround = 0;
  m_score_round_fix = 0;

  override clearGame(): void {
    this.m_stat = '';
    this.m_bank = false;
    this.m_bd = this.m_bd_old = 0;
    this.setGScore(0);
    this.clearRound();
  }

  override clearRound(): void {
    this.clearTurn();
    this.m_cards = [];
    this.m_cards_old = [];
    this.m_v_turns = [];
    this.m_comb_fifty = [];
    this.m_comb_tres = [];
    this.m_turn = this.m_bella = false;
    this.m_vsat = this.m_scoreround = this.m_score_round_fix = 0;
  }

  clearTurn(): void {
    this.m_actions = [];
  }

  isAction(action: string): boolean {
    return this.m_actions.includes(action);
  }

  /** The seat has named trumps in this round and failed. */
  isBait(): boolean {
    return this.m_bd > this.m_bd_old;
  }

  sendAction(action: string, value: number): void {
    this.sendTurnMake([
      ['action', action],
      [action, value],
    ]);
  }

  override parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    const cards = childNode(place, 'cards');
    if (cards) this.parseCards(cards);
    this.m_turn = readInt(game, 'turn') > 0;
    this.m_bank = readInt(game, 'bank') > 0;
    this.setGScore(readInt(game, 'score'));
    this.m_scoreround = readInt(game, 'sr');
    this.m_score_round_fix = readInt(game, 'srf');
    this.m_vsat = readInt(game, 'vsat');
    this.m_bd = readInt(game, 'bd');
    this.m_stat = game.getAttr('stat');
    this.tellFines(game);
    this.viewPlace().updateStat();
  }

  private parseCards(cards: CTNode): void {
    this.m_cards_old = this.m_cards;
    this.m_cards = readCards(cards, 'deal');
    this.m_comb_fifty = readCards(cards, 'cf');
    this.m_comb_tres = readCards(cards, 'ct');
    this.m_bella = readInt(cards, 'bella') > 0;
    this.viewPlace().setCombs(this.m_comb_fifty, this.m_comb_tres, this.m_bella);
  }

  private tellFines(game: CTNode): void {
    const write = (mark: string, key: string): string =>
      readInt(game, mark) > 0 ? `  ${this.m_table.getCore().getLanguageStr(key)}` : '';
    const text = write('fbd', CTDebertzPlace.TEXT_FINE_BAID) + write('flg', CTDebertzPlace.TEXT_FINE_LIGI);
    if (text) this.viewPlace().showFine(text);
  }

  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
    this.m_bd_old = this.m_bd;
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    if (!this.isOfferAgain()) this.parseGame(place);
    const turn = childNode(place, 'turn');
    if (turn && this.isSelfUID()) this.openOffer(turn);
    return !!turn;
  }

  /** Of several actions only the first one counts: trumps, a card, the exchange. */
  private openOffer(turn: CTNode): void {
    const { STATE_SUIT, STATE_SETCARD, STATE_REPLACE } = CTDebertzPlace;
    const table = this.logicTable().viewTable();
    this.m_actions = CTFunStat.setMas(turn.getAttr('actions'), CTFunStat.SET_MAS_STRING);
    const action = [STATE_SUIT, STATE_SETCARD, STATE_REPLACE].find((one) => this.isAction(one));
    if (action === STATE_SUIT) table.visibleSelect(readCards(turn, STATE_SUIT));
    if (action === STATE_SETCARD) {
      this.m_v_turns = readCards(turn, STATE_SETCARD);
      this.viewPlace().showTurnOffer();
    }
    table.showTurnOffer(action === STATE_REPLACE && readInt(turn, STATE_REPLACE) > 0);
  }

  override onEndOffer(): void {
    this.clearTurn();
    this.m_v_turns = [];
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    if (!turn) return;
    const action = turn.getAttr('action');
    if (action === CTDebertzPlace.STATE_SUIT) {
      this.viewPlace().showActionSuit(readInt(turn, 'suit'));
      if (readInt(turn, 'redeal') > 0) {
        this.onRedeal(turn);
        return;
      }
      this.onSuit(turn);
    }
    if (action === CTDebertzPlace.STATE_SETCARD) this.onSetCard(turn);
    if (action === CTDebertzPlace.STATE_REPLACE) this.onReplace(turn);
    if (turn.isAttr('newstate')) this.logicTable().m_gstate = turn.getAttr('newstate');
  }

  /** The deal before may still be on its way, and its open card would end under the new deck. */
  private onRedeal(turn: CTNode): void {
    const table = this.logicTable();
    table.viewTable().stopAnimations();
    table.viewTable().clearRound();
    table.m_card_open = readInt(turn, 'card_open');
    table.m_card_fres = 0;
    table.viewTable().animRoundBegin();
  }

  private onSuit(turn: CTNode): void {
    const suit = readInt(turn, 'suit');
    if (suit <= 0) return;
    this.logicTable().m_trump = suit;
    this.logicTable().viewTable().setTrumps(suit);
    this.findSecondDeal(turn);
  }

  private onSetCard(turn: CTNode): void {
    this.viewPlace().animTurnCards(readInt(turn, 'set_card'), readInt(turn, 'bella') > 0);
    if (readInt(turn, 'clear_table') > 0) this.logicTable().m_clear = true;
  }

  private onReplace(turn: CTNode): void {
    const seven = readInt(turn, 'replace');
    if (seven > 0) {
      this.viewPlace().showActionReplace7();
      this.viewPlace().animReplace7(seven);
      this.logicTable().m_card_open = seven;
    }
    if (turn.getAttr('newstate') !== CTDebertzTable.GAMES_STATE_DRAWING) return;
    this.logicTable().setCancelTurn();
    this.findSecondDeal(turn);
  }

  /** Nothing tells of the second deal but a hand that has grown. */
  private findSecondDeal(turn: CTNode): void {
    const more = this.m_cards.length - this.m_cards_old.length;
    if (more <= 0) return;
    this.logicTable().m_card_fres = readInt(turn, 'card_fres');
    this.logicTable().m_deal = Array(more).fill(CTCard.CidNone);
  }

  /** Tricks and score stay as the last turn has told them. */
  override onReceiveRoundEnd(_user: CTNode, place: CTNode): void {
    const kept = [this.m_vsat, this.m_gscore, this.m_bank] as const;
    this.parseGame(place);
    [this.m_vsat, this.m_gscore, this.m_bank] = kept;
    this.m_cards = [];
    this.viewPlace().animRoundEnd();
  }
}
