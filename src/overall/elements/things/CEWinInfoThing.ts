import { CTEvent } from '../../events/CTEvent';
import { CTSoundConst } from '../../sound/CTSoundConst';
import type { CTUserItem } from '../../struct/CTUserItem';
import { CEDialogWinOk } from '../windows/CEDialogWinOk';

/** A small notice of a thing that the player has received. A click on its text shows the thing. */
export class CEWinInfoThing extends CEDialogWinOk {
  static readonly DEF_ID_WINDOW_THING = 'vm_window_info_things';

  private m_fun_thing: ((item: CTUserItem) => void) | null = null;
  private m_data: CTUserItem | null = null;

  initWinTings(text = '', fun: ((item: CTUserItem) => void) | null = null, data: CTUserItem | null = null): void {
    this.initOK(text, 'ok', true);
    this.m_fun_thing = fun;
    this.m_data = data;
    this.listenElement(this.m_name?.display(), CTEvent.MOUSE_CLICK, this.onMouseClickInfo);
  }

  override onDestroy(): void {
    this.unlistenElement(this.getHtmlObject(CEDialogWinOk.INIT_OBJ_NAME), CTEvent.MOUSE_CLICK, this.onMouseClickInfo);
    this.m_fun_thing = null;
    super.onDestroy();
  }

  private onMouseClickInfo(): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    if (this.m_data) this.m_fun_thing?.(this.m_data);
    this.removeParentChild();
    this.destroy();
  }
}
