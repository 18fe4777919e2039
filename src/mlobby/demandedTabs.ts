import { CTDemand } from '../overall/object/CTDemand';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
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
