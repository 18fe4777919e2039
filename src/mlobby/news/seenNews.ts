import type { CTNews } from '../../overall/struct/CTNews';
import type { CTSharedData } from '../../overall/struct/store/CTSharedData';
import { readFields, saveFields } from '../../overall/struct/store/gameFields';

// What the browser remembers of the news. The lobby asks here before the tab's code has come.

export const SHARED_NAME_NEWS = 'lobby_news';
export const SHARED_VAR_ID = 'm_id_news';

/** The items for this platform, in the file's order. */
export function listedNews(news: readonly CTNews[]): CTNews[] {
  return news.filter((item) => item.isActive() && item.isActiveMaska());
}

/** 0 without any. */
export function newestId(news: readonly CTNews[]): number {
  return Math.max(0, ...listedNews(news).map((item) => item.getID()));
}

export function readSeenId(shared: CTSharedData): number {
  const id = readFields(shared, SHARED_NAME_NEWS)[SHARED_VAR_ID];
  return typeof id === 'number' ? id : 0;
}

export function saveSeenId(shared: CTSharedData, id: number): void {
  saveFields(shared, SHARED_NAME_NEWS, { [SHARED_VAR_ID]: id });
}

/** For somebody who has never opened the news, none of them is new. */
export function hasUnseenNews(shared: CTSharedData, news: readonly CTNews[]): boolean {
  const seen = readSeenId(shared);
  return seen > 0 && seen < newestId(news);
}
