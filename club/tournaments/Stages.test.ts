/*
 * Plays tournaments from the first matches to the final and checks two things: the pushes that one
 * player, Anna, hears, in their order, and the places that everybody ends with. Most tests let
 * robots fill the field, award matches by hand through the table's course, and drain her pushes
 * between steps. A drain empties what has gathered so far, so its position decides which pushes
 * the next expectation sees. A few tests let the club's own timers run instead and wait for a
 * condition.
 */
import { expect, test } from 'vitest';
import { TablePlayer } from '../tables/TablePlayer';
import { TestTables } from '../tables/TestTables';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Pairing } from './Pairing';
import { states } from './states';
import { TestEntrant } from './TestEntrant';
import { hurry, methodOf, methodsOf, openStillClub, playOut, until } from './tournaments.fixture';

/** Anna in a tournament that has just begun. */
async function begin(game: string, players: number): Promise<[TestEntrant, TestTables]> {
  // The robots take the free places first, and draining then drops the pushes of the entry phase,
  // so the next drain starts with those of the tournament's beginning. One hurry may not be enough
  // to get it under way, hence the loop.
  const club = await openStillClub();
  const anna = await TestEntrant.enter(club, 'anna', club.run('tournament', game, `${players}`, '100'));
  anna.tournament.robots.fill();
  await anna.drain();
  while (anna.tournament.state !== states.underWay) anna.tournament.hurry();
  return [anna, club];
}

/**
 * Looked up afresh at every call: once Anna has won and been seated again, this is her next match.
 * A test that still needs the old one must keep it in a variable beforehand.
 */
const ownMatch = ({ tournament, member }: TestEntrant): Pairing => tournament.entrantOf(member)?.pairing as Pairing;
/**
 * Only matches that are on count, so tables of the next stage, not yet called, are left out.
 */
const otherMatches = (anna: TestEntrant): Pairing[] =>
  anna.tournament.tables.all.filter((one) => one.isOn && one !== ownMatch(anna));
const win = ({ table }: Pairing, seat = 0): void => table.course.award?.(seat);
/**
 * The draw decides where Anna sits, so her seat is looked up rather than assumed.
 */
const winOwn = (anna: TestEntrant): void => win(ownMatch(anna), ownMatch(anna).table.seatOf(anna.member));
/**
 * Sorted by number, so a 0 for somebody still in comes first and shared places stand side by side.
 */
const placesOf = ({ tournament }: TestEntrant): number[] =>
  [...tournament.entrants.values()].map(({ finish }) => finish).sort((one, other) => one - other);

