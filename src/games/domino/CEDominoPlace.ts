import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CESeatScore } from '../cards/CESeatScore';
import type { IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import type { IDominoEvent } from './CEDominoContent';
import { CEDominoHand } from './CEDominoHand';
import type { CEDominoTable } from './CEDominoTable';
import type { CTDieLayout, TPlaces } from './CTDieLayout';
import { CTDomino } from './CTDomino';
import type { CTDominoPlace } from './CTDominoPlace';
import { nameMove } from './describeDomino';
import { bestOf } from './dieGrid';
import { flyToBoard } from './flyToBoard';

/** The hand as it is enlarged on a phone. */
const LARGE_HAND = 'matrix( 1.8, 0, 0, 1.8, -310, -80)';

/**
 * A seat at a domino table, with its hand. In the own hand one press chooses a tile and shows its places on the board; a
 * press on one of them lays it there, a second press on the tile at the best of them.
 */
export class CEDominoPlace extends CEPlaceGame {
  static readonly MESSAGE_ACTION_PASS = 'MESSAGE_ACTION_PASS';

  m_hand!: CEDominoHand;
  private m_score!: CESeatScore;
  private m_table_view: Element | null = null;
  /** Where each offered tile can go. */
  private readonly m_coords = new Map<number, TPlaces>();
  /** The chosen tile, and whether it is to be laid locked. */
  private m_set_domino = CTDomino.CidNone;
  private m_set_d_lock = false;
  /** The board as it was before the last own move. */
  private m_before: CTDieLayout | null = null;

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    this.m_hand = new CEDominoHand(this.m_table_v.getResInTable(`eo_hand_${this.m_pos}`));
    this.m_score = new CESeatScore(this);
    this.m_table_view = this.m_table_v.getResInTable('eo_table_view');
    this.listenTo(this.m_hand, CElementsConst.EVENT_OK, this.onClickHand);
  }

  override onDestroy(): void {
    this.m_hand.destroy();
    this.m_score.destroy();
    super.onDestroy();
  }

  logicPlace(): CTDominoPlace {
    return this.m_place as CTDominoPlace;
  }

  viewTable(): CEDominoTable {
    return this.m_table_v as CEDominoTable;
  }

  override updatePlace(): void {
    super.updatePlace();
    if (this.isJoin()) {
      this.animReplace();
    } else {
      this.stopTimer();
      this.clearRound();
    }
  }

  clearRound(): void {
    this.m_hand.clearObjs();
    this.m_score.clear();
    this.setLight(false);
  }

  setLight(on = true): void {
    this.viewTable().setLight(this.m_pos, on);
  }

  // ---------- what the seat does ----------

  animReplace(): void {
    this.m_hand.setObjects(this.logicPlace().m_domino);
    this.showScore();
  }

  getNotes(): string[] {
    return this.m_score.describe();
  }

  /** Only during a game. */
  showScore(): void {
    if (this.logicPlace().getTable().isGameRun()) this.m_score.setScore(this.logicPlace().getGScore());
  }

  createObjDealAnim(): IDealt {
    return { m_hand: this.m_hand, m_cards: [...this.logicPlace().m_domino] };
  }

  /** Tiles from the bazaar; those that the hand shows already do not fly. */
  addDealAnim(ids: readonly number[]): void {
    const shown = this.m_hand.getObjs();
    const drawn = ids.filter((id) => id === CTDomino.CidNone || !shown.includes(id));
    if (drawn.length === 0) return;
    this.viewTable().addDeal([{ m_hand: this.m_hand, m_cards: drawn }], true);
    const isOpen = !drawn.includes(CTDomino.CidNone);
    const count = writeCount('GAMES_WORDS_TILES', drawn.length);
    this.say(writeLine('GAMES_WORDS_DRAWN', isOpen ? drawn.map(CTDomino.getSign) : [count]), true);
  }

  /** A move that was not made on this screen. */
  showTurnMake(end: number, id: number, lock: boolean): void {
    const face = this.logicPlace().isSelfUID() ? id : CTDomino.CidNone;
    const tile = `${CTDomino.getSign(id)}${lock ? ' 🔒' : ''}`;
    const isFirst = this.viewTable().m_board.isEmpty();
    this.say(isFirst ? tile : nameMove(tile, end), true);
    flyToBoard(this.viewTable(), this.m_hand, { end, id, lock }, face);
  }

  /** The club passes for the player, who has pressed nothing: the own pass is heard with its player, too. */
  showPass(): void {
    const text = this.m_table_v.getCore().getLanguageStr(CEDominoPlace.MESSAGE_ACTION_PASS);
    const words = this.logicPlace().isSelfUID() ? `${nameSeat(this)}: ${text}` : text;
    this.m_table_v.addStep(() => this.showSwim(text, true, words));
  }

  /** The hand lies open, and the score is written, once all flights are over. */
  animRoundEnd(): void {
    const { m_cards } = this.createObjDealAnim();
    const score = this.isJoin() ? this.logicPlace().getGScore() : Number.NaN;
    this.m_table_v.addStep(() => {
      this.m_hand.setObjects(m_cards);
      this.m_score.setScore(score);
    });
  }

  // ---------- the player's choice ----------

  /** Waits for the queue: the places are found on a board that holds every earlier move. */
  showTurnOffer(): void {
    this.addOfferStep(() => this.unlocksHand(this.logicPlace().m_set_all));
  }

  unlocksHand(ids: readonly number[]): void {
    const [seat, board] = [this.logicPlace(), this.viewTable().m_board];
    this.onCloseOffer();
    for (const id of ids) {
      const places = board.getPositions(id).map((place, i) => (seat.isOffered(i + 1, id) ? place : null));
      if (places.some(Boolean)) this.m_coords.set(id, places);
    }
    this.m_hand.unlocks([...this.m_coords.keys()], false, seat.logicTable().isDOsel() && !board.isNoCross());
    this.enableModeMobileHand(this.m_hand.display(), this.m_table_view, LARGE_HAND);
    CTBaseConst.logDEB('unlocksHand', `hand = ${this.m_hand.getObjs()}; open = ${[...this.m_coords.keys()]}`)();
  }

  override onCloseOffer(): void {
    this.m_coords.clear();
    this.m_set_domino = CTDomino.CidNone;
    this.m_hand.locks();
    this.viewTable().m_board.clearNewPos();
    this.disableModeMobileHand();
  }

  /** The chosen tile goes to this end. */
  setClickBoard(end: number): void {
    const move = { end, id: this.m_set_domino, lock: this.m_set_d_lock };
    const place = this.m_coords.get(move.id)?.[end - 1];
    if (!place || !this.logicPlace().sendTurnDomino(end, move.id, move.lock, place.m_isCross)) return;
    this.m_before = this.viewTable().m_board.copyLayout();
    flyToBoard(this.viewTable(), this.m_hand, move, move.id);
  }

  /** Board and hand are as before the own move. */
  takeBack(): void {
    this.m_table_v.stopAnimQueue();
    if (this.m_before) this.viewTable().m_board.setLayout(this.m_before);
    this.m_before = null;
    this.animReplace();
  }

  private onClickHand({ context: { id, lock } }: CTEvent<IDominoEvent>): void {
    const places = this.m_coords.get(id);
    if (!places) return;
    if (id === this.m_set_domino && lock === this.m_set_d_lock) {
      this.setClickBoard(places.indexOf(bestOf(places)) + 1);
      return;
    }
    this.m_set_domino = id;
    this.m_set_d_lock = lock;
    this.m_hand.unSetClick([id]);
    this.viewTable().m_board.setNewPos(places, lock);
  }
}
