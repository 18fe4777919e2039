/*
 * Plays whole tables against a practice club that is opened afresh before each test, with `tables`
 * and `server` shared by the helpers. One player hosts a table, guests join it as players or, with
 * 'yes', as watchers, and each then asks, waits for a message or plays on until one arrives.
 * Durations are counted in the seconds of the club's timers, whose length in ms is
 * `timers.second`. Players who must act at the same time are awaited together, since a game goes
 * on only when both answer.
 */
import { beforeEach, expect, test } from 'vitest';
import type { ClubServer } from '../ClubServer';
import { findMember } from '../commands/Command';
import { runCommand } from '../commands/runCommand';
import { firstChoice } from '../games/durak/firstChoice.fixture';
import { TestPlayer } from '../TestPlayer';
import { el } from '../wire/XmlNode';
import { TablePlayer } from './TablePlayer';
import { TestTables } from './TestTables';

let tables: TestTables;
let server: ClubServer;

beforeEach(async () => {
  tables = await TestTables.open(firstChoice);
  server = tables.server;
});

const host = (name: string, conditions = {}, game = 'durak_podkidnoy'): Promise<TablePlayer> =>
  tables.host(name, game, conditions);

test.each(['podkidnoy', 'perevodnoy', 'dozavala', 'allcards', 'prostoy'])(
  'two players finish a game of durak_%s and are offered the next one',
  async (variant) => {
    const anna = await host('anna', { chpr: 100 }, `durak_${variant}`);
    const ben = await tables.guest('ben', anna);
    const [end] = await Promise.all([anna.playUntil('gend'), ben.playUntil('gend')]);
    // The order is fixed up to the first round: `gaccept` and `rd_accept` come twice because both
    // seats have to agree.
    expect(anna.methods.slice(0, 9).join()).toBe(
      'tupdate,goffer,gaccept,gaccept,gbegin,rd_offer,rd_accept,rd_accept,rd_begin',
    );
    const results = [anna, ben].map(({ player }) => anna.placeIn(end, player.uid)?.child('result'));
    // Sorted, so that it does not matter which of the two has won.
    expect(['lose,win', 'draw,draw']).toContain(
      results
        .map((result) => result?.get('result'))
        .sort()
        .join(),
    );
    // Both start with 1000 and stake 100, so 900 is left, and `cash` is what the game pays back. A
    // winner with 200 ends at 1100 and the loser with 0 at 900; a draw pays 100 to each. The sum
    // stays 2000 either way.
    const gains = results.map((result) => 900 + (result?.int('cash') ?? 0));
    expect(tables.coinsOf('anna', 'ben')).toEqual(gains);
    expect(gains.reduce((sum, coins) => sum + coins)).toBe(2000);
    await ben.wait('goffer');
    expect(ben.methods.slice(-2)).toEqual(['rnotify', 'goffer']);
  },
);

test('who has no coins for the next game keeps the seat while there is time to get some', async () => {
  const anna = await host('anna', { chpr: 1000 });
  const ben = await tables.guest('ben', anna);
  const members = ['anna', 'ben'].map((name) => findMember(tables.club, name));
  const setCoins = (coins: number): void => {
    for (const member of members) member.coins = coins;
  };
  // Coins may change only once the game has begun, as too few of them would prevent the start.
  await Promise.all([anna.playUntil('gbegin'), ben.playUntil('gbegin')]);
  // Even the whole pot of 2000 lifts the winner just to 0, below the 1000 that the next game
  // costs.
  setCoins(-2000); // too few for the winner as well
  await Promise.all([anna.playUntil('gend'), ben.playUntil('gend')]);
  await new Promise<void>((resolve) => tables.club.lobby.timers.after(5, resolve));
  expect(members.map(({ place }) => place !== null)).toEqual([true, true]);
  // Exactly the stake is enough, and the offer comes without anybody asking for it.
  setCoins(1000);
  await ben.wait('goffer');
});

