/*
 * Keeps a preference table's scores in two places: short numbers on a slip that lies on the table,
 * and the full sheet in a window that a click on the slip opens. The window is built once and
 * afterwards only joins or leaves the dialog layer, so what is written while it is closed is there
 * when it opens. A call of setScore fills the fields of one seat in both places and then renews
 * the spoken text of the whole sheet.
 */
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEDialogWinOk } from '../../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../../overall/events/CTEvent';
import { labelParts } from '../../overall/language/labelParts';
import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';
import type { CETableGame } from '../sdk/CETableGame';
import type { CTPreferencePlace } from './CTPreferencePlace';
import { describeSheet } from './describeSheet';

/** The score sheet, owned by the table's view: a slip on the table with the three scores, which opens the whole sheet. */
export class CEPrefSheet extends CVObject {
  private readonly m_score_window: CEDialogWinOk;
  private readonly getText = (key: string): string => this.m_table_v.getCore().getLanguageStr(key);

  constructor(private readonly m_table_v: CETableGame) {
    super();
    this.create(m_table_v.getResInTable('eo_button_score'));
    this.m_score_window = new CEDialogWinOk(m_table_v.getCore().getHtmlTemlate('vm_lib_win_game_preference_score'));
    this.m_score_window.initOK();
    this.listenTo(this.m_score_window, CElementsConst.EVENT_OK, this.onCloseScore);
    this.listenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onClickScore);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onClickScore);
    // An open window still hangs in the dialog layer, outside this view, so it is taken out before
    // it is destroyed.
    this.onCloseScore();
    this.m_score_window.destroy();
    super.onDestroy();
  }

  /** `size`: that of a full bullet. */
  updateLanguage(size: number): void {
    const title = this.getText('GAMES_TEXT_SCORE_GAME');
    this.m_score_window.updateLanguage(title, this.getText('PROVODNIK_B_CLOSE'));
    labelParts(this.m_score_window.display() as Element, this.getText);
    if (this.m_display) setDrawnButton(this.m_display, title);
    write(this.m_score_window, 'eo_base', size);
  }

  /** The fields of the seat at this position. Only a score shows its 0, and NaN empties them all. */
  setScore(pos: number, seat: CTPreferencePlace, score: number): void {
    // The new names are the ones the class names in the sheet are built from: m_bullet of position
    // 1 goes to eo_pula_1.
    const { m_mount: gora, m_bullet: pula, m_vistleft: vist_left, m_vistright: vist_right } = seat;
    const isEmpty = Number.isNaN(score);
    write(this, `eo_num_${pos}`, isEmpty ? '' : score);
    write(this.m_score_window, `eo_score_${pos}`, isEmpty ? '' : score);
    write(this.m_score_window, `eo_nick_${pos}`, seat.isFree() ? '' : seat.m_nick);
    for (const [name, points] of Object.entries({ gora, pula, vist_left, vist_right })) {
      // A 0 is falsy and leaves the field blank just as NaN for the score does, while a 10 is
      // written as it is.
      write(this.m_score_window, `eo_${name}_${pos}`, (!isEmpty && points) || '');
    }
    this.describe();
  }

  /** On the sheet a number has its meaning from its place, which nobody hears. */
  private describe(): void {
    const sheet = CVObject.getElementObj<Element>(this.m_score_window.display(), 'vmcl_sheet');
    const seats = this.m_table_v.m_places_v.flatMap(({ m_place }) => (m_place ? [m_place as CTPreferencePlace] : []));
    // One label covers the seats together, so a change at one of them rewrites it whole.
    sheet?.setAttribute('aria-label', seats.map((seat) => describeSheet(seat, this.getText)).join('. '));
  }

  onClickScore(): void {
    this.m_table_v.m_layer_dialog.addChild(this.m_score_window.display() as Element);
  }

  private onCloseScore(): void {
    this.m_score_window.removeParentChild();
  }
}

/**
 * Replaces the old text instead of adding to it; a class that the part lacks is passed over.
 */
function write(part: CVObject, className: string, value: string | number): void {
  CVObject.getElementObj<Element>(part.display(), className)?.replaceChildren(String(value));
}
