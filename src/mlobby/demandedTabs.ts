import { CTBaseConst } from '../base/CTBaseConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CTDemand } from '../overall/object/CTDemand';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { CVNavigatorWinTab } from './CVNavigatorWinTab';
import type { TLobbyTab } from './TLobbyTab';

/** What the module of a tab exports. The tab's root is `view.newTabDiv()`; it lives until the session ends. */
export interface TTabCode {
  createTab(view: CVLobby, pid: string): TLobbyTab | null;
}

/** The cash tab and the cash window share their code. */
export const CASH_DESK = new CTDemand(() => import('./price/cashDesk'));
const CONTACTS = new CTDemand<TTabCode>(() => import('./messages/contactsTab'));

/** The tabs that are not seen at start, by panel id. */
export const DEMANDED_TABS = new Map<string, CTDemand<TTabCode>>([
  [CVLobbyConst.PID_TAB_NEWS, new CTDemand(() => import('./news/newsTab'))],
  [CVLobbyConst.PID_TAB_TOPS, new CTDemand(() => import('./tops/topsTab'))],
  [CVLobbyConst.PID_TAB_HELP, new CTDemand(() => import('./help/helpTab'))],
  [CVLobbyConst.PID_TAB_CASH, CASH_DESK],
  [CVLobbyConst.PID_TAB_TURNIRS, new CTDemand(() => import('../mtur/list/turnirsTab'))],
  [CVLobbyConst.PID_TAB_CHEMPIONS, new CTDemand(() => import('../mtur/champs/chempionsTab'))],
  [CVLobbyConst.PID_TAB_PRIVATE_MES, new CTDemand(() => import('./messages/privateTab'))],
  [CVLobbyConst.PID_TAB_FRENDS, CONTACTS],
  [CVLobbyConst.PID_TAB_BLACKS, CONTACTS],
  [CVLobbyConst.PID_TAB_SFRENDS, new CTDemand(() => import('./social/friendsTab'))],
]);

/** Hands over a tab without showing it; one that is not made yet is fetched and made first. */
export function needTab(view: CVLobby, pid: string, then: (tab: TLobbyTab) => void, onFail?: () => void): void {
  const tab = view.getNavigator(pid);
  const demand = DEMANDED_TABS.get(pid);
  if (tab) then(tab);
  else if (demand) {
    const waiters = [...(view.m_tab_waiters.get(pid) ?? []), then];
    view.m_tab_waiters.set(pid, waiters);
    const onLoad = (code: TTabCode): void => {
      view.m_tab_waiters.delete(pid);
      const made = view.getNavigator(pid) ?? makeTab(view, pid, code);
      if (made) for (const waiter of waiters) waiter(made);
    };
    view.openScreen(demand, onLoad, () => {
      view.m_tab_waiters.delete(pid);
      onFail?.();
    });
  }
}

function makeTab(view: CVLobby, pid: string, code: TTabCode): TLobbyTab | null {
  const tab = code.createTab(view, pid);
  if (!tab) return null;
  view.m_demanded_tabs.push(tab);
  const heard =
    tab instanceof CVNavigatorWinTab ? [CTEvent.EVENT_SCREEN, CTEvent.EVENT_DESTROY, CTEvent.EVENT_ACTION] : [];
  for (const type of heard) tab.addEventListener(type, CTEvent.CBind(view, view.onNavigatorWin));
  if (CTBaseConst.isReSizeRem()) tab.updateMobileVertical?.(CTBaseConst.MOBILE_VERTICAL);
  return tab;
}
