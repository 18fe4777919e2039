/*
 * Holds the help topics against the whole site, which is assembled once at load and only read
 * afterwards. The first three tests go over the real topics and pages, looking for pages that the
 * practice club leaves out, conditions without an explanation and pictures without a file. The two
 * tables at the end send small made-up topics through reading and writing, one for the markup that
 * comes out, one for the errors.
 */
import { expect, test } from 'vitest';
import { writeNetwork } from '../../club/network.ts';
import { assembleSite } from './assembleSite.ts';
import { readTopic } from './help/Topic.ts';
import { drawFigures, writeTopic } from './help/writeTopic.ts';
import { readTopics } from './helpPages.ts';

const files = assembleSite('.');
const listed = readTopics('site');
const read = (path: string): string => files.get(path)?.toString() ?? '';

/**
 * Both languages get the same text, so a row need not say which one it tests. The topic's own
 * figures join the site's files, since they are drawn from `head` and the assembled site has none
 * of them.
 */
function write(head: string, text: string): string {
  const topic = readTopic('one', `${head}\n@ru Один\n${text}\n@en One\n${text}`);
  return writeTopic(topic, new Map([...files, ...drawFigures(topic)]));
}

test('the practice club lists every page for the help window', () => {
  const [, setting] = /id="HELP_LIST_URLS" value="([^"]*)"/.exec(writeNetwork('localhost')) ?? [];
  // A page with several topics counts once, at its first place; the order has to agree too.
  expect(setting.split(',')).toEqual([...new Set(listed.map(({ page }) => `${page}.html`))]);
});

test('every game has a topic that explains, in both languages, each condition that a player chooses', () => {
  const handlers = [...read('config/handlers.xml').matchAll(/<handler id="(\w+)"(.*?)<\/handler>/gs)];
  const missing = handlers.flatMap(([, game, xml]) => {
    const params = [...xml.matchAll(/<param id="(\w+)"([^>]*)>/g)];
    const chosen = params.filter(([, , rest]) => !/no_visible|formul/.test(rest)).map(([, id]) => id);
    // For a game without a topic both versions are undefined, so each of its chosen conditions is
    // reported as missing.
    const { ru, en } = listed.find(({ topic }) => topic.games.includes(game))?.topic.versions ?? {};
    return chosen.filter((id) => ![ru, en].every((one) => one?.text.includes(`[?${id}]`))).map((id) => `${game} ${id}`);
  });
  // If the pattern matched no handler, `missing` would be empty and the test would pass without
  // checking a thing.
  expect(handlers.length).toBeGreaterThan(0);
  expect(missing).toEqual([]);
});

test('every picture is found from its own page and from the client’s', () => {
  const pages = listed.map(({ page }) => read(`help/${page}.html`)).join('');
  // `src` is relative to the page in `help/`, `data-src` to the site's root; hence only the first
  // gets the folder put before it.
  const paths = [...pages.matchAll(/ src="([^"]+)" data-src="([^"]+)"/g)].flatMap(([, own, far]) => [
    `help/${own}`,
    far,
  ]);
  expect(paths.length).toBeGreaterThan(0);
  expect(paths.filter((path) => !files.has(path))).toEqual([]);
});

test.each([
  ['', '[LOBBY_TABLE_VIEW]', '«Смотреть»'],
  ['games = durak_prostoy', '[LABEL_BUTTON_TAKE]', '“Take”'],
  ['games = debertz', '- [?fineb]', '“Third bait, no trick”</span> (<span class="vmcl_topic_whole">no fines'],
  ['', '## A\n1 < 2 **b**', '<h3>A</h3>\n<p>1 &lt; 2 <b>b</b></p>'],
  ['', '|a|b\n|1|2', '<tr><th>a</th><th>b</th></tr><tr><td>1</td><td>2</td></tr>'],
  ['x = cards K♠ A♥', '!x Two', 'vm_lib_card_52.png" alt="A♥"'],
  ['x = board w:a1', '!x A **man**', 'data-src="help/img/one/x.svg" alt="A man"'],
])('%j with %j gives %j', (head, text, markup) => {
  expect(write(head, text)).toContain(markup);
});

test.each([
  ['', '[NO_SUCH_KEY]', 'NO_SUCH_KEY'],
  ['games = shashki', '[?fineb]', 'fineb'],
  ['', '!x Nothing', 'no figure "x"'],
  ['x = cards 1♠', '!x Card', '1♠'],
  ['x = board w:i9', '!x Cell', 'i9'],
])('%j with %j stops the build', (head, text, message) => {
  expect(() => write(head, text)).toThrow(message);
});
