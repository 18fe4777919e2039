import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CVLobby } from '../CVLobby';
import { CVNavigatorNews } from './CVNavigatorNews';

/** The lobby has judged the news at hand already; the tab tells of those that come later. */
export function createTab(view: CVLobby): CVNavigatorNews | null {
  const tab = new CVNavigatorNews();
  if (!tab.init(view.newTabDiv(), view)) return null;
  tab.setNews(view.m_club_news.news);
  tab.addEventListener(CElementsConst.EVENT_SELECTS_TAB, CTEvent.CBind(view, view.onSelectNews));
  return tab;
}
