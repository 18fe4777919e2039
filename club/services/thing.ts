import { changeCoins, giveThing } from '../members/changes';
import { itemAttributes } from '../members/Item';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { decodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { byProgram, type Service } from './Service';

/** Seconds: things are sold by the week. */
const UNIT = 7 * 24 * 3600;
const MAX_UNITS = 8;

/** What the things of config/things.xml cost. */
const THINGS = Array.from({ length: 20 }, (_none, index) => describe(index + 1));

function describe(id: number): XmlNode {
  const always = { avl_from: '', avl_till: '', exs_from: '', exs_till: '', functional: '', added: '2024-01-01' };
  const terms = { unit: UNIT, unit_price: 50 + 10 * id, unit_min: 1, unit_max: MAX_UNITS, unit_def: 1 };
  return el('thing', { id, ...always, ...terms });
}

export const thing: Service = new Map([
  ['list', byProgram(() => [el('ok', {}, el('things', {}, ...THINGS))])],
  ['buy', byProgram(buy)],
]);

function buy({ club, player }: Session, request: XmlNode): XmlNode[] {
  const [id, seconds] = [request.int('id'), request.int('period')];
  const terms = THINGS.find((one) => one.int('id') === id);
  const receiver = club.members.byUid(request.int('user_to'));
  const units = seconds / UNIT;
  if (request.int('user_from') !== player.uid) throw new Refusal(codes.badRequest, 'a gift in the name of another');
  if (!terms || !receiver) throw new Refusal(codes.badRequest, 'no such thing or member');
  if (!Number.isInteger(units) || units < 1 || units > MAX_UNITS) throw new Refusal(codes.badRequest, 'the period');
  if (player.isMuted) throw new Refusal(codes.giverMuted, 'banned from the chat');
  if (receiver.contacts.get(player.uid) === 'enemy') throw new Refusal(codes.giverUnwanted, 'on the black list');
  const info = decodeText(request.get('info'));
  const price = units * terms.int('unit_price');
  if (price > player.coins) throw new Refusal(codes.giftTooDear, 'too few coins');
  changeCoins(player, player.coins - price);
  const item = giveThing(club, receiver, id, player, info, seconds);
  return [el('ok', {}, el('item', { thing: id, item_id: item.id, ...itemAttributes(item, receiver) }))];
}
