import { CELanguageConst } from '../../language/CELanguageConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import type { TextInput } from '../controls/TextInput';
import { isRealDay, readBirthday, type TBirthday, writeBirthday } from './birthday';
import { CEBirthdayChoice } from './CEBirthdayChoice';
import { CELKForm } from './CELKForm';
import { fillChoice } from './fillChoice';

/** The texts by their field of the record: class of the control, and its length. */
const TEXTS = [
  ['m_name', 'eo_name_val', 32],
  ['m_city', 'eo_city_val', 64],
  ['m_hobby', 'eo_hobby_val', 255],
  ['m_credo', 'eo_credo_val', 255],
  ['m_meet', 'eo_meet_val', 255],
] as const;
type TText = (typeof TEXTS)[number][0];

const ALLOWED = /[\n !$%'-_a-z~А-я]/;
const NO_COUNTRY = '000';

/** The page "About me": name, birthday, place and three free texts. */
export class CELKUserProfile extends CELKForm<TText | 'birthday' | 'country'> {
  private m_data = new CTUserInfo();
  /** The stored birthday. */
  private m_bridge: TBirthday | null = null;
  private readonly m_texts = new Map<TText, TextInput>(
    TEXTS.map(([field, className, length]) => [field, this.newInput(className, length, () => this.onInput(field))]),
  );
  private readonly m_birthday = new CEBirthdayChoice(
    this.newChoice('eo_day_val', () => this.onChangeBridge()),
    this.newChoice('eo_mont_val', () => this.onChangeBridge()),
    this.newChoice('eo_yar_val', () => this.onChangeBridge()),
  );
  private readonly m_country = this.newChoice('eo_country_val', () => this.onChangeCountry());

  constructor(element: Element) {
    super(element);
    this.updateLanguage();
  }

  init(data: CTUserInfo, edit: boolean): void {
    for (const control of [...this.m_texts.values(), this.m_birthday, this.m_country]) {
      control.enabled = edit;
    }
    for (const input of this.m_texts.values()) input.setPatern(ALLOWED);
    this.updateData(data);
  }

  updateData(data: CTUserInfo): void {
    this.m_data = data;
    for (const [field, input] of this.m_texts) input.text = data[field];
    this.m_bridge = readBirthday(data.m_birthday);
    this.m_birthday.setBridge(this.m_bridge);
    this.m_country.setSelectedItem(data.m_country === NO_COUNTRY ? '' : data.m_country);
    this.m_changed.clear();
  }

  updateLanguage(): void {
    fillChoice(this.m_country, CELanguageConst.getCountries());
    this.m_birthday.updateLanguage();
  }

  isAvalibleData(show = true): boolean {
    const date = this.m_birthday.getBridge();
    if (!date || isRealDay(date)) return true;
    const text = CELanguageConst.getLanguageStr(CELanguageConst.REGISTRATION_ERROR_INCORECTED_DATE_18);
    if (show) this.showFault(this.m_birthday.m_yar.display(), text, false, -1);
    return false;
  }

  /** Writes what was changed, and only that. */
  setData(data: CTUserInfo): void {
    for (const [field, input] of this.m_texts) if (this.m_changed.has(field)) data[field] = input.text;
    if (this.m_changed.has('birthday')) data.m_birthday = writeBirthday(this.m_birthday.getBridge());
    if (this.m_changed.has('country')) data.m_country = this.getCountry();
  }

  private getCountry(): string {
    return String(this.m_country.selectedItemData || NO_COUNTRY);
  }

  private onInput(field: TText): void {
    this.mark(field, this.m_texts.get(field)?.text !== this.m_data[field]);
  }

  private onChangeBridge(): void {
    this.m_birthday.showMonthAndYear();
    this.mark('birthday', writeBirthday(this.m_birthday.getBridge()) !== writeBirthday(this.m_bridge));
  }

  private onChangeCountry(): void {
    if (this.m_country.selectedItem) this.mark('country', this.getCountry() !== (this.m_data.m_country || NO_COUNTRY));
  }
}