test('coins are counted when all have agreed, and who has spent them meanwhile gives up the seat', async () => {
  const anna = await host('anna', { chpr: 1000 });
  const ben = await tables.guest('ben', anna);
  await Promise.all([anna.wait('goffer'), ben.wait('goffer')]);
  // One coin short of the stake, and only after the offer has gone out, so it is the count at
  // acceptance that has to notice.
  findMember(tables.club, 'ben').coins = 999;
  await Promise.all([anna.ask('gaccept'), ben.ask('gaccept')]);
  for (const player of [anna, ben]) {
    let update = await player.wait('tupdate');
    // `tupdate` reports other changes of the table too; those without `pl_del` are skipped.
    while (!update.child('pl_del')) update = await player.wait('tupdate');
    expect(update.child('pl_del')?.child('user')?.int('uid')).toBe(ben.player.uid);
  }
  expect(anna.methods).not.toContain('gbegin');
  // No stake has been taken from the one who could pay.
  expect(tables.coinsOf('anna', 'ben')).toEqual([1000, 999]);
});

test('nobody is sent the cards or possibilities of another hand', async () => {
  const anna = await host('anna', { places: 3 });
  const [ben, eva] = [await tables.guest('ben', anna), await tables.guest('eva', anna)];
  const max = await tables.guest('max', anna, 'yes');
  await Promise.all([anna.playUntil('gend'), ben.playUntil('gend'), eva.playUntil('gend'), max.wait('gend')]);
  for (const viewer of [anna, ben, max]) {
    // For the watcher nobody is filtered out, so all three hands must be hidden from max.
    const others = [anna, ben, eva].filter((other) => other !== viewer).map(({ player }) => player.uid);
    const places = viewer.heard.flatMap((message) => others.flatMap((uid) => viewer.placeIn(message, uid) ?? []));
    // Without enough places to look at, the loop below would pass without having checked anything.
    expect(places.length).toBeGreaterThan(50);
    // A hidden hand may show how many cards it has, as in `0,0,0`, but no other digit. A place
    // without cards counts as an empty text.
    for (const place of places) expect(place.child('cards')?.get('deal') ?? '').toMatch(/^[0,]*$/);
    const offers = viewer.heard.filter((message) => message.get('path').endsWith('tn_offer'));
    const turns = offers.flatMap((offer) => others.flatMap((uid) => viewer.placeIn(offer, uid)?.child('turn') ?? []));
    // Others may learn that a seat has the turn, but the node must carry no attributes that tell
    // what it can do.
    for (const turn of turns) expect(turn.attributes).toEqual({});
  }
});

test('a player who loses the connection comes back to the same hand and turn', async () => {
  // A long turn keeps the club from moving while the player is away.
  const anna = await host('anna', { turntime: 600 });
  const ben = await tables.guest('ben', anna);
  const offers = await Promise.all([anna.playUntil('tn_offer'), ben.playUntil('tn_offer')]);
  // Both hear the offer, but only the one to move finds an own place in it.
  const [leader, offer] = anna.placeIn(offers[0]) ? [anna, offers[0]] : [ben, offers[1]];
  const name = leader === anna ? 'anna' : 'ben';
  leader.player.leave();
  const player = await TestPlayer.enter(server);
  const answer = await player.signIn(name);
  // The path begins with a slash, so the first piece is empty and is skipped.
  const [, handle, room, table] = anna.path.split('/');
  expect(answer.child('user')?.get('repl')).toBe('1');
  expect(answer.child('location')?.attributes).toEqual({ handle, room, table });
  const back = new TablePlayer(player, anna.path, firstChoice);
  await back.ask('greplace');
  // Unlike `greplace`, this announces the arrival, and the open turn is then offered once more.
  const context = await back.ask('gready');
  const place = back.placeIn(context.child('table') ?? context);
  expect(context.child('game')?.get('state')).toBe('run');
  // The hand must equal the one in the offer heard before the connection was lost.
  expect(place?.child('cards')).toEqual(leader.placeIn(offer)?.child('cards'));
  expect(back.placeIn(await back.wait('tn_offer'))?.child('turn')).toEqual(leader.placeIn(offer)?.child('turn'));
});

