import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTDemand } from '../../overall/object/CTDemand';
import { DEMANDED_TABS } from '../demandedTabs';
import { CTContactsWait } from './CTContactsWait';
import { beginSignIn, code, sendContacts, signIn, texts } from './messages.fixture';

const DEMAND = DEMANDED_TABS.get('privmes');
const [FRIEND, ENEMY] = [7, 13];
let club: TestLobby;

beforeEach(async () => {
  await DEMAND?.load();
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  signIn(club, [`${FRIEND}:n${FRIEND}`], [`${ENEMY}:n${ENEMY}`]);
  vi.spyOn(CTBaseConst, 'sendChatMess').mockReturnValue(true);
});

afterEach(() => {
  club.destroy();
  if (DEMAND) DEMANDED_TABS.set('privmes', DEMAND);
  CTBaseConst.setChatTypeWork(0);
  CELanguageConst.setCurLanguage('ru');
  vi.useRealTimers();
  vi.restoreAllMocks();
});

function hear(uid: number, text: string, param = '', form = 'mult="0"'): void {
  const line = `uid="${uid}" nick="${code(`n${uid}`)}" status="ordinary" text="${code(text)}" param="${param}"`;
  club.account.push('/chat/message', `<message ${line} ${form}/>`);
}

const press = (selector: string): void => club.find(`.vmcl_private ${selector}`)?.click();
const open = (uid?: number): void =>
  uid ? club.view.onClickPravatMess(`${uid}`, `n${uid}`) : club.view.onShowPravatMess();
const rows = (): string => texts('.vmcl_pick').join(' ');
const unread = (): string[] => texts('.vmcl_pick .eo_metka');
const partners = (): string => texts('.vmcl_pick .eo_nick').join(' ');
const lines = (): string[] => texts('.vmcl_private .eo_chat_text > *').map((line) => line.replace(/ \(.{8}\)/, ''));
const mark = (): string | undefined => club.view.m_user_tools?.getTabElement('privmes')?.textContent.trim();
const sent = (method = 'message'): string[] =>
  club.account.sent.filter(({ path }) => path.endsWith(method)).map(({ request }) => `${request}`);
const refusals = (): string[] => sent().flatMap((message) => message.match(/sys_\w+/) ?? []);

function write(text: string): void {
  club.find('.vmcl_private .eo_input_text')?.append(text);
  press('.eo_chat_send');
}

test('lines that come before the code are counted at once, and wait through a failed load', async () => {
  const fetch = vi.fn(() => import('./privateTab')).mockRejectedValueOnce(new Error('offline'));
  const demand = new CTDemand(fetch);
  DEMANDED_TABS.set('privmes', demand);
  hear(8, 'one');
  hear(8, 'two');
  await demand.load();
  expect([mark(), club.view.layerModal().getLengthChildren()]).toEqual(['2', 0]);
  open();
  hear(8, 'three');
  await expect.poll(lines).toEqual(['n8: one', 'n8: two', 'n8: three']);
  expect(mark()).toBeUndefined();
});

test('a hidden window opens with the newest conversation, over the tab that was shown', () => {
  hear(8, 'a');
  hear(9, 'b');
  hear(9, 'room', '', 'mult="0" roomid="common"');
  hear(9, 'many', '', 'mult="1"');
  expect(mark()).toBe('2');
  open();
  expect([partners(), unread(), lines()]).toEqual(['n9 n8', ['', '1'], ['n9: b']]);
  expect([club.view.m_cur_navigator?.getPid(), mark()]).toEqual(['games', undefined]);
  press('.vm_eo_window_min');
  expect([mark(), rows()]).toEqual(['1', '']);
  hear(9, 'c');
  open(8);
  expect([partners(), unread()]).toEqual(['n8 n9', ['', '1']]);
});

test('in full screen, too, the button counts what is unread when another tab is shown', () => {
  open(8);
  press('.vm_eo_window_screen');
  hear(9, 'a');
  hear(9, 'b');
  expect(mark()).toBe('');
  club.view.setActiveTab('chat');
  expect(mark()).toBe('2');
  club.view.setActiveTab('privmes');
  expect([mark(), unread()]).toEqual(['', ['', '2']]);
  press('.vm_eo_window_min');
  expect(mark()).toBe('2');
  club.view.setActiveTab('privmes');
  club.view.m_user_tools?.getTabElement('privmes')?.querySelector<HTMLElement>('.eo_close')?.click();
  expect(mark()).toBeUndefined();
});

