import { CTEvent, type TListener } from '../../events/CTEvent';
import type { TextTable } from '../../language/TextTable';
import { runAction } from '../runAction';

/** Binds an element to the text key of its hover comment and tells when the pointer enters and leaves it. */
export class CEContainerMovie {
  private m_obj: Element | null = null;
  private m_id_str = '';
  /** A text table of the comment's own; null: the common one. */
  private m_language: TextTable | null = null;
  private m_fun_over: TListener | null = null;
  private m_fun_out: TListener | null = null;

  /** `fun_over` is called with this holder and the page's event, `fun_out` with this holder. */
  init(
    obj: Element | null,
    str_id: string,
    fun_over: TListener | null = null,
    fun_out: TListener | null = null,
    lang: TextTable | null = null,
  ): void {
    this.m_obj = obj;
    this.upDate(str_id, lang);
    obj?.addEventListener(CTEvent.MOUSE_OUT, this.onMouseOutM);
    obj?.addEventListener(CTEvent.MOUSE_OVER, this.onMouseOverM);
    this.m_fun_over = fun_over;
    this.m_fun_out = fun_out;
  }

  upDate(str_id: string, lang: TextTable | null = null): void {
    this.m_id_str = str_id;
    this.m_language = lang;
  }

  distroyObj(): void {
    this.m_obj?.removeEventListener(CTEvent.MOUSE_OUT, this.onMouseOutM);
    this.m_obj?.removeEventListener(CTEvent.MOUSE_OVER, this.onMouseOverM);
    this.init(null, '');
  }

  getStr(): string {
    return this.m_id_str;
  }

  getLang(): TextTable | null {
    return this.m_language;
  }

  getObj(): Element | null {
    return this.m_obj;
  }

  readonly onMouseOutM = (): void => {
    if (this.m_fun_out) runAction(this.m_fun_out, this);
  };

  readonly onMouseOverM = (event: Event): void => {
    if (this.m_fun_over) runAction(this.m_fun_over, this, event);
  };
}
