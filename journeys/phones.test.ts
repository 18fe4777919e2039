import { beforeAll, expect, test } from 'vitest';
import { openTestClub, type TestClub } from '../club/testClient';
import { isWhole } from './isWhole';
import { lowerPage, openKeyboard } from './openKeyboard';
import { openOwn } from './openOwn';
import { playCard, RESULT } from './playDurak';
import { beginMatch, joinTournament, leaveMatch } from './playTournament';
import { bringAnna, sitDown } from './sitDown';
import { CANCEL, OK, PHONE, Visitor } from './Visitor';

let club: TestClub;

beforeAll(async () => {
  club = await openTestClub({ hasClient: true });
  return () => club.close();
});

async function comeWith(width: number, height: number, locale = 'ru-RU'): Promise<Visitor> {
  const size = { width, height };
  const phone = await Visitor.come(club, { ...PHONE, locale, viewport: size, screen: size });
  await phone.open();
  return phone;
}

async function seesWhole(phone: Visitor, ...parts: string[]): Promise<void> {
  for (const part of parts) {
    await expect.poll(() => isWhole(phone, part), { timeout: 30_000, message: part }).toBe(true);
  }
}

async function chooseLargestLetters(phone: Visitor): Promise<void> {
  await phone.press('.eo_avatar');
  await phone.press('[data-sid=config]');
  for (const _ of [11, 12]) await phone.press('.eo_size_mobil_rem .eo_btn_plus');
  await phone.press(OK);
}

test.each(['ru-RU', 'en-US'])(
  'on a small phone with the largest letters all that is pressed is in view (%s)',
  async (locale) => {
    const phone = await comeWith(320, 568, locale);
    await phone.signIn(`small ${locale}`);
    await chooseLargestLetters(phone);
    await seesWhole(phone, '.eo_avatar', '.eo_b_create', '.eo_b_auto', '.eo_b_auto_ed', '.eo_room_4');
    await club.run('status', `small ${locale}`, 'club');
    await phone.press('.eo_b_create');
    await seesWhole(phone, '.eo_conv_private', OK);
    await phone.press(CANCEL);
    await phone.press('.eo_avatar');
    await seesWhole(phone, '[data-sid=config]');
    await phone.press('[data-sid=config]');
    await seesWhole(phone, OK);
    await phone.press(OK);

    await club.run('tournament', 'durak_podkidnoy', 4, 600);
    await phone.press('.eo_turnir button');
    await phone.press('.vmcl_tur .eo_elm');
    await seesWhole(phone, '.eo_tur_buttons .eo_info', '.eo_tur_buttons .eo_play');
    await phone.press('.eo_chat .cl_actions');
    await seesWhole(phone, '.eo_chat_exit');
  },
);

test('on a small phone with the largest letters the results and the way to the next match are in view', async () => {
  const size = { width: 320, height: 568 };
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: size, screen: size });
  await anna.open();
  await anna.signIn('anna');
  await chooseLargestLetters(anna);
  await sitDown(anna, club, 'hands: As / 6h 7h; turn: 1; trump: 6s');
  await playCard(anna);
  await seesWhole(anna, RESULT);
  await leaveMatch(anna, /Anna.*Победа/);

  const id = await club.run<number>('tournament', 'durak_podkidnoy', 4, 600);
  await joinTournament(anna);
  await anna.sees('.eo_tur_exit');
  await club.run('hurry', id);
  await beginMatch(club, anna);
  await club.run('hurry', id, 'anna');
  await seesWhole(anna, RESULT);
  await leaveMatch(anna, /Anna.*Победа/);
  await seesWhole(anna, '.eo_tur_next');
});

test('on a small phone across the way to watch a tournament’s table covers none of its players', async () => {
  const phone = await comeWith(640, 360);
  await phone.signIn('Wendy');
  await club.run('hurry', await club.run<number>('tournament', 'durak_podkidnoy', 4, 600));
  await phone.press('.eo_turnir button');
  await phone.press('.vmcl_tur .eo_elm:has-text("Идёт игра")');
  await phone.press('.eo_tool_buttons .eo_view');
  await seesWhole(phone, '.eo_tab_rows .eo_places');
});

test.each([
  [750, 342],
  [667, 331],
  [802, 293],
])('on a phone of %i by %i nothing of sign-in, registration and profile is covered', async (width, height) => {
  const phone = await comeWith(width, height);
  await phone.press('.eo_login');
  await seesWhole(phone, '.vm_eo_create_view', '.vm_eo_forgot_view', OK);
  await phone.press('.vm_eo_create_view');
  await seesWhole(phone, '.eo_check_license', OK);
  await phone.press('.vm_eo_cancel_view');
  await phone.signIn(`across ${width}`);
  await openOwn(phone);
  await seesWhole(phone, '.eo_btab_binfo', '.eo_btab_things', OK);
  await phone.press('.eo_btab_things');
  await phone.sees('.vmcl_lk_none');
});

