import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CVObject } from '../../visuals/CVObject';
import { writeText } from '../../visuals/writePart';

/** Percent of a clock's time from which it warns. */
const LOW = 20;
/** Seconds from which a time is written with its hours. */
const HOUR = 3600;

/** A clock at a seat: the time left and a bar that shrinks with it. Either may be missing. */
export class CEPrograssGame extends CVObject {
  private readonly m_name: Element | null;
  private readonly m_prograss: HTMLElement | SVGElement | null;

  constructor(element: Element) {
    super();
    this.create(element);
    this.m_name = this.getElObject('eo_text_time');
    this.m_prograss = this.getElObject<HTMLElement | SVGElement>('eo_progress_bar');
  }

  static newPrograssGame(element: Element | null): CEPrograssGame | null {
    return element && new CEPrograssGame(element);
  }

  /** What a screen reader calls the clock. */
  setLabel(label: string): void {
    this.m_display?.setAttribute('role', 'timer');
    this.m_display?.setAttribute('aria-label', label);
  }

  setName(text: string): void {
    writeText(this.m_name, text);
  }

  /** A full SVG bar is 100 px wide. */
  setValue(value: number, maximum: number): void {
    const share = Math.round((100 * value) / maximum);
    if (Number.isNaN(share)) return;
    this.m_display?.classList.toggle('vmcl_low', share <= LOW);
    if (this.m_prograss) this.m_prograss.style.width = `${share}${this.m_prograss instanceof SVGElement ? 'px' : '%'}`;
  }

  /** Seconds; a time above its maximum fills the bar. A clock that the table doesn't use has neither. */
  setTime(time: number, maximum: number): void {
    this.m_display?.classList.toggle('vmcl_clk_off', !time && !(maximum > 0));
    this.m_display?.classList.toggle('vmcl_clk_long', time >= HOUR);
    this.setName(CElementsConst.getTimeStr(time));
    this.setValue(time, Math.max(time, maximum));
  }
}
