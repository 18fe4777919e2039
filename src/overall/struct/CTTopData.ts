/*
 * Collects one rating top from parsed nodes: the head gives its id and switch, and each player's
 * node then fills the slot numbered by its place.
 */
import type { CTNode } from '../object/CTNode';
import { CTUserInfo } from './CTUserInfo';
import { readInt, readText } from './requestNode';

/** One of the club's rating tops. */
export class CTTopData {
  m_id = '';
  m_enable = false;
  /** Players by place; places that nobody holds are missing. */
  readonly m_users: (CTUserInfo | undefined)[] = [];

  parseTop(node: CTNode): void {
    this.m_id = node.getAttr('id');
    this.m_enable = readInt(node, 'enabled') > 0;
  }

  addUser(node: CTNode): void {
    const place = readInt(node, 'place');
    // A negative index would become a plain property that the array's length and iteration ignore.
    if (place < 0) return;
    const user = new CTUserInfo();
    user.m_nick = readText(node, 'nick');
    user.m_id = node.getAttr('uid');
    user.m_avatar = readInt(node, 'icon');
    user.m_status = node.getAttr('st');
    user.m_rating = readInt(node, 'val');
    user.m_rating_real = readInt(node, 'ch');
    // A later node with the same place replaces the earlier one.
    this.m_users[place] = user;
  }
}
