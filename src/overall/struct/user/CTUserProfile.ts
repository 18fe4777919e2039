import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import { CNConst } from '../../network/CNConst';
import type { CTNode } from '../../object/CTNode';
import { childNode, readInt, readTime, requestNode } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst } from './CTUserConst';
import { readAccount } from './readAccount';
import { readRatings } from './readRatings';
import { type SavedProfile, savedProfile, saveRequest } from './saveRequest';

const DAY = 86_400_000;
/** Milliseconds. */
const AVATAR_LIMIT = 80_000;

/** The own profile: loading, saving, the photo and the game statistics. */
export class CTUserProfile extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    ['prof_get', (answer, error) => this.onProfileLoad(answer, error)],
    ['prof_set', (_, error) => this.onProfileSave(error)],
    ['stat', (answer, error) => this.onStatGame(answer, error)],
    ['sttur', (answer, error) => this.onStatGameTur(answer, error)],
  ]);
  /** What the save that is being answered had sent. */
  private m_saved: SavedProfile | null = null;

  doProfileLoad(): boolean {
    const sent = this.ask('prof_get', () => this.onSilence());
    if (sent) this.m_user.trace(requestNode('user').toPrint());
    return sent;
  }

  doProfileSave(): boolean {
    if (!this.m_user.isLogin) return false;
    const saved = savedProfile(this.m_user);
    const onAnswer = () => {
      this.m_saved = saved;
    };
    return this.m_user.m_userIO.httpSend('prof_set', saveRequest(this.m_user, saved), '', onAnswer) > 0;
  }

  doStatGame(method: string): void {
    if (this.m_user.isLogin)
      this.m_user.m_userIO.httpSend(method, requestNode('user', { id: this.m_user.m_id, type: 'fun' }));
  }

  doSendTelefon(telefon: string, turid: number): void {
    const request = requestNode('user', { turid, telefon: CElementsConst.encodeChatMessage(telefon) });
    if (this.m_user.isLogin) this.m_user.m_userIO.httpSend('settelefon', request);
  }

  /** Asks the club to fetch the player's photo from the social network. */
  setUpdateNewLoadAvatar(): void {
    const url = CTBaseConst.getParametrStr(CTUserConst.URL_LOAD_AVATAR_VK);
    if (!url) return;
    const { m_purl: purl, m_id: uid, m_pkey: sign } = this.m_user;
    const form = new URLSearchParams({ purl, uid, sign });
    if (!CTBaseConst.isSocials()) form.append('bauth', '1');
    form.append('nocash', CElementsConst.getNoChahe());
    this.m_user.lobby.network?.urlSendAsync(url, form, () => this.m_user.onNewLoadAvatar(), AVATAR_LIMIT);
  }

  onProfileLoad(answer: CTNode, error: number): void {
    if (error) {
      this.m_user.trace('profile load error', error);
      this.m_user.dispatchEvent(CTUserConst.EVENT_PROFILE_LOAD, 1);
      return;
    }
    const data = childNode(answer, 'ok.user');
    if (!data) {
      this.m_user.dispatchEvent(CTUserConst.EVENT_REGISTR, 1);
      return;
    }
    // An answer to a player who has signed out meanwhile must not bring that account back.
    if (data.isAttr('id') && readInt(data, 'id') !== this.m_user.m_uid) return;
    this.readProfile(data);
    readRatings(this.m_user, childNode(answer, 'ok.ratings'));
    this.m_user.m_capabilitys = new Map(
      answer.getNodes('ok.possibilities.possibility')?.map((node) => [node.getAttr('code'), node.getAttr('value')]),
    );
    this.m_user.trace('profile load ok');
    this.m_user.updateLanguage();
    this.m_user.dispatchEvent(CTUserConst.EVENT_PROFILE_LOAD);
    this.ask('prof_fb');
    this.ask('prof_it');
    if (CTBaseConst.isSocials() && this.m_user.m_first_update_data) this.m_user.doUpdateData();
  }

  onProfileSave(error: number): void {
    if (error) this.m_user.m_newData.reset();
    else {
      Object.assign(this.m_user, this.m_saved);
      this.m_user.updateLanguage();
    }
    this.m_user.dispatchEvent(CTUserConst.EVENT_PROFILE_SAVE, error);
  }

  onStatGame(answer: CTNode, error: number): void {
    this.readStat(answer, error, 'm_gamestat', CTUserConst.EVENT_GAME_STAT_GET);
  }

  onStatGameTur(answer: CTNode, error: number): void {
    this.readStat(answer, error, 'm_gamestat_tur', CTUserConst.EVENT_GAME_STAT_TUR_GET);
  }

  /** For requests that only name the player's session. */
  ask(method: string, onSilence?: () => void): boolean {
    const { isLogin, m_requests, m_userIO } = this.m_user;
    const asking = { adress: CNConst.ADRESS_TO_PROGRAM, onSilence };
    return isLogin && m_requests.send(m_userIO, method, requestNode('user'), asking);
  }

  private onSilence(): void {
    this.m_user.dispatchEvent(CTUserConst.EVENT_PROFILE_LOAD, 1);
    this.m_user.dispatchEvent(CTUserConst.EVENT_NO_ANSWER);
  }

  private readProfile(data: CTNode): void {
    const user = this.m_user;
    readAccount(user, data, false);
    user.m_limit = readInt(data, 'limit');
    user.m_furl = readInt(data, 'furl') > 0;
    user.m_status = data.getAttr('status');
    user.m_statusLeft = readInt(data, 'statusleft');
    user.m_statusData = data.getAttr('stdat');
    const now = readTime(data, 'dtime');
    const registered = readTime(data, 'register');
    user.m_curday = now && registered ? (now.getTime() - registered.getTime()) / DAY : 0;
  }

  private readStat(answer: CTNode, error: number, field: 'm_gamestat' | 'm_gamestat_tur', event: string): void {
    const games = error ? null : childNode(answer, 'games');
    if (games) this.m_user[field] = games.toString();
    this.m_user.dispatchEvent(event, games ? 0 : error || 1);
  }
}
