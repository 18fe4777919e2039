import { beforeEach, describe, expect, test } from 'vitest';
import { nameGame } from '../games/gameNumbers';
import { TestPlayer } from '../TestPlayer';
import { el, type XmlNode } from '../wire/XmlNode';
import { makeConditions } from './Conditions';
import type { Game, Standing } from './Game';
import { points, pushing, sticks, tiles } from './smallGames.fixture';
import type { Table } from './Table';
import type { Choose, TablePlayer } from './TablePlayer';
import { TestTables } from './TestTables';

const STICKS = nameGame('shashki', sticks);
const TILES = nameGame('domino_kozel', tiles);
const POINTS = nameGame('preference', points);
const PUSHING = nameGame('pokers_texas', pushing);
const games = [STICKS, TILES, POINTS, PUSHING];

const choose: Choose = (place) => ({ take: place.child('turn')?.has('commit') ? 0 : 1 });

let tables: TestTables;

beforeEach(async () => {
  tables = await TestTables.open(choose, { games, minute: 2400 });
});

async function pair(game: Game, conditions = {}): Promise<[TablePlayer, TablePlayer]> {
  const anna = await tables.host('anna', game.name, conditions);
  return [anna, await tables.guest('ben', anna)];
}

async function bothUntil([anna, ben]: TablePlayer[], method: string): Promise<XmlNode> {
  const [message] = await Promise.all([anna?.playUntil(method), ben?.playUntil(method)]);
  return message ?? el('nothing');
}

const resultsOf = (end: XmlNode, name: string): (string | undefined)[] =>
  end.child('users')?.children.map((user) => user.child('place')?.child('result')?.get(name)) ?? [];

describe('a board', () => {
  test('an offer has several nodes, and half a turn is the business of its player alone', async () => {
    const [anna, ben] = await pair(STICKS, { sticks: 3 });
    const offer = await bothUntil([anna, ben], 'tn_offer');
    expect(anna.placeIn(offer)?.children.map(({ name }) => name)).toEqual(['timer', 'turn', 'step', 'step']);
    await anna.answer(offer);
    expect(resultsOf(await bothUntil([anna, ben], 'gend'), 'result')).toEqual(['win', 'lose']);
    const reports = [anna, ben].map(({ methods }) => methods.filter((method) => method === 'tn_make').length);
    expect(reports).toEqual([5, 4]);
  });

  test('who comes back in the middle of a turn begins it anew', async () => {
    const [anna, ben] = await pair(STICKS);
    await anna.answer(await bothUntil([anna, ben], 'tn_offer'));
    expect(anna.placeIn(await anna.wait('tn_offer'))?.child('step')).toBeUndefined();
    await anna.ask('gready');
    expect(anna.placeIn(await anna.wait('tn_offer'))?.child('step')).toBeDefined();
  });

  test('a round begins from a given position, once, and a wrong one is refused at once', async () => {
    const players = await pair(STICKS);
    expect(() => tables.run('position', 'anna', 'turn: 3')).toThrow('no seat from 1 to 2');
    expect(() => tables.run('position', 'anna', 'stones: 3')).toThrow('none of sticks, turn');
    tables.run('position', 'anna', 'sticks:', '1;', 'turn:', '2');
    expect(resultsOf(await bothUntil(players, 'gend'), 'result')).toEqual(['lose', 'win']);
    expect((await bothUntil(players, 'rd_begin')).child('game')?.child('board')?.int('left')).toBe(7);
  });

  test('a robot whose search has no end moves all the same', async () => {
    const anna = await tables.host('anna', STICKS.name, { sticks: 3 });
    tables.run('robot', 'anna');
    expect(resultsOf(await anna.playUntil('gend'), 'result')).toEqual(['lose', 'win']);
  });

  test.each([{ sticks: 100 }, { turntime: 30 }, { places: 3 }, { team: 1 }])('no table opens with %j', async (wish) => {
    await expect(pair(STICKS, wish)).rejects.toThrow('101110');
  });
});

