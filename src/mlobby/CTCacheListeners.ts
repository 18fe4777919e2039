import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent, isSameListener, type TListener } from '../overall/events/CTEvent';
import type { CVLobby } from './CVLobby';
import type { ILobbyPart } from './ILobbyPart';

/** Whoever shows other players hears here that their data has changed. The lobby owns it. */
export class CTCacheListeners implements ILobbyPart {
  private m_list: TListener[] = [];

  constructor(private readonly m_view: CVLobby) {}

  get list(): readonly TListener[] {
    return this.m_list;
  }

  open(): void {
    const view = this.m_view;
    CElementsConst.initFunCacheUsers(view.addFunUpdateCash, view.delFunUpdateCash);
    view.lobby().addEventListener(CElementsConst.EVENT_UPDATE_NS_USER_CACH, CTEvent.CBind(view, view.onUpdateCash));
  }

  add(listener: TListener | null): void {
    if (listener && !this.m_list.some((one) => isSameListener(one, listener))) this.m_list.push(listener);
  }

  delete(listener: TListener | null): void {
    if (listener) this.m_list = this.m_list.filter((one) => !isSameListener(one, listener));
  }

  /** Context: the id of the player. */
  tell(event: CTEvent<string>): void {
    for (const listener of [...this.m_list]) CTEvent.CBind_apply(listener, event);
  }

  endSession(): void {
    const view = this.m_view;
    view.lobby().removeEventListener(CElementsConst.EVENT_UPDATE_NS_USER_CACH, CTEvent.CBind(view, view.onUpdateCash));
    CElementsConst.initFunCacheUsers(null, null);
    this.m_list = [];
  }
}
