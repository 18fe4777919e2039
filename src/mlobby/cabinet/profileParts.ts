import { CNConst } from '../../overall/network/CNConst';
import type { CTCacheUsers } from '../../overall/struct/CTCacheUsers';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CVCabinetTabs } from './CVCabinetTabs';
import { TAB } from './cabinetTab';
import * as answers from './readProfile';

/** What one request brings of another player's profile, and which tab needs it. */
export interface TProfilePart {
  readonly tab: string;
  readonly method: string;
  readonly getFresh: (cache: CTCacheUsers, uid: string) => CTUserInfo | null;
  readonly read: answers.TReadProfile;
  /** For the tabs after the first. */
  readonly show?: (tabs: CVCabinetTabs, data: CTUserInfo) => void;
}

export const PROFILE_PARTS: readonly TProfilePart[] = [
  {
    tab: TAB.INFO,
    method: CNConst.METHOD_USER_INFO,
    getFresh: (cache, uid) => cache.isInfo(uid),
    read: answers.readInfo,
  },
  {
    tab: TAB.INFO_DOP,
    method: CNConst.METHOD_USER_PERSONAL,
    getFresh: (cache, uid) => cache.isPersonal(uid),
    read: answers.readPersonal,
    show: (tabs, data) => tabs.m_tab2_profile.updateData(data),
  },
  {
    tab: TAB.STAT,
    method: CNConst.METHOD_USER_STATGAME,
    getFresh: (cache, uid) => cache.isStatGame(uid),
    read: answers.readStatGame,
    show: (tabs, data) => tabs.m_tab3_stat.updateData(data, true, false),
  },
  {
    tab: TAB.STAT,
    method: CNConst.METHOD_USER_RATEGAME,
    getFresh: (cache, uid) => cache.isRatingGame(uid),
    read: answers.readRatingGame,
    show: (tabs, data) => tabs.m_tab3_stat.updateData(data, false, true),
  },
  {
    tab: TAB.STAT_TUR,
    method: CNConst.METHOD_USER_STATGAME_TUR,
    getFresh: (cache, uid) => cache.isStatGameTur(uid),
    read: answers.readStatGameTur,
    show: (tabs, data) => tabs.m_tab4_stat_tur.updateData(data),
  },
  {
    tab: TAB.THINGS,
    method: CNConst.METHOD_USER_ITEMS,
    getFresh: (cache, uid) => cache.isItemsUser(uid),
    read: answers.readItems,
    show: (tabs, data) => tabs.m_tab5_thing.updateData(data, false),
  },
];
