import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCard } from '../cards/CTCard';
import { CTCardPlace } from '../cards/CTCardPlace';
import { readCards } from '../cards/readCards';
import type { TTurnValues } from '../sdk/CTPlaceGame';
import type { CEThousandPlace } from './CEThousandPlace';
import * as Const from './CTThousandConst';
import type { CTThousandTable } from './CTThousandTable';

const REASONS = new Map([
  ['setmax', Const.TORG_REASON_SETMAX],
  ['marriage', Const.TORG_REASON_MARRIAGE],
  ['noscore', Const.TORG_REASON_NOSCORE],
]);

const readFlag = (node: CTNode, name: string): boolean => readInt(node, name) > 0;

/** A seat of a thousand table: what the server tells of it, the own offers, and the own answers. */
export class CTThousandPlace extends CTCardPlace<CTThousandTable, CEThousandPlace> {
  static readonly TORG_REASON_SETMAX = Const.TORG_REASON_SETMAX;
  static readonly TORG_REASON_MARRIAGE = Const.TORG_REASON_MARRIAGE;
  static readonly TORG_REASON_NOSCORE = Const.TORG_REASON_NOSCORE;

  m_diller = false;
  /** The seat takes the trick. */
  m_bank = false;
  /** It sits on the barrel. */
  m_bochka = false;
  /** Its sticks, and how often it has climbed on the barrel. */
  m_palki = 0;
  m_cboch = 0;
  /** The cards that the own seat may play. */
  m_variant: readonly number[] | null = null;
  m_turn = false;
  /** Tricks, bid and points of this deal. */
  m_vsat = 0;
  m_order = Const.NO_ORDER;
  m_scoreround = 0;
  /** At a deal's end: its score was dumped; it met another seat on the barrel; what three sticks have cost it. */
  m_samosval = false;
  m_two_boch = false;
  m_s_3palks = 0;
  /** The bets of the own offer. */
  m_minorder = 0;
  m_maxorder = 0;
  m_steporder = 0;
  /** Why the own seat can only pass; 0 when it may raise. */
  m_reasonorder = 0;
  /** The bet of the seat's last reported turn. */
  m_curorder = 0;

  override clearGame(): void {
    this.m_palki = this.m_cboch = 0;
    this.setGScore(0);
    this.onReceiveGameEnd();
  }

  override clearRound(): void {
    this.m_cards = [];
    this.m_variant = null;
    this.m_turn = this.m_samosval = this.m_two_boch = false;
    this.m_vsat = this.m_scoreround = this.m_s_3palks = 0;
    this.m_order = Const.NO_ORDER;
  }

