import { CVObject } from '../../visuals/CVObject';
import { Button } from '../elements/controls/Button';
import { CECheckBox } from '../elements/controls/CECheckBox';
import { CEDialogWinBase } from '../elements/windows/CEDialogWinBase';
import { CTEvent } from '../events/CTEvent';
import { CELanguageConst } from '../language/CELanguageConst';
import { CEConventionRow, type TConvChoice } from './CEConventionRow';
import { CTConventionData } from './CTConventionData';
import { CTConvParam } from './CTConvParam';
import type { CTConvValParam } from './CTConvValParam';
import { computeFormula } from './describeConvention';
import { isMaskActive, maskWords } from './maskWords';
import { offerConvention, type TConvOffer } from './offerConvention';

const KEY = /^[A-Za-z0-9]{1,64}$/;

/**
 * The conditions of a table, to set or only to read. OK raises "event_ok", and the owner reads `getValue` and `getKey`;
 * then the window goes by itself.
 */
export class CEConvention extends CEDialogWinBase {
  static readonly LOCK_ID: string = ':cnv,';

  protected m_params: readonly CTConvParam[] = [];
  /** What the player chose, also where it can't be chosen at the moment. */
  protected readonly m_wanted = new Map<string, string>();
  private m_edit = true;
  private m_sample: Element | null = null;
  private m_rows: CEConventionRow[] = [];
  private m_default: Button | null = null;
  private m_private: CECheckBox | null = null;
  private m_key: HTMLInputElement | null = null;

  /** `edit` false: only to read. `lock`: the player may set a password. */
  initConvention(params: readonly CTConvParam[], edit = true, lock = false): void {
    this.initBase('', '', !edit, '', '', 0, 0, true);
    this.m_win_error?.setOpaque();
    this.m_params = params;
    this.m_edit = edit;
    this.createRows();
    this.initDefault(edit);
    this.initKey(edit && lock);
    this.updateTexts();
  }

  /** Writes all texts in the current language; the choices stay. */
  updateTexts(): void {
    const text = (key: string): string => CELanguageConst.getLanguageStr(key);
    const name = this.m_edit ? this.getTitleKey() : CELanguageConst.LOBBY_LIST_CONVENTION;
    this.updateLanguage(text(name), text(this.getOkKey()));
    this.m_text_cancle = text(CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL);
    this.onUpdateLabelCancle();
    if (this.m_default) this.m_default.label = text(CELanguageConst.LOBBY_WINDOW_BUTTON_DEF);
    this.m_key?.setAttribute('aria-label', text(CELanguageConst.LOBBY_CONVENTION_NAME_PASS));
    this.m_key?.setAttribute('placeholder', text(CELanguageConst.LOBBY_TEXT_INPUT_PASS));
    this.showPrivate();
    for (const row of this.m_rows) row.updateName();
    this.rebuild();
  }

  override clear(): void {
    for (const part of [this.m_default, this.m_private, ...(this.m_rows ?? [])]) part?.destroy();
    this.m_default = null;
    this.m_private = null;
    this.m_key = null;
    this.m_rows = [];
    super.clear();
  }

  lock(): void {
    CVObject.lock(this.m_display, this.getLockId());
  }

  unLock(): void {
    CVObject.unlock(this.m_display, this.getLockId());
  }

  setValue(convention: CTConventionData): void {
    this.m_wanted.clear();
    for (const [id, value] of convention.m_object) this.m_wanted.set(id, value);
    this.rebuild();
  }

  /** The conditions that are agreed on; what is computed from them and the password are not among them. */
  getValue(): CTConventionData {
    const convention = new CTConventionData();
    for (const [id, { m_chosen }] of this.getOffers()) if (m_chosen) convention.setParam(id, m_chosen.m_set);
    return convention;
  }

  /** Every condition stands as it did at first. */
  isDefault(): boolean {
    const standard = offerConvention(this.m_params, new Map());
    return [...this.getOffers()].every(([id, offer]) => offer.m_chosen === standard.get(id)?.m_chosen);
  }

  /** The password that the player has set, or empty. */
  getKey(): string {
    return this.m_private?.checked ? (this.m_key?.value.trim() ?? '') : '';
  }

  setKey(key: string): void {
    if (this.m_key) this.m_key.value = key;
    if (this.m_private) this.m_private.checked = key !== '';
    this.showPrivate();
  }

