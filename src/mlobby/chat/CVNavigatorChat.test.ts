import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CVNavigatorChat } from './CVNavigatorChat';

let club: TestLobby;
let tab: CVNavigatorChat;
/** Kinds of lines of which the lobby has heard. */
let kinds: unknown[];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  openTab();
  vi.spyOn(CTBaseConst, 'sendChatMess').mockReturnValue(true);
});

afterEach(() => {
  club.destroy();
  vi.useRealTimers();
  CTBaseConst.setChatMesOnlyMy(false);
  CTBaseConst.setChatTypeWork(CTBaseConst.TYPE_WORK_CHAT_ENABLED);
  vi.restoreAllMocks();
});

function openTab(): void {
  tab = club.view.m_navigator_chat as CVNavigatorChat;
  kinds = [];
  tab.addEventListener(
    'event_selects_tab',
    CTEvent.CBind(null, (event: CTEvent) => kinds.push(event.context)),
  );
}

function signIn(fields: object = {}): void {
  const { user } = club.account;
  user.doLogin('anna', 'secret', '1');
  club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  Object.assign(
    user,
    { m_nick: 'Anna', m_status: 'ordinary', m_balanceVirt: 1999, m_curday: 2.5, m_avatar: 1 },
    fields,
  );
}

const code = (text: string): string => CTFunStat.codeURL_COI_1251(text);
const visitor = (name: string, uid: string, status: string, roomid = 'common'): string =>
  `<${name} roomid="${roomid}" uid="${uid}" nick="${code(`n${uid}`)}" vdat="${status};ff;1;;"/>`;
const line = (text: string, roomid = 'common', nick = 'Boris', status = 'vip'): string =>
  `<message roomid="${roomid}" uid="7" nick="${code(nick)}" chatcolor="ff" text="${code(text)}" status="${status}" param="url:durak_podkidnoy:1;"/>`;
const room = (users = '', history = ''): string => `<msc><users>${users}</users><history>${history}</history></msc>`;
const answer = (xml = room(), error = 0): void => club.account.answer('subscribe', xml, error);
const push = (xml: string, method = 'message'): void => club.account.push(`/chat/${method}`, xml);
const find = (part: string): HTMLElement => tab.display()?.querySelector(`.eo_${part}`) as HTMLElement;
const lines = (): (string | null)[] => [...find('chat_text').children].map((one) => one.textContent);
const isWaiting = (): boolean => tab.display()?.querySelector('.vmcl_wait') !== null;

/** The rows near the view, once they are drawn. */
async function people(): Promise<string> {
  await new Promise(requestAnimationFrame);
  return [...find('list_users').querySelectorAll('.eo_nick')].map((one) => one.textContent).join(' ');
}

/** What the chat has asked the server for, as far as that is not answered. */
function asked(): string[] {
  const requests = club.account.sent.filter(({ path }) => /\/chat\/(sub|unsub|mess)/.test(path));
  return requests.map(({ path, request }) => {
    const target = request.getAttr('id') || request.getAttr('roomid');
    return `${path.slice(6)} ${target}`;
  });
}

function forget(): void {
  club.account.sent.splice(0);
}

function write(text: string): void {
  find('input_text').textContent = text;
  find('chat_send').click();
}

test('the first look enters the common room, with those who are there and what was said', async () => {
  signIn();
  tab.onActiveWindow();
  expect([asked(), isWaiting()]).toEqual([['subscribe common'], true]);
  const users = visitor('user', '9', 'ordinary') + visitor('user', '8', 'vip') + visitor('user', '6', 'ordinary');
  answer(room(`${users}<user uid="1"/>`, line('first') + line('second')));
  expect([await people(), isWaiting()]).toEqual(['Anna n8 n6 n9', false]);
  expect(lines()).toEqual(['Boris: first', 'Boris: second']);
  tab.onActiveWindow();
  expect(asked()).toEqual([]);
});

