/*
 * Leads one newcomer through a whole evening in one browser: the guide, registration, three won
 * games, a chat, a gift, a tournament and the statistics. The visitor acts on the page, while the
 * club client sets positions, sends the gift and hurries the tournament from behind. All steps
 * share one growing account, so their order matters: readStatistics counts what the earlier steps
 * have won, and runs twice to show that the figures outlast a return.
 */
import type { BrowserContextOptions } from 'playwright';
import { expect, test } from 'vitest';
import type { TestClub } from '../club/testClient';
import { CABINET, openOwn } from './openOwn';
import { agree, enterRoom, move, openTable } from './playBoard';
import { pressTiles } from './playDomino';
import { playCard } from './playDurak';
import { beginMatch, joinTournament, leaveMatch, WINDOW } from './playTournament';
import { readGuide } from './readGuide';
import { register } from './register';
import { bringAnna, sitDown } from './sitDown';
import { OK, PHONE, type Visitor } from './Visitor';

const phone = (width: number, height: number) => ({ ...PHONE, viewport: { width, height }, screen: { width, height } });
/**
 * An unknown size spreads as nothing, so the evening then runs as on a desktop.
 */
const SIZES: Record<string, BrowserContextOptions> = { desktop: {}, upright: phone(390, 844), across: phone(844, 390) };

const WORDS = {
  ru: {
    slides: ['Вход', 'Выберите игру', 'Сядьте', 'Делайте ход', 'Следите', 'Вот и всё'],
    win: /Anna.*Победа/,
    hello: 'добрый вечер!',
    wish: 'Удачи в турнире!',
    final: 'Финал',
  },
  en: {
    slides: ['Sign', 'Choose a game', 'Take a seat', 'Make your move', 'Mind the clock', 'That’s all'],
    win: /Anna.*Win/,
    hello: 'good evening!',
    wish: 'Good luck in the tournament!',
    final: 'Final',
  },
};

/** Other evenings: `EVENINGS="ru:desktop ru:across" npx vitest run journeys/evening.test.ts`. */
const EVENINGS = (process.env.EVENINGS ?? 'en:upright').split(' ').map((evening) => evening.split(':'));

// Each pair becomes the two arguments: `ru:desktop ru:across` gives two runs, both with locale ru.
// The ten minutes are for one whole evening.
test.each(EVENINGS)(
  'Anna spends her first evening in the club (%s, %s)',
  { timeout: 600_000 },
  async (locale, size) => {
    const words = locale === 'ru' ? WORDS.ru : WORDS.en;
    const [anna, club] = await bringAnna({ minute: 60_000 }, { ...SIZES[size], locale });

    await takeGuide(anna, words.slides);
    await register(anna, club, 'Anna');
    await anna.press(OK); // yes, remember me

    await playDurak(anna, club);
    await leaveTable(anna, words.win);
    await playDraughts(anna, club);
    await leaveTable(anna, words.win);
    await playDominoes(anna, club);
    await leaveTable(anna, words.win);

    await meetVarvara(anna, words.hello);
    await club.run('gift', 'anna', 2, 'Варвара', words.wish);
    await unwrapGift(anna, words.wish);

    await winTournament(anna, club, words.win, words.final);
    await readStatistics(anna);

    // Nobody signs in after this return: the avatar comes back because Anna agreed to be
    // remembered when she registered.
    await anna.comeBack(24);
    await anna.sees('.eo_avatar');
    await readStatistics(anna);
  },
);

/** A phone's greeting leads to the help, which has the guide. */
async function takeGuide(anna: Visitor, slides: string[]): Promise<void> {
  await anna.attendToGreetings();
  await anna.open();
  await anna.press(`.vmcl_greeting ${OK}`);
  // On a touch screen the greeting opens the help, and the guide is one press further; elsewhere
  // it starts at once.
  if (anna.isTouching) await anna.press('.vm_eo_open_help_frame');
  await readGuide(anna, slides);
}

