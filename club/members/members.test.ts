import { afterEach, beforeEach, expect, test } from 'vitest';
import { Club } from '../Club';
import { ClubServer } from '../ClubServer';
import { runCommand } from '../commands/runCommand';
import { TestPlayer } from '../TestPlayer';
import { decodeText, encodeText } from '../wire/playerText';
import { scramble } from '../wire/scramble';
import { el, type XmlNode } from '../wire/XmlNode';

let server: ClubServer;
let anna: TestPlayer;

const run = (...words: string[]): unknown => runCommand(server.club, words);
const ask = async (method: string, request = el('user')): Promise<XmlNode | undefined> =>
  (await anna.ask(`/user/${method}`, request, 'ccp')).child('ok');

beforeEach(async () => {
  server = new ClubServer(new Club({ minute: 60_000, seed: 1 }));
  await server.start();
  anna = await TestPlayer.enter(server, 'Анна');
});

afterEach(async () => {
  await server.stop();
  server.club.close();
});

function unscramble(user: XmlNode | undefined): string {
  const coded = user?.get('balance') ?? '';
  const bytes = Buffer.from(coded.replaceAll('%', ''), 'hex').toString('latin1');
  return Buffer.from(scramble(bytes, anna.keys.key).replaceAll('%', ''), 'hex').toString('latin1');
}

test('the profile is answered as it was saved, and the new password counts', async () => {
  const texts = { login: 'Анна', password: 'новый', nick: 'Анна №1', name: 'Ёлка "é" 😀', email: 'a@b.example' };
  const values = {
    gender: 2,
    birthday: '1990-5-12',
    phone: '',
    avatar: 3,
    color: 'ff80',
    country: 'RUS',
    language: 'en',
  };
  const coded = Object.fromEntries(Object.entries(texts).map(([name, text]) => [name, encodeText(text)]));
  await anna.post('/user/prof_set', el('user', { ...coded, ...values, city: '', hobby: '', credo: '', meet: '' }));
  const user = (await ask('prof_get'))?.child('user');
  for (const [name, text] of Object.entries(texts)) expect(decodeText(user?.get(name) ?? '')).toBe(text);
  for (const [name, value] of Object.entries(values)) expect(user?.get(name)).toBe(String(value));
  const again = await TestPlayer.enter(server);
  await expect(again.signIn('Анна', 'Анна')).rejects.toThrow('1002');
  await again.signIn('Анна', 'новый');
});

test.each([
  ['that somebody has', 'BORIS', '2003'],
  ['that fills a page', 'x'.repeat(256), '101400'],
])('a nick %s is refused and changes nothing', async (_what, nick, code) => {
  await TestPlayer.enter(server, 'boris');
  const user = {
    login: encodeText('Анна'),
    password: '%31',
    nick: encodeText(nick),
    gender: 0,
    avatar: 1,
    color: 'f',
  };
  await expect(anna.post('/user/prof_set', el('user', user))).rejects.toThrow(code);
  expect(decodeText((await ask('prof_get'))?.child('user')?.get('nick') ?? '')).toBe('Анна');
});

test('free coins: due at once, then again after their period', async () => {
  run('balance', 'Анна', '20');
  expect(unscramble((await anna.pushed('/bankerfun/balance_update')).child('user'))).toBe('20');
  const own = el('user', { id: anna.uid });
  const before = (await anna.post('/user/balanc_refund_inf', own)).child('refunds')?.children[0];
  expect(before?.int('now')).toBeGreaterThanOrEqual(before?.int('time') ?? Number.POSITIVE_INFINITY);
  const after = (await anna.post('/user/balanc_refund', own)).child('refunds')?.children[0];
  expect((after?.int('time') ?? 0) - (after?.int('now') ?? 0)).toBe(900);
  expect(unscramble((await anna.pushed('/bankerfun/balance_update')).child('user'))).toBe('40');
  await anna.post('/user/balanc_refund', own);
  expect(unscramble((await anna.ask('/bankerfun/balance_get', own)).child('user'))).toBe('40');
});

test.each([
  ['ordinary', 20, 'minbalance'],
  ['club', 300, 'minbalance,privtable'],
  ['vip', 5000, 'minbalance,privtable'],
])('the status %s brings %i free coins and the possibilities %s', async (status, coins, codes) => {
  run('status', 'Анна', status);
  run('balance', 'Анна', '0');
  const answer = await anna.post('/user/balanc_refund', el('user', { id: anna.uid }));
  expect(answer.child('refunds')?.children[0]?.int('cash')).toBe(coins);
  expect(server.club.members.byUid(anna.uid)?.coins).toBe(coins);
  const possibilities = (await ask('prof_get'))?.child('possibilities')?.children;
  expect(possibilities?.map((one) => one.get('code')).join()).toBe(codes);
});

