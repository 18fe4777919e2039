import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinAuthorization } from '../../overall/elements/account/CEWinAuthorization';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTDemand } from '../../overall/object/CTDemand';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import type { ILobbyPart } from '../ILobbyPart';
import { CTSiteSignIn } from '../social/site/CTSiteSignIn';
import type { ISiteNetwork } from '../social/site/ISiteNetwork';
import { stayGuest } from '../social/stayGuest';

/** By the kind of sign-in. The code for a network is fetched when somebody signs in through it. */
const NETWORKS: ReadonlyMap<string, CTDemand<ISiteNetwork>> = new Map<string, CTDemand<ISiteNetwork>>([
  [CTBaseConst.SOCIAL_LOGIN_VK, new CTDemand(() => import('../social/site/vkLogin'))],
  [CTBaseConst.SOCIAL_LOGIN_ML, new CTDemand(() => import('../social/site/mailLogin'))],
  [CTBaseConst.SOCIAL_LOGIN_FB, new CTDemand(() => import('../social/site/facebookLogin'))],
  [CTBaseConst.SOCIAL_CLIENT_YA, new CTDemand(() => import('../social/site/yandexLogin'))],
]);

/** The sign-in through a network, one at a time. The lobby owns it. */
export class CTSocialSignIn implements ILobbyPart {
  private m_try: CTSiteSignIn | null = null;
  /** The last sign-in has made a new account, which the profile has not told yet. */
  private m_is_new = false;

  constructor(private readonly m_view: CVLobby) {}

  /** From the web site. */
  get current(): CTSiteSignIn | null {
    return this.m_try;
  }

  get isNew(): boolean {
    return this.m_is_new;
  }

  setNew(isNew: boolean): void {
    this.m_is_new = isNew;
  }

  /** With `auto` the network is only asked for a login that it has. */
  start(type: string, auto: boolean): void {
    const { user } = this.m_view.lobby();
    if (type === CVLobbyConst.FASTREG_CONVERT) {
      if (user?.isLogin) this.m_view.startFRegConvert();
      return;
    }
    if (this.m_try || user?.isLogin) return;
    if (type === CEWinAuthorization.FASTREG_USER) {
      this.m_view.onShowRegistrationEx(true);
      return;
    }
    const network = NETWORKS.get(type);
    // a request that is out would be answered in the name of the wrong network
    if (network && !user?.m_fsigning_in) this.open(network, new CTSiteSignIn(this.m_view, type, auto));
  }

  /** Gives it up; the player goes on as a guest. */
  cancel(): void {
    this.m_try?.destroy();
    // the window has gone for this sign-in
    if (!this.m_view.m_win_authorization?.parent) this.m_view.m_sign_in.dropWish();
    if (CTBaseConst.isSocialsLogin()) CTBaseConst.SOCIAL_CLIENT = '';
    stayGuest(this.m_view);
  }

  endSession(): void {
    this.m_try?.destroy();
    this.m_is_new = false;
  }

  private open(network: CTDemand<ISiteNetwork>, one: CTSiteSignIn): void {
    const onEnd = (): void => {
      this.m_try = null;
    };
    this.m_try = one;
    one.addEventListener(CTEvent.EVENT_DESTROY, CTEvent.CBind(this, onEnd));
    one.start(network);
  }
}
