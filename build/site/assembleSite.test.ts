/*
 * Tests the assembly of the site on two kinds of project: a tiny one, written into a new temporary
 * folder for each test, and the real one, reached as "." and so dependent on running from the
 * project's folder. A test lays out its sources with write and then looks at the result through
 * read or checkSources. assembleSite throws on sources it cannot put together, while checkSources
 * returns a list of what is lacking, and the tests hold both to their wording.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { games } from '../../club/games/games.ts';
import { readVersions } from '../../src/overall/network/configText.ts';
import { assembleSite } from './assembleSite.ts';
import { checkSources } from './checkSources.ts';
import { readSources } from './readSources.ts';

let root: string;

function write(path: string, content: string): void {
  mkdirSync(dirname(join(root, 'site', path)), { recursive: true });
  writeFileSync(join(root, 'site', path), content);
}

/**
 * Assembles the whole folder again on each call, so it sees all that was written before. A path
 * the site lacks gives an empty text instead of an error.
 */
const read = (path: string): string => assembleSite(root).get(path)?.toString() ?? '';

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'velmora-site-'));
  // The * takes the templates that no other include has taken: in the first test vm_box lands in
  // the div, while VM_lobby_news_div does not appear a second time.
  write('sketch/lobby.html', '<body><!-- include VM_base --><div><!-- include * --></div></body>');
  write('sketch/lobby/VM_base.html', '<main id="VM_base"><!-- include VM_lobby_* --></main>');
  write('config/handlers.xml', '<data/>');
});
afterEach(() => rmSync(root, { recursive: true }));

test('a template stands where a pattern takes it, and pieces are filled in', () => {
  write('sketch/lobby/VM_lobby_news_div.html', '<i id="VM_lobby_news_div"></i>');
  // The attributes of an include fill the slots of the piece: n=1 turns eo_{{n}} into eo_1. A
  // value with a space needs quotes.
  write('sketch/lobby/vm_box.html', '<p id="vm_box"><!-- include line n=1 text="two words" --></p>');
  write('sketch/lobby/parts/line.html', '<b class="eo_{{n}}">{{text}}</b>');
  const page =
    '<main id="VM_base"><i id="VM_lobby_news_div"></i></main><div><p id="vm_box"><b class="eo_1">two words</b></p></div>';
  expect(read('sketch/lobby.html')).toBe(`<body>${page}</body>`);
});

test('a game has a page with shared pieces, and texts even when it brings none', () => {
  // The frame around a game's page: {{game}} becomes chess, so the include pulls in chess.html.
  // That one takes seat from the shared parts and board from its own folder.
  write('sketch/games/page.html', '<title>{{game}}</title><!-- include {{game}} -->');
  write('sketch/games/parts/seat.html', '<g class="eo_place_{{n}}"/>');
  write('sketch/games/chess/chess.html', '<!-- include seat n=0 --><!-- include board -->');
  write('sketch/games/chess/board.html', '<g class="eo_board"/>');
  expect(read('sketch/games/chess/chess.html')).toBe(
    '<title>chess</title><g class="eo_place_0"/><g class="eo_board"/>',
  );
  expect(read('sketch/games/chess/chess_l.xml')).toContain('<texts></texts>');
});

test('an empty piece leaves out what the games share', () => {
  write('sketch/games/page.html', '<!-- include {{game}} -->');
  write('sketch/games/parts/score.html', '<g class="eo_score"/>');
  write('sketch/games/chess/chess.html', '<i><!-- include score --><!-- include own --></i>');
  // The game's own file wins over the shared one of the same name even when empty; that it exists
  // is what counts.
  write('sketch/games/chess/score.html', '');
  // No shared piece has this name, so this shows that an empty piece is not mistaken for an
  // unknown one.
  write('sketch/games/chess/own.html', '');
  expect(read('sketch/games/chess/chess.html')).toBe('<i></i>');
});

