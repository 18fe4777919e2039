/*
 * Tests the seat's avatar on the game page's own template: its three clocks, nick, sit button and
 * rating star. Each test gets a fresh avatar and fake timers, so seconds pass only when a test
 * advances them. `sit` counts the "event_ok" events that the avatar raises.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CEAvatarGame } from './CEAvatarGame';
import { gamePage } from './gamePage.fixture';

let avatar: CEAvatarGame;
const sit = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  const seat = gamePage().getElementById('vmid_game_avatar_svg_template') as Element;
  const drawing = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  drawing.append(seat);
  document.body.replaceChildren(drawing);
  avatar = new CEAvatarGame(seat);
  // The mock is shared by the whole file, so its count has to start again from zero.
  sit.mockClear();
  avatar.addEventListener(
    CElementsConst.EVENT_OK,
    CTEvent.CBind(null, () => sit()),
  );
});

afterEach(() => {
  // The avatar goes first, while the fake timers it was started under are still in place.
  avatar.destroy();
  vi.useRealTimers();
});

const part = (name: string): SVGElement => document.querySelector(`.${name}`) as SVGElement;
/** Time and bar of the three clocks. */
const clocks = (): string[] =>
  ['eo_ttm_turn', 'eo_rtm_round', 'eo_gtm_game'].map((name) => part(name).textContent?.trim() ?? '');

// Of the four seconds, two use up the turn, one the round, and the last comes off the game: 3725
// seconds, or 01:02:05, becomes 01:02:04. The bar then shows 30 of 90, a third, as 33px. With
// nothing left to count, the avatar also gives up its listener on the global timer.
test('the turn runs down first, then the round, then the game; then the clock rests', () => {
  avatar.setTimesMax(90, 10, 4000);
  avatar.startTimer(2, 1, 3725);
  expect(clocks()).toEqual(['00:02', '00:01', '01:02:05']);
  vi.advanceTimersByTime(4000);
  expect(clocks()).toEqual(['00:00', '00:00', '01:02:04']);
  avatar.setTimes(30, 0, 0);
  expect(part('eo_progress_bar').style.width).toBe('33px');
  avatar.setTimes(0);
  vi.advanceTimersByTime(1000);
  expect([avatar.isTimer(), CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)]).toEqual([false, false]);
});

// A single tick has to take off the full minute that the page's clock has moved, 80 - 60 = 20, and
// not just one second.
test('a page that slept in the background catches up', () => {
  avatar.setTimesMax(90);
  avatar.startTimer(80);
  const now = performance.now();
  vi.spyOn(performance, 'now').mockReturnValue(now + 60_000);
  avatar.onTimer();
  expect(clocks()[0]).toBe('00:20');
  vi.restoreAllMocks();
});

// Only the turn was given a maximum, so its clock shows even at zero, while that of the game is
// hidden.
test('a clock that the table does not use stays hidden and never counts', () => {
  avatar.setTimesMax(30);
  avatar.startTimer(0, 0, 0);
  vi.advanceTimersByTime(1000);
  expect(part('eo_gtm_game').classList.contains('vmcl_clk_off')).toBe(true);
  expect([part('eo_ttm_turn').classList.contains('vmcl_clk_off'), avatar.isTimer()]).toEqual([false, false]);
});

test('a nick is text, whatever the player has put into it', () => {
  avatar.sitPlay('/img/svg/avatars/avatar_1.svg', '<b>Anna', 'vip', '7');
  const name = document.querySelector('tspan');
  expect([name?.textContent, name?.getAttribute('class')]).toEqual(['<b>Anna', 'vmcl_av_nick_vip']);
});

// Each `press` is a click and an Enter, so the free seat counts two. The lock is lifted before
// Anna sits down, so the last press is stopped by the taken seat alone.
test('only a free seat that is open can be taken, by pointer or keyboard', () => {
  const button = part('eo_sit_button_view');
  const press = (): void => {
    button.dispatchEvent(new MouseEvent(CTEvent.MOUSE_CLICK));
    button.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  };
  press();
  expect(sit).toHaveBeenCalledTimes(2);
  avatar.lockSit();
  press();
  avatar.unLockSit();
  avatar.sitPlay('/img/svg/avatars/avatar_1.svg', 'Anna', '', '7');
  press();
  expect([sit.mock.calls.length, button.style.display]).toEqual([2, 'none']);
});

// Ratings 1 to 6 have a star of their own; those outside, such as 7 and -1, fall back to star 0,
// which is still shown. Sitting down with no arguments hides it.
test.each([
  [1, 1],
  [6, 6],
  [0, 0],
  [7, 0],
  [-1, 0],
])('rating %i has the star %i', (rating, star) => {
  const element = part('eo_star_grate');
  avatar.visibleRateGame(rating);
  expect([element.getAttribute('class'), element.style.display]).toEqual([`vmcl_satr_rate_${star}`, '']);
  avatar.sitPlay();
  expect(element.style.display).toBe('none');
});
