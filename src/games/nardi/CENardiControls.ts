import { CTConventionData } from '../../overall/convention/CTConventionData';
import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import { holdAnswers } from '../../overall/elements/windows/unasked';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { writeStake } from '../sdk/tableStake';
import type { CENardiDice } from './CENardiDice';
import type { CENardiTable } from './CENardiTable';
import { CTNardiPlace } from './CTNardiPlace';

/** Seconds until the dice roll by themselves: as a rule, where one might double first, and while one thinks of it. */
const ROLL_TIME = 1;
const ROLL_TIME_SHORT = 3;
const ROLL_TIME_DAWE = 10;
/** Who comes to the button, by pointer or by keyboard, thinks of doubling. */
const DAWE_THOUGHTS = [CTEvent.MOUSE_OVER, CTEvent.EVENT_FOCUS];
/** The highest stake that can be doubled. */
const MAX_DAWE = 32;

/** The buttons of the own turn: rolling, taking back, ending, and all about doubling. */
export class CENardiControls extends CVObject {
  /** All that the page has, with the keys of their texts. */
  private readonly m_buttons = new Map<Button, string>();
  private readonly m_b_brick: CEButtonTimeContent;
  private readonly m_b_commit: Button;
  private readonly m_b_cencel: Button;
  private readonly m_b_dawe: Button;
  private readonly m_b_dawe_no: Button;
  private readonly m_b_dawe_yes: Button;
  private readonly m_b_redawe: Button;
  private readonly m_message_dawe: Element | null;
  /** Asks whether the player really wants to double. */
  private m_win_dawe: CVObject | null = null;

  constructor(
    private readonly m_table_v: CENardiTable,
    private readonly m_dice: CENardiDice,
  ) {
    super();
    this.m_b_brick = this.addButton('eo_button_brick', 'LABEL_BUTTON_BRICK', this.onBrick);
    this.m_b_commit = this.addButton('eo_button_commit', 'LABEL_BUTTON_COMMIT', this.onCommit);
    this.m_b_cencel = this.addButton('eo_button_cancel', 'LABEL_BUTTON_CANCEL', this.onCancel);
    this.m_b_dawe = this.addButton('eo_button_dawe', 'LABEL_BUTTON_DAWE', this.onDawe);
    this.m_b_dawe_no = this.addButton('eo_button_dawe_no', 'LABEL_BUTTON_DAWE_NO', this.onDaweNo);
    this.m_b_dawe_yes = this.addButton('eo_button_dawe_yes', 'LABEL_BUTTON_DAWE_YES', this.onDaweYes);
    this.m_b_redawe = this.addButton('eo_button_redawe', 'LABEL_BUTTON_REDAWE', this.onReDawe);
    this.m_message_dawe = m_table_v.getResInTable('eo_message_dawe');
    for (const type of DAWE_THOUGHTS) this.listenElement(this.m_b_dawe.display(), type, this.onOverDawe);
    // At the keyboard the focus begins here, and who listens has yet to find the other button.
    this.listenElement(this.m_b_brick.display(), CTEvent.EVENT_FOCUS, this.onOverDawe);
    this.hidenButtons();
  }

  override onDestroy(): void {
    for (const type of DAWE_THOUGHTS) this.unlistenElement(this.m_b_dawe.display(), type, this.onOverDawe);
    this.unlistenElement(this.m_b_brick.display(), CTEvent.EVENT_FOCUS, this.onOverDawe);
    for (const button of this.m_buttons.keys()) button.destroy();
    super.onDestroy();
  }

  /** The page of the long game has no buttons for doubling: they stay without an element. */
  private addButton(className: string, key: string, onPress: () => void): CEButtonTimeContent {
    const button = new CEButtonTimeContent(this.m_table_v.getResInTable(className));
    this.listenTo(button, Button.BUTTON_DOWN, onPress);
    this.m_buttons.set(button, key);
    return button;
  }

  updateLanguage(): void {
    for (const [button, key] of this.m_buttons) button.label = this.getText(key);
    this.writeQuestion();
  }

  private writeQuestion(): string {
    const question = CVObject.getElementObj(this.m_message_dawe, 'eo_text_dawe');
    const text = this.getText('LABEL_DAWE_TEXT');
    if (question) question.textContent = text;
    this.m_b_dawe_no.label = this.writeRefusal(this.m_table_v.logicTable().m_stake / 2);
    return text;
  }

  /** To give a round up for so many points may be to give up the match, which costs the whole stake. */
  private writeRefusal(points: number): string {
    const table = this.m_table_v.logicTable();
    const rival = table.logicPlace(1 - (table.getSelfPlace()?.m_id ?? 0));
    const isLast = table.m_max_score > 1 && (rival?.m_score ?? 0) + points >= table.m_max_score;
    const match = isLast && writeStake(this.m_table_v.getCore(), 'LABEL_BUTTON_DAWE_NO_MATCH');
    return match || this.getText('LABEL_BUTTON_DAWE_NO');
  }

  hidenButtons(): void {
    this.m_b_brick.startTimer(0);
    for (const button of this.m_buttons.keys()) button.visible_d = button.enabled = false;
    this.showQuestion(false);
    if (this.m_win_dawe && this.m_win_dawe === this.m_table_v.m_win_dialog) this.m_table_v.closeWinDialog();
    this.m_win_dawe = null;
  }

