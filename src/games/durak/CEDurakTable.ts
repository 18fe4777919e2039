import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import type { CTEvent } from '../../overall/events/CTEvent';
import { turnOver } from '../cards/beatsFlights';
import { CEBeatsCards } from '../cards/CEBeatsCards';
import { CECardsDeck } from '../cards/CECardsDeck';
import { CELight } from '../cards/CELight';
import { CETrumpSign } from '../cards/CETrumpSign';
import { CTCard } from '../cards/CTCard';
import { flyTogether } from '../cards/cardFlights';
import { nameCard } from '../cards/cardNames';
import { dealCards, resetDeck, roundFrom, type TDeal, turnTrump } from '../cards/dealCards';
import { describeDealt, describeHands } from '../cards/describeHands';
import { CETableGame } from '../sdk/CETableGame';
import { writeCount, writeLine } from '../sdk/tableLines';
import type { CEDurakPlace } from './CEDurakPlace';
import { CTDurakPlace } from './CTDurakPlace';
import type { CTDurakTable } from './CTDurakTable';

/** Cards of the pack. */
const PACK = 36;
/** Milliseconds for which the last card of a trick can be seen. */
const LOOK = 500;
/** Milliseconds in which a beaten trick turns over. */
const TURN_OVER = 300;

/** The screen of a durak table: deck, trick, lamps at the seats, and the buttons that take the trick or end adding. */
export class CEDurakTable extends CETableGame {
  static readonly LABEL_BUTTON_ENDADD = 'LABEL_BUTTON_ENDADD';
  static readonly LABEL_BUTTON_TAKE = 'LABEL_BUTTON_TAKE';
  static readonly MESSAGE_NOPLACE_ADDS = 'MESSAGE_NOPLACE_ADDS';
  // What players say with their turns; "{card}" is the card's name.
  static readonly MESSAGE_ACTION_SET_CARD = 'MESSAGE_ACTION_SET_CARD';
  static readonly MESSAGE_ACTION_ADD_CARD = 'MESSAGE_ACTION_ADD_CARD';
  static readonly MESSAGE_ACTION_MOVE_CARD = 'MESSAGE_ACTION_MOVE_CARD';
  static readonly MESSAGE_ACTION_BEAT_CARD = 'MESSAGE_ACTION_BEAT_CARD';
  static readonly MESSAGE_ACTION_TAKE = 'MESSAGE_ACTION_TAKE';
  static readonly MESSAGE_ACTION_NOADD_CARD = 'MESSAGE_ACTION_NOADD_CARD';

  m_deck!: CECardsDeck;
  /** The lamps of the seats that the game waits for: of attackers, and of the defender. */
  m_light!: CELight;
  m_beats!: CEBeatsCards;
  m_b_endadd!: CEButtonTimeContent;
  m_b_take!: CEButtonTimeContent;
  m_light_color!: CELight;
  private m_trumps!: CETrumpSign;
  private m_game_text: Element | null = null;

  logicTable(): CTDurakTable {
    return this.m_table as CTDurakTable;
  }

  viewPlace(i: number): CEDurakPlace {
    return this.m_places_v[i] as CEDurakPlace;
  }

  override createParts(): void {
    this.m_deck = new CECardsDeck(this.getResInTable('eo_deck'));
    this.m_light = new CELight(this.getResInTable('eo_light'));
    this.m_beats = new CEBeatsCards(this.getResInTable('eo_beats'));
    this.m_b_endadd = new CEButtonTimeContent(this.getResInTable('eo_endadd'));
    this.m_b_take = new CEButtonTimeContent(this.getResInTable('eo_take'));
    this.m_light_color = new CELight(this.getResInTable('eo_light_color'));
    this.m_trumps = new CETrumpSign(this.getResInTable('eo_trumps'));
    this.m_game_text = this.getResInTable('eo_text_name');
    this.listenTo(this.m_b_endadd, Button.BUTTON_DOWN, this.onEndAdd);
    this.listenTo(this.m_b_take, Button.BUTTON_DOWN, this.onTake);
    this.listenTo(this.m_beats, CEBeatsCards.EVENT_MOUSE_CLICK, this.onClikSvet);
    this.m_deck.init(PACK, PACK);
    this.hidenButtons();
  }

