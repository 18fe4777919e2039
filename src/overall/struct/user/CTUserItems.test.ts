import { afterEach, expect, test } from 'vitest';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTEvent } from '../../events/CTEvent';
import { CTUser } from './CTUser';
import type { TItemChange } from './CTUserConst';
import { TestAccount } from './TestAccount';

const MESSAGES =
  '<message><mes type="2" param="thing:9:5:11:31"/><mes type="3" param="top_day:32:durak:1:500"/>' +
  '<mes type="3" param="top_day:33:durak:1"/><mes type="2" param="thing:9:5:12:34"/>' +
  '<mes type="3" param="top_day:35:chess:2:300"/></message>';

const arrived: string[] = [];
const listener = CTEvent.CBind(null, (event: CTEvent<{ m_id_item: string }>) => arrived.push(event.context.m_id_item));

afterEach(() => {
  CElementsConst.removeEventThings(listener);
  arrived.length = 0;
});

/** Notes what is told of things: kind and item id. */
function open(): { account: TestAccount; told: [number, string][] } {
  const account = TestAccount.signedIn();
  const told: [number, string][] = [];
  const note = ({ context }: CTEvent<TItemChange>) => told.push([context.m_type, context.m_obj.m_id_item]);
  account.user.addEventListener(CTUser.EVENT_ITEMS_CHANGE, CTEvent.CBind(null, note));
  CElementsConst.addEventThings(listener);
  return { account, told };
}

function loadItems(account: TestAccount, items: string, messages = ''): void {
  account.user.askProfile('prof_it');
  account.answer('prof_it', `<mpc><ok><items>${items}</items>${messages}</ok></mpc>`);
}

test('the first list after a sign-in tells the prizes and one gift that waited', () => {
  const { account, told } = open();
  const loads = account.record(CTUser.EVENT_PROFILE_LOAD);
  loadItems(account, '<item thing="7" id="1"/><item thing="9" id="2"/><item thing="7" id="3"/>', MESSAGES);
  expect(told).toEqual([
    [3, '32'],
    [3, '35'],
    [2, '31'],
  ]);
  expect(arrived).toEqual([]);
  expect(loads).toHaveLength(1);
  expect(account.user.m_things).toBe('7,9');
});

test('a later list announces its first thing only when it is new', () => {
  const { account, told } = open();
  loadItems(account, '<item thing="7" id="1"/>');
  loadItems(account, '<item thing="7" id="1"/>');
  expect(told).toEqual([]);
  loadItems(account, '<item thing="8" id="2"/><item thing="7" id="1"/>');
  expect(told).toEqual([[0, '2']]);
  expect(arrived).toEqual(['2']);
});

test('a thing that arrives before the first list does not hide what waited', () => {
  const { account, told } = open();
  account.push('/lobby/checkthing', '<thing thing="x" item_id="4" id="8"/>');
  account.push('/lobby/checkthing', '<thing thing="x" item_id="4" id="8"/>');
  expect(account.user.m_things).toMatch(/^8\b/);
  expect(account.user.m_itemsAll).toMatchObject([{ m_id: '8', m_id_item: '4' }]);
  loadItems(account, '<item thing="8" id="4"/>', MESSAGES);
  expect(told).toEqual([
    [0, '4'],
    [3, '32'],
    [3, '35'],
    [2, '31'],
  ]);
});

test('a thing without an id is looked up in the list', () => {
  const { account, told } = open();
  loadItems(account, '');
  account.push('/lobby/checkthing', '<thing item_id="0"/>');
  account.answer('prof_it', '<mpc><ok><items><item thing="8" id="2"/></items></ok></mpc>');
  expect(told).toEqual([[0, '2']]);
});
