/*
 * Drives the lobby through a running ClubServer, with players who send requests and wait for
 * pushes just as clients do. Each test gets a fresh server and club, so table numbers and balances
 * start anew. The helpers build the requests with defaults that a test overrides, and a refused
 * request rejects with its code in the message. Tests that need robots or ready hosts open a
 * further server of their own.
 */
import { afterEach, beforeEach, expect, onTestFinished, test } from 'vitest';
import { Club } from '../Club';
import { ClubServer } from '../ClubServer';
import { runCommand } from '../commands/runCommand';
import { TestPlayer } from '../TestPlayer';
import { TestTables } from '../tables/TestTables';
import { el, type XmlNode } from '../wire/XmlNode';

const handle = 'durak_podkidnoy';
const room = 1;

let server: ClubServer;

beforeEach(async () => {
  server = new ClubServer(new Club({ minute: 1000, seed: 1 }), 'club/wire');
  await server.start();
});

afterEach(async () => {
  await server.stop();
  server.club.close();
});

const params = (values: object): XmlNode =>
  el('convention', {}, ...Object.entries(values).map(([id, value]) => el('param', { id, value: `${value}` })));

/**
 * Later spreads win, so a test can replace the places, the room or the handle. The result is the
 * new table's id, or 0 if the answer names no table.
 */
async function create(player: TestPlayer, conditions = {}, attributes = {}): Promise<number> {
  const request = el('table', { room, handle, ...attributes }, params({ places: 2, ...conditions }));
  return (await player.ask('/lobby/tcreate', request)).child('table')?.int('id') ?? 0;
}

const join = (player: TestPlayer, id: number, attributes = {}): Promise<XmlNode> =>
  player.ask('/lobby/tjoin', el('table', { id, room, handle, ...attributes }));

const enterRoom = (player: TestPlayer, id = room): Promise<XmlNode> =>
  player.ask('/lobby/renter', el('room', { id, handle }));

const find = (player: TestPlayer, type: number, ...wishes: XmlNode[]): Promise<XmlNode> =>
  player.ask('/lobby/tfind', el('find', { room, handle, type }, el('convention', {}, ...wishes)));

/**
 * The empty id makes the request a link to a place; a test that gives an id follows that member
 * instead.
 */
const goTo = (player: TestPlayer, attributes = {}): Promise<XmlNode> =>
  player.ask('/lobby/ugoto', el('user', { id: '', handle, room, table: '', key: '', any: 0, ...attributes }));

/** Gives the next update of the room in short: a line for each change. */
async function nextUpdate(player: TestPlayer): Promise<string[]> {
  const update = await player.pushed(`/${handle}/${room}/rupdate`);
  // Users have no vars and show as their uid. The array turns into text with commas, so a table
  // and a newcomer read "table_set vars,uid".
  return update.children.map(
    ({ name, children }) => `${name} ${children.map((one) => one.get('vars') || one.get('uid'))}`,
  );
}

test('a guest sees the tables of a room and how they change', async () => {
  const [anna, ben] = [await TestPlayer.enter(server, 'anna'), await TestPlayer.enter(server, 'ben')];
  // A chpr of 50 and a chcn of 2 appear in the vars below as a bet of 100.
  const id = await create(anna, { places: 4, chpr: 50, chcn: 2, turntime: 15, gametime: 300 });
  const watcher = await TestPlayer.enter(server);
  const answer = await enterRoom(watcher);
  expect(answer.child('tables')?.children[0]?.attributes).toEqual({
    id: `${id}`,
    vars: `4;${anna.uid};;;;;100;0;0;1;15;300`,
  });
  expect(answer.child('users')?.children.map((user) => user.int('uid'))).toEqual([anna.uid]);
  await join(ben, id);
  // Ben stands twice: among the players in the vars, and at the end as the newcomer whom the
  // update describes.
  expect(await nextUpdate(watcher)).toEqual([`table_set 4;${anna.uid},${ben.uid};;;;;100;0;0;1;15;300,${ben.uid}`]);
  for (const player of [anna, ben]) await player.ask('/lobby/tleave', el('table', { id, room, handle }));
  // The two departures may arrive in one update or in several. Looking at the last line is enough,
  // since deletions close an update.
  while (!(await nextUpdate(watcher)).at(-1)?.startsWith('table_del'));
});

test('the list of games counts who is in the rooms', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  // Creating a table visits the room without opening its list, so anna counts as a player and not
  // as a reader too.
  await create(anna);
  const update = await anna.pushed('/lobby/lupdate');
  expect(update.child('hands')?.children[0]?.children[0]?.attributes).toMatchObject({
    users: '1',
    play: '1',
    see: '0',
  });
});

