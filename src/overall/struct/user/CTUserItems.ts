import { CElementsConst } from '../../elements/CElementsConst';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTNode } from '../../object/CTNode';
import { CTUserItem } from '../CTUserItem';
import { childNode, readInt } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst, type TItemChange } from './CTUserConst';

/** The things that the player owns, and those that arrive. */
export class CTUserItems extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    ['prof_it', (answer, error) => this.onProfileIT(answer, error)],
  ]);
  override readonly commands = new Map<string, TRoute>([['/lobby/checkthing', (push) => this.onCmdChangeThing(push)]]);

  /** The list of things. The first one after a sign-in also tells what came while the player was away. */
  onProfileIT(answer: CTNode, error: number): void {
    if (error) this.m_user.trace('profile items load error', error);
    const data = error ? null : childNode(answer, 'ok');
    if (!data) return;
    const known = new Set(this.m_user.m_itemsAll?.map((item) => item.m_id_item));
    const items = (data.getNodes('items.item') ?? []).map(CTUserItem.read);
    this.m_user.setItems(items);
    if (!this.m_user.m_first_load_items) {
      this.m_user.m_first_load_items = true;
      for (const change of readMessages(data)) this.m_user.dispatchEvent(CTUserConst.EVENT_ITEMS_CHANGE, 0, change);
      this.m_user.dispatchEvent(CTUserConst.EVENT_PROFILE_LOAD);
    } else if (items.length > 0 && !known.has(items[0].m_id_item)) this.announce(items[0]);
  }

  /** A thing has arrived. Without an id of its own it is found in the list that is asked for again. */
  onCmdChangeThing(push: CTNode): void {
    const data = childNode(push, 'thing');
    if (!data) return;
    this.m_user.m_itemsAll ??= [];
    if (readInt(data, 'item_id') <= 0) {
      this.m_user.askProfile('prof_it');
      return;
    }
    const item = CTUserItem.read(data);
    item.m_id_item = data.getAttr('item_id');
    item.m_id = data.getAttr('id');
    if (this.m_user.m_itemsAll.some((other) => other.m_id_item === item.m_id_item)) return;
    this.m_user.setItems([item, ...this.m_user.m_itemsAll]);
    this.announce(item);
  }

  private announce(item: CTUserItem): void {
    CElementsConst.sendAddNewThing(item);
    this.m_user.dispatchEvent(CTUserConst.EVENT_ITEMS_CHANGE, 0, { m_type: 0, m_obj: item } satisfies TItemChange);
  }
}

/** The prizes in their order, then the first gift. */
function readMessages(data: CTNode): TItemChange[] {
  const changes = (data.getNodes('message.mes') ?? []).map(readMessage).filter((change) => change !== null);
  const gift = changes.find((change) => change.m_type === 2);
  return [...changes.filter((change) => change.m_type === 3), ...(gift ? [gift] : [])];
}

function readMessage(node: CTNode): TItemChange | null {
  const fields = node.getAttr('param').split(':');
  const [kind, ...rest] = fields;
  const type = CTFunStat.parseIntDef(node.getAttr('type'));
  const item = new CTUserItem();
  if (fields.length < 5) return null;
  if (type === 3 && kind === 'top_day') {
    item.setTopThing();
    [item.m_id_item, item.m_game, item.m_place, item.m_amount] = rest;
    return { m_type: 3, m_obj: item };
  }
  if (type !== 2 || kind !== 'thing') return null;
  [item.m_user_from, item.m_user_to, item.m_id, item.m_id_item] = rest;
  return { m_type: 2, m_obj: item };
}
