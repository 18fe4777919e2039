import { CEBeatsCards } from '../../games/cards/CEBeatsCards';
import { CECardsDeck } from '../../games/cards/CECardsDeck';
import type { CECardsHand } from '../../games/cards/CECardsHand';
import { CELight } from '../../games/cards/CELight';
import { CECoins } from '../../games/coins/CECoins';
import { CTAnimationCard } from '../../games/sdk/anim/CTAnimationCard';
import { CTAnimationCardsDeal } from '../../games/sdk/anim/CTAnimationCardsDeal';
import { CTAnimationFun } from '../../games/sdk/anim/CTAnimationFun';
import { CTAnimationObj } from '../../games/sdk/anim/CTAnimationObj';
import { CTRect } from '../../games/sdk/anim/CTRect';
import { CETableGame } from '../../games/sdk/CETableGame';
import { CTEvent } from '../../overall/events/CTEvent';
import { EBase } from '../../visuals/EBase';
import type { DevPlace } from './DevPlace';
import type { DevPlaceView } from './DevPlaceView';

/** Size of a chip. */
const CHIP = { width: 35, height: 26 };

export class DevTableView extends CETableGame {
  declare m_places_v: DevPlaceView[];
  m_deck!: CECardsDeck;
  m_beats!: CEBeatsCards;
  m_light!: CELight;
  m_bank!: CECoins;

  override getNameView(count: number): string {
    return `vm_cl_lib_game_table_${count}`;
  }

  override init(...[table, sketch, places, convention]: Parameters<CETableGame['init']>): void {
    super.init(table, sketch, places, convention, false);
    this.m_deck = new CECardsDeck(this.getResInTable('eo_deck'));
    this.m_deck.init(0, 36);
    this.m_beats = new CEBeatsCards(this.getResInTable('eo_beats'));
    this.m_light = new CELight(this.getResInTable('eo_light'));
    const chip = this.m_base.getHtmlTemlate('vmid_game_poker_svg_coin');
    if (chip) this.m_bank = new CECoins(this.getResInTable('eo_coins'), chip);
    this.m_bank.init(false);
    this.updateLanguage();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    const name = this.getResInTable('eo_text_name');
    if (name) name.textContent = this.m_base.getNameGame();
  }

  override onDestroy(): void {
    for (const part of [this.m_deck, this.m_beats, this.m_light, this.m_bank]) part.destroy();
    super.onDestroy();
  }

  animDeal(count: number, trump: number): void {
    this.m_deck.delTrump();
    this.m_deck.init(count, count);
    const deal = new CTAnimationCardsDeal();
    const hands = this.m_places_v.map((view) => ({ m_hand: view.m_hand, m_cards: [...(view.m_place?.m_cards ?? [])] }));
    const sound = (): void => this.startSoundStr('lib_card_go');
    deal.initDeal(this.getLayerAnim(), hands, this.m_deck, false, 700, 70, 1, sound);
    this.addAnimQueue(deal);
    this.addAnimQueue(new CTAnimationFun(CTEvent.CBind(this, this.animTrump, trump)));
  }

  private animTrump(trump: number): void {
    const animation = this.m_deck.getAnimTrump(trump);
    if (animation) this.addAnimQueue(animation);
  }

  /** A card flies to the pairs: a new attack, or the answer to the last one. */
  animCard(hand: CECardsHand, id: number, idbegin: number, beats: boolean): void {
    const pair = this.m_beats.getCount() - (beats ? 1 : 0);
    const { x, y } = this.m_beats.getCoord(pair, !beats, true);
    const place = new CTRect(x, y, this.m_beats.getWidthCard(), this.m_beats.getHeightCard());
    const target = EBase.localToGlobalRect(this.m_beats.display() as SVGGElement, place);
    const land = (): void => this.m_beats.addCard(id, !beats, pair);
    this.startSoundStr('lib_card_table');
    this.addAnimQueue(new CTAnimationCard(this.getLayerAnim(), hand, target, id, 500, idbegin, null, land));
  }

  animTurn(place: DevPlace): void {
    const { m_turn: turn, m_place_v: view } = place;
    if (turn?.card && !place.isSelfUID()) this.animCard(view.m_hand, turn.card, 0, turn.beat > 0);
    if (turn?.bet) this.animBet(view, turn.bet);
  }

  private animBet(view: DevPlaceView, bet: number): void {
    const [seat, bank] = [view.m_avatar?.display(), this.m_bank.display()] as SVGGElement[];
    const [out, to] = [
      EBase.localToGlobalRect(seat, new CTRect(32, 20, CHIP.width, CHIP.height)),
      EBase.localToGlobalRect(bank, new CTRect(32, 0, CHIP.width, CHIP.height)),
    ];
    const chip = EBase.createUseSvg(this.document(), '#vm_lib_table_poker_coins3', 0, 0, out.width, out.height);
    const land = (): void => this.m_bank.setCoins(this.m_bank.getValue() + bet, 1);
    this.startSoundStr('lib_card_bets');
    this.addAnimAtOnce(new CTAnimationObj(this.getLayerAnim(), chip, to, 600, out, null, null, land));
  }

  animClear(): void {
    this.m_light.hides();
    this.m_beats.clearCards();
  }
}