test('a table with a password takes a paid status, and opens to that password alone', async () => {
  const [anna, ben] = [await TestPlayer.enter(server, 'anna'), await TestPlayer.enter(server, 'ben')];
  // Refused for the missing paid status, with the code that bad conditions also get.
  await expect(create(anna, {}, { key: 'abc1' })).rejects.toThrow('101110');
  runCommand(server.club, ['status', 'anna', 'club']);
  const id = await create(anna, {}, { key: 'abc1' });
  await expect(join(ben, id)).rejects.toThrow('101144');
  // Watching needs the password as much as sitting does, and so does following a link to the
  // table.
  await expect(join(ben, id, { key: 'abc2', watch: 'yes' })).rejects.toThrow('101144');
  await expect(goTo(ben, { table: id })).rejects.toThrow('101144');
  // The search passes over tables with a password, so nothing is left to find.
  await expect(find(ben, 0)).rejects.toThrow('101118');
  const info = await ben.ask('/lobby/tinfo', el('table', { id, room, handle }));
  expect(info.child('table')?.attributes).toMatchObject({ private: '1' });
  expect(`${info}`).not.toContain('abc1');
  expect((await join(ben, id, { key: 'abc1' })).child('table')?.int('id')).toBe(id);
});

test('the club checks what the player has agreed to and can afford', async () => {
  const [anna, ben] = [await TestPlayer.enter(server, 'anna'), await TestPlayer.enter(server, 'ben')];
  const guest = await TestPlayer.enter(server);
  // 100 times 5 asks for 500 coins: a balance of 499 is refused below and 500 is enough.
  const id = await create(anna, { chpr: 100, chcn: 5 });
  runCommand(server.club, ['balance', 'ben', '499']);
  await expect(join(ben, id)).rejects.toThrow('101106');
  await expect(join(guest, id)).rejects.toThrow('101102');
  await expect(create(ben, {}, { room: 2 })).rejects.toThrow('101107');
  await expect(create(ben, { places: 7 })).rejects.toThrow('101110');
  await expect(create(ben, { cheats: 1 })).rejects.toThrow('101110');
  await expect(join(ben, id + 1)).rejects.toThrow('101118');
  runCommand(server.club, ['balance', 'ben', '500']);
  await join(ben, id);
  const eva = await TestPlayer.enter(server, 'eva');
  // Both places are taken by now, so eva is refused although she can pay.
  await expect(join(eva, id)).rejects.toThrow('101108');
});

test('a table is found by wishes, the fullest first', async () => {
  const names = ['anna', 'ben', 'eva', 'max'];
  const [anna, ben, eva, max] = await Promise.all(names.map((name) => TestPlayer.enter(server, name)));
  if (!anna || !ben || !eva || !max) throw new Error();
  const dear = await create(anna, { places: 3, chpr: 500 });
  const cheap = await create(ben, { places: 3, chpr: 10 });
  // Both tables have two of three seats free, and type 2 wants exactly one free.
  await expect(find(max, 2)).rejects.toThrow('101118');
  await join(eva, cheap);
  // The range leaves out the table at 10, although it is the fuller one. Max now sits at the dear
  // table.
  expect((await find(max, 0, el('param', { id: 'chpr', from: 50, to: 1000 }))).child('table')?.int('id')).toBe(dear);
  // Both tables lack one player now, but max is a member of the dear one, so the search skips it
  // and moves him to the cheap one.
  expect((await find(max, 2)).child('table')?.int('id')).toBe(cheap);
  expect(server.club.lobby.tables).toHaveLength(2);
});

test('somebody can be followed to a table, once', async () => {
  const [anna, ben] = [await TestPlayer.enter(server, 'anna'), await TestPlayer.enter(server, 'ben')];
  // Anna is online but in no room, which has another code than a member who is not there at all.
  await expect(goTo(ben, { id: anna.uid })).rejects.toThrow('101141');
  await expect(goTo(ben, { id: 999 })).rejects.toThrow('101140');
  const table = await create(anna);
  const place = (await goTo(ben, { id: anna.uid })).child('location');
  expect(place?.attributes).toEqual({ handle, room: `${room}`, table: `${table}` });
  // Ben already watches this table, so following anna again leads nowhere new.
  await expect(goTo(ben, { id: anna.uid })).rejects.toThrow('101142');
  const other = await create(ben);
  expect((await goTo(anna, { table: other })).child('location')?.int('table')).toBe(other);
  expect(server.club.lobby.tables).toHaveLength(1); // anna was the last at hers
});

test('who loses the connection comes back to the watched table, or to its room when the table is gone', async () => {
  const [anna, ben] = [await TestPlayer.enter(server, 'anna'), await TestPlayer.enter(server, 'ben')];
  const table = await create(anna);
  // Opens a new connection and signs in as ben while his earlier one has not been closed by the
  // test.
  const comeBack = async (): Promise<[TestPlayer, unknown]> => {
    const player = await TestPlayer.enter(server);
    return [player, (await player.signIn('ben')).child('location')?.attributes];
  };
  await join(ben, table, { watch: 'yes' });
  const [again, watched] = await comeBack();
  expect(watched).toEqual({ handle, room: `${room}`, table: `${table}` });
  const context = await again.ask(`/${handle}/${room}/${table}/gready`);
  expect(context.child('table')?.child('watchers')?.child('user')?.int('uid')).toBe(ben.uid);

  // Anna was the last player. Ben's watching does not keep the table, so his next return leads to
  // the room alone, with table 0.
  await anna.ask('/lobby/tleave', el('table', { id: table, room, handle }));
  expect((await comeBack())[1]).toEqual({ handle, room: `${room}`, table: '0' });
});

