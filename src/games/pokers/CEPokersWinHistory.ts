import { Button } from '../../overall/elements/controls/Button';
import { CEDialogWinOk } from '../../overall/elements/windows/CEDialogWinOk';
import { labelParts } from '../../overall/language/labelParts';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CVObject } from '../../visuals/CVObject';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CEBlindCaptions } from './CEBlindCaptions';
import { CEPokersMiddle, numberedParts } from './CEPokersMiddle';
import type { TFinishedHand } from './CTPokersTable';
import { PlacePoker } from './PlacePoker';
import { optInt, optList, usersOf } from './readAttrs';

/** The index of the seat that is drawn in front, and how many seats the table has. */
export interface THistorySeats {
  readonly own: number;
  readonly count: number;
}

/** The hands that were finished at this table, one at a time, on a copy of the table's drawing. */
export class CEPokersWinHistory extends CEDialogWinOk {
  private readonly m_content_from_table: Element | null;
  private readonly m_name_text: Element | null;
  /** To the older hand, and to the newer one. */
  private readonly m_prev: Button;
  private readonly m_next: Button;
  private m_base!: CTBaseGame;
  private m_table!: Element;
  private m_middle!: CEPokersMiddle;
  private m_blinds!: CEBlindCaptions;
  private m_places_v: readonly PlacePoker[] = [];
  private m_seats: THistorySeats = { own: 0, count: 0 };
  private m_chip_price = 1;
  /** The newest first. */
  private m_history_finish: readonly TFinishedHand[] = [];
  private m_selectedIndex = 0;
  /** Only where the blinds rise. */
  private m_antes: readonly number[] | null = null;
  private m_upante_cur = 0;
  private m_upante_next = 0;

  constructor(element: HTMLElement) {
    super(element);
    this.m_content_from_table = this.getElObject('eo_cont_table');
    this.m_name_text = this.getElObject('eo_name_data');
    this.m_prev = new Button(this.getElObject('eo_button_prev'));
    this.m_next = new Button(this.getElObject('eo_button_next'));
    this.listenTo(this.m_prev, Button.BUTTON_DOWN, this.onClickPrev);
    this.listenTo(this.m_next, Button.BUTTON_DOWN, this.onClickNext);
  }

  /** `table`: the drawing, which is copied. */
  initHistory(
    history: readonly TFinishedHand[],
    base: CTBaseGame,
    chip_price: number,
    table: Element,
    seats: THistorySeats,
  ): void {
    const find = (className: string): Element | null => this.getResInTable(className);
    this.initOK('', '', true);
    this.m_base = base;
    this.m_chip_price = chip_price;
    this.m_seats = seats;
    this.m_table = table.cloneNode(true) as Element;
    this.m_content_from_table?.replaceChildren(this.m_table);
    this.m_places_v = numberedParts(find, 'eo_place_').map((_part, pos) => new PlacePoker(find, pos, base));
    this.m_middle = new CEPokersMiddle(find, base);
    this.m_middle.m_deck.clearDeck();
    this.m_blinds = new CEBlindCaptions(find, base);
    this.m_history_finish = [...history];
    this.updateLanguage();
  }

  override onDestroy(): void {
    for (const part of [this.m_middle, ...this.m_places_v, this.m_prev, this.m_next]) part?.destroy();
    super.onDestroy();
  }

  setAntes(antes: readonly number[]): void {
    this.m_antes = [...antes];
    this.updateItem();
  }

  override updateLanguage(): void {
    const text = (key: string): string => this.m_base.getLanguageStr(key);
    super.updateLanguage(text('LABEL_BUTTON_HISTORY'), text('PROVODNIK_B_CLOSE'));
    if (this.m_display) labelParts(this.m_display, text);
    this.m_prev.label = text('HISTORY_BUTTON_PREV');
    this.m_next.label = text('HISTORY_BUTTON_NEXT');
    this.updateItem();
  }

  /** The hand on the screen stays there, for as long as the list has it. */
  updateHistory(history: readonly TFinishedHand[]): void {
    const shown = this.m_history_finish[this.m_selectedIndex];
    this.m_history_finish = [...history];
    this.m_selectedIndex = Math.max(0, history.indexOf(shown));
    this.updateItem();
  }

  updateItem(): void {
    const hand = this.m_history_finish.at(this.m_selectedIndex);
    CVObject.setVisibleD(this.m_table, !!hand);
    if (hand) this.showItem(hand.node);
    if (this.m_name_text) this.m_name_text.textContent = hand?.date ?? this.m_base.getLanguageStr('HISTORY_LIST_EMPTY');
    this.m_prev.enabled = this.m_selectedIndex + 1 < this.m_history_finish.length;
    this.m_next.enabled = this.m_selectedIndex > 0;
  }

  /** Where a seat is drawn: as at the table. */
  getNumPlace(index: number): number {
    const { own, count } = this.m_seats;
    return index >= 0 && index < count ? (index - own + count) % count : -1;
  }

  getResInTable(className: string): Element | null {
    return CVObject.getElementObj(this.m_table, className);
  }

  private showItem(node: CTNode): void {
    const pokers = childNode(node, 'game.pokers');
    for (const place of this.m_places_v) place.clear();
    this.m_middle.clearTableCards();
    this.m_middle.setPot(pokers ? readInt(pokers, 'pot') : 0);
    if (pokers) this.parsingGame(pokers);
    for (const user of usersOf(node)) this.userChangeState(user);
  }

  private parsingGame(pokers: CTNode): void {
    const board = optList(pokers, 'table_cards') ?? [];
    for (const [i, card] of board.entries()) this.m_middle.m_table_cards[i]?.setCards([card]);
    this.m_upante_cur = optInt(pokers, 'upanteindex') ?? this.m_upante_cur;
    this.m_upante_next = optInt(pokers, 'nextupante') ?? this.m_upante_next;
    this.m_blinds.show(this.m_antes && { antes: this.m_antes, level: this.m_upante_cur, left: this.m_upante_next });
  }

  private userChangeState(user: CTNode): void {
    for (const place of user.getNodes('place') ?? []) {
      const slot = this.m_places_v[this.getNumPlace(readInt(place, 'id') - 1)];
      slot?.showUser(user, this.m_base);
      slot?.parseGame(place, this.m_chip_price, this.m_base);
    }
  }

  private onClickPrev(): void {
    this.select(this.m_selectedIndex + 1);
  }

  private onClickNext(): void {
    this.select(this.m_selectedIndex - 1);
  }

  private select(index: number): void {
    if (!this.m_history_finish[index]) return;
    this.m_selectedIndex = index;
    this.updateItem();
  }
}