test('who has written is heard once, when nothing more urgent is said, and nobody of the black list is', async () => {
  const heard = (): string[] => texts('.vmcl_heard[role=status]');
  for (const uid of [8, 8, ENEMY, 9]) hear(uid, 'hi');
  hear(FRIEND, '', 'sys_disable_chat');
  await expect.poll(heard).toEqual(['Вам пишет n8', 'Вам пишет n9']);
  open(8);
  hear(8, 'read as it comes');
  hear(9, 'more to read');
  expect(heard()).toHaveLength(2);
  open(9);
  open(8);
  hear(9, 'news again');
  await expect.poll(heard).toEqual(['Вам пишет n8', 'Вам пишет n9', 'Вам пишет n9']);
});

test('a shown window stays with its conversation and brings far rows up', () => {
  open(20);
  for (let uid = 21; uid <= 28; uid++) hear(uid, 'hi');
  hear(20, 'mine');
  hear(23, 'stays');
  for (let count = 0; count < 21; count++) hear(22, 'moves');
  expect(partners()).toBe('n20 n22 n28 n27 n26 n25 n24 n23 n21');
  expect([unread().join(), lines()]).toEqual([',...,1,1,1,1,1,2,1', ['n20: mine']]);
  press('.vmcl_pick:last-child .eo_image_view');
  expect([partners().slice(0, 7), lines()]).toEqual(['n21 n20', ['n21: hi']]);
  CELanguageConst.setCurLanguage('en');
  expect(club.find('.vmcl_pick .eo_metka')?.title).toBe('Unread messages');
});

test('an ended conversation is gone, and the last one takes the window with it', () => {
  hear(8, 'a');
  hear(9, 'b');
  open();
  press('.eo_close_user_chat');
  expect([partners(), unread(), lines()]).toEqual(['n8', [''], ['n8: a']]);
  press('.eo_close_user_chat');
  expect(club.find('.vmcl_private')).toBeNull();
  open(8);
  expect([partners(), lines()]).toEqual(['n8', []]);
});

test.each([
  ['a stranger', 0, 8, '', [], ['n8: hi']],
  ['an enemy', 0, ENEMY, '', [], []],
  ['a stranger to who hears only friends', 1, 8, '', ['sys_anyfrend_chat'], []],
  ['a friend to who hears only friends', 1, FRIEND, '', [], ['n7: hi']],
  ['an enemy to who hears nobody', 2, ENEMY, '', ['sys_disable_chat'], []],
  ['a refusal to who hears only friends', 1, 8, 'sys_disable_chat', [], [expect.stringContaining('отключил чат')]],
  ['a refusal to who hears nobody', 2, 8, 'sys_anyfrend_chat', [], []],
  ['the refusal of an enemy', 0, ENEMY, 'sys_anyfrend_chat', [], [expect.stringContaining('только друзья')]],
])('a line from %s', (_, mode, uid, param, answers, shown) => {
  open(uid);
  press('.vm_eo_close_view');
  CTBaseConst.setChatTypeWork(mode);
  hear(uid, 'hi', param);
  expect(mark()).toBe(shown.length > 0 && uid !== ENEMY ? '1' : undefined);
  open();
  expect([refusals(), lines()]).toEqual([answers, shown]);
});

test('a tournament holds lines back until its block ends, and lets none out', () => {
  vi.useFakeTimers({ now: new Date(2030, 1, 1, 10, 20, 30), toFake: ['Date'] });
  CElementsConst.setActiveBlockChat([9]);
  hear(8, 'later');
  expect([mark(), refusals()]).toEqual([undefined, ['sys_tur_block']]);
  open(8);
  write('hello');
  expect([sent().length, texts('.vm_eo_text_view')]).toEqual([1, [expect.stringContaining('в турнире')]]);
  vi.advanceTimersByTime(60_000);
  CElementsConst.setDisableBlockChat();
  expect(texts('.vmcl_private .eo_chat_text')).toEqual(['n8 (10:20:30): later']);
});

test('a ban covers the lines that a tournament holds back', () => {
  CElementsConst.setActiveBlockChat([]);
  hear(8, 'so bad');
  club.account.push('/chat/usrban', '<user uid="8"/>');
  CElementsConst.setDisableBlockChat();
  open(8);
  expect(lines()).toEqual(['n8: ** ***']);
});