test('variants of a game share the pieces of its folder', () => {
  write('sketch/games/page.html', '<!-- include {{game}} -->');
  write('sketch/games/durak/middle.html', '<g class="eo_beats"/>');
  write('sketch/games/durak/texts.xml', '<text id="A"/>');
  // The folder durak_simple holds neither middle nor texts, so both must come from durak.
  write('sketch/games/durak_simple/durak_simple.html', '<!-- include middle -->');
  write('sketch/games/durak_simple/durak_simple_l.xml', '<texts><!-- include texts --></texts>');
  expect(read('sketch/games/durak_simple/durak_simple.html')).toBe('<g class="eo_beats"/>');
  expect(read('sketch/games/durak_simple/durak_simple_l.xml')).toBe('<texts><text id="A"/></texts>');
});

/**
 * What stands before _prefix_game_name is the id of the game; 1 is the entry for all games.
 */
const NAMES = `<texts><text id="1_prefix_game_name"><ru>Все</ru><en>All</en></text>
  <text id="chess_prefix_game_name"><ru>Шахматы</ru><en>Chess</en></text></texts>`;

test('a name puts a game into the menu, among the icons and into the rankings, behind "all games"', () => {
  write('config/lang/names.xml', NAMES);
  write('sketch/lobby/vm_menu.html', '<nav id="vm_menu"><!-- include menu_games --><!-- include game_icons --></nav>');
  write('sketch/lobby/parts/menu_game.html', '<b>{{id}}</b>');
  write('sketch/lobby/parts/game_icon.html', '<i>{{id}}</i>');
  expect(read('sketch/lobby.html').replaceAll('\n', '')).toContain('<b>1</b><b>chess</b><i>1</i><i>chess</i>');
  expect(read('config/tops_title.xml').match(/<top .*>/g)).toEqual([
    '<top id="1" enabled="1"/>',
    '<top id="chess" enabled="1"/>',
  ]);
  // The name is carried over to a second key, the one for the rankings.
  expect(read('config/lang/language.xml')).toContain('"chess_prefix_tops_name"><ru>Шахматы</ru><en>Chess</en>');
});

// Each row makes a game known through one source only. The last column holds the endings of the
// expected messages, in the order in which checkSources gives them.
test.each([
  ['config/lang/names.xml', NAMES, 'chess', ['handlers/chess.xml', 'games/chess/chess.html', 'img/games/chess.svg']],
  ['config/handlers.xml', '<handler id="go"/>', 'go', ['names.xml', 'games/go/go.html', 'img/games/go.svg']],
])('what a game lacks that only %s knows is named', (path, text, game, parts) => {
  write(path, text);
  expect(checkSources(assembleSite(root), '', '')).toEqual(
    parts.map((part) => expect.stringMatching(new RegExp(`^the game "${game}" lacks .*${part}$`))),
  );
});

test('drawings become symbols of their library, whose root is its first node', () => {
  write(
    'sketch/symbols/vm_dot.svg',
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path d="M0 0"/></svg>',
  );
  const library = read('sketch/lobby.svg');
  expect(library).toMatch(/^<svg [^>]*id="vm_svg_sketch_lobby">/);
  // The file name becomes the id and the viewBox stays, while the xmlns of the drawing is dropped.
  expect(library).toContain('<symbol id="vm_dot" viewBox="0 0 9 9"><path d="M0 0"/></symbol>');
  // Nothing in the temporary project holds this drawing, so the assembly must add it by itself.
  expect(library).toContain('<symbol id="vm_lobby_icon_menu" viewBox="0 0 640 512">');
});

test('a version changes with the content of its file alone', () => {
  write('config/a.txt', 'one');
  const before = read('versions/versions.ini').split('\n');
  write('config/a.txt', 'two');
  const after = read('versions/versions.ini').split('\n');
  // Lines are compared by their place, so this also needs both lists to keep the same order. Just
  // the line of a.txt may differ.
  expect(after.filter((line, i) => line !== before[i])).toEqual([expect.stringMatching(/^a\.txt=[\da-f]{8}$/)]);
});

test('a club that names another game server is followed at once', () => {
  const versions = read('versions/versions.ini');
  // Both calls read the same text, so the difference must come from readVersions. If the entry
  // were absent, both would give undefined and the test would fail.
  const ask = () => readVersions(versions).find(({ key }) => key === 'config/net.xml')?.value;
  expect(ask()).not.toBe(ask());
});

