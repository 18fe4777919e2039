import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimer } from '../../overall/events/CTTimer';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { readFields, saveFields } from '../../overall/struct/store/gameFields';
import { isRecord, type StoredRecord, toRecord } from '../../overall/struct/store/storedRecord';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import type { ILobbyPart } from '../ILobbyPart';

/** For so many seconds after one account was used, another one is refused in the same browser. */
const RECENT = 300;
/** Milliseconds between two stamps of the account that is in use. */
const PERIOD = 5 * 60 * 1000;
/** Of a browser in which nobody has signed in. */
const NO_STAMP = '1';

/** Which accounts were used in this browser, and the stamp by which the club knows it: also after a sign-out. */
export class CTBrowserAccounts implements ILobbyPart {
  private m_stamp = NO_STAMP;
  private readonly m_timer = new CTTimer(PERIOD);

  constructor(private readonly m_view: CVLobby) {}

  get stamp(): string {
    return this.m_stamp;
  }

  get timer(): CTTimer {
    return this.m_timer;
  }

  restore(): void {
    const info = this.m_view.lobby().getShared().getDataSAll(CVLobbyConst.NAME_USER_INFO);
    const stamp = isRecord(info) ? info.m_loctopday : null;
    this.m_stamp = stamp === undefined || stamp === null ? NO_STAMP : String(stamp);
  }

  /** Makes the browser's stamp: by whom and when it was first used. */
  makeStamp(): void {
    const { user } = this.m_view.lobby();
    if (this.m_stamp.indexOf('_') > 0 || !user?.isLogin) return;
    const now = new Date();
    const seconds = now.getHours() * 3600 + now.getMinutes() * 60 + now.getSeconds();
    const date = `${now.getDate()}${now.getMonth() + 1}${now.getFullYear() - 2000}`;
    this.m_stamp = `${user.id}_${date}${seconds}`;
    const shared = this.m_view.lobby().getShared();
    const info = toRecord(shared.getDataSAll(CVLobbyConst.NAME_USER_INFO));
    shared.saveDataSAll(CVLobbyConst.NAME_USER_INFO, { ...info, m_loctopday: this.m_stamp });
  }

  /** How many other accounts have been used here; below zero when none of them was a moment ago. */
  countOthers(): number {
    const { user } = this.m_view.lobby();
    if (CTBaseConst.DEBUG || !user?.isLogin) return 0;
    const others = Object.entries(this.readUsed()).filter(([uid]) => uid !== String(user.id));
    const isRecent = others.some(([, stamp]) => Math.abs(getNow() - Number(stamp)) < RECENT);
    return isRecent || others.length === 0 ? others.length : -others.length;
  }

  /** Notes the own account as in use, from now on again and again. */
  follow(): void {
    this.m_view.updateRectUserLogin();
    this.m_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this.m_view, this.m_view.updateRectUserLogin));
    this.m_timer.start();
  }

  /** A forgotten page whose session is over notes nobody: else no other account could ever sign in beside it. */
  note(): void {
    const { user } = this.m_view.lobby();
    if (!user?.isLogin || this.m_view.m_state === CVLobbyConst.STATE_LV_ERROR) return;
    saveFields(this.m_view.lobby().getShared(), CVLobbyConst.NAME_USER_BLOCK, { [user.id]: getNow() });
  }

  /** Forgets which accounts were used here. */
  clear(): void {
    this.m_view.lobby().getShared().saveGameData(CVLobbyConst.NAME_USER_BLOCK, {});
  }

  destroy(): void {
    this.m_timer.stop();
  }

  /** User id → seconds since 1970. */
  private readUsed(): StoredRecord {
    return readFields(this.m_view.lobby().getShared(), CVLobbyConst.NAME_USER_BLOCK);
  }
}

function getNow(): number {
  return Date.now() / 1000;
}
