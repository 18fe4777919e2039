import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEWinFriendsList } from '../../overall/elements/people/CEWinFriendsList';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTSOCUser } from '../../overall/struct/CTSOCUser';
import { DEMANDED_TABS } from '../demandedTabs';
import { signIn, texts } from './messages.fixture';

let club: TestLobby;

beforeEach(async () => {
  await Promise.all(['frends', 'privmes'].map((pid) => DEMANDED_TABS.get(pid)?.load()));
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  signIn(club, ['1:beta', '2:alpha', '3:Zero', '4:delta'], ['100:a', '7:c', '12:b']);
});

afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
});

const people = (): string => texts('.vmcl_list_win .eo_nick').join(' ');
const press = (selector: string): void => club.find(`.vmcl_list_win ${selector}`)?.click();
const come = (state: string, ...uids: number[]): void =>
  club.account.push('/chat/contactstate', uids.map((uid) => `<user uid="${uid}" state="${state}"/>`).join(''));

test('friends who are here stand first; their coming and going leaves an opened row open', () => {
  come('online', 1, 3, 4);
  club.lobby.cacheUsers.addNick('4', 'gamma');
  club.view.onOpenFrndList();
  expect([people(), club.view.m_cur_navigator?.getPid()]).toEqual(['Zero beta gamma alpha', 'games']);
  press('.vmcl_user');
  come('offline', 1);
  expect([people(), texts('.vmcl_list_win .cl_active')]).toEqual(['Zero gamma alpha beta', ['Zero']]);
  expect(club.find('.cl_contact_offline')?.title).toBe('Не в клубе');
  club.lobby.cacheUsers.addNick('1', 'Beta');
  expect(people()).toBe('Zero gamma Beta alpha');
});

test('a player changes lists when the club has answered', () => {
  club.view.onOpenBlckList();
  expect([people(), club.find('.eo_b_add_frnd')?.style.display]).toEqual(['c b a', 'none']);
  press('.eo_contact');
  expect([people(), `${club.account.sent[0].request}`]).toEqual(['c b a', '<contact id="5" user="7" type="friend"/>']);
  club.account.answer('contact_add', '<msc><ok><contact id="5" user="7" nick="c" type="friend"/></ok></msc>');
  expect(people()).toBe('b a');
  press('.vm_eo_ok_view');
  club.view.onOpenFrndList();
  expect(people()).toBe('Zero alpha beta c delta');
});

test('who takes a friend off the list is asked first, by name', () => {
  club.view.onOpenFrndList();
  press('.eo_contact_del');
  expect([club.account.sent, texts('#VM_layer_modal .vm_eo_text_view').at(-1)]).toEqual([[], 'Zero']);
  club.find('.vmcl_win:has(.vm_eo_cancel_view) .vm_eo_ok_view')?.click();
  expect(club.account.sent.map(({ request }) => `${request}`)).toEqual([expect.stringContaining('user="3"')]);
});

test('on a phone the list makes room for the conversation', () => {
  vi.spyOn(CTBaseConst, 'isReSizeRem').mockReturnValue(true);
  club.view.onOpenFrndList();
  press('.eo_private_chat');
  expect([people(), club.view.m_cur_navigator?.getPid(), texts('.vmcl_blank')]).toEqual(['', 'privmes', ['Zero']]);
});

test('friends from a social network can be invited and followed', () => {
  const invite = vi.spyOn(CElementsConst, 'funAddFriendSocial').mockReturnValue();
  const follow = vi.spyOn(CElementsConst, 'funGoToLocationFriendSocial').mockReturnValue();
  const win = new CEWinFriendsList(club.view.load('vm_dialog_win_fb_list'));
  win.initFB(true, true);
  document.body.append(win.display() as Element);
  const friend = (m_id: string, m_online: boolean): [string, CTSOCUser] => [
    `vk${m_id}`,
    Object.assign(new CTSOCUser(), { m_id, m_nick: `n${m_id}`, m_online }),
  ];
  win.setListSocialFriends(new Map([friend('8', false), friend('9', true)]));
  press('.eo_goto');
  press('.eo_b_add_frnd');
  expect([people(), follow.mock.calls, invite.mock.calls]).toEqual(['n9 n8', [['9']], [[]]]);
  win.destroy();
});
