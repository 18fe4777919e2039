import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { TestLobby } from '../base/TestLobby';
import type { CEWinSendMessage } from '../overall/elements/account/CEWinSendMessage';
import { CTEvent } from '../overall/events/CTEvent';
import { CTLocation } from '../overall/struct/CTLocation';
import { CTLocationTurnir } from '../overall/struct/CTLocationTurnir';
import type { TLoginPlace } from '../overall/struct/user/CTUserConst';
import { CVLobbyConst } from './CVLobbyConst';

const PROFILE = '<a><ok><user id="5" nick="Anna"/></ok></a>';

let club: TestLobby;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  vi.useFakeTimers();
  vi.spyOn(CTBaseConst, 'sendChatMess').mockReturnValue(true);
  club = TestLobby.opened();
});
afterEach(() => {
  club.destroy();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const field = (): HTMLElement => club.view.m_navigator_chat?.display()?.querySelector('.eo_input_text') as HTMLElement;
const lines = (): string[] =>
  [...(club.view.m_navigator_chat?.display()?.querySelectorAll('.eo_chat_text > *') ?? [])].map(
    (one) => one.textContent,
  );
const shown = (): string | undefined => club.view.m_cur_navigator?.getPid();

/** The answer to the sign-in names a place or none; that to the profile follows. */
function signIn(id = 5, place: TLoginPlace | null = null): void {
  club.account.user.doLogin('anna', 'secret', '1');
  club.account.answer('author', `<ok><user id="${id}" limit="1"/><location handle="lobby"/></ok>`);
  club.view.showUser();
  if (!club.view.onUserLocation(place)) club.view.m_return.showTab();
  club.account.answer('prof_get', PROFILE.replace('5', String(id)));
  CTBaseConst.onFreeCursorRunQuery();
}

/** The room remembers what Anna has said there. */
function enterRoom(...said: string[]): void {
  const history = said.map((text) => `<message roomid="common" uid="5" nick="Anna" text="${text}" status="vip"/>`);
  club.account.answer('subscribe', `<msc><users/><history>${history.join('')}</history></msc>`);
}

/** Sends one line, which nobody answers, and begins another. */
function write(): void {
  club.view.setActiveTab('chat');
  enterRoom();
  field().textContent = 'first';
  club.view.m_navigator_chat?.onClickSend();
  field().textContent = 'second';
}

test('after a lost connection the chat is open again, with the line that was being written and word of the one that was sent', () => {
  signIn();
  write();
  club.restart();
  expect(shown()).toBe('games');
  signIn();
  expect([shown(), field().textContent]).toEqual(['chat', 'second']);
  enterRoom();
  expect(lines()).toEqual([expect.stringMatching(/могло не дойти.*first/)]);
});

test('a line that the room has shown to everybody has arrived', () => {
  signIn();
  write();
  club.account.push('/chat/message', '<message roomid="common" uid="5" nick="Anna" text="first" status="vip"/>');
  club.restart();
  signIn();
  enterRoom();
  expect(lines()).toEqual([]);
});

test.each([
  ['earlier', ['first', 'next']],
  ['earlier first', ['next']],
  ['first next', []],
])('after "%s" in the history of the room, word comes of %j', (said, lost) => {
  signIn();
  write();
  field().textContent = 'next';
  club.view.m_navigator_chat?.onClickSend();
  club.restart();
  signIn();
  enterRoom(...said.split(' '));
  const notices = lines().filter((line) => line.includes('могло не дойти'));
  expect(notices).toEqual(lost.map((text) => expect.stringContaining(text)));
});

test('a second loss before the player is signed in again takes nothing away', () => {
  signIn();
  write();
  club.restart();
  club.restart();
  signIn();
  expect([shown(), field().textContent]).toEqual(['chat', 'second']);
});

test.each<[string, () => void, number]>([
  ['after a sign-out', () => club.view.setClickLogOutUser(), 5],
  ['when somebody else signs in', () => undefined, 6],
])('%s nothing is left', (_name, end, id) => {
  signIn();
  write();
  end();
  club.restart();
  signIn(id);
  expect([shown(), club.view.m_return.getGame()]).toEqual(['games', '']);
  club.view.setActiveTab('chat');
  enterRoom();
  expect([field().textContent, lines()]).toEqual(['', []]);
});

test('what a guest was writing waits for the player who then signs in', async () => {
  club.view.setActiveTab('chat');
  field().textContent = 'for all';
  vi.useRealTimers();
  club.view.onSendSupport();
  const letter = (): CEWinSendMessage | null => club.view.m_windows.find(CVLobbyConst.WIN_LETTER);
  await vi.waitFor(() => expect(letter()).not.toBeNull(), 20_000);
  letter()?.setLetter({ m_type: 'MESSAGE_TYPE_0', m_str: 'I cannot sign in', m_email: 'anna@club.ru' });
  vi.useFakeTimers();
  club.restart();
  signIn();
  club.view.setActiveTab('chat');
  club.view.onSendSupport();
  expect([field().textContent, letter()?.getLetter().m_str]).toEqual(['for all', 'I cannot sign in']);
});

test.each([
  ['no tournament, the tab that was open', 0, 'chat', ['chat']],
  ['a tournament, the tab in which the player waited', 3, 'chat', ['chat']],
  ['a tournament, else its own tab', 3, 'games', ['turnirs']],
  ['no tournament, else that of the games', 0, 'games', []],
])('when the club names %s comes back, and the forms', (_name, m_tur_id, open, want) => {
  signIn();
  club.view.setActiveTab(open);
  club.restart();
  const [show, forms] = [vi.spyOn(club.view, 'setActiveTab'), vi.spyOn(club.view.m_forms, 'reopen')];
  const m_loc2 = Object.assign(new CTLocationTurnir(), { m_handler: 'lobbytur', m_tur_id });
  signIn(5, { m_loc1: new CTLocation(), m_loc2, m_repl: true });
  expect([show.mock.calls.map(([tab]) => tab), forms.mock.calls.length]).toEqual([want, 1]);
});