/**
 * A text file with a single key; an empty en makes the case of a missing translation.
 */
const text = (id: string, en = '1'): string => `<texts><text id="${id}"><ru>1</ru><en>${en}</en></text></texts>`;

test.each([
  ['a key without both texts', { 'config/lang/a.xml': text('A', '') }, 'A has no en text'],
  [
    'a key that stands twice',
    { 'config/lang/a.xml': text('A'), 'config/lang/b.xml': text('A') },
    '"A" stands also in a',
  ],
  ['broken texts', { 'config/lang/a.xml': '<texts><text></texts>' }, 'a: '],
  ['an id used twice', { 'sketch/lobby/vm_a.html': '<p id="vm_a"><i id="vm_a"></i></p>' }, 'the id "vm_a" twice'],
  ['an unknown piece', { 'sketch/lobby/vm_a.html': '<!-- include none -->' }, 'vm_a includes "none"'],
  [
    'a piece inside itself',
    { 'sketch/lobby/parts/a.html': '<!-- include a -->', 'sketch/lobby/b.html': '<!-- include a -->' },
    'inside itself',
  ],
  [
    'a piece without its value',
    { 'sketch/lobby/parts/a.html': '{{n}}', 'sketch/lobby/b.html': '<!-- include a -->' },
    'a value for "n"',
  ],
])('%s fails the build', (_, files, message) => {
  for (const [path, content] of Object.entries(files)) write(path, content);
  // Given a string, toThrow asks only that the message contains it, so the rows hold fragments.
  expect(() => assembleSite(root)).toThrow(message);
});

test('what code and pages ask for and the site lacks is named', () => {
  write('sketch/lobby/vm_a.html', '<p id="vm_a"><b data-vm-title="KEY_OF_PAGE"></b></p>');
  // VM_LATER is declared but not asked for, so it is not reported. VM_GONE is passed to
  // getTemplateHTMLs, so its value vm_gone is looked up among the elements of the pages.
  const code = `
    static readonly VM_LATER = 'vm_later'; static readonly VM_GONE = 'vm_gone';
    getTemplateHTMLs('vm_a'); getTemplateHTMLs(CElementsConst.VM_GONE); getLanguageStr(CELanguageConst.KEY_OF_CODE);
    export const someKeys = ['KEY_OF_LIST'];`;
  expect(checkSources(assembleSite(root), code, '')).toEqual([
    'no page has the element "vm_gone"',
    'there is no text "KEY_OF_LIST"',
    'there is no text "KEY_OF_CODE"',
    'there is no text "KEY_OF_PAGE"',
  ]);
});

test('every game gives title and description to a site of its own, and the practice club plays it', () => {
  const files = assembleSite('.');
  const texts = files.get('config/lang/language.xml')?.toString() ?? '';
  // The \1 wants a file named after its folder, so the other pieces of a game do not count as
  // games.
  const ids = [...files.keys()].flatMap((path) => /^sketch\/games\/(\w+)\/\1\.html$/.exec(path)?.[1] ?? []);
  const keys = ids.flatMap((game) => [`BASE_TITLE_PORTAL_${game}`, `BASE_DESCRIPTION_PORTAL_${game}`]);
  expect(keys.filter((key) => !texts.includes(`id="${key}"`))).toEqual([]);
  expect(games.map(({ name }) => name).sort()).toEqual(ids.sort());
});

test.each([
  'The Bootstrap Authors',
  'Chen, Yi-Cyuan',
  'The Onest Project Authors',
  'Fonticons',
  'Cburnett',
  'Lisa Wischofsky',
  'Microsoft Corporation',
])('the notices name %s', (author) => {
  // [^]* also crosses line breaks, so the words of permission may stand on any later line, but
  // they must come after the name. The temporary project holds no notices, so they do not depend
  // on its sources.
  expect(read('licences.txt')).toMatch(
    new RegExp(`${author}[^]*(without restriction|is hereby granted|permitted|CC0)`),
  );
});

test('this site is whole', () => {
  expect(checkSources(assembleSite('.'), readSources('.'), readFileSync('index.html', 'utf8'))).toEqual([]);
});