  /** The offer is answered. "Take back" keeps its place, or it would blink with every step. */
  lockButtons(): void {
    const isStepping = this.m_b_cencel.visible_d;
    this.hidenButtons();
    this.m_b_cencel.visible_d = isStepping;
  }

  showTurnOffer(seat: CTNardiPlace): void {
    this.hidenButtons();
    if (seat.m_state === CTNardiPlace.STATE_STEP) this.showSteps(seat);
    else if (seat.m_state === CTNardiPlace.STATE_DAWE) this.showAnswers();
    else if (seat.m_state !== CTNardiPlace.STATE_NONE) this.showRoll(seat);
  }

  private showRoll(seat: CTNardiPlace): void {
    const isSlow = seat.m_state === CTNardiPlace.STATE_BRICK && seat.logicTable().isNShort();
    show(this.m_b_brick);
    if (this.mayDouble()) show(this.m_b_dawe);
    if (!seat.isOfferAgain()) this.m_b_brick.startTimer(isSlow ? ROLL_TIME_SHORT : ROLL_TIME);
  }

  private showAnswers(): void {
    show(this.m_b_dawe_no);
    show(this.m_b_dawe_yes);
    if (this.mayRedouble()) show(this.m_b_redawe);
    this.showQuestion(true);
    this.m_table_v.m_words.say(this.writeQuestion());
    if (this.m_message_dawe) holdAnswers(this.m_message_dawe);
  }

  private showQuestion(show: boolean): void {
    CVObject.setVisibleD(this.m_message_dawe, show);
    this.m_table_v.mark('vmcl_asked', show);
  }

  private showSteps(seat: CTNardiPlace): void {
    show(this.m_b_cencel, seat.logicTable().m_set_steps);
    if (seat.m_steps.length > 0) return;
    show(this.m_b_commit);
    if (!seat.isOfferAgain()) this.onCommit();
  }

  /** The own seat, if it has this offer. */
  private getAsked(state: number): CTNardiPlace | null {
    const seat = this.m_table_v.logicTable().getSelfPlace();
    return seat?.isAsked(state) ? seat : null;
  }

  private mayDouble(): boolean {
    return !!this.getAsked(CTNardiPlace.STATE_BRICK)?.m_dawe;
  }

  /** A single game costs no more than the whole bet, which is so many points. */
  private mayRedouble(): boolean {
    const { m_stake, m_max_score } = this.m_table_v.logicTable();
    const bet = m_max_score === 1 && this.m_table_v.getCore().getConvention()?.getInt(CTConventionData.NAME_CHCN);
    return m_stake <= MAX_DAWE && (!bet || m_stake < bet);
  }

  private getText(key: string): string {
    return this.m_table_v.getCore().getLanguageStr(key);
  }

  private onBrick(): void {
    const opening = this.getAsked(CTNardiPlace.STATE_FIRSTBKICK);
    const seat = opening ?? this.getAsked(CTNardiPlace.STATE_BRICK);
    if (!seat) return;
    const [first, second] = this.m_dice.getCubiks();
    if (opening) this.m_dice.clearCubik1();
    else this.m_dice.clearCubiks();
    seat.sendBrick(() => this.m_dice.setCubiks(first, opening ? 0 : second));
  }

  private onCommit(): void {
    const seat = this.getAsked(CTNardiPlace.STATE_STEP);
    if (!seat) return;
    this.hidenButtons();
    seat.sendCommit();
  }

  private onCancel(): void {
    if (this.m_table_v.logicTable().m_set_steps) this.getAsked(CTNardiPlace.STATE_STEP)?.sendRollback();
  }

  private onOverDawe(): void {
    if (this.mayDouble() && this.m_b_brick.isTimer()) this.m_b_brick.startTimer(ROLL_TIME_DAWE);
  }

  private onDawe(): void {
    if (!this.mayDouble()) return;
    const view = this.m_table_v;
    const [name, text] = [this.getText('LOBBY_NAME_WINDOW_MESSAGE'), this.getText('LABEL_DAWE_TEXT_ACEPT')];
    const [yes, no] = [this.getText('LOBBY_WINDOW_BUTTON_YES'), this.getText('LOBBY_WINDOW_BUTTON_NO')];
    this.m_b_brick.startTimer(0);
    view.closeWinDialog();
    this.m_win_dawe = view.showDialogWin(name, text, false, yes, no, 0, 0, CTEvent.CBind(this, this.sendDawe));
    view.m_win_dialog = this.m_win_dawe;
  }

  private sendDawe(): void {
    if (this.mayDouble()) this.getAsked(CTNardiPlace.STATE_BRICK)?.sendUpstake(CTNardiPlace.DAWE_YES);
  }

  private onDaweNo(): void {
    this.getAsked(CTNardiPlace.STATE_DAWE)?.sendUpstake(CTNardiPlace.DAWE_NO);
  }

  private onDaweYes(): void {
    this.getAsked(CTNardiPlace.STATE_DAWE)?.sendUpstake(CTNardiPlace.DAWE_YES);
  }

  private onReDawe(): void {
    if (this.mayRedouble()) this.getAsked(CTNardiPlace.STATE_DAWE)?.sendUpstake(CTNardiPlace.DAWE_AGAIN);
  }
}

function show(button: Button, enabled = true): void {
  button.visible_d = true;
  button.enabled = enabled;
}
