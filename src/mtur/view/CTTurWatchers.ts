import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CTTurnirPlayer } from './CTTurnirPlayer';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';

/** Who is in the tournament's room without playing; the side panel lists them. */
export class CTTurWatchers {
  private readonly m_see_list = new Map<string, CTTurnirPlayer>();

  constructor(private readonly m_view: CVNavigatorTurnir) {}

  has(uid: string): boolean {
    return this.m_see_list.has(uid);
  }

  /** Lists a watcher, or shows a listed one anew. */
  set(info: CTUserInfo): void {
    const user = new CTTurnirPlayer();
    info.setInfo(user);
    user.m_self = user.m_id === this.m_view.m_people.getSelfId();
    this.m_see_list.set(user.m_id, user);
    this.m_view.m_game_tools.getListTurViews()?.setUser({ user, self: user.m_self });
  }

  del(uid: string): void {
    this.m_see_list.delete(uid);
    this.m_view.m_game_tools.getListTurViews()?.delUser(uid);
  }

  clear(): void {
    this.m_see_list.clear();
    this.m_view.m_game_tools.getListTurViews()?.setUsers(new Map());
  }
}
