import { CTFunStat } from '../object/CTFunStat';
import type { CTNode } from '../object/CTNode';

/** One virtual good: what the catalogue file tells of it, and the terms of sale that the server adds. */
export class CTThing {
  static readonly TYPE_INIT_NONE = 0;
  static readonly TYPE_INIT_XML = 1;
  static readonly TYPE_INIT_SERVER = 2;

  m_id = '';
  /** Kind; the small icon is named after it. */
  m_type = '';
  m_swf = '';
  /** Name of the large picture. */
  m_src = '';
  /** Language code → name. */
  m_name: Map<string, string> | null = null;
  m_avl_from = '';
  m_avl_till = '';
  m_exs_from = '';
  m_exs_till = '';
  /** Seconds of one unit of time. */
  m_period = 0;
  /** Coins for one unit. */
  m_period_price = 0;
  /** Units: least, most and offered first. */
  m_period_min = 0;
  m_period_max = 0;
  m_period_def = 0;
  m_functional = '';
  m_added = '';
  /** Which of the two sources have been read. */
  m_finit = CTThing.TYPE_INIT_NONE;

  /** Reads an entry of the catalogue file into a record, by default a new one. */
  static parseThingXml(node: CTNode, thing: CTThing | null = null): CTThing {
    const read = thing ?? new CTThing();
    read.m_id = node.getAttr('id');
    read.m_type = node.getAttr('type');
    read.m_swf = node.getAttr('swf');
    read.m_src = node.getAttr('src');
    const names = node.getNodes('title')?.[0]?.getChildren() ?? [];
    if (names.length) read.m_name = new Map(names.map((name) => [name.getName() ?? '', name.getData()]));
    read.m_finit |= CTThing.TYPE_INIT_XML;
    return read;
  }

  /** The same for an entry of the server's list. */
  static parseThingServer(node: CTNode, thing: CTThing | null = null): CTThing {
    const read = thing ?? new CTThing();
    const number = (name: string): number => CTFunStat.parseIntDef(node.getAttr(name), 0);
    read.m_id = node.getAttr('id');
    read.m_avl_from = node.getAttr('avl_from');
    read.m_avl_till = node.getAttr('avl_till');
    read.m_exs_from = node.getAttr('exs_from');
    read.m_exs_till = node.getAttr('exs_till');
    read.m_period = number('unit');
    read.m_period_price = number('unit_price');
    read.m_period_min = number('unit_min');
    read.m_period_max = number('unit_max');
    read.m_period_def = number('unit_def');
    read.m_functional = node.getAttr('functional');
    read.m_added = node.getAttr('added');
    read.m_finit |= CTThing.TYPE_INIT_SERVER;
    return read;
  }

  isInitXml(): boolean {
    return (this.m_finit & CTThing.TYPE_INIT_XML) !== 0;
  }

  isInitServ(): boolean {
    return (this.m_finit & CTThing.TYPE_INIT_SERVER) !== 0;
  }
}
