import { CELanguageConst } from '../../language/CELanguageConst';
import type { ComboBox } from '../controls/ComboBox';
import { NO_YEAR, type TBirthday } from './birthday';
import { fillChoice } from './fillChoice';

const NONE = '---';
const YOUNGEST = 5;
const OLDEST = 99;

/** A birthday in three lists, which belong to the page that holds it. Month and year show once there is a day. */
export class CEBirthdayChoice {
  constructor(
    readonly m_day: ComboBox,
    readonly m_mont: ComboBox,
    readonly m_yar: ComboBox,
  ) {
    const days = Array.from({ length: 32 }, (_, day) => ({ label: day ? String(day) : NONE, m_code: day }));
    fillChoice(m_day, days);
    this.fillYears(NO_YEAR);
    this.updateLanguage();
  }

  set enabled(enabled: boolean) {
    for (const list of [this.m_day, this.m_mont, this.m_yar]) list.enabled = enabled;
  }

  updateLanguage(): void {
    const months = CELanguageConst.getMontArr().map((label, m_code) => ({ label, m_code }));
    fillChoice(this.m_mont, months);
  }

  setBridge(date: TBirthday | null): void {
    this.m_day.selectedIndex = date?.day ?? 0;
    this.m_mont.selectedIndex = date?.month ?? 0;
    this.fillYears(date?.year ?? NO_YEAR);
    this.showMonthAndYear();
  }

  getBridge(): TBirthday | null {
    const day = this.m_day.selectedIndex;
    return day > 0 ? { day, month: this.m_mont.selectedIndex, year: Number(this.m_yar.selectedItemData) } : null;
  }

  showMonthAndYear(): void {
    this.m_mont.visible = this.m_yar.visible = this.m_day.selectedIndex > 0;
  }

  /** A stored year that is not on offer joins the list, or an edit of the day would lose it. */
  private fillYears(stored: number): void {
    const first = new Date().getFullYear() - YOUNGEST;
    const offered = Array.from({ length: OLDEST - YOUNGEST + 1 }, (_, index) => first - index);
    const years = [...new Set([...offered, stored])].filter((year) => year !== NO_YEAR).sort((a, b) => b - a);
    const entries = years.map((year) => ({ label: String(year), m_code: year }));
    fillChoice(this.m_yar, [{ label: NONE, m_code: NO_YEAR }, ...entries]);
    this.m_yar.setSelectedItem(stored);
  }
}
