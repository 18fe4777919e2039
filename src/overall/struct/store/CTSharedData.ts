import { CTAndroidAPI } from '../../../android/CTAndroidAPI';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTSecretStore } from './CTSecretStore';
import { CTStoredMap } from './CTStoredMap';
import { LoginData } from './LoginData';
import { readRecord, type StoredRecord, writeRecord } from './storedRecord';

const PASS = 'pass';
const SIGN = 'sign';

/**
 * The record and the protected storage are written one after the other, and by several pages. So a password is kept
 * behind this mark of its login, and counts for no other.
 */
function markOf(login: string): string {
  return JSON.stringify(login);
}

/**
 * What the client remembers from one visit to the next: the sign-in, the settings of lobby and games (`getGameData`)
 * and further data (`getDataSAll`). The application controller owns the one instance. Password and sign key lie apart
 * in a protected storage; inside a social network the store has records of its own.
 */
export class CTSharedData {
  static readonly NAME_PROFILE_VM = 'profile';
  static readonly NAME_DATAGAME_VM = 'datagame';
  static readonly NAME_DATAMORE_VM = 'datamore';
  static readonly NAME_PROFILE_SOC = 'profile_soc';
  static readonly NAME_DATAGAME_SOC = 'datagame_soc';
  static readonly NAME_DATAMORE_SOC = 'datamore_soc';
  static NAME_PROFILE: string = CTSharedData.NAME_PROFILE_VM;
  static NAME_DATAGAME: string = CTSharedData.NAME_DATAGAME_VM;
  static NAME_DATAMORE: string = CTSharedData.NAME_DATAMORE_VM;

  /** Stands for the password of a sign-in through a social network, whose login ends in `SOCIAL_LOGIN`. */
  private static readonly SOCIAL_MARK = '1';
  private static readonly SOCIAL_LOGIN = '_soc';

  private m_fempty = true;
  private readonly m_udata = new LoginData();
  private readonly m_gdata = new CTStoredMap();
  private readonly m_mdata = new CTStoredMap();
  private readonly m_secrets = new CTSecretStore();

  static getStoreObj(name: string): StoredRecord | null {
    return readRecord(name);
  }

  /** Reads the records at once; resolves when password and sign key are there too, before which no session opens. */
  async initShare(): Promise<void> {
    if (CTBaseConst.isSocials()) {
      CTSharedData.NAME_PROFILE = CTSharedData.NAME_PROFILE_SOC;
      CTSharedData.NAME_DATAGAME = CTSharedData.NAME_DATAGAME_SOC;
      CTSharedData.NAME_DATAMORE = CTSharedData.NAME_DATAMORE_SOC;
    }
    this.getDataLogin();
    this.getDataGame();
    this.getDataMore();
    await this.m_secrets.open(CTSharedData.NAME_PROFILE);
    await this.protectOldRecord();
  }

  getDataLogin(): boolean {
    const stored = readRecord(CTSharedData.NAME_PROFILE);
    this.m_fempty = !stored;
    for (const [name, value] of Object.entries(stored ?? {})) {
      const known: unknown = Reflect.get(this.m_udata, name);
      if (known === undefined || typeof known === typeof value) Reflect.set(this.m_udata, name, value);
    }
    return true;
  }

  getDataGame(): boolean {
    this.m_gdata.load(CTSharedData.NAME_DATAGAME);
    return true;
  }

  getDataMore(): boolean {
    this.m_mdata.load(CTSharedData.NAME_DATAMORE);
    return true;
  }

  /** Nothing was remembered when the client started: its first visit. */
  isEmpty(): boolean {
    return this.m_fempty;
  }

  get fsave(): boolean {
    return CTBaseConst.isSocials() ? this.m_udata.m_fsaved_soc : this.m_udata.m_fsaved;
  }

  /**
   * Remembers or forgets the sign-in. An empty login or password stands for the remembered one; in the Android
   * application an empty sign key too, while null drops it.
   */
  setFSave(fsave: boolean, login = '', pass = '', sign: string | null = ''): boolean {
    if (CTBaseConst.isSocials()) this.m_udata.m_fsaved_soc = fsave;
    else if (!fsave) this.forget();
    else if (!this.remember(login || this.getLogin(), pass, sign)) return false;
    return writeRecord(CTSharedData.NAME_PROFILE, this.m_udata);
  }

