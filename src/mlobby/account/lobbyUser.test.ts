import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTLocation } from '../../overall/struct/CTLocation';
import { CTUser } from '../../overall/struct/user/CTUser';
import { CTLobby } from '../CTLobby';
import { CVLobby } from '../CVLobby';
import type { CVNavigatorGames } from '../games/CVNavigatorGames';

const PROFILE = `<mpc><ok><user id="5" nick="Anna" status="club" avatar="2" login="anna" password="secret"/>
  <ratings fun="1684" real="0"/></ok></mpc>`;

let club: TestLobby;
let games: CVNavigatorGames;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  games = club.view.m_navigator_game as CVNavigatorGames;
  club.account.signIn();
});
afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const read = (selector: string): string | undefined => club.find(selector)?.textContent ?? undefined;
const box = (): string | undefined => read('#VM_layer_modal .vm_eo_text_view');
/** As another page does in which that player signs out; all pages have heard it then. */
async function tellPages(uid: string): Promise<void> {
  const [page, last] = [new BroadcastChannel(`sign_out_${uid}`), new BroadcastChannel(`sign_out_${uid}`)];
  const heard = new Promise((done) => last.addEventListener('message', done));
  page.postMessage(null);
  await heard;
  for (const channel of [page, last]) channel.close();
}
const press = (selector: string): void => club.find(selector)?.click();

test('a sign-in brings the player’s data into the bar and tells the tabs', () => {
  const told = [vi.spyOn(games, 'onAuthorization'), vi.spyOn(games, 'updateProfile')];
  expect(club.view.showUser()).toBe(true);
  expect(told.map((one) => one.mock.calls.length)).toEqual([1, 0]);
  club.account.answer('prof_get', PROFILE);
  expect(told[1]).toHaveBeenCalledOnce();
  expect([club.find('.eo_login_set')?.style.display, read('.eo_rate .eo_text')]).toEqual(['', '1684']);
  expect(CElementsConst.getCacheUsers()?.isNick('5')?.m_nick).toBe('Anna');
});

test('the account stays stamped as in use', () => {
  club.view.showUser();
  const stamp = () => (club.shared.getGameData(CVLobby.NAME_USER_BLOCK) as Record<string, number>)[5];
  const first = stamp();
  vi.advanceTimersByTime(5 * 60 * 1000);
  expect(stamp()).toBe(first + 300);
});

test.each([
  ['is remembered once the profile has brought it', true, PROFILE, 0, [[true, 'anna', 'secret']], null],
  ['is forgotten', false, PROFILE, 0, [[false, 'anna', 'secret']], null],
  ['waits when the profile does not come', true, '', 5, [], true],
])('the sign-in %s', (_name, choice, answer, error, calls, left) => {
  const save = vi.spyOn(club.shared, 'setFSave').mockReturnValue(true);
  club.view.showUser();
  club.view.m_kept.saveLater(choice);
  club.account.answer('prof_get', answer, error);
  expect([save.mock.calls, club.view.m_save_login_user]).toEqual([calls, left]);
});

test.each([
  ['ordinary', CTUser.EVENT_FB_MAX_FRIENDS, '10'],
  ['vip', CTUser.EVENT_FB_MAX_FRIENDS, '100'],
  ['ordinary', CTUser.EVENT_FB_MAX_BLACK, '5'],
  ['club', CTUser.EVENT_FB_MAX_BLACK, '20'],
])('an account of status %s reads its own limit at %s', (status, event, limit) => {
  club.view.showUser();
  club.account.user.m_status = status;
  club.account.user.dispatchEvent(event, 1);
  expect(box()?.match(/\d+/)?.[0]).toBe(limit);
});

