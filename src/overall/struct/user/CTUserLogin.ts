import { CTAndroidAPI } from '../../../android/CTAndroidAPI';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CNConst } from '../../network/CNConst';
import type { CNCallback } from '../../network/callAnswer';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTNode } from '../../object/CTNode';
import { CTLocation } from '../CTLocation';
import { CTLocationTurnir } from '../CTLocationTurnir';
import { childNode, readInt, readText, requestNode } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst, type TLoginPlace } from './CTUserConst';
import { readAccount } from './readAccount';
import { readTickets } from './userTickets';

const code = CTFunStat.codeURL_COI_1251;

/** Signing in and out, and the fast registration of a device. */
export class CTUserLogin extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    ['author', (answer, error) => this.onLogin(answer, error)],
    ['logout', () => this.onLogout()],
  ]);

  doLogin(login: string, password: string, loctopday: string): boolean {
    if (!this.isFree || !login || !password) return false;
    this.m_user.trace('login...');
    const sent = this.author({ login: code(login), password: code(password), loctopday });
    this.m_user.m_login_last_auth = login;
    return sent;
  }

  doLoginMobil(sign: string): boolean {
    if (!this.isFree || !sign || !CTBaseConst.isPlatformAndroidApp()) return false;
    this.m_user.trace('mlogin...');
    const { aid, sn, mf } = readDevice();
    const sent = this.author({ aid: code(aid), sn: code(sn), mf: code(mf), sign: code(sign) });
    this.m_user.m_login_last_auth = `aid_${aid}_sn_${sn}_mf_${mf}`;
    return sent;
  }

  doRegistrationAndroid(
    nick: string,
    gender: string,
    picture: string,
    hash: string,
    friend = '',
    callback: CNCallback | null = null,
  ): boolean {
    if (this.m_user.isLogin) return false;
    const { aid, sn, mf } = readDevice();
    const request = requestNode('user', {
      aid: code(aid),
      sn: code(sn),
      mf: code(mf),
      nick: code(nick),
      gender,
      code: picture,
      hash,
      myfriend: friend,
      lang: CELanguageConst.getCurLanguage(),
      birthday: '1899-00-00',
    });
    return this.m_user.m_userIO.sockSend('fastreg', request, CNConst.ADRESS_TO_PROGRAM, callback) > 0;
  }

  doLogout(): void {
    this.m_user.trace('logout...');
    if (this.m_user.isLogin) {
      this.m_user.m_lobbyIO.sockSend('out_project', requestNode('data'));
      this.onLogout();
    }
    this.m_user.trace('logout user ok');
  }

  onLogout(): void {
    this.m_user.reset();
    this.m_user.forgetRefundRequests();
    this.m_user.trace('logout ok');
    this.m_user.dispatchEvent(CTUserConst.EVENT_LOGOUT);
  }

  /** The answer to a login by password or by sign key. */
  onLogin(answer: CTNode, error: number): void {
    this.m_user.m_fsigning_in = false;
    const data = childNode(answer, 'user');
    if (error || !data || readInt(data, 'id') <= 0) {
      this.m_user.trace('login error', error);
      this.sendLogin(error || 1);
      return;
    }
    this.m_user.m_id = data.getAttr('id');
    this.m_user.m_uid = readInt(data, 'id');
    this.m_user.m_flimit = data.getAttr('limit') === '1';
    this.m_user.trace('user id=', this.m_user.m_id, 'ok');
    this.m_user.trace('login ok');
    readTickets(this.m_user, data);
    this.sendLogin(0, readPlace(answer, data));
  }

  /** The answer to a sign-in through a social network, which makes the account at the first time. */
  onRegLogin(answer: CTNode, error: number): void {
    this.m_user.m_fsigning_in = false;
    CTBaseConst.logDEB('CTUser::onRegLogin()', `error = ${error}`)();
    const data = childNode(answer, 'ok') ?? answer;
    const user = childNode(data, 'user');
    if (error || !user || readInt(user, 'id') <= 0) {
      this.reportFailure(error);
      this.sendLogin(error || 1);
      return;
    }
    const social = childNode(data, 'dopsoc');
    if (!social) {
      this.m_user.reset();
      this.sendLogin(2);
      return;
    }
    this.m_user.m_newData.setInfo(this.m_user);
    this.m_user.m_id = user.getAttr('id');
    this.m_user.m_uid = readInt(user, 'id');
    readAccount(this.m_user, user, true);
    this.m_user.m_flimit = user.getAttr('limit') === '1';
    this.enter(data, user, social);
  }

  private get isFree(): boolean {
    return !this.m_user.isLogin && !this.m_user.m_fsigning_in;
  }

  private enter(data: CTNode, user: CTNode, social: CTNode): void {
    const created = readInt(social, 'reg') > 0;
    this.readSocial(social, created);
    if (created) this.m_user.dispatchEvent(CTUserConst.EVENT_REGISTR);
    else {
      this.m_user.m_first_update_data = true;
      this.sendLogin(0, readPlace(data, user));
    }
    // A listener may have signed the user out again.
    if (this.m_user.isLogin) readTickets(this.m_user, user);
    this.m_user.updateLanguage();
  }

  private readSocial(social: CTNode, created: boolean): void {
    const purl = readText(social, 'purl');
    CTBaseConst.logDEB('!!! purl = ', purl)();
    if (social.isAttr('pkey')) this.m_user.m_pkey = social.getAttr('pkey');
    if (social.isAttr('akey') && !CTBaseConst.isSocialsVK()) this.m_user.m_auth_key = social.getAttr('akey');
    const isNew = CTBaseConst.isSocials() ? purl !== this.m_user.m_purl : created;
    if (this.m_user.m_purl && isNew) this.m_user.setUpdateNewLoadAvatar();
  }

  private author(attributes: Record<string, string>): boolean {
    const { id, key } = this.m_user.session;
    const request = requestNode('user', { sid: id ?? '', key: key ?? '', ...attributes });
    this.m_user.m_fsigning_in = true; // a request that fails at once is answered before it returns
    const sent = this.m_user.m_userIO.httpSend('author', request) > 0;
    if (!sent) this.m_user.m_fsigning_in = false;
    this.m_user.trace(request.toPrint());
    return sent;
  }

  private sendLogin(error: number, place: TLoginPlace | null = null): void {
    this.m_user.dispatcher.eventCast(CTUserConst.EVENT_LOGIN, error, place);
  }

  /** Inside a social network nobody can try another login, so support hears of the failure. */
  private reportFailure(error: number): void {
    if (!error) CTBaseConst.logDEB("CTUser::onRegLogin() - Error Parse Node 'user' ")();
    if (!CTBaseConst.isSocials() || CTBaseConst.DEBUG || error === CTUserConst.ERROR_AUTHORIZATION_BLOCK) return;
    const detail = error ? '' : "no 'user' node ";
    CElementsConst.sendErrorRepportToSupport(` Auto system report error onRegLogin ${detail}`);
  }
}

function readDevice(): { aid: string; sn: string; mf: string } {
  return {
    aid: CTAndroidAPI.getAndroidId(),
    sn: CTAndroidAPI.getSerialNumber(),
    mf: CTAndroidAPI.getManufacturer(),
  };
}

/** Null when the answer names no place. */
function readPlace(data: CTNode, user: CTNode): TLoginPlace | null {
  const location = childNode(data, 'location');
  if (!location) return null;
  const place = new CTLocation();
  place.m_handler = location.getAttr('handle');
  if (location.isAttr('room')) place.m_room = readInt(location, 'room');
  if (location.isAttr('table')) place.m_table = readInt(location, 'table');
  return { m_loc1: place, m_loc2: readTournamentPlace(data), m_repl: user.getAttr('repl') === '1' };
}

function readTournamentPlace(data: CTNode): CTLocationTurnir | null {
  const location = childNode(data, 'loctur');
  if (!location) return null;
  const place = new CTLocationTurnir();
  place.m_handler = location.getAttr('hand');
  place.m_tur_id = readInt(location, 'id');
  place.m_table_id = readInt(location, 'tid');
  return place;
}
