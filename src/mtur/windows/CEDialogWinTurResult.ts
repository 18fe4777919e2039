import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { CVObject } from '../../visuals/CVObject';
import { CETurResultElement, type TPrize } from './CETurResultElement';

/** The message box of a tournament; under its text it can show who has taken a prize place. */
export class CEDialogWinTurResult extends CEDialogWinBase {
  private m_result: CETurResultElement | null = null;

  override onDestroy(): void {
    this.m_result?.destroy();
    this.m_result = null;
    super.onDestroy();
  }

  /** After `initBase`. `nick` is plain text, `avatar` the picture's number. */
  visibleWin(
    place: number,
    uid: string,
    nick: string,
    avatar: number,
    _status: number | string,
    wins: readonly TPrize[],
    bank = 0,
  ): void {
    this.m_result ??= this.createBadge();
    const url = CElementsConst.getUrlAvatar(avatar, parseIntDef(uid), false);
    this.m_result.setPlace(place);
    this.m_result.setAvatar(CTBaseConst.convertHtmlText(nick), url, uid);
    this.m_result.setWins(wins, bank);
  }

  private createBadge(): CETurResultElement {
    const badge = new CETurResultElement(CTBaseConst.getTemplateHTMLs(CETurResultElement.ID_TEMPLATE));
    badge.visibleWins(true);
    CVObject.appendChildLUL(this.m_text?.display(), badge.display());
    return badge;
  }
}