test('a line goes out with the place that it names, and a link to one puts the window away', () => {
  vi.spyOn(club.view, 'getLocationUrl').mockReturnValue('url:durak_podkidnoy:1:7');
  const go = vi.spyOn(club.view, 'setGotoLocationUrl').mockReturnValue(true);
  open(8);
  write('Ж {cur_url}');
  expect(sent()).toEqual([`<message param="url:durak_podkidnoy:1:7" uid="8" mult="0" text="${code('Ж {cur_url}')}"/>`]);
  expect([lines(), texts('.vmcl_private .eo_input_text')]).toEqual([[expect.stringMatching(/^Anna: Ж .*t_7$/)], ['']]);
  press('.vmcl_chat_event_curl');
  club.find('#VM_layer_modal > :last-child .vm_eo_ok_view')?.click();
  expect([go.mock.calls, club.find('.vmcl_private'), mark()]).toEqual([[['url:durak_podkidnoy:1:7']], null, '']);
});

test.each([
  ['with the chat off', () => CTBaseConst.setChatTypeWork(2)],
  ['to a fellow player', () => vi.spyOn(CElementsConst, 'isBlockMessGame').mockReturnValue(true)],
  ['too fast', () => vi.mocked(CTBaseConst.sendChatMess).mockReturnValue(false)],
])('a line written %s stays in the field', (_, prepare) => {
  open(8);
  prepare();
  write('hello');
  expect([sent(), lines(), texts('.vmcl_private .eo_input_text')]).toEqual([[], [], ['hello']]);
});

test.each([
  ['delivered', () => club.account.answer('message', '<msc><result resbad=""/></msc>'), /^Anna: hi$/],
  ['to somebody away', () => club.account.answer('message', '<msc><result resbad="3,8"/></msc>'), /не доставлено/],
  ['refused', () => club.account.answer('message', '<msc><error code="5"/></msc>', 5), /не доставлено/],
  ['unanswered', () => vi.advanceTimersByTime(15_000), /могло не дойти/],
])('the sender learns of a line that was %s', (_, outcome, last) => {
  vi.useFakeTimers();
  open(8);
  write('hi');
  outcome();
  expect(lines().at(-1)).toMatch(last);
});

test('nobody is told of an automatic answer that the club refuses', () => {
  open(8);
  CTBaseConst.setChatTypeWork(1);
  hear(8, 'hi');
  club.account.answer('message', '<msc><error code="5"/></msc>', 5);
  expect(lines()).toEqual([]);
});

test('a ban covers the lines of the partner, not the own ones', () => {
  open(8);
  hear(8, 'bad');
  write('good');
  club.account.push('/chat/usrban', '<user uid="8"/>');
  expect(lines()).toEqual(['n8:***', 'Anna: good']);
});

test('the picture of a stranger is asked for once, and a new nick shows', () => {
  open(8);
  hear(8, 'hi');
  expect(sent('info')).toEqual(['<user id="8" type="fun"/>']);
  club.account.answer('info', `<ok><user nick="${code('Боря')}" avatar="4" status="club"/></ok>`);
  expect([partners(), club.find('.vmcl_blank img')?.getAttribute('src')]).toEqual([
    'Боря',
    expect.stringContaining('avatar_4'),
  ]);
  club.lobby.cacheUsers.addNick('8', '<i>B');
  expect(partners()).toBe('<i>B');
});

test('the buttons above a conversation change the contacts, and follow them', () => {
  open(8);
  press('.vmcl_blank .eo_contact');
  club.account.answer('contact_add', '<msc><ok><contact id="5" user="8" nick="n8" type="friend"/></ok></msc>');
  const parts = ['.vmcl_blank .eo_contact', '.vmcl_blank .eo_contact_del', '.vmcl_pick .eo_left_frnd'];
  expect(parts.map((part) => club.find(part)?.style.display)).toEqual(['none', '', '']);
});

test('lines that come before the contacts are judged with them, even after another lost connection', () => {
  CTBaseConst.setChatTypeWork(1);
  club.restart();
  beginSignIn(club);
  hear(FRIEND, 'one');
  expect([mark(), refusals()]).toEqual([undefined, []]);
  club.restart();
  beginSignIn(club);
  hear(FRIEND, 'two');
  hear(ENEMY, 'spam');
  CTBaseConst.setChatTypeWork(0);
  sendContacts(club, [`${FRIEND}:n${FRIEND}`], [`${ENEMY}:n${ENEMY}`]);
  expect(mark()).toBe('2');
  open();
  expect([partners(), lines()]).toEqual(['n7', ['n7: one', 'n7: two']]);
});

