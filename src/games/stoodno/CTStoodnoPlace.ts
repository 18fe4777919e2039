import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCardPlace } from '../cards/CTCardPlace';
import { readCards } from '../cards/readCards';
import type { TTurnValues } from '../sdk/CTPlaceGame';
import type { CEStoodnoPlace } from './CEStoodnoPlace';
import type { CTStoodnoTable } from './CTStoodnoTable';

/** A seat of a table of 101: its hand and what it has just drawn, what the own offer allows, and its laid cards. */
export class CTStoodnoPlace extends CTCardPlace<CTStoodnoTable, CEStoodnoPlace> {
  static readonly ACTION_SETCARD = 'set';
  static readonly ACTION_SKIP = 'skip';

  /** Those cards of the hand whose draw has not been shown yet. */
  m_cards_add: number[] = [];
  /** The cards that the own offer allows. */
  m_v_turns: number[] = [];
  m_actions: string[] = [];

  override clearGame(): void {
    this.setGScore(0);
    this.clearRound();
  }

  override clearRound(): void {
    this.clearTurn();
    this.m_cards = [];
    this.m_cards_add = [];
  }

  clearTurn(): void {
    this.m_actions = [];
    this.m_v_turns = [];
  }

  /** Whether the own offer is open and allows this. */
  isAction(action: string): boolean {
    return this.isOfferOpen() && this.m_actions.includes(action);
  }

  /** A queen goes with a suit. */
  sendCard(card: number, suit = 0): void {
    const named: TTurnValues = suit > 0 ? [['suit', suit]] : [];
    this.sendTurnMake([['action', CTStoodnoPlace.ACTION_SETCARD], ['set_card', card], ...named]);
  }

  sendSkip(): void {
    this.sendTurnMake([
      ['action', CTStoodnoPlace.ACTION_SKIP],
      ['skip', 1],
    ]);
  }

  override parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    const cards = childNode(place, 'cards');
    if (cards) {
      this.m_cards = readCards(cards, 'deal');
      this.m_cards_add = readCards(cards, 'add');
    }
    this.setGScore(readInt(game, 'score'));
    if (readInt(game, 'cls') > 0) this.viewPlace().showStruck();
  }

  /** A whole state is drawn at once, so no draw is left to show. */
  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
    this.m_cards_add = [];
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    const turn = childNode(place, 'turn');
    if (!turn || !this.isSelfUID()) return !!turn;
    this.m_actions = CTFunStat.setMas(turn.getAttr('actions'), CTFunStat.SET_MAS_STRING);
    this.m_v_turns = this.isAction(CTStoodnoPlace.ACTION_SETCARD) ? readCards(turn, 'set_card') : [];
    this.viewPlace().showTurnOffer();
    this.logicTable().viewTable().showTurnOffer(!this.isOfferAgain());
    return true;
  }

  override onEndOffer(): void {
    this.clearTurn();
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    if (!turn) return;
    this.logicTable().m_cur_turn = this.m_id;
    if (turn.getAttr('action') !== CTStoodnoPlace.ACTION_SETCARD) {
      this.viewPlace().saySkip();
      return;
    }
    const card = readInt(turn, 'set_card');
    this.logicTable().m_cards.push(card);
    this.viewPlace().animTurnCards(card, readInt(turn, 'suit'));
    if (turn.isAttr('subs')) this.viewPlace().showBonus(card, readInt(turn, 'subs'));
  }

  /** The score is that of the round's last report. */
  override onReceiveRoundEnd(_user: CTNode, place: CTNode): void {
    const score = this.getGScore();
    this.parseGame(place);
    this.setGScore(score);
    this.viewPlace().animRoundEnd();
  }
}
