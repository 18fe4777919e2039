import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTFunStat } from '../../object/CTFunStat';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CTUserSelfInfo } from '../../struct/CTUserSelfInfo';
import { checkNick, findReservedWord, getCountText, NICK_CHAR, tellReservedWord } from '../account/checkNick';
import { isEmailForm } from '../account/isEmailForm';
import { CElementsConst } from '../CElementsConst';
import { CELKAvatarChoice } from './CELKAvatarChoice';
import { CELKForm } from './CELKForm';
import { fillChoice } from './fillChoice';

type TItem = 'nick' | 'mail' | 'phone' | 'gender' | 'color' | 'avatar' | 'save' | 'furl';

const MIN_LETTERS = 2;
const { SOUND_TYPE_CLICK_LINK: SOUND_LINK } = CTSoundConst;
const text = (key: string): string => CELanguageConst.getLanguageStr(key);

/** The first page of the own cabinet: the account, its nick, colour and picture. */
export class CELKUserInfo extends CELKForm<TItem> {
  static readonly EID_PASWORD_CHANGE = 'pasword';
  static readonly EID_STATUS_INFO = 'status_inf';
  static readonly EID_STATUS_CHANGE = 'status_ch';
  static readonly EID_OPEN_MARKET = 'market';
  static readonly EID_CONVERT_FREG = 'conv_freg';

  protected m_data = new CTUserSelfInfo();
  private m_fast_reg = false;
  /** Whether the sign-in is remembered on this device. */
  private m_param_save = false;
  private readonly m_nick = this.newInput('eo_nick_val', 32, () => this.onChangeNick());
  private readonly m_mail = this.newInput('eo_mail_val', 64, () => this.onChangeMail());
  private readonly m_phone_cod = this.newInput('eo_phone_cod', 10, () => this.onChangePhone());
  private readonly m_phone = this.newInput('eo_phone_val', 20, () => this.onChangePhone());
  private readonly m_color = this.newInput('eo_color_val', 0, () => this.onChangeColor());
  private readonly m_gender = this.newChoice('eo_gender_val', () => this.onChangeGender());
  private readonly m_save = this.requirePart<HTMLInputElement>('eo_save_val');
  private readonly m_status = this.newAction('eo_status_val', CELKUserInfo.EID_STATUS_CHANGE, SOUND_LINK);
  private readonly m_avatar = this.own(new CELKAvatarChoice(this.requirePart('eo_profil_right')));

  constructor(element: Element) {
    super(element);
    this.m_nick.setPatern(NICK_CHAR);
    this.m_mail.enabled = false;
    this.newAction('eo_change_password', CELKUserInfo.EID_PASWORD_CHANGE, SOUND_LINK);
    this.newAction('eo_status_name', CELKUserInfo.EID_STATUS_INFO, SOUND_LINK);
    this.newAction('eo_open_market', CELKUserInfo.EID_OPEN_MARKET);
    this.newAction('eo_convert_freg', CELKUserInfo.EID_CONVERT_FREG);
    this.watch(this.m_save, CTEvent.EVENT_CHANGE, () => this.mark('save', this.getSave() !== this.m_param_save));
    this.listenTo(this.m_avatar, CTEvent.EVENT_CHANGE, this.onChangeAvatar);
    this.listenTo(this.m_avatar, CElementsConst.EVENT_LOAD_AVATAR, this.dispatchEvent);
    this.writeTexts();
  }

  /** The remember box is set apart, by `setSave`. */
  init(data: CTUserSelfInfo, _edit = true): void {
    this.m_data = data;
    this.m_fast_reg = CTBaseConst.isFastReg(data.m_login);
    for (const item of this.m_changed) if (item !== 'save') this.m_changed.delete(item);
    this.requirePart<HTMLInputElement>('eo_login_val').value = data.m_login;
    this.requirePart<HTMLInputElement>('eo_uid_val').value = data.m_id;
    this.m_nick.text = data.m_nick;
    this.m_mail.text = data.m_email;
    this.m_mail.enabled = CTBaseConst.isSocialsLogin();
    this.setPhone(data.m_phone);
    this.m_gender.setSelectedItem(data.m_gender);
    this.m_color.text = `#${CTUserInfo.getColorNick(data.m_status, data.m_color).toString(16).padStart(6, '0')}`;
    this.m_color.enabled = data.isClubUp();
    this.m_status.label = this.getSatus();
    this.m_avatar.init(data);
    this.showParts(['vmcl_lk_mail', 'eo_change_password'], !this.m_fast_reg);
    this.showParts(['eo_text_freg', 'eo_convert_freg'], this.m_fast_reg);
  }

  updateLanguage(): void {
    this.writeTexts();
  }

  isSendChange(): boolean {
    return [...this.m_changed].some((item) => item !== 'save');
  }

  isNoSendChange(): boolean {
    return this.m_changed.has('save');
  }

