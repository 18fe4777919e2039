/*
 * Reads the server's reports about one seat into fields and passes on to the views what has to be
 * shown. parseGame takes the seat's state; an offer refreshes it and, for the own seat, adds the
 * limits that the controls read. A made turn is shown through the seat's or the table's view,
 * while the next state, a finished trick and the talon's cards are left in fields of the shared
 * table. The table acts on those in onTableTurnMake, after the seats have read their part.
 */
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCardPlace } from '../cards/CTCardPlace';
import { readCards } from '../cards/readCards';
import type { CEPreferencePlace } from './CEPreferencePlace';
import type { CTPreferenceTable } from './CTPreferenceTable';
import { CTPreferenceConst as Pref } from './elements/CTPreferenceConst';

/**
 * Texts of the "type" attribute; parseGame turns an unknown one into GAME_TYPE_PLAY_NONE.
 */
const ROLES = new Map([
  ['pass', Pref.GAME_TYPE_PLAY_PASS],
  ['vist', Pref.GAME_TYPE_PLAY_VIST],
  ['order', Pref.GAME_TYPE_PLAY_ORDER],
]);

/** The attributes of the sheet; each has a field of its name. */
const SHEET = ['score', 'bullet', 'mount', 'vistleft', 'vistright'] as const;

/** A seat of a preference table: its hand, its role in the deal, its part of the sheet, and what the own offer allows. */
export class CTPreferencePlace extends CTCardPlace<CTPreferenceTable, CEPreferencePlace> {
  /**
   * These keys are used in pairs by showTurn, the first of a pair for answer 1 and the second for
   * answer 2.
   */
  static readonly GAMES_PREF_YA_PLAY = 'GAMES_PREF_YA_PLAY';
  static readonly GAMES_PREF_PARTNER_PLAY = 'GAMES_PREF_PARTNER_PLAY';
  static readonly GAMES_PREF_SET_OPEN_PLAY = 'GAMES_PREF_SET_OPEN_PLAY';
  static readonly GAMES_PREF_SET_CLOSE_PLAY = 'GAMES_PREF_SET_CLOSE_PLAY';

  m_firsthand = false;
  m_score = 0;
  m_bullet = 0;
  m_mount = 0;
  /** Whists written on the next seat, and on the one before. */
  m_vistleft = 0;
  m_vistright = 0;
  /** The answers or the cards that the own offer allows. */
  m_variant: number[] | null = null;
  m_turn = false;
  /** This seat's card is due, whoever plays it. */
  m_turnhand = false;
  /** The seat has taken the last trick. */
  m_bank = false;
  m_type = Pref.GAME_TYPE_PLAY_NONE;
  /** The seat's last word in the bidding. */
  m_oldanswer = 0;
  m_typeplay = 0;
  /** Tricks of this deal. */
  m_scoreround = 0;
  m_curorder = 0;
  /**
   * This and m_lockmin come with an own offer to bid or to name the contract, and go unchanged to
   * the bid grid's setMinOrder.
   */
  m_minorder = 0;
  m_lockmin = 0;
  /** The own offer is for the hand of the seat that passed. */
  m_other = false;
  m_buttons: number[] = [];

  override clearGame(): void {
    this.m_firsthand = false;
    // 'score' addresses m_score, so a name added to SHEET needs a numeric field to match.
    for (const name of SHEET) this[`m_${name}`] = 0;
    this.clearRound();
  }

  /**
   * Leaves m_firsthand and the sheet alone, as they outlast the deal; clearGame resets them.
   */
  override clearRound(): void {
    this.clearTurn();
    this.m_variant = null;
    this.m_cards = [];
    this.m_turn = this.m_turnhand = this.m_bank = this.m_other = false;
    this.m_type = this.m_oldanswer = this.m_typeplay = this.m_scoreround = 0;
    this.m_curorder = this.m_minorder = this.m_lockmin = 0;
  }

  clearTurn(): void {
    this.m_buttons = [];
  }

