import { CTBaseConst } from '../../base/CTBaseConst';
import { readFields, saveFields } from '../../overall/struct/store/gameFields';
import { type StoredRecord, toRecord } from '../../overall/struct/store/storedRecord';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';

/** For so many seconds after one account was used, another one is refused in the same browser. */
const RECENT = 300;

/** Makes the stamp by which the club knows this browser: by whom and when it was first used. */
export function setNewInfo(view: CVLobby): void {
  const user = view.lobby().user;
  if (view.m_loc_str.indexOf('_') > 0 || !user?.isLogin) return;
  const now = new Date();
  const seconds = now.getHours() * 3600 + now.getMinutes() * 60 + now.getSeconds();
  const date = `${now.getDate()}${now.getMonth() + 1}${now.getFullYear() - 2000}`;
  view.m_loc_str = `${user.id}_${date}${seconds}`;
  const shared = view.lobby().getShared();
  const info = toRecord(shared.getDataSAll(CVLobbyConst.NAME_USER_INFO));
  shared.saveDataSAll(CVLobbyConst.NAME_USER_INFO, { ...info, m_loctopday: view.m_loc_str });
}

/** How many other accounts have been used in this browser; below zero when none of them was a moment ago. */
export function isAnyUserLogin(view: CVLobby): number {
  const user = view.lobby().user;
  if (CTBaseConst.DEBUG || !user?.isLogin) return 0;
  const others = Object.entries(getStamps(view)).filter(([uid]) => uid !== String(user.id));
  const isRecent = others.some(([, stamp]) => Math.abs(getNow() - Number(stamp)) < RECENT);
  return isRecent || others.length === 0 ? others.length : -others.length;
}

/** Stamps the own account as in use. */
export function updateRectUserLogin(view: CVLobby): void {
  const user = view.lobby().user;
  if (!user?.isLogin) return;
  saveFields(view.lobby().getShared(), CVLobbyConst.NAME_USER_BLOCK, { [user.id]: getNow() });
}

/** Forgets which accounts were used here. */
export function sendUsersLogin(view: CVLobby): void {
  view.lobby().getShared().saveGameData(CVLobbyConst.NAME_USER_BLOCK, {});
}

/** User id → seconds since 1970. */
function getStamps(view: CVLobby): StoredRecord {
  return readFields(view.lobby().getShared(), CVLobbyConst.NAME_USER_BLOCK);
}

function getNow(): number {
  return Date.now() / 1000;
}
