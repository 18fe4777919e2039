import type { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';

/** Opens and closes the profile windows of all screens. The lobby owns it. */
export class CVCabinets {
  constructor(private readonly m_view: CVLobby) {}

  /** A press on a player in a tab: the profile comes on that tab's layer. A guest has to sign in first. */
  show(_uid: string, _layer: CEDialogs): void {
    const isLogin = this.m_view.lobby().user?.isLogin;
    CTSoundConst.playSoundType(isLogin ? CTSoundConst.SOUND_TYPE_BUTTON : CTSoundConst.SOUND_TYPE_WARNING);
    if (isLogin) notOffered('profile');
    else this.m_view.beginAuthorization();
  }

  close(_owner: object): void {
    notOffered('profile');
  }
}