test.each([
  ['a new player', {}, 'common', 1],
  ['a rich one', { m_balanceVirt: 2000 }, 'cclub', 0],
  ['one who has been here for three days', { m_curday: 3 }, 'cclub', 0],
  ['a member of the club', { m_status: 'gold' }, 'cclub', 0],
  ['a blocked one', { m_status: 'blocked' }, 'common', 1],
])('%s comes to the room open to them', (_, fields, id, boxes) => {
  signIn(fields);
  tab.onActiveWindow();
  answer();
  find('chat_club').click();
  expect(tab.getChatId()).toBe(id);
  expect(club.view.layerModal().getLengthChildren()).toBe(boxes);
  const button = find(id === 'cclub' ? 'chat_club' : 'chat_common');
  expect(button.classList).toContain('cl_active');
  expect(button.closest('[style*=hidden]')).toBeNull();
});

test('an answer counts only for the room that was asked for last', () => {
  signIn({ m_status: 'club' });
  tab.onActiveWindow();
  answer(room('', line('club', 'cclub')));
  forget();
  find('chat_common').click();
  find('chat_club').click();
  expect(asked()).toEqual(['unsubscribe cclub', 'subscribe common', 'unsubscribe common', 'subscribe cclub']);
  answer(room('', line('common')));
  expect(lines()).toEqual(['Boris: club']);
  answer(room('', line('club again', 'cclub')));
  expect(lines()).toEqual(['Boris: club again']);
  expect(club.shared.getGameData('lobby_game')).toMatchObject({ m_chat_id: 1 });
});

test('a refusal is told, and a room button asks again', () => {
  signIn();
  club.view.setActiveTab('chat');
  answer('<msc><error code="101400"/></msc>', 101400);
  expect([isWaiting(), club.view.layerModal().getLayer().textContent]).toEqual([
    false,
    expect.stringContaining('ошибка 101400'),
  ]);
  forget();
  find('chat_common').click();
  answer(room('', line('hi')));
  expect(lines()).toEqual(['Boris: hi']);
});

test('a room that does not answer is told, and asked again', () => {
  vi.useFakeTimers();
  club.view.setActiveTab('chat');
  vi.advanceTimersByTime(15_000);
  expect([isWaiting(), club.find('#VM_layer_modal')?.textContent]).toEqual([
    false,
    expect.stringContaining('не отвечает'),
  ]);
  forget();
  club.find('#VM_layer_modal .vm_eo_ok_view')?.click();
  answer(room('', line('hi')));
  expect([isWaiting(), lines()]).toEqual([false, ['Boris: hi']]);
});

test('a line that waits for a silent room outlives a look at another tab, and ends with who leaves', () => {
  vi.useFakeTimers();
  club.view.setActiveTab('chat');
  vi.advanceTimersByTime(15_000);
  club.find('#VM_layer_modal .vm_eo_cancel_view')?.click();
  find('input_text').textContent = 'half';
  club.view.setActiveTab('games');
  club.view.setActiveTab('chat');
  expect(find('input_text').textContent).toBe('half');
  find('chat_exit').click();
  expect(find('input_text').textContent).toBe('');
});

test('a silent room is no matter while another tab is in front, and is told when the player comes back', () => {
  vi.useFakeTimers();
  club.view.setActiveTab('chat');
  club.view.setActiveTab('games');
  vi.advanceTimersByTime(15_000);
  expect(club.view.layerModal().getLengthChildren()).toBe(0);
  forget();
  club.view.setActiveTab('chat');
  expect([asked(), club.find('#VM_layer_modal')?.textContent]).toEqual([[], expect.stringContaining('не отвечает')]);
  club.find('#VM_layer_modal .vm_eo_ok_view')?.click();
  expect(asked()).toEqual(['subscribe common']);
});

test('a line that the club refuses is told with its text', () => {
  signIn();
  tab.onActiveWindow();
  answer();
  find('input_text').append('привет');
  tab.onClickSend();
  club.account.answer('message', '<msc><error code="5"/></msc>', 5);
  expect(lines()).toEqual([expect.stringContaining('не принял ваше сообщение: «привет»')]);
});