test('a seat waits anew for who is signed in again, while the table still loads', async () => {
  // Limits this long keep the clocks of turn and game from ending the hand during the waits.
  const anna = await host('anna', { turntime: 600, gametime: 7200 });
  const ben = await tables.guest('ben', anna);
  await Promise.all([anna.playUntil('rd_begin'), ben.playUntil('rd_begin')]);
  const { timers } = tables.club.lobby;
  const wait = (seconds: number): Promise<void> => new Promise((resolve) => timers.after(seconds, resolve));
  ben.player.leave();
  await wait(70);
  await (await TestPlayer.enter(server)).signIn('ben');
  // By now 150 seconds have passed since the connection was lost, but only 80 since the sign-in.
  // The seat is still held because the wait began again at the sign-in.
  await wait(80);
  const member = findMember(tables.club, 'ben');
  expect(member.place).not.toBeNull();
  // Ben never asks for the table, so signing in alone does not keep the seat for good.
  await expect.poll(() => member.place).toBeNull();
});

test('a seat whose player is away is free again before the others tire of waiting', async () => {
  const anna = await host('anna');
  const ben = await tables.guest('ben', anna);
  await anna.wait('goffer');
  ben.player.leave();
  const lost = Date.now();
  // Each pass takes the next update until one removes a player.
  for (let update = await anna.wait('tupdate'); !update.child('pl_del'); ) update = await anna.wait('tupdate');
  // Real ms are divided by the length of a club second, which gives the time as the club counts
  // it.
  expect((Date.now() - lost) / server.club.lobby.timers.second).toBeLessThan(60);
});

test('the club moves for a silent player, who loses when the time for the game is over', async () => {
  const anna = await host('anna', { turntime: 10, gametime: 30 });
  const ben = await tables.guest('ben', anna);
  // Ben answers until the first move is made and from then on only listens. The promise is started
  // before anna plays, so both run side by side.
  const silent = ben.playUntil('tn_make').then(() => ben.wait('gend'));
  const [end] = await Promise.all([anna.playUntil('gend'), silent]);
  expect(anna.placeIn(end, ben.player.uid)?.child('result')?.attributes).toMatchObject({
    result: 'lose',
    reason: 'time',
  });
});

test('leaving a running game loses it and frees the seat', async () => {
  const anna = await host('anna');
  const ben = await tables.guest('ben', anna);
  await Promise.all([anna.playUntil('rd_begin'), ben.playUntil('rd_begin')]);
  const [, handle = '', room = '', id = ''] = anna.path.split('/');
  // During a game another room refuses the player; leaving the table itself is allowed and costs
  // the game.
  await expect(ben.player.ask('/lobby/renter', el('room', { id: 2, handle }))).rejects.toThrow('101143');
  await ben.player.ask('/lobby/tleave', el('table', { id, room, handle }));
  const end = await anna.wait('gend');
  expect(anna.placeIn(end, ben.player.uid)?.child('result')?.attributes).toMatchObject({ cash: '0', reason: 'leave' });
  expect(anna.methods.slice(-3)).toEqual(['tupdate', 'rd_end', 'gend']);
  // With a stake of 10 both are at 990 during the game, and the 20 in the pot go to anna.
  expect(tables.coinsOf('anna', 'ben')).toEqual([1010, 990]);
});

test('a player gives up when the other one agrees, and may ask three times', async () => {
  const anna = await host('anna', { turntime: 600, gametime: 7200 });
  const ben = await tables.guest('ben', anna);
  await Promise.all([anna.playUntil('rd_begin'), ben.playUntil('rd_begin')]);
  // Two refusals here and an unanswered request below use up the three; the fourth is refused.
  for (let count = 0; count < 2; count++) {
    await anna.ask('dw_request');
    await ben.wait('dw_request');
    await ben.ask('dw_decline');
    expect((await anna.wait('dw_decline')).child('user')?.int('uid')).toBe(ben.player.uid);
  }
  await anna.ask('dw_request');
  await anna.wait('dw_decline'); // ben's time to answer is up
  await expect(anna.ask('dw_request')).rejects.toThrow('101120');
  // Giving up is counted apart from draws, so it can still be asked for.
  await anna.ask('sr_request');
  await ben.ask('sr_accept');
  const end = await ben.wait('gend');
  expect(ben.placeIn(end, anna.player.uid)?.child('result')?.get('reason')).toBe('surrender');
});

