import type { CTNode } from '../object/CTNode';
import type { CTCacheUsers } from './CTCacheUsers';
import { CTUserInfo } from './CTUserInfo';

/** Reads a player of a room or table and tells the cache of users. The rating is that of one game, so it stays out. */
export function storeGameUser(cache: CTCacheUsers, node: CTNode): CTUserInfo {
  const user = CTUserInfo.parseUserDesc(node);
  cache.addInfoGame(
    user.m_id,
    user.m_vuid,
    user.m_nick,
    user.m_status,
    user.m_color,
    user.m_things,
    user.m_ids,
    user.m_avatar,
    null,
    user.m_grating,
  );
  return user;
}
