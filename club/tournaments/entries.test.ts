import { expect, test } from 'vitest';
import type { Member } from '../members/Member';
import { TestPlayer } from '../TestPlayer';
import { el } from '../wire/XmlNode';
import { TestEntrant } from './TestEntrant';
import { hurry, methodOf, methodsOf, openStillClub, playOut } from './tournaments.fixture';

test('who enters pays, gets the whole tournament, and is told to the others and to the list', async () => {
  const club = await openStillClub();
  const id = club.run('tournament', 'durak_podkidnoy', '4', '200');
  const ben = await TestEntrant.enter(club, 'ben', id, { watch: 'yes' });
  await ben.player.ask('/turnirs/in_turs', el('in'));
  const anna = await TestEntrant.come(club, 'anna', id);
  const [tables, tur, plrs, tote] = (await anna.ask('in_turnir')).children;
  expect(`${tables}${tote}`).toBe('<tables step="0" next="0"/><tote/>');
  expect(tur.attributes).toMatchObject({
    name: 'durak_podkidnoyturs',
    stid: '2',
    pls: '1',
    bet: 'any:100;club:60;vip:60',
  });
  expect(tur.get('dstr')).toMatch(/^\d{4}-\d\d-\d\d \d\d:\d\d$/);
  expect(decodeURIComponent(tur.child('namelang')?.child('en')?.text ?? '')).toBe('Quick Durak');
  expect(plrs.children.map((user) => user.int('uid'))).toEqual([anna.member.uid]);
  expect(String(await ben.hear('turupd'))).toMatch(/^<usr_add w="0"><user uid="1002"/);
  expect((await ben.hear('/turnirs/turupd')).get('pls')).toBe('1');
  await anna.ask('in_turnir', { watch: 'yes' });
  expect([anna.member.coins, await methodsOf(anna), await methodsOf(ben)]).toEqual([900, [], []]);
});

test.each<[string, string, Partial<Member>, number, number[]]>([
  ['durak_podkidnoy', 'the fee of their status', { status: 'club' }, 940, []],
  ['durak_perevodnoy', 'the usual fee where their status has none', { status: 'vip' }, 900, []],
  ['nardik', 'a ticket before coins', { tickets: [3, 7] }, 1000, [3]],
])('players of %s give %s, and get it back when they go', async (game, _what, own, coins, tickets) => {
  const club = await openStillClub();
  const anna = await TestEntrant.come(club, 'anna', club.run('tournament', game, '4'));
  const before = { coins: 1000, tickets: [...(own.tickets ?? [])] };
  Object.assign(anna.member, own);
  for (const [come, go] of [
    ['in_turnir', 'pl_to_wt'],
    ['wt_to_pl', 'out_turnir'],
  ]) {
    await anna.ask(come);
    expect(anna.member).toMatchObject({ coins, tickets });
    await anna.ask(go);
    expect(anna.member).toMatchObject(before);
  }
  expect([anna.tournament.entrants.size, anna.tournament.inside.size]).toEqual([0, 0]);
});

test.each<[number, string, Partial<Member>, ((anna: TestEntrant) => unknown)?]>([
  [202106, 'nardik', { coins: 199 }],
  [202107, 'shashki', {}],
  [202113, 'durak_perevodnoy', { tickets: [7] }],
  [202108, 'durak_podkidnoy', {}, ({ tournament }) => tournament.robots.fill()],
  [202110, 'durak_podkidnoy', {}, ({ tournament }) => tournament.hurry()],
  [101102, 'durak_podkidnoy', {}, ({ player }) => player.ask('/lobby/out_project')],
])('an entry is refused with %i (%s)', async (code, game, own, prepare) => {
  const club = await openStillClub();
  const anna = await TestEntrant.enter(club, 'anna', club.run('tournament', game, '4'), { watch: 'yes' });
  Object.assign(anna.member, own);
  await prepare?.(anna);
  for (const method of ['in_turnir', 'wt_to_pl']) await expect(anna.ask(method)).rejects.toThrow(`${code}`);
  expect(anna.member.coins).toBe(own.coins ?? 1000);
});

test('bets are told to all inside; who leaves during the tote loses the fee, and a robot plays', async () => {
  const club = await openStillClub();
  const id = club.run('tournament', 'nardik', '4');
  const [anna, ben] = [await TestEntrant.enter(club, 'anna', id), await TestEntrant.enter(club, 'ben', id)];
  const { tournament } = anna;
  await expect(ben.ask('tote_st', { obj: 1002, bet: 50 })).rejects.toThrow('202110');
  tournament.hurry();
  expect((await ben.hear('/broadcast/tur_runtote')).attributes).toMatchObject({ wtote: '45', tote: '1:45:10:10:500' });
  expect(String((await ben.ask('tote_st', { obj: 1002, bet: 50 })).children)).toBe('<ok obj="1002" bet="50"/>');
  expect(String(await anna.hear('upd_st'))).toBe('<upd_st all="50" uid="1002" val="50"/>');
  await anna.ask('tote_st', { obj: 1001, bet: 100 });
  await expect(anna.ask('out_turnir')).rejects.toThrow('202110');
  await ben.drain();
  await anna.ask('out_turnir', { sd: 1 });
  expect((await ben.drain()).map(({ children }) => children[0].name)).toEqual(['usr_del', 'usr_add']);
  const again = await ben.ask('inf_tur');
  expect(`${again.child('plrs')?.get('bets')} ${again.child('tote')}`).toBe(
    '150 <tote><pl uid="1002" bet="50"/></tote>',
  );

  playOut(tournament, ben);
  expect(String(await ben.hear('/turnirs/rtote'))).toBe(`<tote tur="${id}" bet="50" win="150" all="150"/>`);
  expect((await anna.hear('/turnirs/rtote')).get('win')).toBe('0');
  expect([anna.member.coins, ben.member.coins, ben.member.status]).toEqual([700, 1000 - 200 + 100 + 1000, 'club']);
});

