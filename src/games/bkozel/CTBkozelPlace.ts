import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCard } from '../cards/CTCard';
import { CTCardPlace } from '../cards/CTCardPlace';
import { readCards, readGroups } from '../cards/readCards';
import type { TTurnValues } from '../sdk/CTPlaceGame';
import { endTurns } from '../sdk/tableRounds';
import type { CEBkozelPlace } from './CEBkozelPlace';
import type { CTBkozelTable } from './CTBkozelTable';

/** A seat of a Bura table: its hand and points, what the own offer allows, and its reported plays. */
export class CTBkozelPlace extends CTCardPlace<CTBkozelTable, CEBkozelPlace> {
  static readonly STATE_NONE = 0;
  /** The seat leads. */
  static readonly STATE_TURN = 1;
  /** It answers a lead with `m_ctadd` cards. */
  static readonly STATE_ADDS = 2;
  /** It may only declare its combination. */
  static readonly STATE_COMB = 3;

  /** The cards that may be led together. */
  m_v_turns: number[][] = [];
  m_comb: number[] = [];
  /** The cards that were sent, until their play is reported. */
  m_cards_turn: number[] = [];
  /** The cards that the hand has lost with the report that is being read. */
  private m_cards_gone: number[] = [];
  m_state = CTBkozelPlace.STATE_NONE;
  /** The seat takes the trick. */
  m_bank = false;
  /** The combination that is offered, or 0. */
  m_tcomb = 0;
  m_ctadd = 0;
  /** Tricks and points of the round. */
  m_vsat = 0;
  m_scoreround = 0;

  override clearGame(): void {
    this.m_state = CTBkozelPlace.STATE_NONE;
    this.m_bank = false;
    this.clearRound();
  }

  override clearRound(): void {
    this.clearTurn();
    this.m_cards = [];
    this.m_v_turns = [];
    this.m_vsat = this.m_scoreround = 0;
  }

  clearTurn(): void {
    this.m_tcomb = this.m_ctadd = 0;
    this.m_comb = [];
    this.m_cards_turn = [];
  }

  /** The offer asks for cards from the hand. */
  isChoosing(): boolean {
    return this.m_state === CTBkozelPlace.STATE_TURN || this.m_state === CTBkozelPlace.STATE_ADDS;
  }

  /** Whether the cards are one whole group of the offer. */
  isInnerOffer(cards: readonly number[]): boolean {
    return this.m_v_turns.some((group) => group.length === cards.length && cards.every((id) => group.includes(id)));
  }

  /** What a press on the turn button plays with these cards chosen; nothing while the choice is not complete. */
  findPlay(chosen: readonly number[]): readonly number[] {
    if (!this.isChoosing()) return [];
    if (this.m_state === CTBkozelPlace.STATE_TURN || chosen.length === this.m_ctadd) return chosen;
    return this.m_ctadd === this.m_cards.length ? this.m_cards : [];
  }

  /** Plays the cards, with a code as that combination. */
  sendCards(cards: readonly number[], code = 0): void {
    const declared: TTurnValues = code > 0 ? [['tcomb', code]] : [];
    this.m_cards_turn = [...cards];
    this.m_state = CTBkozelPlace.STATE_NONE;
    this.sendTurnMake([...declared, ['set', cards.join()]]);
  }

  override parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    const cards = childNode(place, 'cards');
    if (cards) this.m_cards = readCards(cards, 'deal');
    this.m_bank = readInt(game, 'bank') > 0;
    this.m_vsat = readInt(game, 'vsat');
    this.m_scoreround = readInt(game, 'sround');
    this.setGScore(readInt(game, 'score'));
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    const turn = childNode(place, 'turn');
    if (!turn) return false;
    if (this.isSelfUID()) {
      this.parseOffer(turn);
      this.logicTable().viewTable().showTurnOffer();
      this.viewPlace().showTurnOffer();
    } else if (turn.isAttr('que')) this.viewPlace().setTurn(false);
    return true;
  }

  private parseOffer(turn: CTNode): void {
    this.clearTurn();
    if (turn.isAttr('tcomb')) {
      this.m_state = CTBkozelPlace.STATE_COMB;
      this.m_tcomb = readInt(turn, 'tcomb');
      this.m_comb = readCards(turn, 'comb');
    }
    if (turn.isAttr('set')) {
      this.m_state = CTBkozelPlace.STATE_TURN;
      this.m_v_turns = readGroups(turn, 'set');
    }
    if (turn.isAttr('ctadd')) {
      this.m_state = CTBkozelPlace.STATE_ADDS;
      this.m_ctadd = readInt(turn, 'ctadd');
    }
  }

  override onEndOffer(): void {
    this.m_state = CTBkozelPlace.STATE_NONE;
  }

  override onParseTurnMake(user: CTNode, place: CTNode): void {
    const before = this.m_cards;
    super.onParseTurnMake(user, place);
    this.m_cards_gone = before.filter((card) => !this.m_cards.includes(card));
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    if (!turn) return;
    const table = this.logicTable();
    // without cards the seat has only lost its offer to one that was quicker
    if (turn.isAttr('set')) this.onPlay(turn);
    if (readInt(turn, 'cl') > 0) {
      table.m_clear = true;
      table.m_cur_hand = 0;
    }
    if (turn.isAttr('deal')) table.m_deal = readCards(turn, 'deal');
  }

  private onPlay(turn: CTNode): void {
    const table = this.logicTable();
    const isLead = table.m_cur_hand === 0;
    if (isLead) endTurns(table); // several seats may be asked for the lead, and the first answer settles it
    const shown = readCards(turn, 'set');
    const isBeating = isLead || readInt(turn, 'beat') > 0;
    this.viewPlace().animTurnCards(this.takePlayed(shown), isBeating, readInt(turn, 'tcomb'), shown);
    table.m_cur_hand++;
  }

  /**
   * The cards that leave the hand. An own play that is reported face down may be the server's, made when the time was
   * up: what the hand has lost counts before what was sent.
   */
  private takePlayed(shown: number[]): number[] {
    const sent = this.m_cards_turn;
    if (sent.length === shown.length) this.m_cards_turn = [];
    if (shown[0] !== CTCard.CidNone) return shown;
    return [this.m_cards_gone, sent].find((cards) => cards.length === shown.length) ?? shown;
  }

  /** Tricks and points stay in view until the next deal. */
  override onReceiveRoundEnd(_user: CTNode, place: CTNode): void {
    const kept = [this.m_vsat, this.m_scoreround, this.m_bank] as const;
    this.parseGame(place);
    [this.m_vsat, this.m_scoreround, this.m_bank] = kept;
    this.m_cards = [];
    this.viewPlace().animRoundEnd();
  }

  override onReceiveGameEnd(): void {
    this.clearGame();
  }
}
