/*
 * Plays poker at the club's tables through the messages that players get and send. A test stacks
 * the first hand, seats players who answer offers by a Choose, and runs them side by side with
 * Promise.all, since a hand waits for whoever is to act. `until` and `offered` play on to the
 * moment of interest, where the test looks at the message or acts itself. Later tests let robots
 * play on their own and check the levels of the blinds.
 */
import { expect, test, vi } from 'vitest';
import { TestPlayer } from '../../TestPlayer';
import { makeConditions } from '../../tables/Conditions';
import type { Standing } from '../../tables/Game';
import type { TableHost } from '../../tables/TableHost';
import type { Choose, TablePlayer } from '../../tables/TablePlayer';
import { TestTables } from '../../tables/TestTables';
import { el, type XmlNode } from '../../wire/XmlNode';
import { levelOf } from './blinds';
import { sum } from './variants';

/**
 * Anna at place 1 wins the showdown: the board helps neither side, so it is aces against kings,
 * both with J 9 7.
 */
const ACES = 'hands: As Ah / Ks Kh; board: 2c 7d 9h 3c Jd; dealer: 1';

/** Takes the first of these actions that is offered. */
const preferring =
  (...wishes: string[]): Choose =>
  (place) => {
    // The order of the wishes decides, not that of the offer. Without a match the turn stays
    // unanswered, and the tests of a missed turn rest on that.
    const action = wishes.find((wish) => actionsIn(place).includes(wish));
    return action ? { action } : undefined;
  };
/**
 * Neither this list nor the next has `fold`, `add_coins` or `out_wait`: such offers are left to
 * the test.
 */
const calling = preferring('game_new', 'continue', 'check', 'call', 'all_in', 'noreplace_card');
const shoving = preferring('game_new', 'continue', 'all_in', 'call', 'check');

const actionsIn = (place?: XmlNode): string[] => (place?.child('turn')?.get('actions') ?? '').split(',');
const pokersIn = (message: XmlNode) => message.child('game')?.child('pokers');

/** Plays on until the table is in that state, and gives the message. */
async function until(player: TablePlayer, state: string): Promise<XmlNode> {
  // Each call goes on from the last one, so `shop` after `finish` belongs to the next hand.
  for (;;) {
    const message = await player.playUntil('change_state');
    if (pokersIn(message)?.get('state') === state) return message;
  }
}

/** Plays on until the player is offered this action, and gives all that is offered. */
async function offered(player: TablePlayer, action: string): Promise<string[]> {
  // An offer other than the wanted one must be answered here, or the hand would stand still. The
  // wanted one is left open for the test.
  for (;;) {
    const message = await player.playUntil('tn_offer');
    if (actionsIn(player.placeIn(message)).includes(action)) return actionsIn(player.placeIn(message));
    await player.answer(message);
  }
}

const act = (player: TablePlayer, action: string, place = 1) => player.ask('tn_make', el('turn', { action, place }));

/** Anna and Boris at a table whose first hand is given. Their time never runs out, unless the test says so. */
async function sitTwo(game: string, position: string, choose: Choose, conditions: Record<string, number> = {}) {
  // A cash table leaves little time to agree to a hand.
  const tables = await TestTables.open(choose, { minute: game.endsWith('_tur') ? 9000 : 24_000 });
  // The third place at draw poker is for a newcomer; the other tables are full with Anna and
  // Boris.
  const places = game === 'pokers_draw' ? 3 : 2;
  const anna = await tables.host('anna', game, { places, turntime: 600, ...conditions });
  // Comes before Boris sits down, as two players are enough for a hand to begin.
  tables.run('position', 'anna', position);
  return { tables, anna, boris: await tables.guest('boris', anna) };
}

