import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCard } from '../cards/CTCard';
import { readGroups } from '../cards/readCards';
import { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CEDurakPlace } from './CEDurakPlace';
import type { CTDurakTable } from './CTDurakTable';
import { readAdds, readBeats } from './durakOffer';

/** A card that was led here and has flown to the table before the server has said anything. */
interface TLead {
  readonly card: number;
  readonly request: number;
  /** `m_adds` from before. */
  readonly adds: number[];
}

const KEEP = { ttm: -1, rtm: -1, gtm: -1 };

/**
 * One seat of a durak table: its hand, its part in the trick and, for the own seat, what the player may do. It tells the
 * views and the table of every turn that the server reports.
 */
export class CTDurakPlace extends CTPlaceGame {
  static readonly STATE_NONE = 0;
  /** May lead. */
  static readonly STATE_SET = 1;
  /** Has to beat or to take. */
  static readonly STATE_BEAT = 2;
  /** May pass the attack on. */
  static readonly STATE_MOVE = 4;
  /** May add cards, or end adding. */
  static readonly STATE_ADD = 8;
  static readonly STATE_TAKE = 16;

  /** Hidden cards are 0. */
  m_cards: number[] = [];
  /** The cards that came with the end of the last trick. */
  m_cards_add: number[] = [];
  /** The clocks have been started or stopped once, so they follow every message from then on. */
  m_update = false;
  /** Without cards after the deck has been dealt. */
  m_exit = false;
  m_attack = false;
  m_defence = false;
  m_beatok = false;
  m_take = false;
  /** As they were before the last message. */
  m_attack_old = false;
  m_defence_old = false;
  m_cards_old: number[] = [];
  /** The game waits for this seat. */
  m_timer = false;

  /** What the own seat may do, as the server last offered it: any of the states together. */
  m_state = CTDurakPlace.STATE_NONE;
  /** The cards that may be led: by rank, and all of them. */
  m_grups: number[][] = [];
  m_sets: number[] = [];
  /** How many cards of one rank may be led. */
  m_maxset = 0;
  /** Own card → the attack cards that it beats. */
  m_beats = new Map<number, number[]>();
  /** The own cards that beat something, as often as they do. */
  m_cardbeats: number[] = [];
  m_moves: number[] = [];
  m_maxmov = 0;
  m_adds: number[] = [];

  private m_lead: TLead | null = null;
  /** Added cards that the server has not reported yet, by request id. */
  private readonly m_sent_adds = new Map<number, number>();

  viewPlace(): CEDurakPlace {
    return this.m_place_v as CEDurakPlace;
  }

  logicTable(): CTDurakTable {
    return this.m_table as CTDurakTable;
  }

  override clearGame(): void {
    this.m_state = CTDurakPlace.STATE_NONE;
    this.m_exit = false;
    this.clearRound();
  }

  clearRound(): void {
    this.m_attack = this.m_defence = this.m_beatok = this.m_take = false;
    this.m_team = 0;
    this.m_cards = [];
    this.clearTurn();
  }

  /** Nothing that was sent here is waited for any more. */
  clearTurn(): void {
    this.m_lead = null;
    this.m_sent_adds.clear();
  }

  /** The trick is over, and so is what the seat could do in it. */
  endTrick(): void {
    this.endOffer();
    this.clearTurn();
  }

  // ---------- the clocks ----------

  /** Who is offered a turn and whom the game waits for differ: the clocks follow the latter. */
  override timerStart(place: CTNode): void {
    this.timerSet(place);
    this.viewPlace().stopTimer();
    this.m_update = true;
  }

  override timerStop(place: CTNode): void {
    super.timerStop(place);
    this.viewPlace().startTimer();
    this.m_update = true;
  }

  onTimerUpdate(): void {
    const view = this.viewPlace();
    const { ttm, rtm, gtm } = this.m_timePl ?? KEEP;
    if (this.m_timer) view.startTimer(ttm, rtm, gtm);
    else view.stopTimer(ttm, rtm, gtm);
    view.setLight(this.m_timer && !this.m_defence);
    view.setLightColor(this.m_timer && this.m_defence);
  }

  // ---------- what the server says ----------

  parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    this.m_attack_old = this.m_attack;
    this.m_defence_old = this.m_defence;
    this.m_attack = readInt(game, 'attack') > 0;
    this.m_defence = readInt(game, 'defence') > 0;
    this.m_beatok = readInt(game, 'beatok') > 0;
    this.m_take = readInt(game, 'take') > 0;
    this.m_timer = game.getAttr('timer') === 'yes';
    if (game.isAttr('team')) this.m_team = readInt(game, 'team');
  }

  parseCards(place: CTNode): void {
    const cards = childNode(place, 'cards');
    if (!cards) return;
    this.m_cards_old = this.m_cards;
    this.m_cards = CTFunStat.setMas(cards.getAttr('deal'));
  }

  private parseSeat(place: CTNode): void {
    this.parseGame(place);
    this.parseCards(place);
    if (this.m_update) this.onTimerUpdate();
  }

  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.clearTurn();
    this.parseGame(place);
    this.parseCards(place);
    this.viewPlace().animReplace();
    if (this.m_update) this.onTimerUpdate();
  }

  override onReceiveRoundBegin(_user: CTNode, place: CTNode): boolean {
    this.parseSeat(place);
    return true;
  }

  /** More cards may follow one that was laid down here; `onReceiveTurnMake` ends the offer when none can. */
  override keepsOffer(place: CTNode): boolean {
    const turn = childNode(place, 'turn');
    if (!turn) return false;
    return CTFunStat.setMas(turn.getAttr('set')).includes(this.m_lead?.card ?? 0) || readInt(turn, 'add') > 0;
  }

  override onEndOffer(): void {
    this.m_state = CTDurakPlace.STATE_NONE;
  }

  /** An offer that is shown again says nothing new of the seat, whose clocks run on. */
  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    if (!this.isOfferAgain()) this.parseSeat(place);
    const turn = childNode(place, 'turn');
    if (!turn) return false;
    if (!this.isSelfUID()) return true;
    this.returnLead(this.m_cards);
    this.readOffer(turn);
    this.viewPlace().showTurnOffer();
    this.logicTable().viewTable().updateButtons();
    return true;
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    // the framework has read the clocks of a seat that made a turn
    if (!turn) this.timerSet(place);
    this.parseSeat(place);
    if (!turn) return;
    const isSentHere = this.reportTurn(turn);
    if (this.isSelfUID() && !(isSentHere && this.isAdding())) this.endOffer();
    if (turn.isAttr('commit')) this.logicTable().setCommit(turn);
  }

  override onReceiveRoundEnd(_user: CTNode, _place: CTNode): void {
    this.clearTurn();
    this.viewPlace().animRoundEnd();
  }

  override onReceiveGameEnd(): void {
    this.clearRound();
    this.viewPlace().animRoundEnd();
  }

  /** The player can go on adding, or has to say that there is nothing more. */
  private isAdding(): boolean {
    return this.isState(CTDurakPlace.STATE_ADD) && (this.m_timer || this.m_adds.length > 0);
  }

  // ---------- the own offer ----------

  isState(state: number): boolean {
    return (this.m_state & state) !== 0;
  }

  /** The attack cards that an own card may beat now; none when there is nothing to beat with it. */
  getBeatsCards(id: number): number[] | null {
    return (this.isState(CTDurakPlace.STATE_BEAT) && this.m_beats.get(id)) || null;
  }

  isMove(id: number): boolean {
    return this.isState(CTDurakPlace.STATE_MOVE) && this.m_moves.includes(id);
  }

  /** After the first card the others of its rank can follow, each as an added one. */
  setToAdds(card: number): void {
    if (this.m_maxset <= 1) return;
    this.m_maxset = 0;
    this.m_adds = this.m_sets.filter((id) => id !== card && CTCard.getRang(id) === CTCard.getRang(card));
    this.m_state = CTDurakPlace.STATE_ADD;
  }

  /** Lists that the offer leaves out stay as they were, but out of use. */
  private readOffer(turn: CTNode): void {
    this.m_state = CTDurakPlace.STATE_NONE;
    if (turn.isAttr('set')) {
      this.m_state |= CTDurakPlace.STATE_SET;
      this.m_grups = readGroups(turn, 'set');
      this.m_sets = this.m_grups.flat();
      this.m_maxset = readInt(turn, 'maxset');
    }
    if (turn.isAttr('beat')) {
      this.m_state |= CTDurakPlace.STATE_BEAT;
      const { beats, cards } = readBeats(turn.getAttr('beat'));
      this.m_beats = beats;
      this.m_cardbeats = cards;
    }
    if (turn.isAttr('move')) {
      this.m_state |= CTDurakPlace.STATE_MOVE;
      this.m_moves = CTFunStat.setMas(turn.getAttr('move'));
      this.m_maxmov = readInt(turn, 'maxmov');
    }
    if (turn.isAttr('add')) {
      this.m_state |= CTDurakPlace.STATE_ADD;
      this.m_adds = readAdds(turn.getAttr('add'));
    }
  }

  // ---------- reported turns ----------

  /** True for a card that was laid down here. */
  private reportTurn(turn: CTNode): boolean {
    if (turn.isAttr('set')) return this.reportSet(CTFunStat.setMas(turn.getAttr('set')));
    if (turn.isAttr('add')) return this.reportAdd(readInt(turn, 'add'));
    if (turn.isAttr('move')) this.reportMove(readInt(turn, 'move'));
    else if (turn.isAttr('beat')) this.reportBeat(readInt(turn, 'beat'), readInt(turn, 'beatcard'));
    return false;
  }

  private reportSet(cards: readonly number[]): boolean {
    const flown = this.m_lead?.card ?? 0;
    const isFlown = cards.includes(flown);
    if (isFlown) this.m_lead = null;
    else this.returnLead(this.m_cards_old);
    for (const card of cards) this.attack(card, card !== flown);
    this.viewPlace().showActionSet(cards[0] ?? CTCard.CidNone);
    return isFlown;
  }

  private reportAdd(card: number): boolean {
    if (card === 0) {
      this.viewPlace().showActionEndAdd();
      return false;
    }
    this.attack(card);
    this.viewPlace().showActionAdd(card);
    this.m_adds = this.m_adds.filter((add) => add !== card);
    const request = [...this.m_sent_adds].find(([, sent]) => sent === card)?.[0];
    return request !== undefined && this.m_sent_adds.delete(request);
  }

  private reportMove(card: number): void {
    this.attack(card);
    this.viewPlace().showActionMove(card);
  }

  private attack(card: number, flies = true): void {
    this.layDown();
    if (flies) this.viewPlace().showAddBeats(card);
    this.logicTable().m_table_cards1.push(card);
  }

  private reportBeat(card: number, attack: number): void {
    if (card === 0) {
      this.viewPlace().showActionTake();
      return;
    }
    this.layDown();
    this.viewPlace().showBeatBeats(card, attack);
    this.logicTable().m_table_cards2.push(card);
    this.viewPlace().showActionBeat(card, attack);
  }

  /**
   * A card leaves the hand. Hidden cards are only counted: without this one the old hand tells
   * how many were drawn, should the same message end the trick.
   */
  private layDown(): void {
    if (!this.isSelfUID()) this.m_cards_old = this.m_cards_old.slice(1);
  }

  // ---------- the player's turns ----------

  /** The card flies at once. */
  sendSet(card: number): void {
    this.m_lead = { card, request: this.sendTurnMake([['set', card]], true), adds: this.m_adds };
    this.setToAdds(card);
  }

  sendAdd(card: number): void {
    const request = this.sendTurnMake([['add', card]], true);
    this.m_sent_adds.set(request, card);
    if (request > 0) this.logicTable().m_send_ids.push(request);
  }

  /** The cards that may be added and are not on their way to the server yet. One that came too late stays in the hand. */
  getFreeAdds(): number[] {
    const sent = this.logicTable().m_send_ids.map((request) => this.m_sent_adds.get(request));
    return this.m_adds.filter((card) => !sent.includes(card));
  }

  /** The server has refused a turn that was sent here. True when it was an added card. */
  takeBack(request: number): boolean {
    if (this.m_lead?.request === request) this.returnLead(this.m_cards);
    const card = this.m_sent_adds.get(request);
    if (card === undefined) return false;
    this.m_sent_adds.delete(request);
    if (this.m_timer) this.viewPlace().startTimer();
    if (this.isState(CTDurakPlace.STATE_ADD) && this.m_adds.includes(card)) this.viewPlace().unlocksHand([card]);
    return true;
  }

  /** The card that has flown too early comes back to the hand, which shows these cards. */
  private returnLead(cards: readonly number[]): void {
    if (!this.m_lead) return;
    this.viewPlace().returnCard(this.m_lead.card, cards);
    this.m_adds = this.m_lead.adds;
    this.m_lead = null;
  }
}