  override onDestroy(): void {
    const signs = [this.m_light, this.m_light_color, this.m_trumps];
    for (const part of [this.m_deck, this.m_beats, this.m_b_endadd, this.m_b_take, ...signs]) part?.destroy();
    super.onDestroy();
  }

  /** There are layouts for two, three and four seats. */
  override getNameView(count: number): string {
    return `vm_cl_lib_game_table_${Math.min(Math.max(count, 2), 4)}`;
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_b_endadd.label = this.m_base.getLanguageStr(CEDurakTable.LABEL_BUTTON_ENDADD);
    this.m_b_take.label = this.m_base.getLanguageStr(CEDurakTable.LABEL_BUTTON_TAKE);
    if (this.m_game_text) this.m_game_text.textContent = this.m_base.getNameGame();
  }

  override describe(): string[] {
    const { m_trump, m_deckc } = this.logicTable();
    return [
      this.describeTrump(),
      m_trump > 0 ? writeCount('GAMES_WORDS_DECK', m_deckc) : '',
      writeLine('GAMES_WORDS_TRICK', this.m_beats.getPairs().map(this.describePair)),
      ...describeHands(this.joinedPlaces()),
    ];
  }

  private describeTrump(): string {
    const { m_trump } = this.logicTable();
    return writeLine('GAMES_WORDS_TRUMP', m_trump > 0 ? [nameCard(m_trump)] : []);
  }

  /** Those who listen hear the trump and the own cards before the first attack. */
  sayDeal(): void {
    const own = this.getOwnPlace();
    this.m_words.say(this.describeTrump());
    if (own) this.m_words.say(describeDealt(own.viewPlace().m_hand, own.m_cards));
  }

  private readonly describePair = ([attack, card]: readonly number[]): string => {
    if (!card) return nameCard(attack);
    const text = this.m_base.getLanguageStr('TEXT_BEATEN').replace('{attack}', () => nameCard(attack));
    return text.replace('{card}', () => nameCard(card));
  };

  // ---------- buttons and lights ----------

  hidenButtons(): void {
    for (const button of [this.m_b_endadd, this.m_b_take]) button.visible = button.enabled = false;
  }

  /** Shows the button that belongs to what the own seat may do. */
  updateButtons(): void {
    this.hidenButtons();
    const own = this.getOwnPlace();
    const isAdd = own?.isState(CTDurakPlace.STATE_ADD);
    const isBeat = own?.isState(CTDurakPlace.STATE_BEAT);
    const button = isAdd ? this.m_b_endadd : this.m_b_take;
    if (isAdd || isBeat) button.visible = button.enabled = true;
  }

  private getOwnPlace(): CTDurakPlace | null {
    return this.m_table.getSelfPlace() as CTDurakPlace | null;
  }

  onEndAdd(): void {
    this.makeTurn(['add', 0]);
  }

  onTake(): void {
    this.makeTurn(['beat', 0]);
  }

  /** A light is pressed: it says what the selected card does. */
  onClikSvet({ context: attack }: CTEvent<number>): void {
    const cards = this.getOwnPlace()?.viewPlace().m_hand.getSetCards() ?? [];
    if (cards.length !== 1) return;
    if (attack > 0) this.makeTurn(['beat', cards[0]], ['beatcard', attack]);
    else if (attack === -1) this.makeTurn(['move', cards[0]]);
  }

  /** The turn is made as a whole: there is nothing more to do at the table. */
  makeTurn(...values: (readonly [name: string, value: number])[]): void {
    this.getOwnPlace()?.sendTurnMake(values);
  }

  setLight(pos: number, on = true): void {
    this.m_light.show(pos, on);
  }

  setLightColor(pos: number, on = true): void {
    this.m_light_color.show(pos, on);
  }

  hidesLight(): void {
    this.m_beats.clearSvet();
    this.m_light.hides();
    this.m_light_color.hides();
  }

  // ---------- the trick and the deck ----------

  /** Nothing of the game before moves on in the new one. */
  clearGame(): void {
    this.stopAnimQueue();
    this.clearRound();
  }