test('a hand: nobody sees foreign cards before the showdown, and the chips go home with their players', async () => {
  const { tables, anna, boris } = await sitTwo('pokers_texas', ACES, shoving);
  const vera = await tables.guest('vera', anna, 'yes');
  expect(tables.coinsOf('anna', 'boris')).toEqual([500, 500]);
  const dealt = await Promise.all([anna, boris, vera].map((one) => until(one, 'shop')));
  const annas = (message: XmlNode) => anna.placeIn(message)?.child('cards')?.attributes;
  // As and Ah are cards 13 and 52, and 9 is the code of a pair. Boris and the watching Vera get a
  // 0 for each hidden card.
  expect(dealt.map(annas)).toEqual([{ deal: '13,52', combs: '9' }, { deal: '0,0' }, { deal: '0,0' }]);

  // The message kept is Vera's: at the showdown a watcher sees the cards too. The best five are
  // the aces with 7d, 9h and Jd; `bc` names the aces alone.
  const [, , finish] = await Promise.all([anna, boris, vera].map((one) => until(one, 'finish')));
  expect(pokersIn(finish)?.attributes).toMatchObject({ bank: '1000', pot: '1000', table_cards: '14,32,47,15,36' });
  expect(annas(finish)).toEqual({ deal: '13,52', combs: '9', b5: '13,52,32,47,36', bc: '13,52' });
  expect(anna.placeIn(finish)?.child('game')?.attributes).toMatchObject({ win: '1000', balance: '1000', current: '1' });
  expect(await offered(anna, 'continue')).toEqual(['continue', 'in_wait', 'reset_coins']);
  // Of the 1000 on the table 500 go back to her coins at once, and the other 500 when she leaves.
  await act(anna, 'reset_coins');
  expect(tables.coinsOf('anna')).toEqual([1000]);
  await anna.leave();
  expect(tables.coinsOf('anna', 'boris')).toEqual([1500, 500]);
});

test('who has lost all chips sits out, is told when coins are lacking, and plays again with new chips', async () => {
  const { tables, anna, boris } = await sitTwo('pokers_texas', ACES, shoving);
  await Promise.all([until(anna, 'nogame'), until(boris, 'nogame')]);
  expect(await offered(boris, 'add_coins')).toEqual(['add_coins']);
  // One coin less than a new stack costs. The request itself goes through; the refusal comes as
  // `errm` in the turn that the table tells.
  tables.run('balance', 'boris', '499');
  await act(boris, 'add_coins', 2);
  expect(
    boris
      .placeIn(await boris.wait('tn_make'))
      ?.child('turn')
      ?.has('errm'),
  ).toBe(true);
  tables.run('balance', 'boris', '500');
  await act(boris, 'add_coins', 2);
  await Promise.all([until(anna, 'shop'), until(boris, 'shop')]);
  expect(tables.coinsOf('boris')).toEqual([0]);
});

test('who leaves in the middle of a hand folds, and the bet stays for the winner', async () => {
  const { tables, anna, boris } = await sitTwo('pokers_texas', ACES, calling);
  await Promise.all([until(anna, 'shop'), until(boris, 'shop')]);
  await boris.leave();
  const finish = await until(anna, 'finish');
  // The blinds are 5 from Anna and 10 from Boris: 500 - 5 + 15 = 510. With one player left there
  // is no showdown, hence no `b5`.
  expect(anna.placeIn(finish)?.child('game')?.int('balance')).toBe(510);
  expect(anna.placeIn(finish)?.child('cards')?.has('b5')).toBe(false);
  expect(tables.coinsOf('boris')).toEqual([990]);
});

test('a player whose time is up folds, sits out after the hand, and can come back', async () => {
  const { anna, boris } = await sitTwo('pokers_texas', ACES, preferring('game_new', 'continue'), { turntime: 5 });
  // The chooser takes no action of the betting, so Anna's time runs out. Her fold costs the small
  // blind of 5, and then Boris has nobody to play against.
  await Promise.all([offered(anna, 'out_wait'), until(boris, 'nogame')]);
  const out = anna.heard.findLast((message) => anna.placeIn(message)?.child('turn')?.get('action') === 'in_wait');
  expect(out && anna.placeIn(out)?.child('game')?.attributes).toMatchObject({ stat: 'outgame', balance: '495' });
  await expect(act(anna, 'in_wait')).rejects.toThrow();
  await act(anna, 'out_wait');
  await Promise.all([until(anna, 'shop'), until(boris, 'shop')]);
});

