/*
 * Opens a lobby in the DOM, signs a player in from the VK frame with prepared friends, and checks
 * what the tab renders. `openTab` fills the friends before `createTab` runs, so the first list
 * comes from stored data and later ones from update events. The `club` variable is shared, and is
 * destroyed after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSOCUser } from '../../overall/struct/CTSOCUser';
import { CTUser } from '../../overall/struct/user/CTUser';
import { signInFrom } from '../../overall/struct/user/inFrame.fixture';
import { createTab } from './friendsTab';

let club: TestLobby;

afterEach(() => club.destroy());

/**
 * The network id gets a leading 9, so that it differs from the club's `m_id`, by which the click
 * is checked below.
 */
const friend = (m_id: string, m_nick: string, m_online: boolean) =>
  Object.assign(new CTSOCUser(`9${m_id}`), { m_id, m_nick, m_online });
const nicks = () => [...document.querySelectorAll('.vmcl_list_win .eo_nick')].map((nick) => nick.textContent);

function openTab(known: CTSOCUser[] | null) {
  club = TestLobby.opened();
  const { m_friends } = signInFrom('vk', {}, club.account).user;
  m_friends.m_soc_friends_app = known && new Map(known.map((one) => [one.m_vuid, one]));
  // An empty list does not count as loaded, so that case is recognised by its map of size 0.
  m_friends.m_fload_friends_app = !!known?.length;
  const tab = createTab(club.view, 'sfrends');
  tab?.onActiveWindow();
  return { tab, m_friends };
}

test('the tab shows who was known before it, follows changes, and leaves no listener', () => {
  const { tab, m_friends } = openTab([friend('1', 'anna', true), friend('2', 'boris', true)]);
  expect(nicks()).toEqual(['anna', 'boris']);
  m_friends.sendEventFriendsUpdate([friend('1', 'anna', false)]);
  // The event names anna alone: boris stays because changes are merged by network id, and anna,
  // now offline, drops below him.
  expect(nicks()).toEqual(['boris', 'anna']);
  const write = vi.spyOn(club.view, 'onClickPravatMess').mockReturnValue();
  club.find('.vmcl_list_win .eo_private_chat')?.dispatchEvent(new MouseEvent(CTEvent.MOUSE_CLICK, { bubbles: true }));
  expect(write).toHaveBeenCalledWith('2', 'boris');
  tab?.destroy();
  expect(club.account.user.dispatcher.isListType(CTUser.EVENT_FRIENDS_LIST_UPDATE)).toBe(false);
});

test.each([
  [[], 'CONTACTS_NO_SOCIAL'],
  [null, 'CONTACTS_SOCIAL_UNTOLD'],
])('with the friends %j the empty list says %s', (known, key) => {
  const { tab } = openTab(known);
  expect(club.find('.eo_list_empty')?.textContent).toBe(CELanguageConst.getLanguageStr(key));
  tab?.destroy();
});
