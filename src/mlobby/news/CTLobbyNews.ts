import { CTEvent } from '../../overall/events/CTEvent';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNews } from '../../overall/struct/CTNews';
import type { CTSession } from '../../overall/struct/CTSession';
import { CTLobbyConst } from '../CTLobbyConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import type { ILobbyPart } from '../ILobbyPart';
import type { CVNavigatorNews } from './CVNavigatorNews';
import { hasUnseenNews } from './seenNews';

/** The club's news, kept for their tab, and its announcements. The lobby owns it. */
export class CTLobbyNews implements ILobbyPart {
  private m_news: CTNews[] | null = null;
  private m_broadcast: CNHandler | null = null;

  constructor(private readonly m_view: CVLobby) {}

  get news(): CTNews[] | null {
    return this.m_news;
  }

  open(session: CTSession): void {
    const view = this.m_view;
    view.lobby().addEventListener(CTLobbyConst.EVENT_LOADNEWS, CTEvent.CBind(view, view.onLoadNews));
    this.m_broadcast = session.handler('/broadcast/');
    const listener = CTEvent.CBind(view, view.onReceiveBroadcast);
    this.m_broadcast?.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, listener);
  }

  onLoad(news: CTNews[]): void {
    const tab = this.m_view.getNavigator(CVLobbyConst.PID_TAB_NEWS) as CVNavigatorNews | null;
    this.m_news = news;
    if (tab) tab.setNews(news);
    else if (hasUnseenNews(this.m_view.lobby().getShared(), news)) this.m_view.onSelectNews();
  }

  endSession(): void {
    const view = this.m_view;
    view.lobby().removeEventListener(CTLobbyConst.EVENT_LOADNEWS, CTEvent.CBind(view, view.onLoadNews));
    this.m_broadcast?.destroy();
    this.m_broadcast = null;
  }
}