test('payments arrive as pushes, and "lpay" tells the last one and the open offer', async () => {
  run('offer', 'Анна', 'f', '3000', '4900', '60');
  run('pay', 'Анна', 'f', '500');
  expect((await anna.pushed('/bankerfun/checkdeposit')).child('info')?.int('action')).toBe(5);
  const pays = (await anna.post('/user/lpay', el('user', { type: 'f' }))).child('pays');
  expect(pays?.child('lok')?.attributes).toMatchObject({ pay: '500', loc: '9900', cur: 'RUB' });
  expect(pays?.child('pay')?.attributes).toMatchObject({ pay: '3000', dtm: '60' });
  run('pay', 'Анна', 'w', '30');
  expect((await anna.pushed('/lobby/status')).child('status')?.attributes).toMatchObject({ type: 'w', id: 'club' });
  expect((await ask('prof_get'))?.child('user')?.attributes).toMatchObject({ status: 'club', statusleft: '29' });
});

test('a payment for "Club" adds its days to a running VIP', async () => {
  run('pay', 'Анна', 'g', '7');
  run('pay', 'Анна', 'w', '1');
  expect((await ask('prof_get'))?.child('user')?.attributes).toMatchObject({ status: 'vip', statusleft: '7' });
});

test('a gift shows at once, or waits as a message until the next visit', async () => {
  run('gift', 'Анна', '7', 'Oskar', 'Happy', 'birthday');
  const { attributes } = (await anna.pushed('/lobby/checkthing')).child('thing') ?? el('nothing');
  expect(attributes).toMatchObject({ id: '7', item_id: '1', user_from: '2', info: encodeText('Happy birthday') });
  anna.leave();
  await expect.poll(() => server.club.members.byNick('Анна')?.isOnline).toBe(false);
  run('gift', 'Анна', '9', 'Oskar');
  run('award', 'Анна', 'durak_podkidnoy', '2', '40');
  anna = await TestPlayer.enter(server, 'Анна');
  const answer = await ask('prof_it');
  expect(answer?.child('items')?.children.map((item) => item.int('thing'))).toEqual([21, 9, 7]);
  const news = answer?.child('message')?.children.map((one) => one.get('param'));
  expect(news).toEqual([`thing:2:${anna.uid}:9:2`, 'top_day:3:durak_podkidnoy:2:40']);
  expect((await ask('prof_it'))?.child('message')?.children).toHaveLength(0);
});

test('friends: robots at first, more by wish up to the limit, and their coming and going', async () => {
  const lists = await ask('prof_fb');
  expect(lists?.child('friendslist')?.children.map((one) => one.int('uid'))).toEqual([1, 2]);
  const boris = await TestPlayer.enter(server, 'boris');
  const contact = { id: anna.uid, user: boris.uid, type: 'friend' };
  const added = await anna.ask('/chat/contact_add', el('contact', contact), 'ccp');
  expect(added.child('ok')?.child('contact')?.get('state')).toBe('online');
  boris.leave();
  const { attributes } = (await anna.pushed('/chat/contactstate')).child('user') ?? el('nothing');
  expect(attributes).toEqual({ uid: String(boris.uid), state: 'offline' });
  for (let user = 3; user < 8; user++) {
    await anna.ask('/chat/contact_add', el('contact', { id: anna.uid, user, type: 'enemy' }), 'ccp');
  }
  const sixth = anna.ask('/chat/contact_add', el('contact', { id: anna.uid, user: 8, type: 'enemy' }), 'ccp');
  await expect(sixth).rejects.toThrow('refused');
  const remove = () => anna.ask('/chat/contact_del', el('contact', contact), 'ccp');
  await remove();
  await expect(remove(), 'the second press over a slow line').rejects.toThrow('refused with 12');
});

test('a device registers with the code of a picture and signs in with its key', async () => {
  const guest = await TestPlayer.enter(server);
  const device = { aid: '%61', sn: '%62', mf: '%63' };
  const wish = { ...device, nick: '%6e', gender: 0, hash: 'lamp', myfriend: '', lang: 'ru', birthday: '1899-00-00' };
  await expect(guest.ask('/user/fastreg', el('user', { ...wish, code: 1 }), 'ccp')).rejects.toThrow('2002');
  const answer = await guest.ask('/user/fastreg', el('user', { ...wish, code: 'K7RM4' }), 'ccp');
  const sign = encodeText(answer.child('ok')?.child('user')?.get('sign') ?? '');
  const { sid, key } = guest.keys;
  await expect(guest.post('/user/author', el('user', { sid, key, ...device, sign: '%31' }))).rejects.toThrow('1002');
  const signedIn = await guest.post('/user/author', el('user', { sid, key, ...device, sign }));
  expect(signedIn.child('user')?.int('id')).toBeGreaterThan(anna.uid);
});

test.each([
  ['a blocked member', () => run('status', 'Анна', 'blocked'), 'Анна', '1003'],
  ['an empty password', () => undefined, '', '1002'],
])('%s is not let in', async (_name, before, password, code) => {
  before();
  const guest = await TestPlayer.enter(server);
  await expect(guest.signIn('Анна', password)).rejects.toThrow(code);
});