test('the player returns to the place that the club has kept, unless he is there', () => {
  const [go, chat] = [vi.spyOn(games, 'setLocation').mockReturnValue(), vi.spyOn(games, 'noReplChatOpen')];
  const away = vi.spyOn(games, 'isReplaceLocation').mockReturnValue(true);
  const place = { m_loc1: new CTLocation(), m_loc2: null, m_repl: true };
  expect([club.view.onUserLocation(null), club.view.onUserLocation(place)]).toEqual([false, true]);
  away.mockReturnValue(false);
  club.view.onUserLocation(place);
  expect([go.mock.calls, club.account.user.m_freplace]).toEqual([[[place.m_loc1]], true]);
  expect(club.view.onUserLocation({ ...place, m_repl: false })).toBe(false);
  expect([chat.mock.calls.length, club.account.user.m_freplace]).toEqual([1, false]);
});

test('signing out asks first, then begins a session for a guest', () => {
  const restart = vi.fn(() => club.restart());
  club.view.addEventListener(CVLobby.EVENT_CLICK_ALLRECONNECT, CTEvent.CBind(null, restart));
  club.view.showUser();
  club.view.onClickLogOut();
  press('.vm_eo_cancel_view');
  expect([club.account.user.isLogin, box()]).toEqual([true, undefined]);
  club.view.onClickLogOut();
  press('.vm_eo_ok_view');
  expect([club.account.user.isLogin, club.find('.vmcl_wait')]).toEqual([false, expect.any(HTMLElement)]);
  vi.advanceTimersByTime(1500);
  expect([restart.mock.calls.length, box(), club.view.m_windows.size]).toEqual([1, expect.any(String), 1]);
  press('.vm_eo_ok_view');
  expect(club.view.m_windows.size).toBe(0);
  club.view.onClickLogOut(); // nobody is signed in
  expect(box()).toBeUndefined();
});

test.each([
  ['the same player', '5', true],
  ['another player', '41', false],
])('a page dropped for another one, where %s signs out, asks who is there: %s', async (_name, uid, asks) => {
  const data = { login: 'anna', pass: 'secret' };
  club.view.addEventListener(
    CVLobby.EVENT_CLICK_ALLRECONNECT,
    CTEvent.CBind(null, () => club.restart(data)),
  );
  club.view.showUser();
  club.view.onVisibleLobbyError(new CTEvent(CTLobby.EVENT_LOBBYDROP, 0, { m_id: '7', m_ip: '' }));
  await tellPages(uid);
  press('.vm_eo_ok_view');
  expect([club.view.m_logindata?.login, club.find('.vm_eo_login') !== null]).toEqual([asks ? '' : 'anna', asks]);
});

test('signing out tells the browser’s other pages, also one that has slept and still looks signed in', async () => {
  const heard = vi.fn();
  const other = new BroadcastChannel('sign_out_5');
  other.onmessage = heard;
  club.view.showUser();
  await tellPages('5');
  expect([club.view.m_sign_out.isOut, heard.mock.calls.length]).toEqual([true, 1]);
  club.view.setClickLogOutUser();
  await vi.waitFor(() => expect(heard).toHaveBeenCalledTimes(2));
  other.close();
});

test('a browser in which the pages can not tell each other signs in all the same', () => {
  vi.stubGlobal('BroadcastChannel', function refuse() {
    throw new DOMException('The operation is insecure.', 'SecurityError');
  });
  expect(club.view.showUser()).toBe(true);
  vi.unstubAllGlobals();
});

test('a session that ends during the pause of the sign-out takes the pause with it', () => {
  club.view.showUser();
  club.view.setClickLogOutUser();
  club.restart();
  club.view.beginAuthorization();
  vi.advanceTimersByTime(1500);
  expect(club.find('#VM_layer_modal .vm_eo_login')).not.toBeNull();
});

test('a profile that does not come is told in the end', () => {
  club.view.showUser();
  vi.advanceTimersByTime(44_000);
  expect(box()).toBeUndefined();
  vi.advanceTimersByTime(1000);
  expect(box()).toContain('Клуб не отвечает');
});
