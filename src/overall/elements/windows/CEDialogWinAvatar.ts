import { CTBaseConst } from '../../../base/CTBaseConst';
import type { TListener } from '../../events/CTEvent';
import { CEAvatar } from '../people/CEAvatar';
import { CEDialogWinBase } from './CEDialogWinBase';

/** A message box with a player's avatar: what that player offers, answers or is told. */
export class CEDialogWinAvatar extends CEDialogWinBase {
  private m_avatar: CEAvatar | null = null;

  /** Nick, picture address, user id and things of the player; then as for `initBase`. */
  initAvatar(
    avatarn = '',
    avataru = '',
    uid = '',
    things = '',
    name = '',
    text = '',
    one_ok = false,
    text_ok = 'ok',
    text_cancle = 'cancle',
    time_ok = 0,
    time_cancle = 0,
    auto_remov = false,
    fun_ok: TListener | null = null,
    fun_cancle: TListener | null = null,
  ): void {
    this.initBase(name, text, one_ok, text_ok, text_cancle, time_ok, time_cancle, auto_remov, fun_ok, fun_cancle);
    const base = this.getHtmlObject('eo_avatar_base');
    if (!base) return;
    this.m_avatar?.destroy();
    this.m_avatar = new CEAvatar(base);
    this.m_avatar.setName(CTBaseConst.convertHtmlText(avatarn));
    this.m_avatar.setImage(avataru, uid, things);
    this.announce('aria-describedby', this.getHtmlObject('eo_name_view'), this.m_text?.display());
  }

  override onDestroy(): void {
    this.m_avatar?.destroy();
    super.onDestroy();
  }
}