test('a lost connection leaves the turn open, and who has missed one but made the next plays on', async () => {
  const { tables, anna, boris } = await sitTwo('pokers_texas', ACES, calling, { turntime: 5 });
  let checks = 0;
  // The counter rises only when a check is offered, so Boris leaves just one such turn unanswered.
  boris.choose = (place) => (actionsIn(place).includes('check') && checks++ === 0 ? undefined : calling(place));
  await Promise.all([offered(anna, 'call'), until(boris, 'shop')]);
  // Drops the connection but not the seat, unlike anna.leave(). The `call` that Boris is told of
  // later shows that the club hasn't folded for her.
  anna.player.leave();
  const back = await tables.arrive(await TestPlayer.enter(tables.server, 'anna'), anna.path, 'gready');
  await back.answer(await back.wait('tn_offer'));
  const made = await boris.playUntil('tn_make');
  expect(back.placeIn(made)?.child('turn')?.get('action')).toBe('call');
  const [finish] = await Promise.all([until(boris, 'finish'), until(back, 'finish')]);
  const [dealt] = await Promise.all([until(boris, 'shop'), until(back, 'shop')]);
  expect([finish, dealt].map((message) => boris.placeIn(message)?.child('game')?.get('stat'))).toEqual([
    'game',
    'game',
  ]);
});

test('a newcomer waits for the next hand, and only the owner sees what an exchange brings', async () => {
  // Place 2 is dealt 2s Ah 3d Ad 9c; Ac and As wait for the exchange. Giving up positions 1 and 3
  // makes four aces: cards 26 and 13, code 3.
  const position = 'hands: / 2s Ah 3d Ad 9c Ac As /; dealer: 1';
  const { tables, anna, boris } = await sitTwo('pokers_draw', position, calling);
  await Promise.all([until(anna, 'replace'), offered(boris, 'replace_card')]);
  const vera = await tables.guest('vera', anna);
  expect(await offered(vera, 'in_wait')).toEqual(['in_wait']);
  await boris.ask('tn_make', el('turn', { action: 'replace_card', cards: '1,3', place: 2 }));
  // Other turns come in the same kind of message, so this waits on until one carries a turn of
  // Boris.
  const told = async (one: TablePlayer): Promise<unknown> =>
    boris.placeIn(await one.wait('tn_make'))?.child('turn')?.attributes ?? told(one);
  expect(await told(boris)).toEqual({ action: 'replace_card', cards: '26,13', combs: '3' });
  expect(await told(vera)).toEqual({ action: 'replace_card', cards: '0,0' });
});

test.each([
  ['pokers_texas', 10],
  ['pokers_omaha', 8],
  ['pokers_stud', 6],
  ['pokers_draw', 5],
])('robots play %s at a table for %i from hand to hand, and all coins are there in the end', async (game, places) => {
  const tables = await TestTables.open(calling, { minute: 120 });
  const { lobby, members } = tables.club;
  const [host, player] = [await TestPlayer.enter(tables.server, 'anna'), await TestPlayer.enter(tables.server, 'vera')];
  const room = lobby.room(game, 1);
  const table = lobby.openTable(room, makeConditions(room.game, { places }));
  // Anna never opens the table: she only keeps the club from sending the robots home.
  const anna = members.byUid(host.uid);
  if (anna) table.sit(anna);
  await player.ask('/lobby/tjoin', el('table', { id: table.id, room: 1, handle: game, watch: 'yes' }));
  const vera = await tables.arrive(player, table.path, 'gwatch');
  tables.run('robot', 'anna', String(places - 1));
  const players = table.members;
  // The seats have already taken 500 from each player's coins, so the chips on the table are added
  // here.
  const before = sum(players.map(({ coins }) => coins)) + 500 * places;
  for (let count = 0; count < 3; count++) await until(vera, 'finish');
  // The table is dropped in the middle of a hand, so the bets have to come back as well as the
  // stacks.
  await until(vera, 'shop');
  table.drop();
  expect(sum(players.map(({ coins }) => coins))).toBe(before);
});