  setSave(save: boolean): void {
    this.m_save.checked = this.m_param_save = save;
    this.m_changed.delete('save');
  }

  getSave(): boolean {
    return this.m_save.checked;
  }

  /** What was not changed is not checked: a nick from a network may break the club's rules. */
  isAvalibleData(show = true): boolean {
    const nick = this.m_changed.has('nick') ? findNickFault(this.nick) : '';
    const mail = this.m_changed.has('mail') && !this.m_fast_reg ? findMailFault(this.m_mail.text) : '';
    if (show && (nick || mail)) this.showFault((nick ? this.m_nick : this.m_mail).display(), nick || mail);
    return !nick && !mail;
  }

  /** Writes what was changed, and only that. */
  setData(data: CTUserInfo): void {
    const changed = this.m_changed;
    if (changed.has('nick')) data.m_nick = this.nick;
    if (changed.has('mail')) data.m_email = this.m_mail.text;
    if (changed.has('phone')) data.m_phone = this.getPhone();
    if (changed.has('gender')) data.m_gender = Number(this.m_gender.selectedItemData);
    if (changed.has('color')) data.m_color = this.getColor(data.m_color);
    if (changed.has('avatar')) data.m_avatar = this.m_avatar.current;
  }

  private get nick(): string {
    return this.m_nick.text.normalize().trim();
  }

  /** The nick is again the one that was saved. */
  dropNick(): void {
    this.m_nick.text = this.m_data.m_nick;
    this.onChangeNick();
  }

  /** Number of the picture that is chosen. */
  get avatar(): number {
    return this.m_avatar.current;
  }

  set avatar(avatar: number) {
    this.m_avatar.setAvatar(avatar);
  }

  hidenLoadLabel(): void {
    this.m_avatar.hidenLoadLabel();
  }

  clearInputAvatar(): void {
    this.m_avatar.clearInputAvatar();
  }

  setNewAvatar(): void {
    this.m_avatar.setNewAvatar();
  }

  /** The things beside the picture have changed. */
  setThings(things: string): void {
    this.m_avatar.redraw(things);
  }

  private writeTexts(): void {
    this.m_status.label = this.getSatus();
    fillChoice(this.m_gender, CELanguageConst.getGenders());
  }

  private getSatus(): string {
    const data = this.m_data;
    const name = CELanguageConst.getStatusName(data.m_status);
    const paid = data.isStatusLeft() ? data.getParseStDate() : null;
    if (!paid) return name;
    const end = CELanguageConst.getStrDate(CTFunStat.getSumDayData(paid, data.m_statusLeft + 1));
    return `${name} (${text(CELanguageConst.WIN_LK_STATUS_LEFT_DATA).replace('{data}', end)})`;
  }

  private setPhone(phone: string): void {
    const bar = phone.indexOf('|');
    this.m_phone_cod.text = phone.slice(0, Math.max(bar, 0));
    this.m_phone.text = phone.slice(bar + 1);
  }

  private getPhone(): string {
    return this.m_phone_cod.text ? `${this.m_phone_cod.text}|${this.m_phone.text}` : this.m_phone.text;
  }

  private getColor(other: number): number {
    return CTFunStat.parseIntDef(this.m_color.text.slice(1), other, 16);
  }

  private showParts(classNames: readonly string[], isShown: boolean): void {
    for (const className of classNames) CVObject.setVisibleD(this.requirePart(className), isShown);
  }

  private onChangeNick(): void {
    this.m_avatar.setName(CTUserInfo.getHtmlNickBase(this.m_nick.text, this.m_data.m_status));
    this.mark('nick', this.m_nick.text !== this.m_data.m_nick);
  }

  private onChangeMail(): void {
    if (CTBaseConst.isSocialsLogin()) this.mark('mail', this.m_mail.text !== this.m_data.m_email);
  }

  private onChangePhone(): void {
    this.mark('phone', this.getPhone() !== this.m_data.m_phone);
  }

  private onChangeGender(): void {
    if (this.m_gender.selectedItem) this.mark('gender', this.m_gender.selectedItemData !== this.m_data.m_gender);
  }

  private onChangeColor(): void {
    this.mark('color', this.getColor(this.m_data.m_color) !== this.m_data.m_color);
  }

  private onChangeAvatar(): void {
    this.mark('avatar', this.m_avatar.current !== this.m_data.m_avatar);
  }
}

/** Unlike at the registration, a reserved word is named before a wrong character. */
function findNickFault(nick: string): string {
  const word = getCountText(nick) < MIN_LETTERS ? '' : findReservedWord(nick);
  return word ? tellReservedWord(word) : checkNick(nick);
}

/** Only who came through a network can edit the address, and may also leave it empty. */
function findMailFault(mail: string): string {
  return !mail || isEmailForm(mail) ? '' : text(CELanguageConst.REGISTRATION_ERROR_INCORECTED_EMAIL);
}
