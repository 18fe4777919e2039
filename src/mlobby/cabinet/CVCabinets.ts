import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTDemand } from '../../overall/object/CTDemand';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CVLobby } from '../CVLobby';
import { closeWindow } from '../lobbyWindows';
import type { CVNavigatorCabinet } from './CVNavigatorCabinet';

const CABINET = new CTDemand(() => import('./CVNavigatorCabinet'));

export interface TProfileWish {
  readonly uid: number;
  /** Id of the tab to begin with, and the thing to choose there. */
  readonly tab?: string;
  readonly thing?: number;
  /** Puts the filled window on the screen. */
  readonly place: (win: CVNavigatorCabinet) => void;
}

/** Opens and closes the profile windows of all screens, at most one for each opener. The lobby owns it. */
export class CVCabinets {
  /** A wish stands here until its code has come. */
  private readonly m_wishes = new WeakMap<object, TProfileWish>();
  private readonly m_open = new Map<object, CVNavigatorCabinet>();

  constructor(private readonly m_view: CVLobby) {}

  /** A press on a player in a tab: the profile comes on that tab's layer. A guest has to sign in first. */
  show(uid: string, layer: CEDialogs): void {
    const isLogin = this.m_view.lobby().user?.isLogin;
    CTSoundConst.playSoundType(isLogin ? CTSoundConst.SOUND_TYPE_BUTTON : CTSoundConst.SOUND_TYPE_WARNING);
    if (isLogin) this.open(layer, { uid: parseIntDef(uid, 0), place: (win) => win.showOn(layer) });
    else this.m_view.beginAuthorization();
  }

  open(owner: object, wish: TProfileWish): void {
    this.close(owner);
    this.m_wishes.set(owner, wish);
    this.m_view.openScreen(CABINET, ({ CVNavigatorCabinet: Cabinet }) => {
      const { session } = this.m_view.lobby();
      if (!session || this.m_wishes.get(owner) !== wish) return;
      const win = new Cabinet(this.m_view.load(Cabinet.DEF_ID_WINDOW_PROFIL), this.m_view, session);
      this.keep(owner, win);
      win.initLK(wish.uid, wish.tab, wish.thing);
      wish.place(win);
    });
  }

  close(owner: object): void {
    this.m_wishes.delete(owner);
    closeWindow(this.m_open.get(owner) ?? null);
  }

  private keep(owner: object, win: CVNavigatorCabinet): void {
    const listen = (type: string, run: () => void): void => win.addEventListener(type, CTEvent.CBind(this, run));
    this.m_open.set(owner, win);
    this.m_view.m_windows.keep(win);
    listen(CElementsConst.EVENT_OK, () => closeWindow(win));
    listen(CElementsConst.EVENT_CANCLE, () => closeWindow(win));
    listen(CElementsConst.EVENT_LOAD_IMAGE, this.m_view.onUpdateAvatar);
    listen(CTEvent.EVENT_DESTROY, () => this.m_open.delete(owner));
  }
}
