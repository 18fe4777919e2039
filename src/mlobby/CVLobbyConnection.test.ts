import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { TestLobby } from '../base/TestLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTSoundConst } from '../overall/sound/CTSoundConst';
import { CTLobby } from './CTLobby';
import { CVLobby } from './CVLobby';

let club: TestLobby;
let view: CVLobby;
let asked: string[];
const sound = vi.spyOn(CTSoundConst, 'playSoundType').mockReturnValue();

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = new TestLobby();
  club.load();
  view = club.view;
  asked = [];
  const note = CTEvent.CBind(null, (event: CTEvent) => asked.push(event.type));
  const { EVENT_CLICK_RECONNECT, EVENT_CLICK_ALLRECONNECT, EVENT_CLICK_ALLRELOAD } = CVLobby;
  for (const type of [EVENT_CLICK_RECONNECT, EVENT_CLICK_ALLRECONNECT, EVENT_CLICK_ALLRELOAD]) {
    view.addEventListener(type, note);
  }
  sound.mockClear();
});

afterEach(() => {
  club.destroy();
  vi.useRealTimers();
});

const text = (name: string) => club.find(`#VM_layer_modal .${name}`)?.textContent ?? '';
const boxes = () => club.find('#VM_layer_modal')?.childElementCount;
const pressOk = () => club.find('#VM_layer_modal .vm_eo_ok_view')?.click();
const isWaiting = () => club.find('#VM_layer_modal .vmcl_wait') !== null;

test('each failed attempt waits ten seconds longer, and only the first is heard', () => {
  expect(isWaiting()).toBe(true);
  for (const seconds of [25, 35, 45]) {
    club.lobby.setNetworkConnect(false);
    expect([boxes(), isWaiting()]).toEqual([1, false]);
    expect(text('vm_eo_ok_view')).toContain(`(${seconds})`);
    pressOk();
    expect([boxes(), isWaiting()]).toEqual([1, true]);
  }
  expect(asked).toEqual(Array(3).fill(CVLobby.EVENT_CLICK_RECONNECT));
  expect(sound.mock.calls.filter(([type]) => type === CTSoundConst.SOUND_TYPE_ERROR)).toHaveLength(1);
  club.connect();
  club.lobby.setNetworkConnect(false);
  expect(text('vm_eo_ok_view')).toContain('(25)');
});

test('a box that nobody answers tries again by itself, once', () => {
  vi.useFakeTimers();
  club.lobby.setNetworkConnect(false);
  vi.advanceTimersByTime(60_000);
  expect(asked).toEqual([CVLobby.EVENT_CLICK_RECONNECT]);
});

test('when the network is back, only a box that would try again by itself acts, and at once', () => {
  const { EVENT_LOBBYDROP, EVENT_DISCONNECT } = CTLobby;
  club.lobby.setNetworkConnect(false);
  window.dispatchEvent(new Event('online'));
  expect([asked, isWaiting()]).toEqual([[CVLobby.EVENT_CLICK_RECONNECT], true]);
  window.dispatchEvent(new Event('online'));
  view.onVisibleLobbyError(new CTEvent(EVENT_LOBBYDROP, 0, { m_id: '7', m_ip: '10.0.0.1' }));
  window.dispatchEvent(new Event('online'));
  expect(asked).toHaveLength(1);
  view.onVisibleLobbyError(new CTEvent(EVENT_DISCONNECT));
  window.dispatchEvent(new Event('online'));
  expect(asked.slice(1)).toEqual([CVLobby.EVENT_CLICK_ALLRECONNECT]);
});

test.each([
  [CTLobby.EVENT_LOBBYDROP, { m_id: '7', m_ip: '10.0.0.1' }, CVLobby.EVENT_CLICK_ALLRECONNECT],
  [CTLobby.EVENT_LOBBYTIMEOUT, null, CVLobby.EVENT_CLICK_ALLRELOAD],
  [CTLobby.EVENT_DISCONNECT, null, CVLobby.EVENT_CLICK_ALLRECONNECT],
  [CVLobby.EVENT_DUBLICATE_CLIENT15, null, CVLobby.EVENT_CLICK_ALLRELOAD],
])('%s shows one box over everything, whose OK leads back', (type, context, recovery) => {
  view.onShowError('another box');
  view.onVisibleLobbyError(new CTEvent(type, 0, context));
  view.onVisibleLobbyError(new CTEvent(type, 0, context));
  expect(boxes()).toBe(1);
  expect(text('vm_eo_text_view')).not.toBe('');
  expect(sound.mock.calls.filter(([kind]) => kind === CTSoundConst.SOUND_TYPE_ERROR)).toHaveLength(1);
  pressOk();
  expect(asked).toEqual([recovery]);
  const restarts = recovery === CVLobby.EVENT_CLICK_ALLRECONNECT; // the lobby is covered meanwhile
  expect([boxes(), isWaiting()]).toEqual([Number(restarts), restarts]);
});

test('a text with a place for the other device’s address shows it as it came', () => {
  vi.spyOn(CELanguageConst, 'getLanguageStr').mockReturnValue('From {ip}');
  view.onVisibleLobbyError(new CTEvent(CTLobby.EVENT_LOBBYDROP, 0, { m_id: '7', m_ip: '<b>$&</b>' }));
  vi.mocked(CELanguageConst.getLanguageStr).mockRestore();
  expect(text('vm_eo_text_view')).toBe('From <b>$&</b>');
});

test('the box of a lost connection only closes when no restart follows', () => {
  view.removeEventListenerTypeAll(CVLobby.EVENT_CLICK_ALLRECONNECT);
  view.onVisibleLobbyError(new CTEvent(CTLobby.EVENT_DISCONNECT));
  pressOk();
  expect(boxes()).toBe(0);
});

test('a lost session is restarted after three seconds', () => {
  vi.useFakeTimers();
  club.lobby.networkError();
  vi.advanceTimersByTime(2999);
  expect(asked).toEqual([]);
  vi.advanceTimersByTime(1001);
  expect(asked).toEqual([CVLobby.EVENT_CLICK_ALLRECONNECT]);
});
