import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CTSharedData } from '../../overall/struct/store/CTSharedData';
import { CTLobby } from '../CTLobby';
import { CVLobby } from '../CVLobby';

const NOW = new Date(2024, 2, 5, 10, 0, 0);
const seconds = NOW.getTime() / 1000;

let club: TestLobby;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: NOW });
  club = TestLobby.opened();
  club.account.user.doLogin('anna', 'secret', '1');
  club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  vi.spyOn(CTBaseConst, 'DEBUG', 'get').mockReturnValue(false);
});
afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const stamps = (): unknown => club.shared.getGameData(CVLobby.NAME_USER_BLOCK);
const stored = (): unknown => CTSharedData.getStoreObj(CTSharedData.NAME_DATAGAME)?.user_block;

function usedBefore(...ages: number[]): void {
  const used = ages.map((age, place) => [String(100 + place), seconds - age]);
  club.shared.saveGameData(CVLobby.NAME_USER_BLOCK, Object.fromEntries(used));
}

test.each([
  ['nobody else', [], 0, true],
  ['somebody 299 seconds ago', [299], 1, false],
  ['somebody 300 seconds ago', [300], -1, true],
  ['somebody on a clock that ran 200 seconds ahead', [-200], 1, false],
  ['three others long ago', [999, 999, 999], -3, true],
  ['four others long ago', [999, 999, 999, 999], -4, true],
  ['four others, one of them just now', [999, 999, 999, 1], 4, false],
])('after %s', (_name, ages, count, isAllowed) => {
  usedBefore(...ages);
  expect(club.view.isAnyUserLogin()).toBe(count);
  expect(club.view.showUser()).toBe(isAllowed);
  expect(club.account.user.isLogin).toBe(isAllowed);
  const isForgotten = ages.length > 3;
  const own = isAllowed ? ['5'] : [];
  const others = isForgotten ? [] : ages.map((_, place) => String(100 + place));
  expect(Object.keys(stored() ?? {})).toEqual([...own, ...others]);
});

test('a refused account sees why, and the page begins anew', () => {
  usedBefore(10);
  club.view.showUser();
  expect(club.find('#VM_layer_modal .vm_eo_text_view')?.textContent).toMatch(/другой аккаунт/);
  expect([club.asked, club.view.m_state]).toEqual([['clear', 'reload'], CVLobby.STATE_LV_ERROR]);
});

test('a forgotten page whose session is over does not keep other accounts out', () => {
  club.view.showUser();
  club.view.onVisibleLobbyError(new CTEvent(CTLobby.EVENT_LOBBYTIMEOUT));
  vi.setSystemTime(NOW.getTime() + 300_000);
  club.view.m_accounts.timer.dispatchEvent(new CTTimerEvent(CTTimerEvent.TIMER));
  expect(stamps()).toEqual({ 5: seconds });
});

test('the same account may come back at once, and any account while the client is debugged', () => {
  club.shared.saveGameData(CVLobby.NAME_USER_BLOCK, { 5: seconds });
  expect(club.view.isAnyUserLogin()).toBe(0);
  usedBefore(10);
  vi.spyOn(CTBaseConst, 'DEBUG', 'get').mockReturnValue(true);
  expect(club.view.showUser()).toBe(true);
  expect(stamps()).toEqual({ 5: seconds, 100: seconds - 10 });
});

test('the first account gives the browser its stamp for good', () => {
  club.shared.saveDataSAll(CVLobby.NAME_USER_INFO, { other: 1 });
  club.view.setNewInfo();
  const stamp = '5_532436000';
  expect([club.view.m_loc_str, club.shared.getDataSAll(CVLobby.NAME_USER_INFO)]).toEqual([
    stamp,
    { other: 1, m_loctopday: stamp },
  ]);
  club.account.user.m_uid = 6;
  club.view.setNewInfo();
  expect(club.view.m_loc_str).toBe(stamp);
});