test('one tournament as its winner hears it', async () => {
  const [anna] = await begin('durak_podkidnoy', 4);
  const start = await anna.drain();
  expect(start.map(methodOf)).toEqual(['tur_runtur', 'nstep', 'rupdate', 'pljoin']);
  expect(start[0].children[0].attributes).toMatchObject({ stid: '5', cstep: '2', pls: '4' });
  const vars = start[2].children.map(({ children }) => children[0].get('vars').replace(/;[\d:]+,[\d:]+;/, ';BOTH;'));
  // Two matches of step 2 with both players seated, and the final of step 1, which is open already
  // but still empty. The draw is masked as BOTH.
  expect(vars).toEqual(['2;BOTH;;;;;1;2;0;1;30;300', '2;BOTH;;;;;2;2;0;1;30;300', '2;;;;;;1;1;0;1;30;300']);

  const [own, [other]] = [ownMatch(anna), otherMatches(anna)];
  const table = new TablePlayer(anna.player, own.table.path, () => undefined);
  await table.ask('gready');
  winOwn(anna);
  expect(String(await table.wait('spend'))).toMatch(/uid="1001"[^>]* win="1"/);
  const won = await anna.drain();
  expect(won.map(methodOf)).toEqual(['plfinish', 'chstep', 'rupdate', 'waitgame']);
  // Four were still in when the first loser went out, so the place is 4. A robot has no session,
  // which is why it counts as having left.
  expect(won[0].children[0].attributes).toMatchObject({ tur: '2', finish: '4', plout: '0', leave: '1' });
  // The other match is still on, so both of its players are possible opponents.
  expect(String(won[3].children)).toBe(`<wait plrs="${other.players.map(({ uid }) => uid)}" tur="1" dtur="0"/>`);
  expect((await anna.askAbout('tleave', own.table.id)).child('tables')?.attributes).toEqual({ step: '2', next: '1' });

  win(other);
  expect((await methodsOf(anna)).slice(-5)).toEqual(['plfinish', 'chstep', 'rupdate', 'plwait', 'nstep']);
  await anna.player.ask('/turnirs/nextsp', el('next'));
  expect(ownMatch(anna).isOn).toBe(false);
  // Anna's own readiness is not enough, as the line above shows. With the second player ready the
  // match is called at once, without waiting for the break to end.
  ownMatch(anna).getReady(other.ranking[0]);
  await anna.called();

  anna.tournament.hurry(anna.member);
  const end = (await anna.drain()).filter((push) => methodOf(push) !== 'rupdate');
  expect(end.map(methodOf)).toEqual(['plfinish', 'plfinish', 'tur_end', 'upd_chemp']);
  // The final's ranking is put out from the worst up, so the winner's own message is the second
  // one.
  expect(end[1].children[0].attributes).toMatchObject({ uid: '1001', finish: '1', leave: '0' });
  expect(String(end[2].children[0].child('results'))).toMatch(/^<results><usr vs="1,1001,.*"2,.*"3,[^<]*<\/results>$/);
  expect(anna.member.coins).toBe(1000 - 100 + 228);
  expect(anna.member.items[0].info).toMatch(/^tur:\d{4}-\d\d-\d\d \d\d\.\d\d:durak_podkidnoy:1$/);
  expect(anna.member.tournaments.get('durak_podkidnoy')).toEqual({ win1: 1, win2: 0, win3: 0, count: 1 });
});

test.each([
  [300, ['waitgame', 'chstep', 'chstep', 'rupdate', 'plwait'], 0],
  [0, [], 100],
])('a loser of qualifying with the rating %i hears %j', async (rating, methods, finish) => {
  const [anna] = await begin('durak_perevodnoy', 12);
  const { tournament, member } = anna;
  // The score goes before the rating when losers are compared, and awarded matches leave it level
  // here. So 300 against the robots' 100 puts Anna first among the losers, and 0 puts her last.
  for (const robot of tournament.entrants.values()) robot.member.ratings.set(tournament.game.number, 100);
  member.ratings.set(tournament.game.number, rating);
  const [last, ...others] = otherMatches(anna);
  await anna.drain();
  // With two seats, 1 minus Anna's seat is the opponent's. She hears waitdop and no plfinish,
  // because a loser of qualifying may still go on.
  win(ownMatch(anna), 1 - ownMatch(anna).table.seatOf(member));
  expect(await methodsOf(anna)).toEqual(['waitdop', 'chstep', 'rupdate']);
  for (const pairing of [...others, last]) win(pairing);

  const heard = await anna.drain();
  const rest = heard.slice(heard.findIndex((push) => methodOf(push) === 'plsfinish'));
  const told = rest.map(methodOf).slice(1);
  expect(told).toEqual([...(finish ? ['chstep', 'chstep', 'rupdate'] : methods), 'nstep', 'rupdate']);
  const ids = rest[0].children[0].children[0].get('ids').split(',');
  // Six matches give six winners for eight seats, so two of the six losers go on and four are out.
  // Robots carry the suffix for having left; Anna, who is still connected, does not.
  expect([ids.length, ids.filter((id) => !id.endsWith(':1'))]).toEqual([4, finish ? ['1001'] : []]);
  if (!finish) expect(String(rest[1].children)).toMatch(/^<wait plrs="\d+" tur="4" dtur="1"\/>$/);
  expect(tournament.entrantOf(member)?.finish).toBe(finish);
});

test('who wins a match of the next stage waits until the present one is over', async () => {
  const [anna] = await begin('durak_podkidnoy', 8);
  const { number } = ownMatch(anna);
  // Winners meet by match number modulo the two tables of the next stage. If Anna plays match 1,
  // the twin is match 3: the sum 4 is even and sorts first, while 2 and 4 give odd sums.
  const [twin, ...slow] = otherMatches(anna).sort(
    (one, other) => ((one.number + number) % 2) - ((other.number + number) % 2),
  );
  winOwn(anna);
  win(twin);
  ownMatch(anna).call();
  await anna.drain();
  winOwn(anna);
  // She is not seated in the final yet, since only winners of the present stage are promoted. That
  // is made up for when the slow matches end and the stage changes.
  expect(await methodsOf(anna)).toEqual(['plfinish']);
  for (const pairing of slow) win(pairing);
  expect((await methodsOf(anna)).slice(-5)).toEqual(['nstep', 'rupdate', 'chstep', 'rupdate', 'waitgame']);
});

// The place 100 is shared by those who fail in qualifying. With 5 players, two matches are played
// and one player has no opponent; two winners, that player and the better loser fill four seats,
// and one is left with 100.
test.each([
  ['durak_podkidnoy', 3, [1, 2, 100]],
  ['durak_podkidnoy', 5, [1, 2, 3, 4, 100]],
  ['pokers_texas_tur', 8, [1, 2, 3, 4, 5, 6, 7, 8]],
  ['thousand', 4, [1, 2, 3, 4]],
  ['preference', 9, [1, 2, 3, 4, 5, 6, 7, 8, 9]],
])('%s for %i gives the places %j', async (game, players, places) => {
  const [anna] = await begin(game, players);
  playOut(anna.tournament, anna);
  expect([placesOf(anna), anna.tournament.best(1)[0].uid]).toEqual([places, 1001]);
});

test('250 matches end at one moment, with one message each for winners, best losers and new tables', async () => {
  const [anna] = await begin('durak_podkidnoy', 500);
  await anna.drain();
  expect(anna.tournament.hurry(anna.member)).toBe(250);
  const heard = await anna.drain();
  const updates = heard.filter((push) => methodOf(push) === 'rupdate');
  const stepsIn = ({ children }: XmlNode): string[] => children.map((one) => one.children[0].get('vars').split(';')[7]);
  // The 250 winners spread over 128 tables, filling 122 of them; the 6 best losers complete the
  // rest, and then the 64 tables of the following stage open. Tables of qualifying, with step 100,
  // are not counted.
  expect(updates.map((update) => stepsIn(update).filter((step) => step !== '100').length)).toEqual([128, 6, 64]);
  expect(placesOf(anna).filter((place) => place === 0)).toHaveLength(256);
  playOut(anna.tournament, anna);
  expect(anna.member.coins).toBe(900 + 28_500);
  // Holds for all 499 robots, also those borrowed from the rooms' pool beyond the stable's own 40.
  expect(Math.max(...[...anna.tournament.entrants.keys()].filter((uid) => uid !== 1001))).toBeLessThan(1001);
});

test('who leaves the own match has lost it, unless the client has not shown it yet', async () => {
  const [anna] = await begin('durak_podkidnoy', 4);
  const { table } = ownMatch(anna);
  // This leave comes before gready and costs nothing: the match still holds her, so joining
  // another table is refused. The same request after gready loses the match.
  await anna.askAbout('tleave', table.id);
  await expect(anna.askAbout('tjoin', otherMatches(anna)[0].table.id)).rejects.toThrow('101143');
  await anna.player.ask(`${table.path}gready`);
  await anna.askAbout('tleave', table.id);
  expect((await anna.hear('plfinish')).attributes).toMatchObject({ uid: '1001', finish: '4', leave: '0' });
  await anna.ask('out_turnir');
});

test('who leaves a table of poker is out at once, and the others play on', async () => {
  const [anna] = await begin('pokers_texas_tur', 8);
  const own = ownMatch(anna);
  await anna.player.ask(`${own.table.path}gready`);
  await anna.askAbout('tleave', own.table.id);
  // More than two were still in, so only Anna is put out, in place 8 of 8, and the match goes on.
  expect([(await anna.hear('plfinish')).get('finish'), own.isOn]).toEqual(['8', true]);
  playOut(anna.tournament);
  expect(placesOf(anna)).toEqual([1, 2, 3, 4, 5, 6, 7, 8]);
});

test('of those who lose their chips in one hand, who had fewer gets the lower place', async () => {
  const club = await TestTables.open(() => undefined, { minute: 300 });
  club.run('tournament', 'pokers_texas_tur', '3', '1000');
  const [tournament] = club.club.tournaments.present;
  tournament.hurry();
  const [{ table, players }] = tournament.tables.all;
  // The board helps nobody, so the aces beat both callers. Kings had 20 chips and queens 10, so
  // the kings come second and the queens third.
  table.setPosition(
    'hands: Ks Kh / Qs Qh / As Ah; board: 2c 7d 9h 3c 4d; stacks: 20 / 10 / 570; robots: call / call / call',
  );
  await until(() => tournament.isOver);
  expect(players.map(({ finish }) => finish)).toEqual([2, 3, 1]);
});

test('an open turn of poker outlasts a reload', async () => {
  const club = await TestTables.open(() => undefined, { minute: 6000 });
  const anna = await TestEntrant.enter(club, 'anna', club.run('tournament', 'pokers_texas_tur', '2', '1000'));
  anna.tournament.hurry();
  const { table } = ownMatch(anna);
  club.run('position', 'anna', `dealer: ${table.seatOf(anna.member) + 1}`);
  const { course } = table;
  await anna.player.ask(`${table.path}gready`);
  course.play(table.seatOf(anna.member), el('turn', { action: 'game_new' }));
  await until(() => anna.player.pushes.some((push) => /actions="[^"]*fold/.test(String(push))));
  anna.member.session?.signOut(true);
  expect(course.keepsSeat?.(table.seatOf(anna.member))).toBe(true);
});

