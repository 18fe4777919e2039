import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Random } from '../../../club/Random';
import { TestLobby } from '../../base/TestLobby';
import { CTNode } from '../../overall/object/CTNode';
import { CTTurnir } from '../CTTurnir';
import recording from './dozen.recording.txt?raw';
import { TestTurnir, table, user, xml } from './TestTurnir';

interface TMessage {
  readonly method: string;
  readonly content: string;
}

const OWN = 1001;
const BROADCASTS = new Map<string, 'startTurnirTote' | 'startTurnir' | 'endTurnir'>([
  ['tur_runtote', 'startTurnirTote'],
  ['tur_runtur', 'startTurnir'],
  ['tur_end', 'endTurnir'],
]);

/** Twelve players with tote and qualifying, as the winner heard it; each change of a table is a message of its own. */
const [ENTRY, ...MESSAGES] = recording
  .trim()
  .split('\n')
  .flatMap((line): TMessage[] => {
    const method = line.split(' ')[0];
    const content = line.slice(method.length + 1);
    return (method === 'rupdate' ? content.split(/(?=<table_)/) : [content]).map((one) => ({ method, content: one }));
  });

let page: TestTurnir;

beforeEach(() => {
  page = new TestTurnir(TestLobby.opened(), OWN);
});

afterEach(() => {
  page.destroy();
  vi.restoreAllMocks();
});

/** Whom or what a message is about. */
function getSubjects({ method, content }: TMessage): string[] {
  if (method === 'nstep') return ['step'];
  if (method === 'rupdate') return [`table ${/id="(\d+)"/.exec(content)?.[1]}`];
  const ids = method === 'pljoin' ? [] : [...content.matchAll(/ (?:uid|ids?)="([^"]+)"/g)];
  return ids.length ? ids.flatMap(([, list]) => list.split(',').map((id) => id.split(':')[0])) : [String(OWN)];
}

/** Any order in which those about one subject keep theirs, and nothing passes a new state of the tournament. */
function mix(messages: readonly TMessage[], random: Random): TMessage[] {
  const isBound = (one: TMessage, other: TMessage): boolean =>
    [one, other].some(({ method }) => BROADCASTS.has(method)) ||
    getSubjects(one).some((subject) => getSubjects(other).includes(subject));
  const left = [...messages];
  return messages.map(() => {
    const free = left.filter((one, index) => !left.slice(0, index).some((earlier) => isBound(earlier, one)));
    return left.splice(left.indexOf(random.pick(free)), 1)[0];
  });
}

async function replay(messages: readonly TMessage[]) {
  page.open(ENTRY.content);
  for (const { method, content } of messages) {
    const operation = BROADCASTS.get(method);
    if (operation) page.tur.setCopyParse(CTTurnir.parseTurnir(new CTNode(content)));
    if (operation) page.view[operation]();
    else page.push(method, content);
  }
  const [players, tables, watchers] = await Promise.all([
    page.players('eo_step', 'eo_num', 'eo_bet_all'),
    page.tables(),
    page.watchers(),
  ]);
  // rows of tables in view take their order only after a while
  return { players, tables: tables.sort(), watchers, buttons: page.buttons(), own: page.text('.eo_tur_own') };
}

const until = (method: string): TMessage[] =>
  MESSAGES.slice(0, MESSAGES.findIndex((message) => message.method === method) + 1);

test('a recorded tournament shows each of its turns', async () => {
  expect(await replay(until('pljoin'))).toMatchObject({
    tables: { length: 10 },
    buttons: '(exit) (next)',
    own: 'Ваш матч: Отбор, стол №3Против вас: Трофим',
  });
  expect(await replay(until('plwait'))).toMatchObject({
    buttons: '(exit) next',
    own: 'Ваш матч: 1/4 финала, стол №3Против вас: Gustav',
  });
  expect(page.text('.eo_count')).toBe('8 из 12');
  const end = await replay(MESSAGES);
  expect(end.players.slice(0, 3)).toEqual(['Anna Фин. 0 x', 'Серафима Фин. 40 x', 'Helga 1/2 0 x']);
  expect(end).toMatchObject({ tables: [], watchers: ['Anna'], buttons: 'exit' });
});

const TURNS = MESSAGES.flatMap(({ method }, index) => (['plwait', 'waitgame'].includes(method) ? [index + 4] : []));

test.each([...TURNS, MESSAGES.length])(
  'its first %i messages, mixed, end with the same lists and buttons',
  async (count) => {
    const messages = MESSAGES.slice(0, count);
    const wanted = await replay(messages);
    for (const seed of [1, 2, 3]) expect(await replay(mix(messages, new Random(seed))), `seed ${seed}`).toEqual(wanted);
  },
);

test('250 matches that end at once draw nothing until the next frame, and then only what is in view', async () => {
  const matches = Array.from({ length: 250 }, (_, index) => ({
    id: index + 1,
    won: 2 * index + 1,
    lost: 2 * index + 2,
  }));
  const tables = matches.map(({ id, won, lost }) => table(id, `${won},${lost}`, id, 100));
  const users = matches.flatMap(({ won, lost }) => [user(won), user(lost)]);
  page.enter({}, users, xml('tables', { step: 100, next: 128 }, tables.join('')));
  for (const list of await page.rows('.vmcl_scroll_type1')) list.style.cssText += 'height: 400px; overflow: auto';
  const observer = new MutationObserver(() => undefined);
  for (const list of await page.rows('.vmcl_scroll_type1')) observer.observe(list, { childList: true, subtree: true });
  for (const { won } of matches) page.push('chstep', xml('user', { id: won, step: 128 }));
  page.push('rupdate', matches.map(({ id, won }) => xml('table_add', {}, table(300 + id, `${won}`, id, 128))).join(''));
  page.push('plsfinish', `<users><usr ids="${matches.map(({ lost }) => lost)}"/></users>`);
  expect(observer.takeRecords()).toEqual([]);
  observer.disconnect();
  expect((await page.rows('.vmcl_user, .vmcl_tr')).length).toBeLessThan(150);
  expect(page.text('.eo_count')).toBe('250 из 500');
});