test('a draw that is offered cannot be kept open by asking for the table again and again', async () => {
  const anna = await host('anna', { turntime: 600, gametime: 7200 });
  const ben = await tables.guest('ben', anna);
  await Promise.all([anna.playUntil('rd_begin'), ben.playUntil('rd_begin')]);
  await anna.ask('dw_request');
  let isOver = false;
  // Not awaited, since ben has to go on asking while anna listens.
  void anna.wait('dw_decline').then(() => (isOver = true));
  const end = Date.now() + 5000;
  // Each `gready` brings the open request to ben again, which must not restart his time to answer.
  while (!isOver && Date.now() < end) await ben.ask('gready');
  expect(isOver).toBe(true);
});

test('who comes back while a draw is offered is asked again', async () => {
  const anna = await host('anna', { turntime: 600, gametime: 7200 });
  const ben = await tables.guest('ben', anna);
  await Promise.all([anna.playUntil('rd_begin'), ben.playUntil('rd_begin')]);
  await anna.ask('dw_request');
  // The first request has to be taken here, or the wait after `gready` would find it instead of
  // the repeated one.
  await ben.wait('dw_request');
  await ben.ask('gready');
  expect((await ben.wait('dw_request')).child('user')?.int('uid')).toBe(anna.player.uid);
  await ben.ask('dw_accept');
  expect(
    anna
      .placeIn(await anna.wait('gend'), ben.player.uid)
      ?.child('result')
      ?.get('reason'),
  ).toBe('draw');
});

test('a robot takes the free seat on demand and plays to the end', async () => {
  const anna = await host('anna');
  runCommand(server.club, ['robot', 'anna']);
  await anna.playUntil('gend');
  // The second end shows that the robot stays and agrees to another game.
  await anna.playUntil('gend');
  expect(server.club.members.byLogin('anna')?.games.get('durak_podkidnoy')).toBeTruthy();
});

test('a refused offer leaves the table waiting, and who never answers loses the seat', async () => {
  const anna = await host('anna');
  const ben = await tables.guest('ben', anna);
  await ben.wait('goffer');
  await ben.ask('gdecline');
  expect((await anna.wait('gdecline')).child('user')?.int('uid')).toBe(ben.player.uid);
  await anna.ask('gdecline');
  // A single refusal voids the offer for everybody, so accepting it afterwards fails.
  await expect(ben.ask('gaccept')).rejects.toThrow('101120');
  // Anna accepts two offers in a row while ben stays silent, and the second silence costs him the
  // seat.
  for (let count = 0; count < 2; count++) {
    await anna.wait('goffer');
    await anna.ask('gaccept');
  }
  const update = await ben.wait('tupdate');
  expect(update.child('pl_del')?.child('user')?.int('uid')).toBe(ben.player.uid);
  expect(server.club.members.byLogin('ben')?.place).toBeNull();
});

test('a watcher sits down, stands up again, and sees the table close with its last player', async () => {
  const anna = await host('anna');
  const ben = await tables.guest('ben', anna, 'yes');
  // -1 leaves the choice to the table; anna has place 1, so ben gets 2.
  const seat = await ben.ask('wr_to_pr', el('place', { id: -1 }));
  expect(seat.child('place')?.get('id')).toBe('2');
  const context = await ben.ask('pr_to_wr');
  // The one watcher is ben himself, already moved when the context is written.
  expect(context.child('table')?.child('watchers')?.children).toHaveLength(1);
  const [, handle = '', room = '', id = ''] = anna.path.split('/');
  await anna.player.ask('/lobby/tleave', el('table', { id, room, handle }));
  await ben.wait('tdrop');
  // A watcher does not keep the table alive, and its path is unknown once it has closed.
  await expect(ben.ask('gwatch')).rejects.toThrow('101404');
});