test('beside a waiting table on a phone across what can be done with a rival is in view', async () => {
  const phone = await comeWith(802, 293);
  await phone.signIn('Rita');
  await phone.press('.eo_b_create');
  await phone.find('select.eo_conv_val').selectOption({ label: '3' });
  await phone.press(OK);
  await phone.sees('.eo_game_exit');
  await club.run('robot', 'Rita');
  await phone.press('.vmcl_game_tools_right .eo_open');
  const rival = '.eo_list_play .vmcl_user:not(:has-text("Rita"))';
  await phone.press(rival);
  await seesWhole(phone, `${rival} .eo_black`, '.vmcl_game_tools_right .eo_input_text', '.eo_b_windiw_tables');
});

test('who has become a friend in the chat keeps their name in view', async () => {
  const [phone, boris] = [await comeWith(360, 640), await Visitor.come(club)];
  await boris.open();
  await boris.signIn('Boris');
  await phone.signIn('Fiona');
  for (const visitor of [boris, phone]) await visitor.press('.eo_chat .cl_actions');
  const row = '.vmcl_user:has-text("Boris")';
  await phone.press(row);
  await phone.press(`${row} .eo_contact`);
  await phone.sees(`${row} .eo_left_frnd`);
  await seesWhole(phone, `${row} .eo_nick`);
});

const KEYBOARDS = [
  ['lies over the page', openKeyboard],
  ['makes the page lower', lowerPage],
] as const;

test.each(KEYBOARDS)('on a small phone whose keyboard %s one sees what one writes', async (kind, open) => {
  const phone = await comeWith(375, 553);
  const name = `who ${kind}`;
  await phone.signIn(name);
  await club.run('status', name, 'club');
  await club.run('whisper', 'Варвара', name, 'buy an elephant');
  await club.run('gift', name, 2, 'Oskar');

  const writeIn = async (field: string, ...beside: string[]): Promise<void> => {
    await phone.press(field);
    await open(phone, 293);
    await seesWhole(phone, field, ...beside);
    await open(phone, 553);
  };
  await phone.press('.eo_b_create');
  await phone.press('.eo_conv_private input');
  await writeIn('.eo_conv_key', OK);
  await phone.press(CANCEL);
  await phone.press('.vmcl_toast .vm_eo_name_view');
  await phone.press('.eo_pay_ansver');
  await phone.press('.vmcl_market .vmcl_thing');
  await writeIn('.vmcl_market textarea', '.eo_pay_item');
  await phone.press('.vmcl_win:has(.vmcl_market) .vm_eo_close_view');
  await phone.press('.eo_chat .cl_actions');
  await writeIn('.eo_chat_base .eo_input_text');
  await phone.press('.vmcl_dtab:has([href$=chat_user]) .cl_actions');
  await writeIn('.vmcl_private .eo_input_text', '.vmcl_private .vmcl_chat_div');
});

test.each(KEYBOARDS)(
  'a guest whose keyboard %s reads the own login, and sees which rules are to be accepted',
  async (_kind, open) => {
    const phone = await comeWith(360, 560);
    await phone.press('.eo_login');
    await phone.press('input.vm_eo_login');
    await open(phone, 290);
    await seesWhole(phone, 'input.vm_eo_login', 'input.vm_eo_password');
    const [login] = await phone.findEdges('input.vm_eo_login');
    expect(Number(login?.right) - Number(login?.left)).toBeGreaterThan(180);
    await phone.press('.vm_eo_create_view');
    await open(phone, 560);
    await phone.press('.eo_nick_input');
    await open(phone, 290);
    await seesWhole(phone, '.eo_code_input', '.eo_check_license', OK);
  },
);

test('on half an upright phone’s screen whoever has not accepted the rules is led to them', async () => {
  const phone = await comeWith(360, 560);
  await lowerPage(phone, 290);
  await phone.press('.eo_login');
  await phone.press('.vm_eo_create_view');
  await phone.find('.eo_email_input').fill('tram@club.example');
  await phone.find('.eo_nick_input').fill('Tram');
  await phone.find('.eo_code_input').fill('ABCDE');
  expect(await isWhole(phone, '.eo_check_license')).toBe(false);
  await phone.press(OK);
  await seesWhole(phone, '.eo_check_license');
});