async function playDurak(anna: Visitor, club: TestClub): Promise<void> {
  await enterRoom(anna, 'durak_podkidnoy');
  // The ace of spades is Anna's last card and a trump, and two hearts cannot beat it, so one move
  // wins.
  await sitDown(anna, club, 'hands: As / 6h 7h; trump: 6s; turn: 1');
  await playCard(anna);
}

async function playDraughts(anna: Visitor, club: TestClub): Promise<void> {
  // The only black man stands on d4, so the capture from c3 to e5 leaves black with nothing.
  await openTable(anna, club, 'shashki', 'white: c3; black: d4; turn: 1');
  await club.run('robot', 'anna');
  await agree(anna);
  await move(anna, 'c3 e5');
}

async function playDominoes(anna: Visitor, club: TestClub): Promise<void> {
  await enterRoom(anna, 'domino_osel');
  // The tile 13 fits the 3 of the line and empties Anna's hand, while the other side holds 56 and
  // 66 and stands at 99: one move ends the match.
  await sitDown(anna, club, 'line: 34; hands: 13 / 56 66; bazaar: 12; scores: 0 / 99; turn: 1');
  await pressTiles(anna, '1:3', '1:3');
}

/** The menu is back in its place only with the room. */
async function leaveTable(anna: Visitor, result: RegExp): Promise<void> {
  await leaveMatch(anna, result);
  await anna.sees('.eo_b_create');
}

async function meetVarvara(anna: Visitor, hello: string): Promise<void> {
  await anna.press('.eo_chat .cl_actions');
  await anna.say(`Варвара, ${hello}`);
  // Anna's own line names Варвара too; the reply is known by the "Anna, " that follows. The s flag
  // lets the two stand on different lines.
  await anna.reads('.eo_chat_text', /Варвара.*Anna, /s);
}

async function unwrapGift(anna: Visitor, wish: string): Promise<void> {
  await anna.press('.vmcl_toast .vm_eo_name_view');
  await expect.poll(() => anna.find('.eo_th_comment_v').inputValue()).toBe(wish);
  await anna.press(`${CABINET} ${OK}`);
}

async function winTournament(anna: Visitor, club: TestClub, win: RegExp, final: string): Promise<void> {
  const id = await club.run<number>('tournament', 'durak_podkidnoy', 4, 600);
  await joinTournament(anna);
  await anna.sees('.eo_tur_exit');
  await club.run('hurry', id);
  await beginMatch(club, anna);
  await playCard(anna);
  await leaveMatch(anna, win);

  // Waits until the final is announced, for the second hurry must push on the final and not the
  // round just won.
  await anna.reads('.eo_own_match', final);
  await club.run('hurry', id);
  await anna.press('.eo_tur_next');
  await beginMatch(club, anna);
  await playCard(anna);
  await leaveMatch(anna, win);
  await anna.reads(WINDOW, '228');
  await anna.press(OK);
  await anna.press(`${WINDOW}:has-text("152") ${OK}`); // the prize of the second
  await anna.reads('.eo_list_wins', 'Anna');
}

/** Three games and two matches are won, each game has its row, and the cup stands beside the gift. */
async function readStatistics(anna: Visitor): Promise<void> {
  const read = async (cells: string) => (await anna.page.locator(`${CABINET} ${cells}`).allTextContents()).sort();
  // The coins come first, so the prize has arrived before the cabinet opens. `\D` takes whatever
  // sign the locale puts after the thousand.
  await anna.reads('.eo_coins', /1\D278/);
  await openOwn(anna);
  await anna.press('.eo_btab_stat');
  // Durak counts 3, one game at the table and two in the tournament; draughts and dominoes count 1
  // each. The cells are sorted, so the order of rows does not matter.
  await expect.poll(() => read('.eo_stat_div td:nth-child(2)')).toEqual(['1', '1', '3']);
  await anna.press('.eo_btab_stat_tur');
  await expect.poll(() => read('.eo_stat_tur_div td:nth-child(2)')).toEqual(['1']);
  await anna.press('.eo_btab_things');
  await expect.poll(() => read('.vmcl_thing')).toHaveLength(2);
  await anna.press(`${CABINET} ${OK}`);
}