test('the game for one winner ends with all stakes and ratings, and the next one begins when both agree', async () => {
  const { tables, anna, boris } = await sitTwo('pokers_texas_tur', `${ACES}; number: 9`, shoving);
  const [dealt] = await Promise.all([until(anna, 'shop'), until(boris, 'shop')]);
  // Hand 9 is the first of level 2: the big blind is 4 chips of 5, so 20 + 10 lie in the pot.
  expect(pokersIn(dealt)?.attributes).toMatchObject({ pot: '30', upanteindex: '2', nextupante: '7' });
  const news = () => anna.player.pushes.filter((push) => /balance_update|rating_upd/.test(push.get('path'))).length;
  const [finish] = await Promise.all([until(anna, 'finish'), until(boris, 'finish')]);
  expect(news()).toBe(1); // her stake: what she wins is told when the last cards have been seen
  expect([pokersIn(finish)?.has('endgame'), finish.child('game')?.child('rtgs')?.children.length]).toEqual([true, 2]);
  expect(boris.placeIn(finish)?.child('game')?.has('loser')).toBe(false);
  expect(
    boris
      .placeIn(await anna.wait('tn_make'))
      ?.child('game')
      ?.has('loser'),
  ).toBe(true);
  expect(news()).toBe(3);
  expect(tables.coinsOf('anna', 'boris')).toEqual([1500, 500]);
  const [again] = await Promise.all([until(anna, 'shop'), until(boris, 'shop')]);
  // A new game starts again at level 1 and takes another 500 from each.
  expect([pokersIn(again)?.int('upanteindex'), ...tables.coinsOf('anna', 'boris')]).toEqual([1, 1000, 0]);
});

test('when the last rival leaves between two hands, a second finish ends the game', async () => {
  const folding = preferring('game_new', 'fold');
  const { tables, anna, boris } = await sitTwo('pokers_texas_tur', ACES, folding);
  // The fold costs no more than a blind, so both still have chips and this finish ends the hand
  // but not the game.
  await Promise.all([until(anna, 'finish'), until(boris, 'finish')]);
  await boris.leave();
  expect(pokersIn(await until(anna, 'finish'))?.attributes).toMatchObject({ endgame: '1', bank: '0' });
  expect(tables.coinsOf('anna', 'boris')).toEqual([1500, 500]);
});

test('at a tournament nobody pays, losers are named one by one, and the winner has all the chips', async () => {
  const { lobby } = (await TestTables.open(shoving, { minute: 60 })).club;
  const room = lobby.room('pokers_texas_tur', 1);
  // Inherits all from the room but has its own two callbacks, so the room's own aren't called.
  const host: TableHost = Object.assign(Object.create(room), { onTableChange: vi.fn(), onTableEmpty: vi.fn() });
  const contest = { games: 1, onOut: vi.fn(), onEnd: vi.fn<(standings: readonly Standing[]) => void>() };
  const table = lobby.openContest(host, makeConditions(room.game, { places: 4, chpr: 10, chcn: 20 }), contest);
  const robots = [1, 2, 3, 4].flatMap(() => lobby.robots.pool.reserve(room.game) ?? []);
  const before = robots.map(({ coins }) => coins);
  for (const robot of robots) table.sit(robot);
  table.course.start?.();
  await vi.waitFor(() => expect(contest.onEnd).toHaveBeenCalled(), 25_000);
  // 20 chips of 10 give each robot 200, so the winner ends with 4 * 200 = 800.
  const standings = contest.onEnd.mock.calls[0][0].map(({ score, isWinner, hasLeft }) =>
    [score, isWinner, hasLeft].join(),
  );
  expect(standings.sort()).toEqual(['0,false,false', '0,false,false', '0,false,false', '800,true,false']);
  expect([contest.onOut.mock.calls.length, robots.map(({ coins }) => coins)]).toEqual([3, before]);
});

// Hand 200 would be at level 25, as floor(199 / 8) = 24, but the levels end at 13. The countdown
// runs on there: 8 - 1 - 199 % 8 = 0.
test.each([
  [1, 1, 7],
  [8, 1, 0],
  [9, 2, 7],
  [200, 13, 0],
])('hand %i is played at level %i, with %i more to come', (hand, upanteindex, nextupante) => {
  expect(levelOf(hand, 8)).toEqual({ upanteindex, nextupante, stepupante: 8 });
});
