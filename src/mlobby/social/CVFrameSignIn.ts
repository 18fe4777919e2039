import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { CAPIMailConnection } from '../../overall/social/CAPIMailConnection';
import { callPlatform, listAt, readJson, textAt } from '../../overall/social/outside';
import { CTRequests } from '../../overall/struct/CTRequests';
import { CTUser } from '../../overall/struct/user/CTUser';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { identityFB, identityML, identityOK, identityVK, type TLaunchIdentity } from './frameIdentity';
import { followLanguage } from './socialProfile';
import { stayGuest, tellFailure } from './stayGuest';

/** Milliseconds that the network has to say who plays. */
const TIME_NETWORK = 15_000;
const OK_ATTEMPTS = 4;
const OK_FIELDS = 'uid,first_name,last_name,gender,locale,birthday,url_profile,pic_1,location';

const SILENT = 'AUTHOR_FRAME_NO_ANSWER';
const REFUSED = 'AUTHOR_FRAME_REFUSED';

/**
 * One sign-in inside a network's frame, with its wait sign: asks the network who plays, then the club. It ends with the
 * club's answer, which `onAutoAuthorization` takes, with a failure, or with the session; what comes later is dropped.
 */
export class CVFrameSignIn extends CVObject {
  private m_timer?: ReturnType<typeof setTimeout>;
  /** How often OK has been asked. */
  private m_count_soc_coonect = 0;

  constructor(
    private readonly m_view: CVLobby,
    private readonly m_user: CTUser,
    private readonly m_is_pressed: boolean,
  ) {
    super();
  }

  start(): void {
    this.m_view.m_windows.keep(this);
    this.showSign();
    this.m_view.m_social.setNew(false);
    this.m_timer = setTimeout(() => this.fail(SILENT), TIME_NETWORK);
    const lobby = this.m_view.lobby();
    if (CTBaseConst.isSocialsVK()) this.setRegLoginVK();
    else if (CTBaseConst.isSocialsFB()) this.setRegLoginFB();
    else
      void lobby.prepareSocial().then(() => (CTBaseConst.isSocialsML() ? this.setRegLoginML() : this.setRegLoginOK()));
  }

  override onDestroy(): void {
    clearTimeout(this.m_timer);
    this.removeParentChild();
    super.onDestroy();
  }

  private showSign(): void {
    const sign = this.m_view.load(CElementsConst.VM_WAIT_LOADER_1);
    if (!sign || !this.create(sign)) return;
    sign.classList.add('vmcl_wait_screen');
    this.m_view.layerSwimMess().addChild(sign);
  }

  private setRegLoginVK(): void {
    this.send(identityVK(this.m_view.lobby().core));
  }

  private setRegLoginFB(): void {
    this.send(identityFB(this.m_view.lobby().core));
  }

  private setRegLoginML(): void {
    CAPIMailConnection.whenReady(() => {
      const ask = () => CAPIMailConnection.m_mailru?.common.users.getInfo((users) => this.onGetUserInfoML(users));
      if (!this.isDestroy() && !callPlatform('mailru.common.users.getInfo', ask)) this.fail(REFUSED);
    });
  }

  private onGetUserInfoML(users: unknown): void {
    const record = firstRecord(users);
    if (record) this.send(identityML(this.m_view.lobby().core, record));
    else this.fail(REFUSED);
  }

  private setRegLoginOK(): void {
    if (this.isDestroy()) return;
    const { core, okquery } = this.m_view.lobby();
    this.m_count_soc_coonect++;
    const params = { uids: core.paramGet('logged_user_id') ?? '', fields: OK_FIELDS };
    okquery?.sendRequest('users.getInfo', (event) => this.onGetUserInfoOK(event), params);
  }

  private onGetUserInfoOK({ error, context }: CTEvent<CNCommandPack<string>>): void {
    const answer = error ? null : readJson(context.response);
    const record = firstRecord(answer);
    if (record) {
      CTBaseConst.logDEB('UserInfoOK', JSON.stringify(record))();
      this.send(identityOK(this.m_view.lobby().core, record));
      return;
    }
    const code = parseIntDef(textAt(answer, 'error_code'));
    if (code > 0) CTBaseConst.logDEB(`Error connect soc error_code = ${code}`)();
    CTBaseConst.logDEB(`Error connect soc err = ${error}`, ` Count = ${this.m_count_soc_coonect}`)();
    if (this.m_count_soc_coonect < OK_ATTEMPTS) CTBaseConst.addFunRunQueryFreeCursor(() => this.setRegLoginOK(), null);
    else {
      CTBaseConst.logDEB(`Error connect client soc set count = ${this.m_count_soc_coonect}`)();
      this.fail(error ? SILENT : REFUSED);
    }
  }

  /** The request has a time limit of its own. */
  private send(identity: TLaunchIdentity): void {
    if (this.isDestroy()) return;
    clearTimeout(this.m_timer);
    const language = followLanguage(this.m_view, identity.language);
    for (const type of [CTUser.EVENT_LOGIN, CTUser.EVENT_REGISTR])
      this.listenTo(this.m_user.dispatcher, type, this.onAnswer);
    const isSent = this.m_user.doRegLoginSocial({ ...identity, language, loctopday: this.m_view.m_loc_str });
    if (!isSent) this.fail(this.m_is_pressed ? REFUSED : '');
  }

  private onAnswer({ error }: CTEvent): void {
    this.destroy();
    if (error === 0 || error === CTUser.ERROR_AUTHORIZATION_BLOCK) return;
    if (error === CTRequests.ERROR_SILENCE) tellFailure(this.m_view, SILENT);
    else if (this.m_is_pressed) tellFailure(this.m_view, REFUSED);
  }

  private fail(word: string): void {
    if (this.isDestroy()) return;
    this.destroy();
    stayGuest(this.m_view, word);
  }
}

function firstRecord(answer: unknown): object | null {
  const [record] = listAt(answer) ?? [];
  return typeof record === 'object' ? record : null;
}
