/*
 * Runs `VKAPIJScript` against a fake `VK` object for computers and a fake `vkBridge` for the
 * mobile application. Both classes keep their state in static fields, so the tests depend on the
 * reset after each one. Events are gathered through `getObjVK`, which picks the source by the
 * current platform; the platform must therefore be set before listening.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import { VKAPIBridgeJScript } from './VKAPIBridgeJScript';
import { VKAPIJScript } from './VKAPIJScript';
import { VK_EVENTS } from './vkEvents';

const ORDER = { type: 'item', item: 3 };

afterEach(() => {
  VKAPIJScript.getObjVK().listenersClear();
  // `Object.assign` reaches the private static fields, which the type checker would refuse by
  // name.
  Object.assign(VKAPIJScript, { s_isInit: false, m_VK: null });
  // The counter goes back to 1, so that each test can count on `rid_2` as its first id.
  Object.assign(VKAPIBridgeJScript, { s_isInit: false, m_bridge: null, m_cur_request_id: 1 });
  CTBaseConst.SMOBILE = false;
  CTBaseConst.setPlatform('');
  vi.unstubAllGlobals();
});

function recordEvents(): [string, unknown][] {
  const events: [string, unknown][] = [];
  // Keeps type and context in order of arrival, so that a doubled event shows as a second entry.
  const note = CTEvent.CBind(null, (event: CTEvent) => events.push([event.type, event.context]));
  for (const type of Object.values(VK_EVENTS)) VKAPIJScript.getObjVK().addEventListener(type, note);
  return events;
}

describe('on a computer', () => {
  test('two starts under way pass each event on once', () => {
    const VK = { init: vi.fn(), addCallback: vi.fn() };
    vi.stubGlobal('VK', VK);
    expect([VKAPIJScript.initVK(''), VKAPIJScript.initVK('')]).toEqual([false, false]);
    // Both starts answer; the second answer must not add the callbacks again.
    for (const [onDone] of VK.init.mock.calls) onDone();
    const events = recordEvents();
    for (const [name, callback] of VK.addCallback.mock.calls) if (name === 'onOrderSuccess') callback(77);
    // The third `initVK` finds the start done, so `VK.init` stays at two calls.
    expect([VKAPIJScript.initVK(''), VK.init.mock.calls.length, events]).toEqual([true, 2, [['onOrderSuccess', 77]]]);
  });

  test('calls do not wait for the start, and an order whose box cannot open fails', () => {
    // The fake has no `callMethod`, so asking for the box throws and gives false, while `api`
    // works although `init` has not answered.
    const VK = { init: vi.fn(), api: vi.fn() };
    vi.stubGlobal('VK', VK);
    VKAPIJScript.initVK('');
    const [events, callback] = [recordEvents(), vi.fn()];
    VKAPIJScript.getUsers('1,2', callback);
    expect(VKAPIJScript.showOrderBox(ORDER)).toBe(false);
    expect(VK.api).toHaveBeenCalledWith('users.get', { user_ids: '1,2', fields: 'photo_100', v: '5.103' }, callback);
    expect(events.map(([type]) => type)).toEqual(['onOrderFail']);
  });
});

describe('in the mobile application', () => {
  function start(platform: string) {
    // A promise that stays open: a start can then succeed only by the shortcut for iOS.
    const never = () => new Promise<unknown>(() => undefined);
    const bridge = {
      send: vi.fn(never),
      sendPromise: vi.fn((_name: string, _params: object) => never()),
      subscribe: vi.fn(),
    };
    vi.stubGlobal('vkBridge', bridge);
    CTBaseConst.SMOBILE = true;
    CTBaseConst.setPlatform(platform);
    // Plays the platform by calling the listener that was subscribed, so it works only after a
    // start that counted.
    const tell = (type: string, data: object) => bridge.subscribe.mock.calls[0][0]({ detail: { type, data } });
    return { ...bridge, tell, isStarted: VKAPIJScript.initVK('token') };
  }

  test.each([
    [CTBaseConst.PLATFORM_VK_HTML5_IOS, true],
    [CTBaseConst.PLATFORM_VK_HTML5_ANDROID, false],
  ])('on %s an unanswered start counts: %s', (platform, isStarted) => {
    expect(start(platform).isStarted).toBe(isStarted);
  });

  test('answers find their callers by id, once; a failed call has none', () => {
    const { sendPromise, tell } = start(CTBaseConst.PLATFORM_VK_HTML5_IOS);
    const [first, second] = [vi.fn(), vi.fn()];
    VKAPIJScript.getAppUsers(first);
    VKAPIJScript.getFriends(second);
    const params = { v: '5.110', access_token: 'token' };
    expect(sendPromise.mock.calls[0][1]).toEqual({ method: 'friends.getAppUsers', request_id: 'rid_2', params });
    tell('VKWebAppCallAPIMethodFailed', { request_id: 'rid_2' });
    // The second `rid_3` finds its callback already gone, and `rid_2` was dropped by the failure
    // before it.
    for (const request_id of ['rid_3', 'rid_3', 'rid_2']) tell('VKWebAppCallAPIMethodResult', { request_id });
    expect([first.mock.calls, second.mock.calls]).toEqual([[], [[{ request_id: 'rid_3' }]]]);
  });

  // The context is the item for a success, the fixed code 1001 for a `fail` answer, and the error
  // itself for a rejection.
  test.each([
    [() => Promise.resolve({ status: 'success' }), ['onOrderSuccess', 3]],
    [() => Promise.resolve({ status: 'cancel' }), ['onOrderCancel', null]],
    [() => Promise.resolve({ status: 'fail' }), ['onOrderFail', 1001]],
    [() => Promise.reject('denied'), ['onOrderFail', 'denied']],
  ])('order %# ends with its event', async (answer, event) => {
    start(CTBaseConst.PLATFORM_VK_HTML5_IOS).sendPromise.mockImplementation(answer);
    const events = recordEvents();
    expect(VKAPIJScript.showOrderBox(ORDER)).toBe(true);
    // The event comes after the promise settles, hence the polling.
    await expect.poll(() => events).toEqual([event]);
  });

  test('an order at which the bridge throws fails at once', () => {
    start(CTBaseConst.PLATFORM_VK_HTML5_IOS).sendPromise.mockImplementation(() => {
      throw new Error('broken');
    });
    const events = recordEvents();
    // The null context shows that the event comes from `VKAPIJScript`, which raises it without
    // one; a rejection would have carried its error.
    expect([VKAPIJScript.showOrderBox(ORDER), events]).toEqual([false, [['onOrderFail', null]]]);
  });
});
