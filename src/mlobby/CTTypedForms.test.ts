import { expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CTUserInfo } from '../overall/struct/CTUserInfo';
import { TEXT_FIELD } from '../visuals/textField';
import { startFRegConvert } from './account/fastConversion';
import { openRegistration } from './account/registration';
import { offerRestore } from './account/signWindows';
import { CTTypedForms } from './CTTypedForms';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { countCabinets, enter, isSeen, press, shown, useCabinet } from './cabinet/cabinet.fixture';
import { fill, opened, part } from './lobbyForms.fixture';

const { scene, signIn, open } = useCabinet();

/** The page goes out of sight, and the browser drops it: what has the tab kept, and what is there in the next page? */
function dropPage(): { kept: string; next: CTTypedForms } {
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  return { kept: JSON.stringify({ ...sessionStorage }), next: new CTTypedForms(scene.club.view) };
}

/** The connection is lost, and the club sends its list of games anew. */
function restart(): void {
  const { club } = scene;
  club.restart();
  club.view.onInitHandlers(new CTEvent('', 0, club.view.m_navigator_game));
}

async function register(): Promise<void> {
  scene.club.view.onShowRegistration();
  await opened('eo_code_input');
  fill({ eo_email_input: 'marta@club.ru', eo_nick_input: 'Марта' });
  press('eo_check_license');
}

const registration = (): unknown =>
  part('eo_code_input') && [shown('eo_email_input'), shown('eo_nick_input'), part('eo_check_license').checked];

test('a half filled registration is open again after each lost connection, until the player closes it', async () => {
  await register();
  restart();
  restart();
  expect(registration()).toEqual(['marta@club.ru', 'Марта', true]);
  press('vm_eo_cancel_view');
  restart();
  expect(registration()).toBeUndefined();
});

test('a registration that nobody has begun does not open again', async () => {
  scene.club.view.onShowRegistration();
  await opened('eo_code_input');
  restart();
  expect(registration()).toBeUndefined();
});

test('a password is kept for the guest who has typed it, in memory alone', () => {
  const { view } = scene.club;
  view.beginAuthorization();
  fill({ vm_eo_login: 'anna', vm_eo_password: 'open5esame' });
  scene.club.restart();
  expect(JSON.stringify({ ...localStorage, ...sessionStorage })).not.toContain('open5esame');
  view.m_forms.reopen();
  expect([shown('vm_eo_login'), shown('vm_eo_password')]).toEqual(['anna', 'open5esame']);
});

test.each(['vm_eo_login', 'vm_eo_password'])('who was writing in %s writes on there', async (name) => {
  const { view } = scene.club;
  view.beginAuthorization();
  fill({ vm_eo_login: 'anna', vm_eo_password: 'open5esame' });
  part(name).focus();
  restart();
  await vi.waitFor(() => expect(document.activeElement).toBe(part(name)));
});

test('a phone does not open its keyboard for who was writing', async () => {
  vi.spyOn(CTBaseConst, 'isMobilDevice').mockReturnValue(true);
  scene.club.view.beginAuthorization();
  fill({ vm_eo_login: 'anna' });
  part('vm_eo_login').focus();
  restart();
  await new Promise((done) => setTimeout(done));
  expect([shown('vm_eo_login'), document.activeElement?.matches('input')]).toEqual(['anna', false]);
});

test.each<[string, () => void]>([
  ['a sign-in', () => signIn()],
  ['a sign-out', () => scene.club.view.m_parts.forget()],
])('after %s nobody finds what a guest had typed', (_name, end) => {
  const { view } = scene.club;
  view.beginAuthorization();
  fill({ vm_eo_login: 'boris', vm_eo_password: 'open5esame' });
  scene.club.restart();
  end();
  scene.club.restart();
  view.beginAuthorization();
  expect([shown('vm_eo_login'), shown('vm_eo_password')]).toEqual(['', '']);
});

test('the same player goes on with what was changed in the profile, picture and tab included', async () => {
  signIn();
  await open();
  press('eo_avatar_right', 'eo_btab_dopinfo');
  enter('eo_hobby_val', 'Ships');
  const picture = scene.club.view.lobby().user?.m_avatar;
  restart();
  expect(countCabinets()).toBe(0);
  signIn();
  scene.club.view.m_forms.reopen();
  await vi.waitFor(() => expect(countCabinets()).toBe(1));
  expect([shown('eo_hobby_val'), isSeen('eo_hobby_val'), isSeen('eo_btn_commit')]).toEqual(['Ships', true, true]);
  press('eo_btn_commit');
  const saved = scene.club.account.sent.at(-1)?.request.toString();
  expect(saved).not.toContain(`avatar="${picture}"`);
});

test('a change of the password is open again over the profile, with all that was typed', async () => {
  signIn();
  await open();
  press('eo_change_password');
  fill({ eo_pass_old_v: 'secret', eo_pass_new_v: 'open5esame' });
  restart();
  expect(part('eo_pass_old_v')).toBeUndefined();
  signIn();
  scene.club.view.m_forms.reopen();
  await vi.waitFor(() => expect(part('eo_pass_new_v')).toBeDefined());
  expect([countCabinets(), shown('eo_pass_old_v'), shown('eo_pass_new_v')]).toEqual([1, 'secret', 'open5esame']);
  expect(document.querySelector('#VM_layer_modal > :last-child')?.contains(part('eo_pass_new_v'))).toBe(true);
  expect(JSON.stringify({ ...localStorage, ...sessionStorage })).not.toContain('open5esame');
  press('vm_eo_cancel_view');
  restart();
  signIn();
  expect(scene.club.view.m_forms.reopen()).toBe(false);
});

