import type { CTNode } from '../object/CTNode';
import { readInt, readText } from './requestNode';

/** One player of a day's best. */
export class CTTopDayData {
  /** From 1; equal values share a place. */
  m_place = 1;
  m_uid = '';
  m_nick = '';
  m_status = '';
  m_value = 0;

  /** Reads the players of a list that the server has put in order. */
  static parseList(day: CTNode): CTTopDayData[] {
    const list: CTTopDayData[] = [];
    for (const node of day.getNodes('usr') ?? []) {
      const before = list.at(-1);
      const entry = new CTTopDayData();
      entry.m_uid = node.getAttr('uid');
      entry.m_nick = readText(node, 'nick');
      entry.m_status = node.getAttr('st');
      entry.m_value = readInt(node, 'val');
      if (before) entry.m_place = before.m_place + (before.m_value === entry.m_value ? 0 : 1);
      list.push(entry);
    }
    return list;
  }
}