test('a line that no room would hear stays in the field, and the chat asks for the room again', () => {
  signIn();
  tab.onActiveWindow();
  answer('<msc><error code="101400"/></msc>', 101400);
  forget();
  write('hello');
  expect([asked(), isWaiting()]).toEqual([['subscribe common'], true]);
  answer();
  expect(find('input_text').textContent).toBe('hello');
  find('chat_send').click();
  expect(asked()).toEqual(['message common']);
});

test('who leaves the chat comes back with the next look, to the room chosen meanwhile', () => {
  const left = vi.fn();
  signIn({ m_status: 'club' });
  tab.addEventListener(CVNavigatorChat.EVENT_EXIT_CHAT, CTEvent.CBind(null, left));
  tab.onActiveWindow();
  answer();
  forget();
  find('chat_exit').click();
  find('chat_exit').click();
  find('chat_common').click();
  expect([asked(), left.mock.calls.length]).toEqual([['unsubscribe cclub'], 1]);
  tab.onActiveWindow();
  expect(asked()).toEqual(['unsubscribe cclub', 'subscribe common']);
});

test('the list follows who comes and goes in this room', async () => {
  tab.onActiveWindow();
  answer(room(visitor('user', '8', 'ordinary')));
  push(visitor('enter', '9', 'vip'));
  push(visitor('enter', '6', 'vip', 'cclub'));
  push('<enter roomid="common" uid="4"/>');
  push(line('x', 'cclub'));
  expect([await people(), lines()]).toEqual(['n9 n8', []]);
  push(visitor('leave', '8', 'ordinary'));
  push(line('hello'));
  expect(await people()).toBe('Boris n9');
  expect(club.lobby.cacheUsers.isOnline('8')?.m_online).toBe(false);
});

test('a crowd is read in slices, and who comes or goes meanwhile is not missed', async () => {
  const ids = Array.from({ length: 600 }, (_, index) => String(2599 - index));
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  tab.onActiveWindow();
  answer(room(ids.map((uid) => visitor('user', uid, 'ordinary')).join(''), line('hi')));
  expect([lines(), club.lobby.cacheUsers.isChat('2000')]).toEqual([['Boris: hi'], null]);
  push(visitor('leave', '2000', 'ordinary') + visitor('enter', '9', 'vip'));
  vi.advanceTimersByTime(100);
  expect(await people()).toMatch(/^n9 n2001 n2002 /);
  expect(find('list_users').querySelectorAll('.vmcl_user').length).toBeLessThan(50);
  expect(club.lobby.cacheUsers.isOnline('2000')?.m_online).toBe(false);
});

test('after a sign-in the room learns who the guest was, and its text stays', async () => {
  tab.onActiveWindow();
  answer(room('', line('hi')));
  signIn();
  forget();
  tab.onAuthorization();
  expect(asked()).toEqual(['subscribe common']);
  answer(room(visitor('user', '8', 'ordinary'), line('other')));
  expect([await people(), lines()]).toEqual(['Anna n8', ['Boris: hi']]);
  Object.assign(club.account.user, { m_nick: 'Anya' });
  tab.updateProfile();
  expect(await people()).toBe('Anya n8');
});

test('the lobby hears of the kinds of lines that the player wants to be told of', () => {
  signIn();
  tab.onActiveWindow();
  answer();
  const talk = (): void => {
    push(line('hello'));
    push(line('To Anna: hello'));
    push(`<message text="${code('Tea')}"/>`, 'sysmessage');
  };
  talk();
  expect(kinds.splice(0)).toEqual([1, 2, 4]);
  CTBaseConst.setChatMesOnlyMy(true);
  tab.updateSelectTypes();
  document.body.append(tab.display() as Element);
  const play = vi.spyOn(CTSoundConst, 'playSoundType').mockReturnValue();
  vi.spyOn(performance, 'now').mockReturnValue(1e9);
  push(line('hello'));
  expect(play).toHaveBeenCalledWith(CTSoundConst.SOUND_TYPE_MESSAGE); // a chat in view is heard all the same
  push(line('To Anna: hello'));
  expect(kinds).toEqual([2]);
});

