import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTPlaceGame } from '../sdk/CTPlaceGame';
import { CEDominoBasar } from './CEDominoBasar';
import type { CEDominoPlace } from './CEDominoPlace';
import { CTDomino } from './CTDomino';
import type { CTDominoTable } from './CTDominoTable';
import { isSameMove, readMove, readSets, readTiles, type TDominoMove } from './dominoTurns';

/** A seat at a domino table: its tiles and, for the own one, what the offer allows and the move that is on its way. */
export class CTDominoPlace extends CTPlaceGame {
  /** 0 for each tile that this player may not see. */
  m_domino: number[] = [];
  /** What the own seat has drawn with its offer. */
  private m_domino_add: number[] = [];
  /** The tiles that the own offer allows, for each end. */
  private m_sets: number[][] = [];
  /** Drawn on the board already, and not reported yet. */
  private m_sent: TDominoMove | null = null;
  /** The hand may hold the tiles of an open offer already, as after a reload. */
  private m_has_drawn = false;

  viewPlace(): CEDominoPlace {
    return this.m_place_v as CEDominoPlace;
  }

  logicTable(): CTDominoTable {
    return this.m_table as CTDominoTable;
  }

  /** The offered tiles, each once. */
  get m_set_all(): number[] {
    return [...new Set(this.m_sets.flat())];
  }

  isOffered(end: number, id: number): boolean {
    return this.m_sets[end - 1]?.includes(id) ?? false;
  }

  override clearGame(): void {
    this.m_domino = [];
    this.m_domino_add = [];
    this.m_sent = null;
  }

  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.m_sent = null;
    this.m_has_drawn = true;
    this.readPlace(place);
    this.viewPlace().animReplace();
  }

  override onReceiveRoundBegin(_user: CTNode, place: CTNode): boolean {
    this.clearGame();
    this.m_has_drawn = true;
    this.readPlace(place);
    return true;
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    const held = this.m_domino;
    this.readPlace(place);
    this.viewPlace().setLight(true);
    const turn = childNode(place, 'turn');
    if (turn && this.isSelfUID()) this.readOwnOffer(turn, held);
    else if (turn) this.readDraws(turn, held);
    return !!turn;
  }

  override onEndOffer(): void {
    this.m_sets = [];
    this.m_domino_add = [];
  }

  /** False for a move that the offer does not allow; nothing is sent then. */
  sendTurnDomino(end: number, id: number, lock: boolean, cross: boolean): boolean {
    if (!this.isOffered(end, id)) {
      CTBaseConst.logDEB('Error logic turn - no step variant', `end = ${end}; id = ${id}`)();
      return false;
    }
    const die = CTDomino.convertIDToDie(id);
    const values: [string, string | number][] = [[`end${end}`, die]];
    if (lock) values.push([`lock${end}`, 1]);
    if (cross && this.logicTable().isDOsel()) values.push(['cross', die]);
    if (this.m_domino_add.length > 0) values.push(['countadd', this.m_domino_add.length]);
    this.m_sent = { end, id, lock };
    this.sendTurnMake(values);
    return true;
  }

  /** The tile that was sent returns to the hand. */
  takeBack(): void {
    if (this.m_sent) this.viewPlace().takeBack();
    this.m_sent = null;
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    const turn = childNode(place, 'turn');
    const move = turn && readMove(turn);
    const isShown = isSameMove(move, this.m_sent);
    // Before the new hand is read: the reported tile has to fly out of the old one.
    if (turn && !isShown) this.takeBack();
    this.readPlace(place);
    this.viewPlace().setLight(false);
    if (!turn) return;
    this.m_sent = null;
    this.m_has_drawn = false;
    if (!move) this.viewPlace().showPass();
    else if (!isShown) this.viewPlace().showTurnMake(move.end, move.id, move.lock);
  }

  override onReceiveRoundEnd(_user: CTNode, place: CTNode): void {
    this.readPlace(place);
    this.viewPlace().animRoundEnd();
  }

  override onReceiveGameEnd(): void {
    this.viewPlace().animRoundEnd();
    this.clearGame();
  }

  /** `held`: the seat's tiles before the offer. Who has drawn in vain passes without being asked. */
  private readOwnOffer(turn: CTNode, held: readonly number[]): void {
    const drawn = readTiles(turn.getAttr('add'));
    this.m_domino_add = drawn;
    this.m_domino = [...this.m_domino, ...drawn.filter((id) => !this.m_domino.includes(id))];
    this.viewPlace().addDealAnim(drawn.filter((id) => !held.includes(id)));
    this.m_sets = readSets(turn);
    if (this.m_set_all.length > 0) this.viewPlace().showTurnOffer();
    else if (turn.isAttr('add') && !this.isOfferAgain()) this.sendTurnMake([['countadd', drawn.length]]);
  }

  /** An offer that is told a second time brings a hand that has not grown: its tiles do not fly again. */
  private readDraws(turn: CTNode, held: readonly number[]): void {
    const isToldAgain = this.m_has_drawn && this.m_domino !== held && this.m_domino.length === held.length;
    const count = Math.min(readInt(turn, 'countadd'), CEDominoBasar.MAX_COUNT_BASAR);
    if (!isToldAgain) this.viewPlace().addDealAnim(Array.from({ length: count }, () => CTDomino.CidNone));
    this.m_has_drawn = true;
  }

  private readPlace(place: CTNode): void {
    const [game, cards] = [childNode(place, 'game'), childNode(place, 'cards')];
    if (game) this.setGScore(readInt(game, 'score'));
    if (cards?.isAttr('deal')) this.m_domino = readTiles(cards.getAttr('deal'));
  }
}