test('a letter to support is open again, until the player thinks better of it', async () => {
  signIn();
  scene.club.view.onSendSupport();
  await opened('eo_message_v');
  fill({ eo_message_v: 'My coins' });
  restart();
  expect(part('eo_message_v')).toBeUndefined();
  signIn();
  scene.club.view.m_forms.reopen();
  await opened('eo_message_v');
  expect(shown('eo_message_v')).toBe('My coins');
  expect(document.activeElement).toBe(part('eo_message_v'));
  press('vm_eo_cancel_view');
  restart();
  signIn();
  expect(scene.club.view.m_forms.reopen()).toBe(false);
});

interface TWindow {
  readonly open: () => unknown;
  readonly field: string;
  readonly isGuest?: boolean;
  /** What was typed there is there again after the cross. */
  readonly isKept?: boolean;
}

const lobby = (): CVLobby => scene.club.view;
const FRIEND = Object.assign(new CTUserInfo(), { m_id: '7', m_nick: 'Oskar' });

/** By their templates. */
const WINDOWS: Readonly<Record<string, TWindow>> = {
  vm_win_user_profil: { open: () => lobby().onShowLK(), field: 'eo_hobby_val', isKept: true },
  vm_dialog_win_send_sp: { open: () => lobby().onSendSupport(), field: 'eo_message_v', isKept: true },
  vm_win_market_things: { open: () => lobby().showWindowThingsMarket(FRIEND), field: 'eo_th_comment_v', isKept: true },
  vm_dialog_win_change_pass: {
    open: async () => {
      if (!countCabinets()) await open();
      press('eo_change_password');
    },
    field: 'eo_pass_new_v',
  },
  vm_dialog_win_freg_convert: {
    open: () => {
      CTBaseConst.MOBILE = true;
      Object.assign(lobby().lobby().user ?? {}, { m_login: 'a_5' });
      startFRegConvert(lobby());
    },
    field: 'eo_vemail',
  },
  vm_dialog_win_authorization: { open: () => lobby().beginAuthorization(), field: 'vm_eo_login', isGuest: true },
  vm_dialog_win_input_data: { open: () => lobby().onShowForgotPass(), field: 'eo_email_input', isGuest: true },
  vm_dialog_win_registration: { open: () => lobby().onShowRegistration(), field: 'eo_nick_input', isGuest: true },
  vm_dialog_win_fastregistration: {
    open: () => openRegistration(lobby(), true),
    field: 'eo_nick_input',
    isGuest: true,
  },
  vm_dialog_win_save_sign: { open: () => offerRestore(lobby(), ''), field: 'eo_sign', isGuest: true },
};
/** A table's conditions, a bet, private messages: they need more than the lobby, and have tests of their own. */
const OTHERS = ['vm_window_convention_base', 'vm_lib_dialog_tur_win_tote', 'vm_dialog_win_private_chat'];

test('every window in which one can write is among these', async () => {
  const answer = await fetch('/sketch/lobby.html');
  const page = new DOMParser().parseFromString(await answer.text(), 'text/html');
  const windows = [...page.querySelectorAll('[role=dialog][id]')];
  const written = windows.filter((one) => one.querySelector(`:is(${TEXT_FIELD}):not([readonly])`));
  expect(written.map(({ id }) => id).sort()).toEqual([...Object.keys(WINDOWS), ...OTHERS].sort());
});

test.each(Object.entries(WINDOWS))(
  'what was typed into %s waits for its writer or is gone, and nobody else finds it',
  async (_id, { open: show, field, isGuest, isKept }) => {
    const find = async (): Promise<string> => {
      await show();
      await opened(field);
      return part(field).value;
    };
    if (!isGuest) signIn();
    const typed = `${await find()}Ships`;
    enter(field, typed);
    press('vm_eo_close_view');
    expect(part(field)).toBeUndefined();
    expect((await find()) === typed).toBe(!!isKept);
    press('vm_eo_close_view');
    lobby().m_parts.forget();
    if (!isGuest) expect(await find()).not.toBe(typed);
  },
);

test.each([
  ['a letter to support', 'vm_eo_cancel_view', () => lobby().onSendSupport(), 'eo_message_v'],
  ['the own profile', 'eo_btn_cancel', () => lobby().onShowLK(), 'eo_hobby_val'],
])('%s that was put away does not open by itself, and its Cancel empties it', async (_name, cancel, show, field) => {
  signIn();
  const find = async (): Promise<string> => {
    show();
    await opened(field);
    return part(field).value;
  };
  const typed = `${await find()}Ships`;
  enter(field, typed);
  press('vm_eo_close_view');
  restart();
  signIn();
  expect([lobby().m_forms.reopen(), await find()]).toEqual([false, typed]);
  press(cancel);
  expect(await find()).not.toBe(typed);
});

test('a letter outlives a page that the browser drops, for its writer alone; a password does not', async () => {
  signIn();
  await open();
  press('eo_change_password');
  fill({ eo_pass_new_v: 'open5esame' });
  scene.club.view.onSendSupport();
  await opened('eo_message_v');
  fill({ eo_message_v: 'My coins' });
  const { kept, next } = dropPage();
  expect([kept.includes('My coins'), kept.includes('open5esame')]).toEqual([true, false]);
  expect(JSON.stringify({ ...sessionStorage })).not.toContain('My coins'); // the next player finds nothing there
  const uid = vi.spyOn(scene.club.lobby, 'uid', 'get').mockReturnValue('');
  expect(next.take(CVLobbyConst.PID_TAB_SEND_SP)).toBeNull();
  uid.mockRestore();
  expect(next.take(CVLobbyConst.PID_TAB_SEND_SP)).toMatchObject({ m_str: 'My coins' });
  next.destroy();
});