test('hidden tiles: offers and reports tell each viewer what that one may know', async () => {
  const [anna, ben] = await pair(TILES);
  const max = await tables.guest('max', anna, 'yes');
  await Promise.all([bothUntil([anna, ben], 'gend'), max.wait('gend')]);
  const seen = (viewer: TablePlayer, method: string, node: string): unknown =>
    viewer.placeIn(viewer.heard[viewer.methods.indexOf(method)] ?? el('nothing'), anna.player.uid)?.child(node)
      ?.attributes;
  const { add: tile } = seen(anna, 'tn_offer', 'turn') as { add: string };
  expect(Number(tile)).toBeGreaterThan(0);
  expect(seen(anna, 'tn_make', 'turn')).toEqual({ set: tile });
  for (const other of [ben, max]) {
    expect(seen(other, 'tn_offer', 'turn')).toEqual({ countadd: '1' });
    expect([seen(other, 'tn_make', 'turn'), seen(other, 'tn_make', 'cards')]).toEqual([{ set: '0' }, { deal: '0' }]);
    expect(seen(other, 'rd_end', 'cards')).toEqual({ deal: tile });
  }
});

describe('payment by points', () => {
  test('each seat gets its own amount after the last round', async () => {
    const players = await pair(POINTS);
    expect(resultsOf(await bothUntil(players, 'gend'), 'cash')).toEqual(['520', '480']);
    expect(tables.coinsOf('anna', 'ben')).toEqual([1020, 980]);
  });

  test('who agree to finish are paid by the scores so far', async () => {
    const [anna, ben] = await pair(POINTS);
    tables.run('position', 'anna', '-31 / 31');
    await bothUntil([anna, ben], 'rd_end');
    await anna.ask('fsh_request');
    await ben.ask('fsh_accept');
    expect(resultsOf(await anna.wait('gend'), 'result')).toEqual(['lose', 'win']);
    expect(tables.coinsOf('anna', 'ben')).toEqual([700, 1300]);
  });

  test('who leaves between two rounds loses the whole stake', async () => {
    const [anna, ben] = await pair(POINTS);
    await bothUntil([anna, ben], 'rd_end');
    await anna.leave();
    expect(resultsOf(await ben.wait('gend'), 'reason')).toEqual(['leave', 'win']);
    expect(tables.coinsOf('anna', 'ben')).toEqual([500, 1500]);
  });
});

describe('a course of its own', () => {
  test('players join and leave during play, and their coins go with them', async () => {
    const [anna, ben] = await pair(PUSHING);
    await anna.ask('tn_make', el('turn', { to: 1, coins: 50, place: 1 }));
    const eva = await tables.guest('eva', anna);
    const context = await eva.ask('greplace');
    expect(context.child('game')?.get('state')).toBe('run');
    expect(
      eva
        .placeIn(context.child('table') ?? context, ben.player.uid)
        ?.child('game')
        ?.int('balance'),
    ).toBe(250);
    expect(tables.coinsOf('anna', 'ben', 'eva')).toEqual([800, 800, 800]);
    await expect(anna.ask('dw_request')).rejects.toThrow('101120');
    await ben.leave();
    await anna.ask('pr_to_wr');
    eva.player.leave();
    await anna.wait('tdrop');
    expect(tables.coinsOf('anna', 'ben', 'eva')).toEqual([950, 1050, 1000]);
    expect(anna.methods.filter((method) => method !== 'tupdate' && method !== 'change_state')).toEqual([
      'tn_offer',
      'tdrop',
    ]);
  });

  test('robots come to tables of ten, beyond the first forty of them, and leave one seat free', async () => {
    const lively = await TestTables.open(choose, { games, hasRobots: true });
    const names = ['anna', 'ben', 'eva', 'max', 'ida', 'leo'];
    await Promise.all(names.map((name) => lively.host(name, PUSHING.name)));
    const { lobby, members } = lively.club;
    const free = (): unknown[] =>
      [...members.all].flatMap((one) => (one.isRobot ? [] : lobby.seatedAt(one)?.freeSeats));
    await expect.poll(free, { timeout: 20_000 }).toEqual(names.map(() => 1));
    expect(members.robots.length).toBeGreaterThan(48);
    expect(new Set(members.robots.map(({ nick }) => nick)).size).toBe(members.robots.length);
    expect(lively.club.halls.of(PUSHING.name).map(({ rate }) => rate)).toEqual([0, 0, 0, 0]);
  });
});