  override onClickOk(event: CTEvent | null = null): void {
    this.m_auto_remov = this.isKeyGood();
    const hint = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TEXT_INPUT_PASS);
    if (this.m_auto_remov) super.onClickOk(event);
    else this.showError(this.m_display, this.m_key, hint, true, false, -1, -1); // over the names: OK lies beneath the field
  }

  override onClickCancle(event: CTEvent | null = null): void {
    this.m_auto_remov = true;
    super.onClickCancle(event);
  }

  protected getTitleKey(): string {
    return CELanguageConst.LOBBY_TABLE_CREATE;
  }

  protected getOkKey(): string {
    return CELanguageConst.LOBBY_WINDOW_BUTTON_OK;
  }

  protected getLockId(): string {
    return CEConvention.LOCK_ID;
  }

  protected getOffers(changed = this.m_params.length): Map<string, TConvOffer> {
    return offerConvention(this.m_params, this.m_wanted, changed);
  }

  /** Draws the lists of a parameter that can be chosen. */
  protected drawOffer(row: CEConventionRow, offer: TConvOffer): void {
    row.setLists({ m_choices: offer.m_choices.map(describeChoice), m_value: offer.m_chosen?.m_set ?? '' });
  }

  protected readRow(row: CEConventionRow): void {
    this.m_wanted.set(row.m_id, row.getValues()[0]);
  }

  protected addRow(id: string, name: string): CEConventionRow | null {
    const list = this.getHtmlObject('eo_conv_list');
    const sample = this.m_sample?.cloneNode(true) as Element | undefined;
    if (!list || !sample) return null;
    const row = new CEConventionRow(sample, id, name, this.m_edit);
    CVObject.appendChildLUL(list, sample);
    row.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(this, this.onChangeRow));
    this.m_rows.push(row);
    return row;
  }

  protected rebuild(changed = this.m_params.length): void {
    const offers = this.getOffers(changed);
    for (const [id, { m_chosen }] of offers)
      if (changed < this.m_params.length && m_chosen) this.m_wanted.set(id, m_chosen.m_set);
    const chosen = [...offers.values()].map((offer) => offer.m_chosen?.m_add_mask ?? '');
    const active = new Set(chosen.flatMap(maskWords));
    for (const param of this.m_params) {
      const row = this.m_rows.find((one) => one.m_id === param.m_id);
      const offer = offers.get(param.m_id);
      if (!row) continue;
      if (this.m_edit && offer) this.drawOffer(row, offer);
      else row.setText(isMaskActive(param.m_mask, active) ? this.describeValue(param) : null);
    }
  }

  protected onClickDefault(): void {
    this.m_wanted.clear();
    this.rebuild();
  }

  private createRows(): void {
    const sample = CVObject.getHtmlObj(this.getHtmlObject('eo_conv_list'), 'eo_template');
    CVObject.removeChildLUL(sample);
    sample?.classList.remove('eo_template');
    this.m_sample = sample;
    for (const param of this.m_params) {
      if (param.m_mask !== CTConvParam.MASK_NO_VISIBLE) this.addRow(param.m_id, param.m_name);
    }
  }

  private initDefault(edit: boolean): void {
    const button = this.getHtmlObject('eo_conv_def');
    CVObject.setVisibleD(button, edit);
    this.m_default = Button.newButton(button);
    this.listenPress(this.m_default, this.onClickDefault);
  }

  private initKey(shown: boolean): void {
    const box = this.getHtmlObject('eo_conv_private');
    CVObject.setVisibleD(box?.parentElement, shown);
    this.m_private = CECheckBox.newCheckBox(box);
    this.m_key = this.getHtmlObject<HTMLInputElement>('eo_conv_key');
    this.m_private?.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(this, this.onChangePrivate));
  }

  /** A value that can't be chosen is called as at other games, or stands as it is; null: there is none. */
  private describeValue(param: CTConvParam): string | null {
    const value = this.m_wanted.get(param.m_id);
    const values = this.m_edit ? this.getValue().m_object : this.m_wanted;
    if (param.m_formul) return computeFormula(values, param) ?? null;
    if (this.m_edit || value === undefined) return null;
    const choice = param.m_values.find((one) => one.m_set === value);
    if (choice) return describeChoice(choice).m_label;
    return CELanguageConst.getLanguageStr(`${param.m_id}_${value}${CELanguageConst.PREFIX_CONVENTION}`) || value;
  }

  private isKeyGood(): boolean {
    return !this.m_private?.checked || KEY.test(this.getKey());
  }

  private onChangeRow(event: CTEvent<string>): void {
    const row = this.m_rows.find((one) => one.m_id === event.context);
    if (row) this.readRow(row);
    this.rebuild(this.m_params.findIndex((param) => param.m_id === event.context));
  }

  private onChangePrivate(): void {
    this.showPrivate();
    if (this.m_private?.checked) this.m_key?.focus();
  }

  private showPrivate(): void {
    const isLocked = this.m_private?.checked ?? false;
    const { LOBBY_CONVENTION_CHECK_PASS, LOBBY_CONVENTION_NO_CHECK_PASS } = CELanguageConst;
    const key = isLocked ? LOBBY_CONVENTION_CHECK_PASS : LOBBY_CONVENTION_NO_CHECK_PASS;
    if (this.m_private) this.m_private.label = CELanguageConst.getLanguageStr(key);
    CVObject.setVisible(this.m_key, isLocked);
  }
}

function describeChoice(choice: CTConvValParam): TConvChoice {
  return { m_label: CELanguageConst.getLanguageStr(choice.m_name) || choice.m_name, m_value: choice.m_set };
}