  clearRound(): void {
    this.clearTableCards();
    for (const view of this.joinedPlaces()) view.clearRound();
  }

  clearTableCards(): void {
    this.m_beats.clearCards();
  }

  /** The seats at which somebody sits, in the order in which they are drawn. */
  protected joinedPlaces(): CEDurakPlace[] {
    return (this.m_places_v as CEDurakPlace[]).filter((view) => view.isGame());
  }

  /** Shows the table as it stands. What still moves belongs to the time before. */
  animReplace(): void {
    const { m_table_cards1, m_table_cards2, m_deckc, m_trump } = this.logicTable();
    this.stopAnimQueue();
    this.clearTableCards();
    this.m_beats.setCards(m_table_cards1, m_table_cards2);
    if (m_deckc >= PACK) return;
    if (m_trump) this.m_deck.setTrump(m_trump);
    this.m_deck.setCount(m_deckc);
    this.showTrump();
  }

  /** The card under the deck is half covered, and faint once it is dealt. */
  private showTrump(): void {
    this.m_trumps.setSuit(CTCard.getSuit(this.logicTable().m_trump));
  }

  animRoundBegin(): void {
    this.resetDeck();
    this.addDeal(() => true);
    this.addTrump();
  }

  protected resetDeck(): void {
    resetDeck(this.m_deck, PACK);
  }

  protected addTrump(): void {
    turnTrump(this, this.m_deck, this.logicTable().m_trump);
    this.addStep(this.showTrump);
  }

  /** Deals round the table, beginning at the first seat that passes the test. */
  protected addDeal(isFirst: (place: CTDurakPlace) => boolean, deal: TDeal = {}): void {
    const views = this.joinedPlaces();
    const first = views.findIndex((view) => isFirst(view.logicPlace() as CTDurakPlace));
    const hands = roundFrom(views, first).map((view) => view.createObjDealAnim(deal.add));
    dealCards(this, this.m_deck, hands, deal);
    this.addStep(this.showAddsAgain);
  }

  /** The hands are filled up after a trick, that of the attacker first. */
  animTurnCommit(): void {
    this.m_words.say(writeLine('GAMES_WORDS_DEALT', (this.getOwnPlace()?.m_cards_add ?? []).map(nameCard)));
    this.hidesLight();
    this.hidenButtons();
    this.addDeal((place) => place.m_attack_old, { add: true, sound: 'lib_card_go_deck' });
    this.addStep(this.updateDeck);
  }

  private updateDeck(): void {
    this.m_deck.setCount(this.logicTable().m_deckc);
  }

  /** A deal redraws the hands; an offer to add cards may have come while it ran. */
  private showAddsAgain(): void {
    if (this.m_b_endadd.enabled) this.getOwnPlace()?.viewPlace().showAdds();
  }

  animCardsOtBet(): void {
    this.animLook();
    this.animTurnOver();
  }

  /** Where a card is still on its way, the players see it on the table before the trick goes. */
  animLook(): void {
    if (this.m_anim_queue.isAnim()) this.addPause(LOOK);
  }

  /** The beaten cards turn over and are gone. */
  protected animTurnOver(): void {
    flyTogether(this, () => {
      const flights = turnOver(this, this.m_beats, TURN_OVER);
      this.animClearCards();
      return flights;
    });
  }

  animClearCards(): void {
    this.soundAllBets();
    this.clearTableCards();
  }

  /** The trick leaves the table, and nobody takes it. */
  animClearTable(): void {
    this.addStep(this.clearTableCards);
  }

  soundAllBets(): void {
    this.startSoundStr('lib_card_bets');
  }

  animRoundEnd(): void {
    this.addStep(this.hidesLight);
    this.addStep(this.hidenButtons);
    this.addStep(() => this.m_trumps.setSuit());
  }

  animGameEnd(): void {
    this.animRoundEnd();
    this.addStep(this.clearTableCards);
  }

  /** An added card has found no room. This says more than the notice of a refused turn, whose place it takes. */
  showErrorAdd(): void {
    this.getOwnPlace()?.viewPlace().hideSwim();
    this.showMsg(this.m_base.getLanguageStr(CEDurakTable.MESSAGE_NOPLACE_ADDS));
  }
}
