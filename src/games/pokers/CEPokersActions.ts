import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import type { TTurnValues } from '../sdk/CTPlaceGame';
import { CEPokersAmounts } from './CEPokersAmounts';
import type { CEPokersTable } from './CEPokersTable';
import { ACTION } from './CTPokersConst';
import type { CTPokersPlace } from './CTPokersPlace';
import { labelAmount } from './labelAmount';
import { offeredAmounts, type TAmounts } from './offeredAmounts';
import { toCoinsStr } from './toCoinsStr';

/** The button of each action: its class and its text. */
const BUTTONS = new Map<string, readonly [className: string, key: string]>([
  [ACTION.CHECK, ['eo_check_button', 'LABEL_BUTTON_CHECK']],
  [ACTION.RAISE, ['eo_raise_button', 'LABEL_BUTTON_RAISE']],
  [ACTION.BET, ['eo_bet_button', 'LABEL_BUTTON_BET']],
  [ACTION.CALL, ['eo_call_button', 'LABEL_BUTTON_CALL']],
  [ACTION.FOLD, ['eo_fold_button', 'LABEL_BUTTON_FOLD']],
  [ACTION.ALLIN, ['eo_allin_button', 'LABEL_BUTTON_ALLIN']],
  [ACTION.REPLACE_CARD, ['eo_replace_button', 'LABEL_BUTTON_REPLACE']],
  [ACTION.NO_REPLACE_C, ['eo_noreplace_button', 'LABEL_BUTTON_NOREPLACE']],
  [ACTION.RESET_COINS, ['eo_resetcoins_button', 'LABEL_BUTTON_RESETCOINS']],
  [ACTION.ADD_COINS, ['eo_addcoins_button', 'LABEL_BUTTON_ADDCOINS']],
  [ACTION.OUT_WAIT, ['eo_ingame_button', 'LABEL_BUTTON_INGAME']],
  [ACTION.IN_WAIT, ['eo_outgame_button', 'LABEL_BUTTON_OUTGAME']],
]);
/** These are not for a player who is in a hand. */
const BETWEEN_HANDS: readonly string[] = [ACTION.ADD_COINS, ACTION.IN_WAIT, ACTION.RESET_COINS];
/** So many percent of what was bought stay at the table when the player takes coins away. */
const RESET_BALANCE_PERCENT_300 = 100;

const isBetting = (action: string): boolean => action === ACTION.BET || action === ACTION.RAISE;

/** The player's buttons at a poker table. They show exactly what the own seat is offered, and send what is pressed. */
export class CEPokersActions extends CTObject {
  /** By action. */
  private readonly m_buttons = new Map<string, Button>();
  private readonly m_amounts: CEPokersAmounts;
  /** The text of the call button; a kind of poker may name a call otherwise. */
  private m_call_key = 'LABEL_BUTTON_CALL';

  constructor(private readonly m_table_v: CEPokersTable) {
    super();
    for (const [action, [className]] of BUTTONS) {
      const button = new Button(m_table_v.getResInTable(className));
      button.setData(action);
      this.m_buttons.set(action, button);
      this.listenTo(button, Button.BUTTON_DOWN, this.onPress);
    }
    this.m_amounts = new CEPokersAmounts(m_table_v);
    this.listenTo(this.m_amounts, CElementsConst.EVENT_OK, this.onBetRaiseCoins);
    this.hide();
  }

  override onDestroy(): void {
    for (const part of [...this.m_buttons.values(), this.m_amounts]) part.destroy();
    super.onDestroy();
  }

  private get place(): CTPokersPlace | null {
    return this.m_table_v.m_table.getSelfPlace();
  }

  updateLanguage(): void {
    for (const [action, button] of this.m_buttons) this.writeLabel(action, button);
    this.m_amounts.updateLanguage();
  }

