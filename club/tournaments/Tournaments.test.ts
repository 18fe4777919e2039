/*
 * Runs whole tournaments and a championship through a real club and checks what players, lists and
 * coin balances show afterwards. Tests of timing use a club on a fake clock and step its seconds
 * by hand. Tests that need clients take a club from the fixture and sign in through TestEntrant.
 * In both, tournaments are mostly opened by the command, and playOut carries one to its end
 * without waiting for its matches.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { Club, type ClubOptions } from '../Club';
import { runCommand } from '../commands/runCommand';
import { el } from '../wire/XmlNode';
import { Entrant } from './Entrant';
import { takeFee } from './fees';
import { states } from './states';
import { TestEntrant } from './TestEntrant';
import type { Tournament } from './Tournament';
import { openStillClub, playOut } from './tournaments.fixture';

/** A club on the test's own clock, and what lets its seconds pass. */
function openClub(options: Partial<ClubOptions> = {}): [Club, (seconds: number) => void] {
  // The fake clock has to be there before the club, so that timers started by the constructor
  // already run on it. The club closes before the real clock returns, for the same reason.
  vi.useFakeTimers();
  const club = new Club({ seed: 1, ...options });
  onTestFinished(() => {
    club.close();
    vi.useRealTimers();
  });
  return [club, (seconds) => vi.advanceTimersByTime(seconds * 1000)];
}

/**
 * The words are the game, the number of players and, if wanted, the seconds of entry and who may
 * come. The command answers with the id.
 */
const open = (club: Club, ...words: string[]): Tournament =>
  club.tournaments.byId(Number(runCommand(club, ['tournament', ...words]))) as Tournament;

/**
 * State 1 is announced, 2 is open and 5 is under way; the last number is the seconds left.
 */
const listOf = ({ tournaments }: Club): string[] =>
  tournaments.present.map(({ plan, state, countdown }) => `${plan.game} ${state} ${countdown.left}`);

test('one tournament is open and two are announced; the next opens when it begins', () => {
  const [club, wait] = openClub({ hasTimetable: true, hasRobots: true });
  expect(club.tournaments.history.map((one) => one.best(3).length)).toEqual([3, 3]);
  expect(listOf(club)).toEqual(['durak_podkidnoy 2 60', 'nardik 1 0', 'pokers_texas_tur 1 0']);
  // The first one begins after its 60 seconds. Since it is then under way, the next opens for 300,
  // and a further one is announced to keep two waiting.
  wait(60);
  expect(listOf(club)).toEqual(['durak_podkidnoy 5 0', 'nardik 2 300', 'pokers_texas_tur 1 0', 'durak_perevodnoy 1 0']);
  playOut(club.tournaments.present[0]);
  // With nothing under way any more, the open one is cut from 300 to 60.
  expect(listOf(club)[0]).toBe('nardik 2 60');
  // Two recalled, one played and 24 more make 27 finished tournaments, so the history has to drop
  // the oldest to stay at 20.
  for (let turn = 0; turn < 24; turn++) playOut(club.tournaments.present[0]);
  expect(club.tournaments.history).toHaveLength(20);
  const clubbers = club.tournaments.history.find(({ plan }) => plan.statuses)?.entrants.values() ?? [];
  expect([...clubbers].map(({ member }) => member.status)).toEqual(Array(4).fill('club'));
});

test('the wait falls to a minute when a person has entered, unless its length was asked for', async () => {
  const tables = await openStillClub();
  // A tournament under way makes the next ones open for 300 seconds instead of 60, which leaves
  // something to shorten.
  open(tables.club, 'shashki', '2').hurry();
  for (const words of [[], ['200']]) {
    const anna = await TestEntrant.come(tables, `anna${words}`, open(tables.club, 'nardik', '8', ...words).id);
    expect(anna.tournament.countdown.left).toBe(words.length ? 200 : 300);
    await anna.ask('in_turnir');
    expect(anna.tournament.countdown.left).toBe(words.length ? 200 : 60);
  }
});