  override parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    const cards = childNode(place, 'cards');
    this.m_cards = cards ? readCards(cards, 'deal') : [];
    this.m_diller = readFlag(game, 'diller');
    this.m_turn = readFlag(game, 'turn');
    this.m_bank = readFlag(game, 'bank');
    this.m_vsat = readInt(game, 'vsat');
    this.m_scoreround = readInt(game, 'sround');
    this.m_bochka = readFlag(game, 'isboch');
    this.setGScore(readInt(game, 'score'));
    this.m_palki = readInt(game, 'palka');
    this.m_cboch = readInt(game, 'cboch');
    this.m_samosval = readFlag(game, 'samosval');
    if (game.isAttr('spalk')) this.m_s_3palks = readInt(game, 'spalk');
    this.m_two_boch = readFlag(game, 'two_boch');
    this.m_order = game.isAttr('order') ? readInt(game, 'order') : Const.NO_ORDER;
    if (!game.isAttr('order')) this.viewPlace().setVisibleOrder(this.m_order);
  }

  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
    if (this.m_bochka) this.logicTable().m_bochka = true;
  }

  /** Tricks and points stay as the play has left them. */
  override onReceiveRoundEnd(_user: CTNode, place: CTNode): void {
    const { m_vsat, m_scoreround, m_bank, m_cboch } = this;
    this.parseGame(place);
    Object.assign(this, { m_vsat, m_scoreround, m_bank, m_cards: [] });
    const cards = childNode(place, 'cards');
    this.viewPlace().animRoundEnd(cards?.isAttr('redeal') ? readCards(cards, 'redeal') : null, m_cboch);
  }

  override onReceiveGameEnd(): void {
    this.m_diller = this.m_bank = this.m_bochka = false;
    this.clearRound();
  }

  // ---------- offers ----------

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    const turn = childNode(place, 'turn');
    if (!turn) return false;
    const table = this.logicTable();
    table.m_gstate = turn.getAttr('state');
    table.viewTable().setTextState(table.m_gstate);
    if (this.isSelfUID()) this.viewPlace().takeBack();
    if (table.m_gstate === Const.GAMES_STATE_TALON && turn.isAttr('cards')) this.takeTalon(readCards(turn, 'cards'));
    if (this.isSelfUID()) this.takeOwnOffer(turn);
    return true;
  }

  /** Once: after a refused turn, or a question to the others, the offer comes whole again. */
  private takeTalon(cards: number[]): void {
    const table = this.logicTable();
    table.m_widow = cards;
    if (!table.m_is_taken) this.viewPlace().animShowWidow(cards, this.isSelfUID());
    table.m_is_taken = true;
  }

  private takeOwnOffer(turn: CTNode): void {
    const table = this.logicTable();
    const state = table.m_gstate;
    if (state === Const.GAMES_STATE_TORG) {
      this.readBets(turn);
      this.m_reasonorder = REASONS.get(turn.getAttr('reason')) ?? 0;
      this.hideBarrelMessage();
    } else if (state === Const.GAMES_STATE_SETBET) {
      this.readBets(turn);
      table.m_write = readFlag(turn, 'write');
    } else if (state === Const.GAMES_STATE_PLAY) {
      this.m_variant = readCards(turn, 'cards');
      this.viewPlace().animPlayTurn(this.m_variant);
    }
    this.viewPlace().showTurnOffer();
    table.viewTable().showTurnOffer();
  }

  private readBets(turn: CTNode): void {
    this.m_minorder = readInt(turn, 'min');
    this.m_maxorder = readInt(turn, 'max');
    this.m_steporder = readInt(turn, 'step');
  }

  private hideBarrelMessage(): void {
    if (this.logicTable().m_bochka) this.logicTable().viewTable().setMessage(null);
  }

  /** Answers the own offer. */
  sendAnswer(...values: TTurnValues): void {
    this.sendTurnMake([['state', this.logicTable().m_gstate], ...values]);
  }

  // ---------- reported turns ----------

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    if (!turn) return;
    const state = turn.getAttr('state');
    if (state === Const.GAMES_STATE_TORG) this.takeBid(turn);
    else if (state === Const.GAMES_STATE_TALON) this.takePassedCards(turn);
    else if (state === Const.GAMES_STATE_SETBET) this.takeBet(turn);
    else if (state === Const.GAMES_STATE_REDEAL && readFlag(turn, 'set')) this.viewPlace().animRedeal();
    else if (state === Const.GAMES_STATE_PLAY && turn.isAttr('card')) this.takeCard(turn);
  }

  private takeBid(turn: CTNode): void {
    this.hideBarrelMessage();
    this.m_curorder = readInt(turn, 'bet');
    this.viewPlace().showBid(this.m_order, this.m_curorder);
  }

  private takePassedCards(turn: CTNode): void {
    this.hideBarrelMessage();
    this.viewPlace().animPulling(readInt(turn, 'c1'), readInt(turn, 'c2'));
  }

  private takeBet(turn: CTNode): void {
    this.m_curorder = this.logicTable().m_valueorder = readInt(turn, 'bet');
    this.viewPlace().showBid(this.m_order, this.m_curorder);
    if (readFlag(turn, 'write')) this.viewPlace().animWrite();
  }

  private takeCard(turn: CTNode): void {
    const table = this.logicTable();
    const card = readInt(turn, 'card');
    table.m_clear = readFlag(turn, 'clear');
    this.viewPlace().animTurnCards(card);
    if (readFlag(turn, 'isace')) this.viewPlace().animMarriage(CTCard.CsNone, true);
    else if (readFlag(turn, 'marriage')) this.viewPlace().animMarriage(CTCard.getSuit(card), false);
    if (!table.isPair()) return;
    table.m_end = readFlag(turn, 'end');
    table.m_talon2 = turn.isAttr('talon2');
    if (table.m_talon2) table.m_widow2 = readCards(turn, 'talon2');
  }
}