test('a player who waits watches any table, and is called away from it', async () => {
  const [anna] = await begin('durak_podkidnoy', 4);
  const [first, [other]] = [ownMatch(anna), otherMatches(anna)];
  winOwn(anna);
  const next = ownMatch(anna).table;
  await expect(anna.askAbout('tjoin', 999)).rejects.toThrow('101118');
  await anna.askAbout('tjoin', next.id);
  await anna.askAbout('tleave', next.id);
  // She has stopped watching but is still listed there, because until the call a match names its
  // gathered players as members.
  expect((await anna.askAbout('tinfo', next.id)).children[0].child('users')?.children[0].get('uid')).toBe('1001');
  await anna.askAbout('tjoin', other.table.id);
  expect([first.table.seatOf(anna.member), other.table.watchers.size]).toEqual([-1, 1]);
  hurry(anna.tournament);
  // The call takes her away from the table she watches before seating her. She reached the next
  // match first, and players are seated in that order, hence seat 0.
  expect([next.seatOf(anna.member), other.table.watchers.size]).toEqual([0, 0]);
});

test.each([
  ['durak_podkidnoy', 4],
  ['pokers_texas_tur', 8],
])('%s runs to its end by itself, also with a player who does nothing', { timeout: 60_000 }, async (game, players) => {
  const club = await TestTables.open(() => undefined, { minute: 60 });
  const anna = await TestEntrant.enter(club, 'anna', club.run('tournament', game, `${players}`, '100000'));
  anna.tournament.hurry();
  await anna.hear('/broadcast/tur_end');
  expect(placesOf(anna)).toEqual(Array.from({ length: players }, (_none, index) => index + 1));
  // Tables outlive their match by 40 seconds of the club, so they are still there when tur_end is
  // heard.
  await until(() => anna.tournament.tables.all.length === 0);
  if (game === 'durak_podkidnoy') await anna.hear('/turnirs/tdrop');
});
