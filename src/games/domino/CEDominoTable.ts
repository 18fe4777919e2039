/*
 * Draws a domino table and turns the events of a round into queued animations. createParts takes
 * the bazaar, the board, the lamps and the title from the table's drawing, so it has to run before
 * the board or the bazaar is used. What must wait for flying tiles goes through the animation
 * queue, while lamps, clearing and the bazaar's count change at once. A press on an end of the
 * board goes the other way: its event reaches onClickHand, which hands the end to the view of the
 * own seat.
 */
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELight } from '../cards/CELight';
import type { IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import { CETableGame } from '../sdk/CETableGame';
import { CEDieBoard } from './CEDieBoard';
import { CEDominoBasar } from './CEDominoBasar';
import type { CEDominoPlace } from './CEDominoPlace';
import { CTAnimationDominoDeal } from './CTAnimationDominoDeal';
import type { CTDominoPlace } from './CTDominoPlace';
import type { CTDominoTable } from './CTDominoTable';
import { describeDomino, describeOwnTiles, describeRoundEnd } from './describeDomino';

/** Milliseconds for which the end of a round can be seen before a game's result covers it. */
const LOOK = 2000;

/** The screen of a domino table: board, bazaar and the lamps at the seats. */
export class CEDominoTable extends CETableGame {
  static readonly MESSAGE_FISH = 'MESSAGE_FISH';

  m_basar!: CEDominoBasar;
  m_board!: CEDieBoard;
  /**
   * Null until createParts has run; setLight and hidesLight do nothing before that.
   */
  private m_light: CELight | null = null;
  private m_game_text: Element | null = null;

  override createParts(): void {
    this.m_basar = new CEDominoBasar(this.getResInTable('eo_basar'));
    this.m_board = new CEDieBoard(this.getResInTable('eo_die_board'));
    this.m_light = new CELight(this.getResInTable('eo_light'));
    this.m_game_text = this.getResInTable('eo_text_name');
    this.m_basar.init();
    // Reads the kind of game from the logic, so m_table must be set by now.
    this.m_board.init(this.logicTable().isDOsel());
    this.listenTo(this.m_board, CElementsConst.EVENT_OK, this.onClickHand);
  }

  override onDestroy(): void {
    for (const part of [this.m_basar, this.m_board, this.m_light]) part?.destroy();
    super.onDestroy();
  }

  logicTable(): CTDominoTable {
    return this.m_table as CTDominoTable;
  }

  viewPlace(i: number): CEDominoPlace {
    return this.m_places_v[i] as CEDominoPlace;
  }

  override getNameView(count: number): string {
    // The count is held between 2 and 4: 1 gives the view ending in 2, and 6 the one ending in 4.
    return `vm_cl_lib_game_table_${Math.min(Math.max(count, 2), 4)}`;
  }

  override updateLanguage(): void {
    super.updateLanguage();
    if (this.m_game_text) this.m_game_text.textContent = this.m_base.getNameGame();
  }

  override describe(): string[] {
    return describeDomino(this, this.joinedPlaces());
  }

  setLight(pos: number, on = true): void {
    this.m_light?.show(pos, on);
  }

  hidesLight(): void {
    this.m_light?.hides();
  }

  /** Nothing of what was before moves on. */
  clearGame(): void {
    // Stops first, since a step left in the queue could still put a tile or a notice on the
    // cleared table.
    this.stopAnimQueue();
    this.clearRound();
  }

  clearRound(): void {
    // Takes away the notice that showFish may have left from the last round.
    this.hideMsg();
    this.m_board.clearAll();
    this.m_basar.clearBasar();
    for (const view of this.joinedPlaces()) view.clearRound();
  }

  /** Deals from a bazaar of so many tiles. */
  animRoundBegin(count: number): void {
    this.m_basar.setCount(count);
    for (const view of this.joinedPlaces()) view.showScore();
    this.addDeal(this.joinedPlaces().map((view) => view.createObjDealAnim()));
    // The words take the tiles from the logic, so they do not depend on how far the queued deal
    // has come.
    for (const view of this.joinedPlaces()) this.m_words.say(describeOwnTiles(view, view.logicPlace().m_domino));
  }

  /** With `add` the hands keep what they hold. */
  addDeal(hands: readonly IDealt[], add = false): void {
    const deal = new CTAnimationDominoDeal();
    deal.initDeal(this.getLayerAnim(), hands, this.m_basar, add);
    this.addAnimQueue(deal);
  }

  animRoundEnd(): void {
    this.hidesLight();
    // Queued behind moves that still fly, so that the board is judged with the last tile on it.
    this.addStep(this.showFish);
    this.addStep(() => this.m_words.say(describeRoundEnd(this.joinedPlaces())));
    this.addPause(LOOK);
  }

  animGameEnd(): void {
    this.hidesLight();
  }

  /** Tells why a round has ended in which everybody still holds tiles, beside the chain that shows it. */
  private showFish(): void {
    // A blocked board alone is not enough: a player may also block it with the last tile of a
    // hand, and then that hand is empty.
    const isFish = this.m_board.isBlocked() && this.joinedPlaces().every((view) => view.m_hand.countObjs() > 0);
    if (!isFish) return;
    const clear = this.getResInTable(this.m_board.isTopClear() ? 'eo_notice_top' : 'eo_notice_bottom');
    this.showMsg(this.m_base.getLanguageStr(CEDominoTable.MESSAGE_FISH), clear);
  }

  private joinedPlaces(): CEDominoPlace[] {
    // An index in this list is not a seat index for viewPlace, because free seats are left out.
    return (this.m_places_v as CEDominoPlace[]).filter((view) => view.isJoin());
  }

  private onClickHand({ context: end }: CTEvent<number>): void {
    // Without an own seat the press is dropped.
    (this.m_table.getSelfPlace() as CTDominoPlace | null)?.viewPlace().setClickBoard(end);
  }
}
