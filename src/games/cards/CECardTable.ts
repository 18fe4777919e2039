import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { writeText } from '../../visuals/writePart';
import { CETableGame } from '../sdk/CETableGame';
import { nameSeat, writeLine } from '../sdk/tableLines';
import type { CECardPlace } from './CECardPlace';
import { CECardsDeck } from './CECardsDeck';
import { CELight } from './CELight';
import { CETrumpSign } from './CETrumpSign';
import { CTCard } from './CTCard';
import { nameCard } from './cardNames';
import { dealCards, roundFrom, type TDeal } from './dealCards';
import { describeDealt, describeHands, describeSeat } from './describeHands';

/** No message names the dealer, so a deal begins at this position. */
const FIRST_DEALT = 1;

/** Writes a line in the present language. */
type TInfo = (() => string) | null;

/** A table with a layout for each number of seats: deck, the seats' lamps, the sign of a suit and a line under it. */
export abstract class CECardTable<P extends CECardPlace> extends CETableGame {
  m_deck!: CECardsDeck;
  private m_light!: CELight;
  private m_trumps!: CETrumpSign;
  private m_txt_mariage: Element | null = null;
  private m_info: TInfo = null;

  readonly getText = (key: string): string => this.m_base.getLanguageStr(key);
  /** For whatever asks the player for a bid or a suit. */
  protected readonly markAsked = (isAsked: boolean): void => this.mark('vmcl_asked', isAsked);

  override createParts(): void {
    this.m_deck = new CECardsDeck(this.getResInTable('eo_deck'));
    this.m_light = new CELight(this.getResInTable('eo_light'));
    this.m_trumps = new CETrumpSign(this.getResInTable('eo_trumps'));
    this.m_txt_mariage = this.getResInTable('eo_txt_mariage');
  }

  /** Shows the table as it stands. */
  abstract animReplace(): void;

  /** The deal. */
  abstract animRoundBegin(): void;

  abstract animRoundEnd(): void;

  animGameEnd(): void {
    this.stopAnimations();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.setTextInfo(this.m_info);
  }

  override onDestroy(): void {
    for (const part of [this.m_deck, this.m_light, this.m_trumps]) part?.destroy();
    super.onDestroy();
  }

  override getNameView(count: number): string {
    return `vm_cl_lib_game_table_${count}`;
  }

  override describe(): string[] {
    return [...this.describeMiddle(), this.describeDeck(), ...describeHands(this.joinedPlaces(0))];
  }

  /** What is left to draw, in a game that draws until its round ends. */
  protected describeDeck(): string {
    return '';
  }

  /** What belongs to no seat. */
  protected describeMiddle(): string[] {
    return [this.describeSign(this.m_trumps.getSuit()), this.describeTrick()];
  }

  /** Those who listen hear at once what is dealt: when it has landed, the first question may take the focus. */
  sayDeal(): void {
    const own = this.findOwn();
    if (own) this.m_words.say(describeDealt(own.m_hand, own.logicPlace().m_cards));
    for (const line of this.describeMiddle()) this.m_words.say(line);
  }

  /** Of a second deal they hear their own cards. */
  sayDealtMore(cards: readonly number[]): void {
    this.findOwn()?.sayDrawn(cards);
  }

  private findOwn(): P | undefined {
    return this.joinedPlaces().find((view) => view.logicPlace().isSelfUID());
  }

  /** Behind all that moves: what the round has brought, seat by seat. */
  sayRoundEnd(): void {
    this.addStep(() => {
      const results = this.joinedPlaces(0).map((view) => describeSeat(view, view.getResult()));
      this.m_words.say(writeLine('GAMES_WORDS_ROUND_END', [results.filter(Boolean).join('. ')]));
    });
  }

  /** Those who listen hear the cards of a talon, which may lie open only for a moment. */
  sayTalon(cards: readonly number[]): void {
    this.m_words.say(this.describeTalon(cards));
  }

  /** Nothing of cards that lie face down. */
  protected describeTalon(cards: readonly number[]): string {
    return writeLine('GAMES_WORDS_TALON', cards.filter((card) => card !== CTCard.CidNone).map(nameCard));
  }

  /** The suit that the sign shows, 0 for none. */
  protected describeSign(suit: number): string {
    return suit > 0 ? CELanguageConst.getLanguageStr(`GAMES_WORDS_TRUMP_${CTCard.suitToStr(suit)}`) : '';
  }

  /** What lies in the middle. While a card is due, those of the trick stand in the order in which they were played. */
  protected describeTrick(): string {
    const due = this.viewPlaces().findIndex((view) => view.isTimer());
    const played = this.joinedPlaces(Math.max(due, 0)).flatMap((view) =>
      view.getPlayed().map((card) => `${nameSeat(view)} – ${nameCard(card)}`),
    );
    return writeLine('GAMES_WORDS_TRICK', played);
  }

  viewPlace(pos: number): P {
    return this.m_places_v[pos] as P;
  }

  /** By position on the screen. */
  viewPlaces(): P[] {
    return this.m_places_v as P[];
  }

  /** The seats at which somebody sits, once round the table: in the order of a deal, or from this position. */
  joinedPlaces(first = FIRST_DEALT): P[] {
    return roundFrom(this.viewPlaces(), first).filter((view) => view.isGame());
  }

  clearGame(): void {
    this.clearRound();
  }

  clearRound(): void {
    for (const view of this.joinedPlaces()) view.clearRound();
    this.hidesLight();
    this.setTrumps();
    this.setTextInfo(null);
  }

  /** For a layout that has room for the game's name on the felt. */
  protected writeName(): void {
    this.getResInTable('eo_text_name')?.replaceChildren(this.m_base.getNameGame());
  }

  setLight(pos: number, on = true): void {
    this.m_light.show(pos, on);
  }

  hidesLight(): void {
    this.m_light.hides();
  }

  setTrumps(suit = 0): void {
    this.m_trumps.setSuit(suit);
  }

  /** The line under the sign, which follows the language. */
  setTextInfo(info: TInfo): void {
    const text = info?.() ?? '';
    this.m_info = info;
    writeText(this.m_txt_mariage, text);
  }

  /** A second deal to these seats: the own one gets `cards`, every other as many backs. */
  protected dealMore(views: readonly P[], cards: readonly number[], deal: TDeal): void {
    const backs = cards.map(() => CTCard.CidNone);
    const hands = views.map((view) => ({
      m_hand: view.m_hand,
      m_cards: view.logicPlace().isSelfUID() ? cards : backs,
    }));
    dealCards(this, this.m_deck, hands, { ...deal, add: true });
    for (const view of views) view.animSetHand();
  }

  /** Brings all that moves to its end at once. */
  stopAnimations(): void {
    this.stopAnimQueue();
    this.stopAnimAtOnce();
  }
}