test('every message of the club is shown once', () => {
  tab.onActiveWindow();
  answer();
  for (const id of [5, 6, 6, 7]) {
    club.account.push('/chat/sysmessage', `<message text="${code(`Tea ${id}`)}"/>`, id);
  }
  expect(lines().map((text) => text?.slice(-5))).toEqual(['Tea 5', 'Tea 6', 'Tea 7']);
});

test('what the club said before the player came to the chat stands below the history', () => {
  push(`<message text="${code('Tea')}"/>`, 'sysmessage');
  tab.onActiveWindow();
  answer(room('', line('hello')));
  expect(lines()).toEqual(['Boris: hello', expect.stringMatching(/Tea$/)]);
});

test('a banned player is covered in the text', () => {
  tab.onActiveWindow();
  answer(room('', line('bad')));
  push('<user uid="7"/>', 'usrban');
  expect(lines()).toEqual(['Boris:***']);
});

test('a line is sent coded, with the place when the text names it, and the field is emptied', () => {
  signIn();
  tab.onActiveWindow();
  answer();
  forget();
  vi.spyOn(club.view.m_navigator_game as object as { getLocationUrl(): string }, 'getLocationUrl').mockReturnValue(
    'url:durak',
  );
  write('Ж {cur_url}');
  write('a');
  const [first, second] = club.account.sent.map(({ request }) => `${request}`);
  expect(first).toBe(`<message roomid="common" param="url:durak" text="${code('Ж {cur_url}')}"/>`);
  expect(second).toBe('<message roomid="common" text="%61"/>');
  expect([find('input_text').textContent, lines()]).toEqual(['', []]);
});

test.each([
  ['a guest', () => undefined],
  ['a player with the chat switched off', () => CTBaseConst.setChatTypeWork(CTBaseConst.TYPE_WORK_CHAT_DISABLE)],
  ['a player who writes too fast', () => vi.mocked(CTBaseConst.sendChatMess).mockReturnValue(false)],
])('%s sends nothing and keeps the text', (who, prepare) => {
  if (who !== 'a guest') signIn();
  tab.onActiveWindow();
  answer();
  forget();
  prepare();
  write('hello');
  expect([asked(), find('input_text').textContent]).toEqual([[], 'hello']);
});

test('presses address a player, lead to a place or change the contacts', async () => {
  signIn();
  tab.onActiveWindow();
  answer(room(visitor('user', '8', 'ordinary'), line('come to {cur_url}')));
  const add = vi.spyOn(club.account.user, 'doAddContact');
  const goto = vi.spyOn(club.view, 'gotoLocationUrl').mockReturnValue(true);
  tab.display()?.querySelector<HTMLElement>('.vmcl_chat_event_curl')?.click();
  expect(goto).toHaveBeenCalledWith('url:durak_podkidnoy:1');
  tab.display()?.querySelector<HTMLElement>('.vmcl_chat_nick')?.click();
  expect(find('input_text').textContent).toContain('Boris:');
  await people();
  const row = find('list_users').querySelectorAll('.vmcl_user')[1];
  row.querySelector<HTMLElement>('.eo_image_view')?.click();
  expect(find('input_text').textContent).toContain('n8:');
  row.querySelector<HTMLElement>('.eo_black')?.click();
  expect(add.mock.calls).toEqual([['8', false]]);
});

test('with the session the tab goes, and a new one is there', () => {
  tab.onActiveWindow();
  answer();
  const old = tab;
  club.restart();
  openTab();
  expect([old.isDestroy(), tab === old]).toEqual([true, false]);
  tab.onActiveWindow();
  answer(room('', line('hi')));
  expect(lines()).toEqual(['Boris: hi']);
});
