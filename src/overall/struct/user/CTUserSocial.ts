/*
 * Turns an identity into a request to the server, either from a site (`soc_ra`) or from inside a
 * network's frame (`vkreg`). Both ways run alike: check the identity, record it in the user and in
 * the pending edit, build the request and hand it to `send`, whose answer goes on to
 * `CTUserLogin`. The frame way also leaves the identity with `CTUserUpdate`, which compares it
 * with the profile later.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CNConst } from '../../network/CNConst';
import { CTNode } from '../../object/CTNode';
import { parseIntDef } from '../../object/parseIntDef';
import { CTRequests } from '../CTRequests';
import type { CTUser } from './CTUser';
import type { CTUserLogin } from './CTUserLogin';
import type { CTUserUpdate } from './CTUserUpdate';
import {
  clientType,
  forClub,
  frameRequest,
  siteRequest,
  type TAnyIdentity,
  type TFrameIdentity,
  type TSiteIdentity,
} from './socialRequests';

const WHITE = 0xffffff;

/**
 * The sign-in of a player for whom a platform vouches; the first one makes the account. It always ends with
 * `EVENT_LOGIN` or `EVENT_REGISTR`, after too long a silence with the error `CTRequests.ERROR_SILENCE`.
 */
export class CTUserSocial {
  /**
   * Made by the first `send` and then shared by both kinds of sign-in; before that `cancel` has
   * nothing to do.
   */
  private m_requests: CTRequests | null = null;

  constructor(
    private readonly m_user: CTUser,
    private readonly m_sign_in: CTUserLogin,
    private readonly m_update: CTUserUpdate,
  ) {}

  doRegLogin(identity: TSiteIdentity): boolean {
    if (!this.canSend(identity)) return false;
    const who = forClub(identity);
    this.record(who, [CTBaseConst.SOCIAL_CLIENT, who.vuid]);
    return this.send('soc_ra', siteRequest(who));
  }

  doRegLoginSocial(identity: TFrameIdentity): boolean {
    if (!this.canSend(identity)) return false;
    // The account's own email is spread last and so replaces one in the identity.
    const who = { ...forClub(identity), email: this.m_user.m_email };
    this.m_user.m_access_token = '';
    this.m_user.m_secret = who.secret;
    // In a client of a single game its type stands between network and id, which keeps the names
    // of one player in two games apart.
    this.record(who, [CTBaseConst.SOCIAL_CLIENT, ...(CTBaseConst.isSingleGame() ? [clientType()] : []), who.vuid]);
    // Keeps the identity as it was given, not the copy that `forClub` returned.
    this.m_update.keep(identity);
    return this.send('vkreg', frameRequest(who));
  }

  cancel(): void {
    this.m_requests?.cancel();
  }

  /**
   * Empty strings count as missing. A sign-in that is still unanswered does not stop a new one.
   */
  private canSend({ aid, vuid, akey }: TSiteIdentity | TFrameIdentity): boolean {
    return !this.m_user.isLogin && !!aid && !!vuid && !!akey;
  }

  /** The pending profile counts wherever the answer is silent. */
  private record(who: TAnyIdentity, name: string[]): void {
    const user = this.m_user;
    user.m_aid = who.aid;
    user.m_auth_key = who.akey;
    user.m_vuid = name.join('');
    user.m_login_last_auth = name.join('_');
    user.m_api_settings = parseIntDef(who.api_settings);
    // The edit starts as a copy of the account, then the identity is laid over it. Login, name,
    // password and nick are emptied.
    user.setInfo(user.m_newData);
    Object.assign(user.m_newData, {
      ...{ m_login: '', m_name: '', m_password: '', m_nick: '', m_email: who.email, m_birthday: who.birthday },
      ...{ m_gender: parseIntDef(who.gender), m_language: who.language, m_color: WHITE, m_avatar: 1 },
      ...{ m_phone: who.phone, m_country: who.country, m_city: who.city, m_purl: who.purl, m_lurl: who.lurl },
      ...{ m_hobby: who.hobby, m_credo: who.credo, m_meet: who.meet },
    });
  }

  /** A later request takes the place of an earlier one, as its identity has. */
  private send(method: string, request: CTNode): boolean {
    const user = this.m_user;
    // Wrapped in a node even when the answer is null, so `onRegLogin` gets one after an error too.
    const onEnd = (error: number, answer: CTNode | null) => this.m_sign_in.onRegLogin(new CTNode(answer), error);
    user.trace('login...');
    // Must be set before sending: when the request ends within `send`, the flag may already be
    // cleared again, and the return value tells the caller so.
    user.m_fsigning_in = true;
    this.m_requests ??= new CTRequests(user.m_userIO);
    this.m_requests.send(method, request, onEnd, { topic: 'login', adress: CNConst.ADRESS_TO_PROGRAM });
    return user.m_fsigning_in;
  }
}
