import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { IDealt } from '../sdk/anim/CTAnimationCardsDeal';
import { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { writeCount, writeLine } from '../sdk/tableLines';
import { CECardChoice } from './CECardChoice';
import type { ICardEvent } from './CECardContent';
import { CECardsHand } from './CECardsHand';
import type { CECardTable } from './CECardTable';
import { CESeatScore } from './CESeatScore';
import type { CTCardPlace } from './CTCardPlace';
import { sortedHand } from './cardHands';
import { nameCard } from './cardNames';

/** A seat of a `CECardTable`: a hand sorted by suits, a score, and a lamp that is lit while its clock runs. */
export abstract class CECardPlace extends CEPlaceGame {
  m_hand!: CECardsHand;
  m_score!: CESeatScore;
  protected m_choice!: CECardChoice;
  /** The order of ranks within a suit. */
  protected readonly m_ranks: string = CECardsHand.VECTOR_SORT_RANG_BASE;
  /** The transform of the enlarged hand. */
  protected readonly m_large: string = CECardChoice.LARGE_450;

  protected readonly getText = (key: string): string => this.m_table_v.getCore().getLanguageStr(key);

  abstract logicPlace(): CTCardPlace<CTTableGame, CEPlaceGame>;

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    this.m_hand = sortedHand(this.m_table_v.getResInTable(`eo_hand_${this.m_pos}`), this.m_ranks);
    this.m_score = new CESeatScore(this);
    this.m_choice = new CECardChoice(this, this.m_hand, this.m_large);
    this.listenTo(this.m_hand, CElementsConst.EVENT_OK, this.onClickHand);
  }

  override onDestroy(): void {
    this.m_hand.destroy();
    this.m_score.destroy();
    super.onDestroy();
  }

  override updatePlace(): void {
    super.updatePlace();
    if (this.isGame()) return;
    this.stopTimer();
    this.clearRound();
    this.m_score.clear();
  }

  clearRound(): void {
    this.m_hand.clearCards();
  }

  /** The card that the seat has in the trick. */
  getPlayed(): readonly number[] {
    return [];
  }

  getNotes(): string[] {
    return this.m_score.describe();
  }

  /** In words how the seat stands after a round. */
  getResult(): string[] {
    return this.m_score.describe(true);
  }

  /** Those who listen hear what a player has laid down. */
  sayCards(cards: readonly number[]): void {
    this.say(cards.map(nameCard).join(', '));
  }

  /** The own new cards by name, and how many another player gets. */
  sayDrawn(cards: readonly number[]): void {
    const count = writeCount('GAMES_WORDS_CARDS', cards.length);
    const isOwn = this.m_place?.isSelfUID();
    this.say(
      isOwn ? writeLine('GAMES_WORDS_DEALT', cards.map(nameCard)) : writeLine('GAMES_WORDS_DREW', [count]),
      true,
    );
  }

  /** Shows the seat's score in the game. */
  updateScore(): void {
    this.m_score.setScore(this.m_place?.getGScore());
  }

  updateHand(): void {
    this.m_hand.setCards(this.logicPlace().m_cards);
  }

  /** The hand and all its cards, for a deal. */
  getDealt(): IDealt {
    return { m_hand: this.m_hand, m_cards: this.logicPlace().m_cards };
  }

  /** Behind all that moves, the hand shows these cards, or those that the seat holds now, all locked. */
  animSetHand(cards = this.logicPlace().m_cards): void {
    const shown = [...cards];
    this.m_table_v.addStep(() => this.m_hand.setCards(shown));
  }

  unlocksHand(ids: readonly number[] | null = null): void {
    this.m_choice.open(ids);
  }

  locksHand(): void {
    this.m_choice.close();
  }

  setTurn(on = true): void {
    (this.m_table_v as CECardTable<this>).setLight(this.m_pos, on);
  }

  override onStartTurn(): void {
    this.setTurn(true);
  }

  override onStopTurn(): void {
    this.setTurn(false);
  }

  protected abstract onClickHand(event: CTEvent<ICardEvent>): void;
}