test('lines do not wait for ever for contacts that never come, nor for the next player', () => {
  club.restart();
  beginSignIn(club);
  hear(8, 'secret');
  club.restart();
  vi.useFakeTimers();
  beginSignIn(club, 6);
  hear(9, 'late');
  vi.advanceTimersByTime(CTContactsWait.PATIENCE);
  hear(9, 'at once');
  open();
  expect([partners(), lines()]).toEqual(['n9', ['n9: late', 'n9: at once']]);
});

test('conversations outlive a lost connection: unread, unanswered and unsent lines too', () => {
  hear(9, 'unread');
  open(8);
  write('hi');
  club.find('.vmcl_private .eo_input_text')?.append('draft');
  club.restart();
  expect([mark(), club.find('.vmcl_private')]).toEqual([undefined, null]);
  signIn(club);
  expect(mark()).toBe('1');
  open();
  expect([unread(), lines()]).toEqual([
    ['', '1'],
    ['Anna: hi', expect.stringContaining('могло не дойти')],
  ]);
  press('.eo_chat_send');
  expect(sent()).toEqual([`<message uid="8" mult="0" text="${code('draft')}"/>`]);
});

test('a half written line is there again as it was last when the browser has dropped the page', () => {
  open(8);
  club.find('.vmcl_private .eo_input_text')?.append('dra');
  press('.vmcl_private .vm_eo_close_view');
  open(8);
  club.find('.vmcl_private .eo_input_text')?.append('ft');
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  const kept = { ...sessionStorage };
  club.destroy();
  Object.assign(sessionStorage, kept);
  club = TestLobby.opened();
  signIn(club);
  open();
  expect([partners(), texts('.vmcl_private .eo_input_text')]).toEqual(['n8', ['draft']]);
});

test('a reload keeps what is unread, also from a tournament that blocks the chat, for the same player', () => {
  hear(8, 'read');
  open();
  press('.vm_eo_window_min');
  hear(8, 'one');
  CElementsConst.setActiveBlockChat([]);
  hear(8, 'two');
  hear(9, 'bad');
  club.account.push('/chat/usrban', '<user uid="9"/>');
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  document.dispatchEvent(new Event('visibilitychange'));
  const kept = { ...sessionStorage };
  const reload = (id: number): void => {
    club.destroy();
    Object.assign(sessionStorage, kept);
    club = TestLobby.opened();
    signIn(club, [], [], id);
    CElementsConst.setActiveBlockChat([]);
    expect(mark()).toBeUndefined();
    CElementsConst.setDisableBlockChat();
  };
  reload(6);
  expect(mark()).toBeUndefined();
  reload(5);
  expect(mark()).toBe('3');
  open(8);
  expect([partners(), unread(), lines()]).toEqual(['n8 n9', ['', '1'], ['n8: one', 'n8: two']]);
  open(9);
  expect(lines()).toEqual(['n9: ***']);
});

test('who signs out hears of unread lines first', () => {
  const ask = (): string[] => {
    club.view.m_sign_out.ask();
    return texts('.vm_eo_text_view').splice(-1);
  };
  expect(ask()).toEqual(['Выйти из клуба?']);
  hear(8, 'one');
  expect(ask()).toEqual(['Выйти из клуба? Непрочитанные личные сообщения пропадут.']);
});

test.each([
  ['a sign-out', 5, true],
  ['the sign-in of another player', 6, false],
])('conversations and held lines end with %s', (_, id, isExit) => {
  hear(8, 'secret');
  CElementsConst.setActiveBlockChat([]);
  hear(9, 'held');
  if (isExit) club.view.setClickLogOutUser();
  club.restart();
  vi.spyOn(club.view, 'isAnyUserLogin').mockReturnValue(0);
  signIn(club, [], [], id);
  CElementsConst.setDisableBlockChat();
  expect(mark()).toBeUndefined();
  open();
  expect(texts('.vmcl_private .vmcl_panes')).toEqual([expect.stringMatching(/^Выберите разговор/)]);
});

test('a guest is asked to sign in', () => {
  club.restart();
  open(8);
  expect([club.find('.vmcl_private'), club.view.m_win_authorization !== null]).toEqual([null, true]);
});
