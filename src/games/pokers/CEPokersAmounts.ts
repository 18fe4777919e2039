import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import { CESwimWin } from '../../overall/elements/windows/CESwimWin';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import { CVObject } from '../../visuals/CVObject';
import type { CEPokersTable } from './CEPokersTable';
import { CESelectBetWindow } from './CESelectBetWindow';
import type { TAmounts } from './offeredAmounts';
import { toCoinsStr } from './toCoinsStr';

/** The quick list holds the first, the third, the fifth amount and so on. */
const QUICK = [1, 3, 5, 10, 20, 40];

/** The choice of a bet: a list of the usual amounts, and behind it a window for any other. "event_ok" has the coins. */
export class CEPokersAmounts extends CTObject {
  /** The choice is that of a raise. */
  m_f_raise = false;
  private readonly m_win_bets: CESwimWin;
  private readonly m_b_bet_more: Button;
  private readonly m_b_bets: readonly Button[];
  private readonly m_select_win: CESelectBetWindow;

  constructor(private readonly m_table_v: CEPokersTable) {
    super();
    const root = m_table_v.getCore().getHtmlTemlate('vmid_game_poker_list_bets');
    if (!root) throw new Error('No template vmid_game_poker_list_bets');
    const list = new CVObject();
    list.create(CVObject.getElementObj(root, 'eo_win_list_rooms'));
    this.m_win_bets = new CESwimWin(root, list);
    this.m_b_bet_more = new Button(list.getElObject('eo_bets_b_0'));
    this.m_b_bets = QUICK.map((nth) => new Button(list.getElObject(`eo_bets_b_${nth}`)));
    this.m_select_win = new CESelectBetWindow(m_table_v.getResInTable('eo_select_win'), m_table_v.getCore());
    if (CTBaseConst.isMobilDevice()) this.m_select_win.setMobile();
    this.listenTo(this.m_b_bet_more, Button.BUTTON_DOWN, this.onOpenSilderChange);
    for (const button of this.m_b_bets) this.listenTo(button, Button.BUTTON_DOWN, this.onQuickBet);
    this.listenTo(this.m_select_win, CElementsConst.EVENT_OK, this.onClickSelect);
  }

  override onDestroy(): void {
    for (const part of [this.m_b_bet_more, ...this.m_b_bets, this.m_win_bets, this.m_select_win]) part.destroy();
    super.onDestroy();
  }

  updateLanguage(): void {
    this.m_b_bet_more.label = this.m_table_v.getCore().getLanguageStr('LABEL_BET_OTHER');
    this.m_select_win.updateLanguage();
  }

  /** Opens the list beside the button that was pressed. */
  open(amounts: TAmounts, isRaise: boolean, anchor: Element | null): void {
    const { min, max, step, list } = amounts;
    this.m_f_raise = isRaise;
    this.m_select_win.setData(min, max, step, isRaise, list);
    for (const [i, button] of this.m_b_bets.entries()) this.setButtonBet(button, min + (QUICK[i] - 1) * step);
    this.m_table_v.m_layer_dialog.addChild(this.m_win_bets.display() as Element);
    this.m_win_bets.openSwimWin(anchor);
  }

  close(): void {
    if (this.m_win_bets.isOpen()) this.m_win_bets.closeSwimWin();
    this.showSelect(false);
  }

  private showSelect(show: boolean): void {
    this.m_select_win.visible_d = show;
    this.m_table_v.mark('vmcl_asked', show);
  }

  private setButtonBet(button: Button, value: number): void {
    button.visible_d = this.m_select_win.isChangeValue(value);
    if (!button.visible_d) return;
    const coins = this.m_select_win.getValue(value);
    button.setData(coins);
    button.label = toCoinsStr(coins);
    // Who listens has only heard "20" otherwise.
    const action = this.m_table_v.getCore().getLanguageStr(this.m_f_raise ? 'LABEL_BUTTON_RAISE' : 'LABEL_BUTTON_BET');
    button.display()?.setAttribute('aria-label', `${action} ${toCoinsStr(coins)}`);
  }

  private choose(coins: number): void {
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, coins));
  }

  private onQuickBet(event: CTEvent): void {
    this.choose(Number((event.target as Button).getData()));
  }

  private onOpenSilderChange(): void {
    this.close();
    this.showSelect(true);
  }

  private onClickSelect(event: CTEvent<number>): void {
    this.showSelect(false);
    if (event.context > 0) this.choose(event.context);
  }
}
