import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { writeDate } from './dates';
import type { Member } from './Member';

/** A thing that a member owns. */
export interface Item {
  readonly id: number;
  /** Number of the thing in config/things.xml. */
  readonly thing: number;
  /** The giver, null for the club itself. */
  readonly from: Member | null;
  readonly since: Date;
  readonly till: Date;
  /** The giver's words, or for an award of the club what it was for: "top_day:date:game:place:coins". */
  readonly info: string;
}

/** Attributes of an item without its two ids, which the lists and the pushes name differently. */
export function itemAttributes(item: Item, owner: Member): Record<string, string | number> {
  return {
    action: 'gift',
    own_from: writeDate(item.since),
    own_till: writeDate(item.till),
    user_from: item.from?.uid ?? 0,
    user_from_nick: encodeText(item.from?.nick ?? ''),
    user_from_status: item.from?.status ?? '',
    user_to: owner.uid,
    user_to_nick: encodeText(owner.nick),
    user_to_status: owner.status,
    info: encodeText(item.info),
  };
}

export function itemList(owner: Member): XmlNode {
  const items = owner.items.map((item) =>
    el('item', { thing: item.thing, id: item.id, ...itemAttributes(item, owner) }),
  );
  return el('items', {}, ...items);
}