test('robots come one by one, leave two places until the last seconds, and bet in two batches', () => {
  const [club, wait] = openClub();
  const tournament = open(club, 'nardik', '8', '100');
  // The waits add up to the 100 seconds of entry: 30, then 94, then 100, when the last two places
  // are filled and the tote begins with an empty pool.
  wait(30);
  expect(tournament.entrants.size).toBeLessThan(6);
  wait(64);
  expect(tournament.entrants.size).toBe(6);
  wait(6);
  expect([tournament.entrants.size, tournament.state, tournament.tote.pool]).toEqual([8, states.tote, 0]);
  // The tote lasts 45 seconds, split here as 10, 34 and 1, so the state is checked just before and
  // just after its end.
  wait(10);
  const half = tournament.tote.pool;
  wait(34);
  expect([half >= 40, tournament.tote.pool >= half + 40, tournament.state]).toEqual([true, true, states.tote]);
  wait(1);
  expect(tournament.state).toBe(states.underWay);
});

test('a tournament that stays too small is cancelled, and the fees go back', () => {
  const [club, wait] = openClub();
  const tournament = open(club, 'durak_podkidnoy', '4', '10', 'people');
  const anna = club.members.add('anna', 'anna', 'Anna');
  // Anna is entered without a session, so the fee is taken by hand; the entrant keeps it for the
  // refund.
  tournament.entrants.set(anna.uid, new Entrant(anna, takeFee(tournament.plan, anna)));
  // Entry of 10 seconds and 180 more for missing players end at 190, one second after this.
  wait(189);
  expect([tournament.state, anna.coins]).toEqual([states.fewPlayers, 900]);
  wait(1);
  expect([tournament.state, anna.coins, club.tournaments.locate(anna)]).toEqual([states.cancelled, 1000, []]);
  expect(club.tournaments.history).toEqual([tournament]);
});

test.each([
  [['pokers_texas', '4'], 'has no winner'],
  [['preference', '4'], 'do not fit'],
  [['durak_podkidnoy', '1'], 'players'],
])('the command refuses %j', (words, reason) => {
  expect(() => open(openClub()[0], ...words)).toThrow(reason);
});

test('three tournaments give the tickets for a final, whose winner gets the prize', async () => {
  const tables = await openStillClub();
  const { club } = tables;
  // This tournament only gives anna a reason to sign in, so that she can read the championships
  // before any round is played.
  let anna = await TestEntrant.come(tables, 'anna', open(club, 'nardik', '2').id);
  const ask = async () =>
    (await anna.player.post('/turnirs/chempions', el('tchemp'))).children.map((one) => one.attributes);
  expect(await ask()).toMatchObject([{ uid1: '0', cusr: '0', ctur: '3', cpls: '4', cgame: '1' }]);
  for (let round = 0; round < 3; round++) {
    anna = await TestEntrant.enter(tables, 'anna', open(club, 'durak_podkidnoy', '4').id);
    playOut(anna.tournament, anna);
    await anna.hear('/broadcast/upd_chemp');
    expect(await ask()).toMatchObject([{ uid1: '1001' }]);
  }
  // The third round decided the championship and added the final, which is therefore the newest
  // one present.
  const final = club.tournaments.present.at(-1) as Tournament;
  const ben = await TestEntrant.come(tables, 'ben', final.id);
  await expect(ben.ask('in_turnir')).rejects.toThrow('202106');
  expect(anna.member).toMatchObject({ tickets: [9], coins: 1384 });

  // A person is invited, so the final keeps the usual 300 seconds although nothing else is under
  // way; her entry then cuts it to 60.
  expect(final.countdown.left).toBe(300);
  anna = await TestEntrant.enter(tables, 'anna', final.id);
  expect(final.countdown.left).toBe(60);
  playOut(final, anna);
  expect(anna.member).toMatchObject({ tickets: [], coins: 4384 });
  expect(anna.member.items[0].info).toMatch(/^chm:.*:durak_podkidnoy:1$/);
  // The end of the final puts a fresh championship without a leader in front, and the finished one
  // follows with its places.
  expect(await ask()).toMatchObject([{ uid1: '0' }, { uid1: '1001', uid3: `${final.best(3)[2].uid}` }]);
});

test('a robot plays the final for who does not come, and the ticket is void afterwards', async () => {
  const tables = await openStillClub();
  for (let round = 0; round < 3; round++) {
    const anna = await TestEntrant.enter(tables, 'anna', open(tables.club, 'durak_podkidnoy', '4').id);
    playOut(anna.tournament, anna);
  }
  const [final] = tables.club.tournaments.present;
  // Anna holds a ticket but never enters, so robots take all four places.
  playOut(final);
  expect([final.state, final.entrants.size]).toEqual([states.over, 4]);
  expect([...tables.club.members.all].flatMap(({ tickets }) => tickets)).toEqual([]);
});