test('a player who is still in cannot leave, and comes back to the match after a lost connection', async () => {
  const club = await openStillClub();
  const id = club.run('tournament', 'durak_podkidnoy', '4');
  const anna = await TestEntrant.enter(club, 'anna', id);
  const { tournament } = anna;
  const between = await TestEntrant.come(club, 'anna', id);
  expect(String(between.welcome.child('loctur'))).toBe(`<loctur hand="durak_podkidnoyturs" id="${id}"/>`);
  tournament.hurry();
  await between.ask('inf_tur');
  const path = await between.called();
  await expect(between.ask('out_turnir', { sd: 1 })).rejects.toThrow('202110');

  const back = await TestEntrant.come(club, 'anna', id);
  expect(back.welcome.child('user')?.get('repl')).toBe('1');
  expect(`${tournament.path}${back.welcome.child('loctur')?.get('tid')}/`).toBe(path);
  await back.ask('inf_tur');
  await back.player.ask(`${path}gready`);
  expect(await methodsOf(back)).toEqual([]);

  tournament.hurry(anna.member);
  const waiting = await TestEntrant.come(club, 'anna', id);
  const own = (await waiting.ask('inf_tur')).child('plrs')?.children.find((user) => user.int('uid') === 1001);
  expect([waiting.welcome.child('loctur')?.has('tid'), own?.get('wait'), own?.get('tur')]).toEqual([false, '30', '1']);
});

test.each(['reloads', 'comes back later'])(
  'a winner who %s while the winners are shown hears of the prize once',
  async (how) => {
    const club = await openStillClub();
    const id = club.run('tournament', 'durak_podkidnoy', '4');
    const anna = await TestEntrant.enter(club, 'anna', id);
    playOut(anna.tournament, anna);
    if (how !== 'reloads') anna.member.session?.end('cut');
    const back = await TestEntrant.come(club, 'anna', id);
    expect(String(back.welcome.child('loctur'))).toBe(`<loctur hand="durak_podkidnoyturs" id="${id}"/>`);
    const own = (await back.ask('inf_tur')).child('plrs')?.children.find((user) => user.int('uid') === 1001);
    expect(own?.get('finish')).toBe('0');
    expect((await back.hear('plfinish')).attributes).toMatchObject({ uid: '1001', finish: '1', leave: '0' });
    expect((await back.hear('/broadcast/tur_end')).child('results')?.children).toHaveLength(3);
    await back.ask('out_turnir');
    const later = await TestEntrant.come(club, 'anna', id);
    expect(later.welcome.child('loctur')).toBeUndefined();
    await expect(later.ask('inf_tur')).rejects.toThrow('101118');
  },
);

test('a watcher who has lost the connection has left', async () => {
  const club = await openStillClub();
  const id = club.run('tournament', 'durak_podkidnoy', '4');
  await TestEntrant.enter(club, 'ben', id, { watch: 'yes' });
  const ben = await TestEntrant.come(club, 'ben', id);
  expect([ben.welcome.child('user')?.get('repl'), ben.welcome.child('loctur')]).toEqual(['0', undefined]);
  await expect(ben.ask('inf_tur')).rejects.toThrow('101118');
});

test('too few people wait for more, and play when they are enough', async () => {
  const club = await openStillClub();
  const id = club.run('tournament', 'durak_podkidnoy', '3', '100', 'people');
  const anna = await TestEntrant.enter(club, 'anna', id);
  hurry(anna.tournament);
  await TestEntrant.enter(club, 'ben', id);
  await TestEntrant.enter(club, 'cleo', id);
  const states = (await anna.drain()).filter((push) => push.get('path').startsWith('/broadcast/'));
  expect(states.map(methodOf)).toEqual(['tur_waitpl', 'tur_waitch', 'tur_runtur']);
});

test('the conditions of the tables are told to anybody', async () => {
  const club = await openStillClub();
  const id = Number(club.run('tournament', 'pokers_texas_tur', '8'));
  const guest = await TestPlayer.enter(club.server);
  const answer = await guest.ask('/turnirs/getconv', el('tur', { handle: 'pokers_texas_turturs', id }));
  expect(answer.child('conv')?.child('params')?.attributes).toMatchObject({ places: '4', chpr: '10', chcn: '20' });
});