describe('a table of a tournament', () => {
  let standings: readonly Standing[];
  let table: Table;

  /** Anna keeps a seat in a room beside it. */
  async function openMatch(game: Game, count: number, wishes = {}): Promise<TablePlayer[]> {
    const { lobby, members } = tables.club;
    const nothing = (): void => undefined;
    const host = { id: 12, path: '/turs/12/', game, rate: 0, seed: 1, timers: lobby.timers };
    const contest = { games: count, onEnd: (all: readonly Standing[]) => (standings = all) };
    standings = [];
    table = lobby.openContest(
      { ...host, onTableChange: nothing, onTableEmpty: nothing },
      makeConditions(game, wishes),
      contest,
    );
    const clients = [(await tables.host('anna', TILES.name)).player, await TestPlayer.enter(tables.server, 'ben')];
    for (const member of clients.flatMap(({ uid }) => members.byUid(uid) ?? [])) table.sit(member);
    table.course.start?.();
    return Promise.all(clients.map((client) => tables.arrive(client, table.path, 'gready')));
  }

  const summary = (): string[] =>
    standings.map((one) => `${one.member.login} ${one.score} ${one.isWinner} ${one.hasLeft}`);

  test('games follow each other without a stake until one player has more than half', async () => {
    const players = await openMatch(STICKS, 3);
    await expect(players[0]?.ask('gdecline')).rejects.toThrow('101120');
    await expect(players[0]?.ask('pr_to_wr')).rejects.toThrow('101120');
    const [first, last] = [await bothUntil(players, 'gend'), await bothUntil(players, 'gend')];
    expect([first, last].map((end) => [end.child('users')?.int('next'), !!end.child('rtgs')])).toEqual([
      [1, false],
      [0, true],
    ]);
    expect([resultsOf(last, 'gscore'), resultsOf(last, 'cash')]).toEqual([
      ['2', '0'],
      ['0', '0'],
    ]);
    expect((await bothUntil(players, 'spend')).child('plrs')?.children[0]?.attributes).toMatchObject({
      cntw: '2',
      win: '1',
    });
    expect(summary()).toEqual(['anna 2 true false', 'ben 0 false false']);
    expect(tables.coinsOf('anna', 'ben')).toEqual([1000, 1000]);
    table.drop();
    await bothUntil(players, 'tdrop');
    expect(tables.club.members.byLogin('anna')?.place?.handle).toBe(TILES.name);
  });

  test('a game with points is played as often as agreed', async () => {
    await bothUntil(await openMatch(POINTS, 3), 'spend');
    expect(summary()).toEqual(['anna 6 true false', 'ben -6 false false']);
  });

  test('the leader who leaves between two games has lost the match', async () => {
    const players = await openMatch(STICKS, 3);
    await bothUntil(players, 'gend');
    for (const member of table.members.slice(0, 1)) table.leave(member);
    expect(summary()).toEqual(['anna 1 false true', 'ben 0 true false']);
  });

  test('players without connection keep their seats, and the club plays for them', async () => {
    for (const { player } of await openMatch(TILES, 1, { turntime: 5 })) player.leave();
    await expect.poll(() => standings.length, { timeout: 20_000 }).toBe(2);
    expect(standings.map(({ hasLeft }) => hasLeft)).toEqual([false, false]);
  });
});
