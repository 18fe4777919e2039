import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../../overall/events/CTEvent';
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import type { CTDemand } from '../../../overall/object/CTDemand';
import { CTObject } from '../../../overall/object/CTObject';
import type { CVObject } from '../../../visuals/CVObject';
import { listenAnswer } from '../../account/lobbyAutoLogin';
import type { CVLobby } from '../../CVLobby';
import { closeWindow, showBox } from '../../lobbyWindows';
import { tellFailure } from '../stayGuest';
import type { ISiteNetwork, ISiteTry, TNetworkIdentity } from './ISiteNetwork';

/** Milliseconds that a network has for each answer, and that a player has beyond them in the network's own window. */
const TIME_NETWORK = 15_000;
const TIME_PLAYER = 585_000;
const UNREACHED = 'AUTHOR_FRAME_NO_ANSWER';

/**
 * One sign-in through a network from the web site, or in Yandex Games, with its wait box; the lobby holds it. It ends
 * when the request goes to the club, when it is given up, or with the session.
 */
export class CTSiteSignIn extends CTObject implements ISiteTry {
  private m_win_ra_soc_dialog: CVObject | null = null;
  private m_network: ISiteNetwork | null = null;
  private m_timer?: ReturnType<typeof setTimeout>;

  constructor(
    readonly view: CVLobby,
    /** `SOCIAL_CLIENT` once the request is out. */
    private readonly m_kind: string,
    readonly isAutomatic: boolean,
  ) {
    super();
  }

  start(code: CTDemand<ISiteNetwork>): void {
    const text = CELanguageConst.getLanguageStr(CELanguageConst.AUTHOR_SOC_TEXT_WAIT);
    const ok = CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL;
    this.m_win_ra_soc_dialog = showBox(this.view, { text, ok, onOk: this.view.cancelSocialUsersLogin });
    this.listenTo(this.m_win_ra_soc_dialog, CTEvent.EVENT_DESTROY, this.destroy);
    this.wait();
    void code.load().then(this.step((network) => this.ask(network)));
  }

  override onDestroy(): void {
    clearTimeout(this.m_timer);
    this.m_network?.cancel();
    this.m_win_ra_soc_dialog = closeWindow(this.m_win_ra_soc_dialog);
    super.onDestroy();
  }

  /** The steps call the network's page object, which may throw. */
  step<A extends unknown[]>(run: (...answer: A) => void): (...answer: A) => void {
    return (...answer) => {
      if (this.isDestroy()) return;
      this.wait();
      try {
        run(...answer);
      } catch (error) {
        CTBaseConst.logDEB(`socialUsersLogin "${this.m_kind}" failed`, String(error))();
        this.giveUp(UNREACHED);
      }
    };
  }

  /** Who has said no in the network's window needs no word about it. */
  end(identity: TNetworkIdentity | null): void {
    if (!identity || !this.send(identity)) this.giveUp(this.m_network?.isReached() ? '' : UNREACHED);
  }

  private ask(network: ISiteNetwork | null): void {
    this.m_network = network;
    if (network) network.signIn(this);
    else this.end(null);
  }

  private send(identity: TNetworkIdentity): boolean {
    const { view } = this;
    const user = view.lobby().user;
    if (!user || user.isLogin) return false;
    CTBaseConst.SOCIAL_CLIENT = this.m_kind;
    listenAnswer(view);
    if (!user.doRegLogin({ ...identity, loctopday: view.m_loc_str })) return false;
    this.destroy();
    view.m_user_tools?.lock();
    return true;
  }

  private wait(left = this.isAutomatic ? 0 : TIME_PLAYER): void {
    const onTime = () =>
      left > 0 && this.m_network?.isAsking() ? this.wait(left - TIME_NETWORK) : this.giveUp(UNREACHED);
    clearTimeout(this.m_timer);
    this.m_timer = setTimeout(onTime, TIME_NETWORK);
  }

  private giveUp(word: string): void {
    this.view.cancelSocialUsersLogin();
    if (word) tellFailure(this.view, word);
  }
}
