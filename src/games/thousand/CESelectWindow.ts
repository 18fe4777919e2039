import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import { ComboBox } from '../../overall/elements/controls/ComboBox';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CETextLine, type TWords, writeWords } from './CETextLine';

/**
 * Thousand: the window in which the player bids, sets the final bet or calls a redeal; the table's view owns it. Its
 * "event_ok" carries the chosen bet, or 0 for the other button.
 */
export class CESelectWindow extends CVObject {
  private readonly m_order: ComboBox | null;
  private readonly m_button2: Button;
  private readonly m_button3: Button;
  private readonly m_text: CETextLine;
  private m_prompt: TWords | null = null;
  /** The text keys of the two buttons. */
  private m_labels: readonly [string, string] = ['', ''];

  constructor(
    display: Element | null,
    private readonly m_game: CTBaseGame,
  ) {
    super();
    this.create(display);
    this.m_order = ComboBox.newComboBox(this.getElObject<HTMLSelectElement>('eo_order'));
    this.m_button2 = new Button(this.getElObject('eo_button2'));
    this.m_button3 = new Button(this.getElObject('eo_button3'));
    this.m_text = new CETextLine(this.getElObject('eo_text'), m_game);
    this.m_order?.initComboBox();
    if (this.m_order) this.listenTo(this.m_order, CTEvent.EVENT_CHANGE, this.nameParts);
    this.listenTo(this.m_button2, Button.BUTTON_DOWN, this.onClickM2);
    this.listenTo(this.m_button3, Button.BUTTON_DOWN, this.onClickM3);
    this.visible_d = false;
  }

  override onDestroy(): void {
    for (const part of [this.m_button2, this.m_button3, this.m_order]) part?.destroy();
    super.onDestroy();
  }

  setMobile(): void {
    this.getElObject<HTMLElement>('eo_window_base')?.style.setProperty('top', '-10%');
  }

  /** Lists the bets, the lowest chosen. The flags show the button for a bet, the other one, and the list. */
  setData(min: number, max: number, step: number, order = true, pass = true, select = true): void {
    const list = this.m_order;
    if (!list) return;
    list.removeAll();
    for (let bet = min; bet <= max; bet += Math.max(step, 1)) list.addItem(String(bet), bet);
    list.selectedIndex = 0;
    this.m_button2.visible_d = order && list.length > 0;
    this.m_button3.visible_d = pass;
    list.visible_d = select && list.length > 0;
    this.nameParts();
  }

  setTexts(prompt: TWords, label2: string, label3: string): void {
    this.m_labels = [label2, label3];
    this.m_prompt = prompt;
    this.m_text.show(prompt);
    this.updateLanguage();
  }

  updateLanguage(): void {
    this.m_text.updateLanguage();
    this.m_button2.label = this.m_game.getLanguageStr(this.m_labels[0]);
    this.m_button3.label = this.m_game.getLanguageStr(this.m_labels[1]);
    this.nameParts();
  }

  /** The focus goes to the button: who listens hears there what is asked, and which bet a press makes. */
  private nameParts(): void {
    const bet = this.m_order?.visible_d ? this.m_order.selectedItemData : null;
    const button = this.m_button2.display();
    if (bet) button?.setAttribute('aria-label', `${this.m_button2.label} ${bet}`);
    else button?.removeAttribute('aria-label');
    if (this.m_prompt) this.m_display?.setAttribute('aria-label', writeWords(this.m_prompt, this.m_game));
  }

  private onClickM2(): void {
    const bet = this.m_order?.selectedItemData;
    if (typeof bet === 'number') this.report(bet);
  }

  private onClickM3(): void {
    this.report(0);
  }

  private report(bet: number): void {
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, bet, null, this));
  }
}