test('a guest who looks at a room stays there on signing in', async () => {
  // Ben's first connection is in room 1 while the guest is in room 2, so the two places compete at
  // the sign-in.
  await enterRoom(await TestPlayer.enter(server, 'ben'));
  const guest = await TestPlayer.enter(server);
  await enterRoom(guest, 2);
  expect((await guest.signIn('ben')).child('user')?.get('repl')).toBe('0');
});

test('whoever sits hears of the other tables only after asking, and not during a game', async () => {
  const [anna, ben] = [await TestPlayer.enter(server, 'anna'), await TestPlayer.enter(server, 'ben')];
  await enterRoom(anna);
  const path = `/${handle}/${room}/${await create(anna, { places: 3 })}/`;
  await create(ben);
  // A push that must not come cannot be awaited, so the test pauses and then looks through all
  // that anna has received.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(anna.pushes.filter((push) => push.get('path').endsWith('rupdate'))).toEqual([]);
  // The answer shows both tables, and from here on anna gets the updates again.
  expect((await anna.ask(`${path}getnotify`)).child('tables')?.children).toHaveLength(2);
  // Ben's table was the second one opened in this fresh club, hence the 2. With another id the
  // request would change nothing.
  await ben.ask('/lobby/tleave', el('table', { id: 2, room, handle }));
  expect(await nextUpdate(anna)).toHaveLength(1);
});

test('robots open tables where somebody looks for one', async () => {
  const lively = new ClubServer(new Club({ minute: 1000, seed: 1, hasRobots: true }), 'club/wire');
  await lively.start();
  // Registered before the first expectation, so the extra server is closed even when the test
  // fails.
  onTestFinished(async () => {
    await lively.stop();
    lively.club.close();
  });
  const anna = await TestPlayer.enter(lively);
  const empty = [...lively.club.lobby.rooms].find(({ id, tables }) => id < 3 && tables.size === 0);
  await anna.ask('/lobby/renter', el('room', { id: empty?.id ?? 0, handle: empty?.game.name ?? '' }));
  // Taken right after entering, so robots must have opened these tables by the time the request is
  // answered. The poll below watches the same table objects.
  const tables = [...(empty?.tables.values() ?? [])];
  expect(tables.filter(({ freeSeats }) => freeSeats > 0).length).toBeGreaterThan(2);
  await expect.poll(() => tables.some(({ course }) => course.isRunning), { timeout: 20_000 }).toBe(true);
});

test('robots go when people have gone, but for a few', async () => {
  const { server: lively, club } = await TestTables.open(() => undefined, { hasRobots: true });
  const anna = await TestPlayer.enter(lively);
  // Visiting each room in turn has the robots welcome anna everywhere, which gives them tables to
  // leave later.
  for (const { id, game } of club.lobby.rooms) await anna.ask('/lobby/renter', el('room', { id, handle: game.name }));
  anna.leave();
  await expect
    .poll(() => club.members.robots.filter(({ place }) => place).length, { timeout: 20_000 })
    .toBeLessThan(29);
});

// The tables have 3, 2 and 1 seats free and stakes of 10, 100 and 500. At 1000 coins the first two
// both cost at most a tenth, so the fuller second wins; at 999 the second costs more than that. At
// 90 the first alone can be paid, and at 9 none can.
test.each([
  [1000, 1, 'the fullest table that takes little of the coins'],
  [999, 0, 'that before a fuller one'],
  [90, 0, 'the cheapest one, when all take much'],
  [9, -1, 'no table that cannot be paid'],
])('with %i coins a quick game finds table %i: %s', async (coins, index, _what) => {
  const tables = await TestTables.open(() => undefined);
  const hosts = [
    await tables.host('anna', handle, { places: 4, chpr: 10 }),
    await tables.host('ben', handle, { places: 3, chpr: 100 }),
    await tables.host('max', handle, { places: 2, chpr: 500 }),
  ];
  const eva = await TestPlayer.enter(tables.server, 'eva');
  tables.run('balance', 'eva', `${coins}`);
  // Not awaited yet, because the last row expects a refusal. Without a convention there are no
  // wishes to meet.
  const found = eva.ask('/lobby/tfind', el('find', { room: 1, handle, type: 0 }));
  if (index < 0) await expect(found).rejects.toThrow('101118');
  else expect(hosts[index]?.path).toBe(`/${handle}/1/${(await found).child('table')?.get('id')}/`);
});

test('a room of 2,000 tables changes 50 times a second', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  runCommand(server.club, ['crowd', handle, `${room}`, '2000', '50', '3600']);
  const answer = await enterRoom(anna);
  expect(answer.child('tables')?.children.length).toBeGreaterThan(1500);
  // An update has one line for each kind of change, three at most, so 100 lines take at least 34
  // updates.
  for (let changes = 0; changes < 100; ) changes += (await nextUpdate(anna)).length;
});
