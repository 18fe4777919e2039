import { Button } from '../../overall/elements/controls/Button';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { TextInput } from '../../overall/elements/controls/TextInput';
import { CEAvatar } from '../../overall/elements/people/CEAvatar';
import { runAction } from '../../overall/elements/runAction';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';

/** Asks for a bet on a player of a tournament. Its owner sends what was chosen. */
export class CEDialogWinTurTote extends CEDialogWinBase {
  static readonly ID_TEMPLATE = 'vm_lib_dialog_tur_win_tote';
  static readonly EID_TOTE_ACT_PLUS = 'plus';
  static readonly EID_TOTE_ACT_MINUS = 'minus';

  private m_fun_clear: TListener | null = null;
  private m_uid = '';
  /** Coins. The limits, and so every new bet, are whole steps. */
  private m_old = 0;
  private m_new = 0;
  private m_step = 1;
  private m_min = 0;
  private m_max = 0;
  private m_avatar: CEAvatar | null = null;
  private m_clear: Button | null = null;
  private m_cur_bet: TextInput | null = null;
  private m_new_bet: TextInput | null = null;
  private m_b_plus: CHIconLabel | null = null;
  private m_b_minus: CHIconLabel | null = null;

  override clear(): void {
    this.unlistenElement(this.m_new_bet?.display() ?? null, 'blur', this.onFocusBlur);
    const parts = [this.m_clear, this.m_avatar, this.m_cur_bet, this.m_new_bet, this.m_b_plus, this.m_b_minus];
    for (const part of parts) part?.destroy();
    super.clear();
  }

  /**
   * `avatarn`, the player's name, is markup. `fun_ok` gets the player's id, the new bet and the old one; `fun_clear` the
   * id and the old bet.
   */
  initTote(
    old: number,
    step: number,
    min: number,
    max: number,
    avatarn = '',
    avataru = '',
    uid = '',
    things = '',
    name = '',
    text = '',
    fun_ok: TListener | null = null,
    fun_clear: TListener | null = null,
    fun_cancle: TListener | null = null,
  ): void {
    const ok = CELanguageTurnir.getLanguageStr(CELanguageConst.LOBBY_WINDOW_BUTTON_OK);
    const cancel = CELanguageTurnir.getLanguageStr(CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL);
    this.initBase(name, text, false, ok, cancel, 0, 0, true, fun_ok, fun_cancle);
    this.m_fun_clear = fun_clear;
    this.m_uid = uid;
    this.m_old = old;
    this.m_step = Math.max(step, 1);
    this.m_min = Math.ceil(min / this.m_step) * this.m_step;
    this.m_max = Math.floor(max / this.m_step) * this.m_step;
    this.m_avatar = new CEAvatar(this.findPart('eo_avatar_base'));
    this.m_avatar.setName(avatarn);
    this.m_avatar.setImage(avataru, uid, things);
    this.initOldBet();
    this.initNewBet();
  }

  onClickPlusMinus(event: CTEvent<string>): void {
    this.onUpdateBetNew();
    const bet = this.m_new + (event.context === CEDialogWinTurTote.EID_TOTE_ACT_PLUS ? this.m_step : -this.m_step);
    if (bet >= this.m_min && bet <= this.m_max) this.setBet(bet);
  }

  /** Makes a bet that can be placed of what was typed. */
  onUpdateBetNew(): void {
    const bet = Math.max(Math.min(parseIntDef(this.m_new_bet?.text), this.m_max), this.m_min);
    this.setBet(Math.floor(bet / this.m_step) * this.m_step);
  }

  onClickClear(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    if (!this.m_fun_clear) return;
    runAction(this.m_fun_clear, this.m_uid, this.m_old);
    this.removeAfterAction();
  }

  override onClickOk(): void {
    this.onUpdateBetNew();
    if (this.m_fun_ok) runAction(this.m_fun_ok, this.m_uid, this.m_new, this.m_old);
  }

  onFocusBlur(): void {
    this.onUpdateBetNew();
  }

  private initOldBet(): void {
    this.m_cur_bet = new TextInput(this.findPart('eo_cur_bet'));
    this.m_cur_bet.text = String(this.m_old);
    this.m_cur_bet.enabled = false;
    this.m_clear = new Button(this.findPart('eo_clear_bet'));
    this.m_clear.enabled = this.m_old > 0;
    this.listenPress(this.m_clear, this.onClickClear);
  }

  private initNewBet(): void {
    const field = this.findPart<HTMLInputElement>('eo_new_bet');
    Object.assign(field, { min: this.m_min, max: this.m_max, step: this.m_step });
    this.m_new_bet = new TextInput(field);
    this.m_b_plus = this.createStep('eo_btn_plus', CEDialogWinTurTote.EID_TOTE_ACT_PLUS);
    this.m_b_minus = this.createStep('eo_btn_minus', CEDialogWinTurTote.EID_TOTE_ACT_MINUS);
    for (const part of [this.m_ok, this.m_new_bet, this.m_b_plus, this.m_b_minus]) {
      if (part) part.enabled = this.m_max >= this.m_min;
    }
    this.setBet(this.m_min);
    this.listenElement(field, 'blur', this.onFocusBlur);
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
  }

  private createStep(className: string, eid: string): CHIconLabel {
    const button = new CHIconLabel(this.findPart(className), eid);
    button.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickPlusMinus));
    return button;
  }

  private setBet(bet: number): void {
    this.m_new = bet;
    if (this.m_new_bet) this.m_new_bet.text = String(bet);
  }

  private findPart<T extends HTMLElement>(className: string): T {
    const part = this.getHtmlObject<T>(className);
    if (!part) throw new Error(`The tote window has no ${className}`);
    return part;
  }
}
