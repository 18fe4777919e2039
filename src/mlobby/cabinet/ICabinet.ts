import type { CTSession } from '../../overall/struct/CTSession';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CVLobby } from '../CVLobby';
import type { CVCabinetTabs } from './CVCabinetTabs';

/** The cabinet window, as the profile in it knows it. */
export interface ICabinet {
  readonly m_lobby: CVLobby;
  readonly m_session: CTSession;
  readonly m_tabs: CVCabinetTabs;
  display(): Element | null;
  /** A request runs that nothing may overtake. */
  isWaiting(): boolean;
  setWaiting(waiting: boolean): void;
  /** Makes that tab the shown one. */
  setTab(tab: string): void;
  /** The changes of the tabs have come or gone. */
  updateCommit(): void;
  /** Asks the opener to close the window, as the cross does. */
  onCancel(): void;
  eventCast(type: string): void;
}

/** What a cabinet shows and does in one of its two modes: the own profile, or another player's. */
export interface IProfile {
  readonly m_data: CTUserInfo;
  /** What the buttons of the tabs do, beside those that both modes have. */
  readonly actions: ReadonlyMap<string, () => void>;
  /** Fetches what a tab lacks. */
  load(tab: string): void;
  /** The record whose list of things is up to date; null: none is at hand. */
  getThingsOwner(): CTUserInfo | null;
  showThings(owner: CTUserInfo): void;
  destroy(): void;
}