  /** The next start asks for the password. Remember-me and the login stay, unless that stands for a network's sign-in. */
  forgetPass(): void {
    if (!this.m_udata.m_fsaved) return;
    if (this.m_udata.m_pass === CTSharedData.SOCIAL_MARK) this.m_udata.m_login = '';
    this.m_udata.m_pass = '';
    this.keepPass('');
    writeRecord(CTSharedData.NAME_PROFILE, this.m_udata);
  }

  getLogin(): string {
    return CTBaseConst.isSocials() ? '' : this.m_udata.m_login;
  }

  getPass(): string {
    if (CTBaseConst.isSocials()) return '';
    const [kept, mark] = [this.m_secrets.get(PASS), markOf(this.m_udata.m_login)];
    return this.m_udata.m_pass || (kept.startsWith(mark) ? kept.slice(mark.length) : '');
  }

  getSign(): string {
    return CTBaseConst.isSocials() ? '' : this.m_udata.m_sign || this.m_secrets.get(SIGN);
  }

  /** The stored value itself, not a copy; null when there is none. */
  getGameData(name: string): unknown {
    return this.m_gdata.get(name);
  }

  saveGameData(name: string, data: unknown): boolean {
    return this.m_gdata.save(CTSharedData.NAME_DATAGAME, name, data);
  }

  getDataSAll(name: string): unknown {
    return this.m_mdata.get(name);
  }

  saveDataSAll(name: string, data: unknown): boolean {
    return this.m_mdata.save(CTSharedData.NAME_DATAMORE, name, data);
  }

  private forget(): void {
    this.m_udata.m_fsaved = false;
    this.m_udata.m_login = '';
    this.m_udata.m_pass = '';
    this.keepPass('');
  }

  private keepPass(pass: string): Promise<boolean> {
    return this.m_secrets.set(PASS, pass && markOf(this.m_udata.m_login) + pass);
  }

  private remember(login: string, given: string, sign: string | null): boolean {
    const pass = given || (login === this.getLogin() ? this.getPass() : '');
    const android = CTBaseConst.isPlatformAndroidApp();
    if (!android && (!login || !pass)) return false;
    if (android && sign && !this.m_secrets.available) return false;
    const social = pass === CTSharedData.SOCIAL_MARK && login.endsWith(CTSharedData.SOCIAL_LOGIN);
    this.m_udata.m_fsaved = true;
    this.m_udata.m_login = login;
    this.m_udata.m_pass = social ? pass : '';
    this.keepPass(social ? '' : pass);
    if (android && sign !== '') {
      this.m_udata.m_sign = '';
      this.m_secrets.set(SIGN, sign ?? '');
    }
    return true;
  }

  /** Older versions kept password and sign key in the clear; both move to the protected storage or are forgotten. */
  private async protectOldRecord(): Promise<void> {
    const { m_pass: pass, m_sign: sign } = this.m_udata;
    const old = pass === CTSharedData.SOCIAL_MARK ? '' : pass;
    if (!old && !sign) return;
    if (old) {
      await this.keepPass(old);
      this.m_udata.m_pass = '';
    }
    if (sign && ((await this.m_secrets.set(SIGN, sign)) || this.handToApplication(sign))) this.m_udata.m_sign = '';
    writeRecord(CTSharedData.NAME_PROFILE, this.m_udata);
  }

  /** The sign key is the only way into a device's account, so it leaves the record only when the application has one. */
  private handToApplication(sign: string): boolean {
    if (!CTBaseConst.isPlatformAndroidApp()) return true;
    try {
      return Boolean(CTAndroidAPI.readRegSign()) || CTAndroidAPI.saveRegSign(sign);
    } catch (error) {
      CTBaseConst.logDEB('CTSharedData', `the application did not take the sign key: ${error}`)();
      return false;
    }
  }
}