  override parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    const cards = childNode(place, 'cards');
    // A report without a cards node empties the hand instead of keeping the former one.
    this.m_cards = cards ? readCards(cards, 'onhands') : [];
    for (const name of ['turn', 'turnhand', 'bank', 'firsthand'] as const) this[`m_${name}`] = readInt(game, name) > 0;
    for (const name of ['oldanswer', 'typeplay', 'scoreround', ...SHEET] as const)
      this[`m_${name}`] = readInt(game, name);
    // Without the attribute the seat keeps its role.
    if (game.isAttr('type')) this.m_type = ROLES.get(game.getAttr('type')) ?? Pref.GAME_TYPE_PLAY_NONE;
    // isPlaying looks at the table's m_gstate, so the outline is right only if that is already up
    // to date.
    if (this.logicTable().isPlaying()) this.viewPlace().setContur(this.m_turnhand);
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    const turn = childNode(place, 'turn');
    if (!turn) return false;
    const table = this.logicTable();
    // m_gstate is still the state from before this offer, since parseOffer sets it further down.
    if (table.m_gstate === Pref.GAME_STAT_PLAY && turn.isAttr('widow')) {
      table.m_raspass = true;
      table.m_widow = readCards(turn, 'widow');
      table.viewTable().animOpenWidow();
    }
    // Offers to other seats end here: their cards and the talon have been taken over, but there
    // are no controls to open.
    if (!this.isSelfUID()) return true;
    // Has to precede both views, which read the limits and the state that it stores.
    this.parseOffer(turn);
    this.viewPlace().showTurnOffer();
    table.viewTable().showTurnOffer();
    return true;
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    if (!turn) return;
    const [state, newstate] = [readInt(turn, 'gamestate'), readInt(turn, 'newstate')];
    // Relies on the numeric order of the states: whatever lies outside the range from bidding to
    // play is ignored.
    if (state < Pref.GAME_STAT_HAGGLE || state > Pref.GAME_STAT_PLAY) return;
    this.showTurn(state, turn);
    // Merely noted here; the table switches once the turns are read. Switching at once would let a
    // seat read later see the new state too early.
    if (newstate > 0 && state !== Pref.GAME_STAT_ORDER) this.logicTable().m_newstate = newstate;
  }

  override onReceiveRoundEnd(_user: CTNode, place: CTNode): void {
    const game = childNode(place, 'game');
    // A value that the report leaves out stays as it was, unlike in parseGame, which reads the
    // whole list.
    for (const name of SHEET) if (game?.isAttr(name)) this[`m_${name}`] = readInt(game, name);
    this.viewPlace().animRoundEnd();
  }

  /** The sheet stays until the next game begins. */
  override onReceiveGameEnd(): void {
    this.m_firsthand = false;
    this.clearRound();
  }

  private parseOffer(turn: CTNode): void {
    const state = readInt(turn, 'gamestate');
    this.clearTurn();
    // Set for the later answer too, since sendChoice sends m_gstate along with the choice.
    this.logicTable().m_gstate = state;
    if (state === Pref.GAME_STAT_HAGGLE || state === Pref.GAME_STAT_ORDER) {
      this.m_minorder = readInt(turn, 'min_order');
      this.m_lockmin = readInt(turn, 'lockmin');
    } else if (state === Pref.GAME_STAT_WHIST) {
      this.m_variant = readCards(turn, 'variant');
    } else if (state === Pref.GAME_STAT_PLAY) {
      this.m_variant = readCards(turn, 'set');
      this.m_other = readInt(turn, 'other') > 0;
      this.m_buttons = readCards(turn, 'button');
    }
  }

  private showTurn(state: number, turn: CTNode): void {
    const { GAMES_PREF_YA_PLAY, GAMES_PREF_PARTNER_PLAY, GAMES_PREF_SET_OPEN_PLAY, GAMES_PREF_SET_CLOSE_PLAY } =
      CTPreferencePlace;
    const set = readInt(turn, 'set');
    if (state === Pref.GAME_STAT_HAGGLE) this.showBid(set, turn);
    else if (state === Pref.GAME_STAT_PULLING) this.viewPlace().animPulling();
    else if (state === Pref.GAME_STAT_ORDER) this.showContract(set);
    else if (state === Pref.GAME_STAT_WHIST) this.viewPlace().sayOrder(set);
    else if (state === Pref.GAME_STAT_OP_CL) this.showAnswer(set, GAMES_PREF_SET_OPEN_PLAY, GAMES_PREF_SET_CLOSE_PLAY);
    else if (state === Pref.GAME_STAT_PLAY) this.showCard(set, turn);
    else if (readInt(turn, 'newstate') === 0) this.showAnswer(set, GAMES_PREF_YA_PLAY, GAMES_PREF_PARTNER_PLAY);
  }

  private showBid(order: number, turn: CTNode): void {
    this.m_curorder = order;
    this.viewPlace().sayOrder(order);
    // The bid that ends the bidding brings the new state, and with it the talon and the contract's
    // value. The cards wait in m_temp_arr until switchState shows them to the table.
    if (!turn.isAttr('newstate')) return;
    this.logicTable().m_temp_arr = readCards(turn, 'widow');
    this.logicTable().m_valueorder = readInt(turn, 'vorder');
  }

  private showContract(order: number): void {
    // Replaces both the seat's last bid and the value noted at the end of the bidding.
    this.m_curorder = this.logicTable().m_valueorder = order;
    this.viewPlace().sayOrder(order);
  }

  /** Answers count from 1. */
  private showAnswer(answer: number, ...keys: string[]): void {
    // Answer 2 takes keys[1]; answer 0 looks up keys[-1], finds nothing and shows nothing.
    const key = keys[answer - 1];
    if (key) this.viewPlace().showSwim(this.m_table.getCore().getLanguageStr(key));
  }

  private showCard(card: number, turn: CTNode): void {
    if (!turn.isAttr('set')) return;
    const table = this.logicTable();
    // The card leaves the hand of the seat that passed if the turn was made for it. Whose turn it
    // was is still told by this seat, so isSelfUID is asked here and not of the holder.
    const holder = readInt(turn, 'other') > 0 ? table.findPlacePass() : this;
    // Only noted: gatherTrick collects the cards after the report, when this one has been laid
    // down as well.
    table.m_clear = readInt(turn, 'clear') > 0;
    table.viewTable().animReportedCard(holder?.viewPlace() ?? null, card, this.isSelfUID());
  }
}
