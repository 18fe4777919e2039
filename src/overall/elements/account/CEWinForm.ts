import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CElementsConst } from '../CElementsConst';
import { CEDialogWinBase } from '../windows/CEDialogWinBase';

const CLASS_WRONG = 'vmcl_wrong';

/** A window with fields to fill in. A field that is refused says beside itself why, and stays marked until it is edited. */
export class CEWinForm extends CEDialogWinBase {
  override clear(): void {
    this.unlistenElement(this.m_display, CTEvent.EVENT_INPUT, this.onInput);
    super.clear();
  }

  /** The window stays until its owner takes it away. */
  protected initForm(): void {
    this.initBase();
    this.m_win_error?.setOpaque();
    this.listenElement(this.m_display, CTEvent.EVENT_INPUT, this.onInput);
  }

  /** Title and buttons, by their text keys. */
  protected labelForm(title: string, ok: string = CELanguageConst.LOBBY_WINDOW_BUTTON_OK): void {
    super.updateLanguage(CELanguageConst.getLanguageStr(title), CELanguageConst.getLanguageStr(ok));
    this.m_text_cancle = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL);
    this.onUpdateLabelCancle();
  }

  /** A field without a label is known by its placeholder, to screen readers too. */
  protected nameField(field: HTMLElement | null, name: string): void {
    field?.setAttribute('placeholder', name);
    field?.setAttribute('aria-label', name);
  }

  protected markField(field: HTMLElement | null, text: string): void {
    field?.classList.add(CLASS_WRONG);
    field?.setAttribute('aria-invalid', 'true');
    field?.scrollIntoView({ block: 'nearest' });
    this.showError(this.m_display, field, text);
  }

  /** The form's own check has failed. */
  protected refuse(field: HTMLElement | null, text: string): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR_SWIM);
    this.markField(field, text);
  }

  /** All checks have passed: raises "event_ok". */
  protected submit(result: object): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.eventCast(CElementsConst.EVENT_OK, 0, result);
  }

  protected close(): void {
    this.removeParentChild();
    this.destroy();
  }

  protected onInput({ target }: Event): void {
    if (!(target instanceof Element)) return;
    this.m_win_error?.makeWay(target);
    target.classList.remove(CLASS_WRONG);
    target.removeAttribute('aria-invalid');
  }
}
