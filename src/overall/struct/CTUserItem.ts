import { CTFunStat } from '../object/CTFunStat';
import type { CTNode } from '../object/CTNode';

/** One thing that a user holds: a gift, a purchase or an award of the club. */
export class CTUserItem {
  static readonly TYPE_THING = 0;
  static readonly TYPE_THING_TOP_DAY = 1;
  static readonly TYPE_THING_TUR = 2;
  static readonly TYPE_THING_TUR_SER = 3;
  static readonly TYPE_THING_BIRTHDAY = 4;

  /** Id in the catalogue of things. */
  m_id = '';
  /** Id of this owned item. */
  m_id_item = '';
  m_action = '';
  m_own_from = '';
  m_own_till = '';
  /** Reads as 0 when the club itself is the giver. */
  m_user_from = '';
  m_user_from_nick = '';
  m_user_from_status = '';
  m_user_to = '';
  m_user_to_nick = '';
  m_user_to_status = '';
  /** The giver's message, or what the club's award was for. */
  m_info = '';
  m_type = CTUserItem.TYPE_THING;
  /** Date of the award. */
  m_data = '';
  /** Short code of the award's game. */
  m_game = '';
  m_place = '';
  /** Coins of a top-of-the-day award. */
  m_amount = '';

  static read(node: CTNode): CTUserItem {
    const item = new CTUserItem();
    item.parseItem(node);
    return item;
  }

  isThing(): boolean {
    return this.m_type === CTUserItem.TYPE_THING;
  }

  isTopThing(): boolean {
    return this.m_type === CTUserItem.TYPE_THING_TOP_DAY;
  }

  setTopThing(): void {
    this.m_type = CTUserItem.TYPE_THING_TOP_DAY;
  }

  isTurnirThing(): boolean {
    return this.m_type === CTUserItem.TYPE_THING_TUR;
  }

  isChempionThing(): boolean {
    return this.m_type === CTUserItem.TYPE_THING_TUR_SER;
  }

  isBirthDayThing(): boolean {
    return this.m_type === CTUserItem.TYPE_THING_BIRTHDAY;
  }

  parseItem(node: CTNode): boolean {
    this.m_id = node.getAttr('thing');
    this.m_id_item = node.getAttr('id');
    this.m_action = node.getAttr('action');
    this.m_own_from = node.getAttr('own_from');
    this.m_own_till = node.getAttr('own_till');
    this.m_user_from = node.getAttr('user_from');
    this.m_user_from_nick = CTFunStat.decodeURL_COI_1251(node.getAttr('user_from_nick'));
    this.m_user_from_status = node.getAttr('user_from_status');
    this.m_user_to = node.getAttr('user_to');
    this.m_user_to_nick = CTFunStat.decodeURL_COI_1251(node.getAttr('user_to_nick'));
    this.m_user_to_status = node.getAttr('user_to_status');
    this.m_info = CTFunStat.decodeURL_COI_1251(node.getAttr('info'));
    this.m_type = CTUserItem.TYPE_THING;
    if (CTFunStat.parseIntDef(this.m_user_from) === 0) this.parseAward(this.m_info.split(':'));
    return true;
  }

  private parseAward(fields: string[]): void {
    const [kind, data = '', game = '', place = '', amount = ''] = fields;
    if (kind === 'top_day' && fields.length >= 5) {
      this.m_type = CTUserItem.TYPE_THING_TOP_DAY;
      Object.assign(this, { m_data: data, m_game: game, m_place: place, m_amount: amount });
    } else if ((kind === 'tur' || kind === 'chm') && fields.length >= 4) {
      this.m_type = kind === 'tur' ? CTUserItem.TYPE_THING_TUR : CTUserItem.TYPE_THING_TUR_SER;
      // The separator ":" is taken, so the time in the date comes with a "." in its place.
      Object.assign(this, { m_data: data.replace('.', ':'), m_game: game, m_place: place });
    } else if (kind === 'birthday') {
      this.m_type = CTUserItem.TYPE_THING_BIRTHDAY;
    }
  }
}