  showOffer(): void {
    const { place } = this;
    if (!place?.isOfferOpen()) return;
    for (const action of place.m_actions) {
      const button = this.m_buttons.get(action);
      if (!button || !this.isShown(action, place)) continue;
      button.visible_d = button.enabled = true;
      this.writeLabel(action, button);
    }
  }

  /** For the present offer. */
  nameCall(key: string): void {
    this.m_call_key = key;
    this.updateLanguage();
  }

  hide(): void {
    for (const button of this.m_buttons.values()) button.visible_d = button.enabled = false;
    this.m_call_key = 'LABEL_BUTTON_CALL';
    this.m_amounts.close();
  }

  private isShown(action: string, place: CTPokersPlace): boolean {
    if (BETWEEN_HANDS.includes(action) && place.isInHand()) return false;
    const kept = Math.trunc((this.m_table_v.m_table.getBet() * RESET_BALANCE_PERCENT_300) / 100);
    return action !== ACTION.RESET_COINS || place.m_balance > kept;
  }

  private writeLabel(action: string, button: Button): void {
    const key = action === ACTION.CALL ? this.m_call_key : (BUTTONS.get(action)?.[1] ?? '');
    const text = this.m_table_v.getCore().getLanguageStr(key);
    const place = button.enabled ? this.place : null;
    const price = place && this.getPrice(action, place);
    if (place && action === ACTION.CALL) labelAmount(button, text, String(place.m_call));
    else if (typeof price === 'number') labelAmount(button, text, toCoinsStr(price));
    else button.label = price ? `${text}...` : text;
  }

  /** The coins that a press takes, or those to choose from. */
  private getPrice(action: string, place: CTPokersPlace): TAmounts | number | null {
    if (isBetting(action)) return offeredAmounts(place, action === ACTION.RAISE);
    return action === ACTION.ALLIN ? place.m_balance : null;
  }

  private send(action: string, ...values: TTurnValues): void {
    this.place?.sendTurnMake([['action', action], ...values]);
    this.m_table_v.hidenButtons();
  }

  private onPress(event: CTEvent): void {
    const { place } = this;
    const button = event.target as Button;
    const action = String(button.getData());
    if (!place || !button.enabled) return;
    if (isBetting(action)) this.onBet(place, action, button);
    else if (action === ACTION.REPLACE_CARD) this.onReplace(place);
    else if (action === ACTION.IN_WAIT) this.onOutGame(place, button);
    else if (action === ACTION.RESET_COINS) this.send(action, ['percent', RESET_BALANCE_PERCENT_300]);
    else this.send(action);
  }

  private onBet(place: CTPokersPlace, action: string, button: Button): void {
    const isRaise = action === ACTION.RAISE;
    const amounts = offeredAmounts(place, isRaise);
    if (typeof amounts === 'number') this.send(action, ['coins', amounts]);
    else this.m_amounts.open(amounts, isRaise, button.display());
  }

  private onBetRaiseCoins(event: CTEvent<number>): void {
    this.send(this.m_amounts.m_f_raise ? ACTION.RAISE : ACTION.BET, ['coins', event.context]);
  }

  private onReplace({ m_cards, m_place_v }: CTPokersPlace): void {
    const chosen = m_place_v.m_hand.getSetCards();
    const positions = m_cards.flatMap((card, i) => (chosen.includes(card) ? [i + 1] : []));
    if (positions.length === 0) {
      this.m_table_v.showMsg(this.m_table_v.getCore().getLanguageStr('LABEL_REPLACE_CHOOSE'));
      return;
    }
    m_place_v.setCards(m_cards.filter((card) => !chosen.includes(card)));
    this.send(ACTION.REPLACE_CARD, ['cards', positions.join(',')]);
  }

  /** The other buttons stay until the server has answered. */
  private onOutGame(place: CTPokersPlace, button: Button): void {
    place.sendTurnMake([['action', ACTION.IN_WAIT]], true);
    place.m_asked_out = true;
    button.enabled = false;
  }
}
