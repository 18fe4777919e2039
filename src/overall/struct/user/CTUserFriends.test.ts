import { expect, test, vi } from 'vitest';
import { CElementsConst } from '../../elements/CElementsConst';
import { VKAPIJScript } from '../../social/VKAPIJScript';
import { CTUser } from './CTUser';
import { signInFrom, stubVK } from './inFrame.fixture';
import type { TestAccount } from './TestAccount';

const BORIS =
  '<mpc><ok><friends><frnd vid="vk2" id="20" nick="boris" icon="3" status="vip" ison="1"/></friends></ok></mpc>';

const range = (count: number): number[] => Array.from({ length: count }, (_, index) => index + 1);

function withFriends(all: number[], appUsers: number[], api_settings = '2', isResumed = false) {
  const account = signInFrom('vk', { api_settings });
  account.user.m_freplace = isResumed;
  const VK = stubVK((method, { user_ids }) => {
    if (method === 'friends.get') return { items: [null, ...all.map((id) => ({ id }))] };
    if (method === 'friends.getAppUsers') return appUsers;
    return user_ids.split(',').map((id) => ({ id: Number(id), first_name: `name${id}`, photo_100: `${id}.jpg` }));
  });
  account.user.doGetFriendsVK();
  const batches = () => VK.api.mock.calls.flatMap(([, { user_ids }]) => user_ids?.split(',').length ?? []);
  return { account, user: account.user, VK, batches };
}

const clubIsAsked = (account: TestAccount) =>
  vi.waitFor(() => expect(account.waiting()).toContain('frnd_list'), 20_000);

test('friends who play here are named to the club in order, and published with their profiles', async () => {
  const { account, user } = withFriends([10, 2, 3], [10, 2]);
  const events = account.record(CTUser.EVENT_FRIENDS_LIST_UPDATE);
  await clubIsAsked(account);
  expect(String(account.sent.at(-1)?.request)).toBe('<friends id="5"><frnd id="vk2"/><frnd id="vk10"/></friends>');
  account.answer('frnd_list', BORIS);
  expect([user.isLoadFriendsList(), events.map(([, , friends]) => friends)]).toEqual([true, [user.getFriendsList()]]);
  expect(user.getFriendsList()?.get('2')).toMatchObject({
    m_id: '20',
    m_nick: 'boris',
    m_online: true,
    m_photo: '2.jpg',
  });
  expect(['vk3', 'v1pf2', 'vk4', ''].map((id) => CElementsConst.isFriendsSoc(id))).toEqual([true, true, false, false]);
  user.doLogout();
  expect([CElementsConst.isFriendsSoc('vk3'), user.getFriendsList()]).toEqual([false, null]);
});

test('profiles come by the hundred, and for 51 of the others, who are listed once after a second run', async () => {
  const { account, user, batches } = withFriends(range(200), range(130));
  await clubIsAsked(account);
  account.answer('frnd_list', BORIS);
  expect(batches()).toEqual([51, 100, 30]);
  user.doGetFriendsVK();
  await clubIsAsked(account);
  expect(user.getFriendVisible()).toHaveLength(51);
});

test('friends come, go, change their nick, and begin to play', async () => {
  const { account, user } = withFriends([2, 3], [2]);
  await clubIsAsked(account);
  account.answer('frnd_list', BORIS);
  const events = account.record(CTUser.EVENT_FRIENDS_LIST_UPDATE);
  const boris = user.getFriendsList()?.get('2');
  account.push('/chat/contactstate', '<user uid="20" state="offline"/>');
  account.push('/chat/contactstate', '<user uid="20" state="online"/>');
  expect(boris?.m_online).toBe(false);
  account.push('/chat/frndonline', '<user uid="20" nick="boris" icon="4" status="club" vid="vk2"/>');
  user.m_p_cache_usr.addNick('20', 'bob');
  user.updateUserFriends('20');
  user.updateUserFriends('20');
  expect(boris).toMatchObject({ m_online: true, m_nick: 'bob', m_avatar: 4, m_status: 'club' });
  expect(user.getFriendVisible()).toHaveLength(1);
  account.push('/chat/frndonline', '<user uid="30" nick="vera" vid="vk3"/>');
  expect(events.map(([, , friends]) => [...(friends as Map<string, unknown>).keys()].join())).toEqual([...'2223']);
  expect(user.getFriendVisible()).toEqual([]);
});

test('VK is asked for access first, and for the friends only once it is granted', async () => {
  const { account, VK } = withFriends([2], [2], '4');
  const events = account.record(CElementsConst.EVENT_CHANGE_SETINGS_SOC);
  await vi.waitFor(() => expect(VK.callMethod).toHaveBeenCalledWith('showSettingsBox', 2), 20_000);
  VKAPIJScript.getObjVK().eventCast(VKAPIJScript.EVENT_ONSETTINGSCHANGED, 0, 4);
  expect(VK.api).not.toHaveBeenCalled();
  VKAPIJScript.getObjVK().eventCast(VKAPIJScript.EVENT_ONSETTINGSCHANGED, 0, 6);
  expect([account.waiting(), events.map(([, , bits]) => bits)]).toEqual([['frnd_list'], [4, 6]]);
});

test('VK asks nothing over a game that goes on after a lost connection', async () => {
  const { VK } = withFriends([2], [2], '0', true);
  await vi.waitFor(() => expect(VKAPIJScript.getObjVK().isListType(VKAPIJScript.EVENT_ONSETTINGSCHANGED)).toBe(true));
  expect(VK.callMethod).not.toHaveBeenCalled();
});

test('an answer of the network after the sign-out counts for nothing', async () => {
  const { user, VK } = withFriends([], []);
  VK.api.mockReturnValue();
  await vi.waitFor(() => expect(VK.api).toHaveBeenCalled(), 20_000);
  user.doLogout();
  VK.api.mock.calls[0][2]({ response: { items: [{ id: 2 }] } });
  expect(user.m_friends.isFriendSoc('vk2')).toBe(false);
  expect(VKAPIJScript.getObjVK().isListType(VKAPIJScript.EVENT_ONSETTINGSCHANGED)).toBe(false);
});
