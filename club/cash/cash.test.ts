import { afterEach, beforeEach, expect, test } from 'vitest';
import { Club } from '../Club';
import { ClubServer } from '../ClubServer';
import { findMember } from '../commands/Command';
import { runCommand } from '../commands/runCommand';
import type { Member } from '../members/Member';
import { TestPlayer } from '../TestPlayer';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';

const WEEK = 7 * 24 * 3600;

let server: ClubServer;
let players: TestPlayer[];
let anna: Member;
let boris: Member;

beforeEach(async () => {
  server = new ClubServer(new Club({ seed: 1 }));
  await server.start();
  players = [await TestPlayer.enter(server, 'anna'), await TestPlayer.enter(server, 'boris')];
  [anna, boris] = [findMember(server.club, 'anna'), findMember(server.club, 'boris')];
});

afterEach(async () => {
  await server.stop();
  server.club.close();
});

async function post(path: string, fields: Record<string, string>): Promise<string> {
  const order = { orderId: 'one', language: 'en', userField_1: '1001', userField_2: '2', userField_3: '1001' };
  const body = new URLSearchParams({ ...order, ...fields });
  return (await fetch(`http://localhost:${server.port}${path}`, { method: 'POST', body })).text();
}

function give(values: Record<string, number | string> = {}): Promise<XmlNode> {
  const gift = {
    id: 2,
    period: 2 * WEEK,
    user_from: anna.uid,
    user_to: boris.uid,
    info: encodeText('hello'),
    ...values,
  };
  return players[0].ask('/thing/buy', el('thing', gift), 'ccp');
}

const buyStatus = (price = 800) => players[0].post('/cash/payst', el('pay', { status: 'club', count: 1, price }));

test('the payment page shows what was posted as text, and credits nothing yet', async () => {
  const page = await post('/pay/rbk', { serviceName: '"><b>', '<i>': '' });
  expect(page).toContain('name="serviceName" value="&quot;&gt;&lt;b&gt;"');
  expect([page.includes('<i>'), anna.coins]).toEqual([false, 1000]);
});

test.each([
  [['confirm', 'confirm'], 4000],
  [['refuse', 'confirm'], 1000],
])('an order that is answered %j leaves %i coins, whatever amount the form names', async (answers, coins) => {
  for (const answer of answers) await post('/pay/answer', { answer, recipientAmount: '1' });
  expect(anna.coins).toBe(coins);
});

test('a status that is paid for another player goes to them, and the payer is thanked', async () => {
  boris.coins = 0;
  await post('/pay/answer', { answer: 'confirm', userField_1: '1002', userField_2: '21' });
  expect((await players[0].pushed('/lobby/info_pay')).toString()).toContain('loc="14900" pay="7"');
  expect([anna.status, boris.status, boris.statusDays, boris.coins]).toEqual(['ordinary', 'vip', 7, 5000]);
});

test('a gift whose words cannot be read costs nothing', async () => {
  await expect(give({ info: 'plain' })).rejects.toThrow('101400');
  expect([anna.coins, boris.items]).toEqual([1000, []]);
});

test('a limited account signs in without the flag until it has paid', async () => {
  const signIn = async () => (await (await TestPlayer.enter(server)).signIn('anna')).child('user')?.get('limit');
  runCommand(server.club, ['limit', 'anna']);
  expect(await signIn()).toBe('');
  await post('/pay/answer', { answer: 'confirm' });
  expect(await signIn()).toBe('1');
});

test('a status for coins is sold at its listed price only, grows longer, and needs the coins', async () => {
  anna.coins = 2000;
  await expect(buyStatus(1)).rejects.toThrow('101400');
  expect((await buyStatus()).toString()).toBe('<ok><pay status="club" count="1" price="800"/></ok>');
  await buyStatus();
  await expect(buyStatus()).rejects.toThrow('101106');
  expect([anna.coins, anna.status, anna.statusDays]).toEqual([400, 'club', 2]);
});

test('a gift costs its weeks and reaches the receiver at once', async () => {
  expect((await give()).child('ok')?.child('item')?.int('item_id')).toBe(boris.items[0].id);
  await players[1].pushed('/lobby/checkthing');
  const [{ since, till, info }] = boris.items;
  expect([anna.coins, (till.getTime() - since.getTime()) / 1000, info]).toEqual([860, 2 * WEEK, 'hello']);
});

test.each<[number, () => unknown, Record<string, number>]>([
  [1, () => undefined, { id: 20, period: 8 * WEEK }],
  [15, () => Object.assign(anna, { isMuted: true }), {}],
  [16, () => boris.contacts.set(anna.uid, 'enemy'), {}],
  [101400, () => undefined, { period: 0 }],
  [101400, () => undefined, { user_from: 1002 }],
])('a gift that is refused with %i changes nothing', async (code, prepare, values) => {
  prepare();
  await expect(give(values)).rejects.toThrow(new RegExp(`\\b${code}$`));
  expect([anna.coins, boris.items]).toEqual([1000, []]);
});

test('a store’s receipt counts once, for the product that was paid, and only with its signature', async () => {
  const developerPayload = `${boris.uid}_5_${anna.uid}_stamp`;
  const json = JSON.stringify({ productId: 'google_pay_1', purchaseToken: 'token', developerPayload });
  const sign = await post('/platform/receipt', { store: 'google', text: json });
  const confirm = (text: string) => post('/pay/google', { json: text, sign, version: 'v2' });
  const before = boris.coins;
  const answers = [await confirm(json.replace('pay_1', 'pay_5')), await confirm(json), await confirm(json)];
  expect([answers, boris.coins - before]).toEqual([['<error id="102"/>', '<ok/>', '<ok/>'], 1000]);
});
