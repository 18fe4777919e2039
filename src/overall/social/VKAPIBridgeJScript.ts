/*
 * Starts the page's bridge, sends it calls and orders, and turns what comes back into callbacks or
 * events. `initVK` stores the bridge, and `onInit` subscribes `onEvent` once. API answers arrive
 * through that subscription and find their caller by request id, whereas the outcome of an order
 * comes mainly from the promise of its own call. Order events are raised on the shared `s_objVK`.
 */
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEventor } from '../events/CTEventor';
import { callPlatform, textAt, valueAt } from './outside';
import { type TVKCallback, type TVKOrder, VK_EVENTS } from './vkEvents';

const API_VERSION = '5.110';
/**
 * The context of the fail event when the box answers `fail`, which brings no code of its own.
 */
const ERROR_ORDER = 1001;
const LOGGED = ['VKWebAppShowOrderBoxResult', 'VKWebAppOpenCodeReaderResult', 'VKWebAppOpenCodeReaderFailed'];

interface VKBridge {
  send(method: string, params: object): Promise<unknown>;
  sendPromise(method: string, params: object): Promise<unknown>;
  subscribe(listener: (event: unknown) => void): void;
}

type Page = typeof globalThis & { vkBridge?: VKBridge };

/** VK's mobile application around the client. `VKAPIJScript` hands over to it. */
export class VKAPIBridgeJScript {
  private static readonly s_objVK = new CTEventor();
  private static s_isInit = false;
  private static m_bridge: VKBridge | null = null;
  private static m_access_token = '';
  /**
   * Raised before use, so the first request is `rid_2`.
   */
  private static m_cur_request_id = 1;
  /** Who waits for an answer, by the request's id. */
  private static readonly m_hash_retfun = new Map<string, TVKCallback>();

  static isInitVK(): boolean {
    return VKAPIBridgeJScript.s_isInit;
  }

  static getObjVK(): CTEventor {
    return VKAPIBridgeJScript.s_objVK;
  }

  static initVK(token: string): boolean {
    if (VKAPIBridgeJScript.s_isInit) return true;
    // Kept for `callApi`, which adds it to the parameters of each request.
    VKAPIBridgeJScript.m_access_token = token;
    const bridge = (globalThis as Page).vkBridge;
    if (!bridge) return false;
    // Has to be set before the start, because `onInit` subscribes through this field.
    VKAPIBridgeJScript.m_bridge = bridge;
    callPlatform('VKWebAppInit', () => {
      Promise.resolve(bridge.send('VKWebAppInit', {})).then(VKAPIBridgeJScript.onInit, logRefusal('VKWebAppInit'));
      if (CTBaseConst.isPlatformVKNativeIOS()) VKAPIBridgeJScript.onInit(); // there the answer may never come
    });
    // Usually still false here, as the answer comes later; on iOS the direct `onInit` has already
    // run.
    return VKAPIBridgeJScript.s_isInit;
  }

  /** A call that fails never calls back. */
  static callApi(method: string, params: object, callback: TVKCallback): void {
    const request_id = `rid_${++VKAPIBridgeJScript.m_cur_request_id}`;
    const all = { ...params, v: API_VERSION, access_token: VKAPIBridgeJScript.m_access_token };
    // Registered before the request leaves, so that the answer finds its callback.
    VKAPIBridgeJScript.m_hash_retfun.set(request_id, callback);
    VKAPIBridgeJScript.ask('VKWebAppCallAPIMethod', { method, request_id, params: all }).catch(logRefusal(method));
  }

  /** False when the bridge did not take the order. */
  static showOrderBox(order: TVKOrder): boolean {
    const bridge = VKAPIBridgeJScript.m_bridge;
    const onAnswer = (answer: unknown): void => {
      const status = textAt(answer, 'status');
      // The event carries the item ordered: an order with `item: 3` gives the context 3.
      if (status === 'success') VKAPIBridgeJScript.cast(VK_EVENTS.EVENT_ONORDERSUCCESS, order.item);
      else if (status === 'cancel') VKAPIBridgeJScript.cast(VK_EVENTS.EVENT_ONORDERCANCEL, null);
      else if (status === 'fail') VKAPIBridgeJScript.cast(VK_EVENTS.EVENT_ONORDERFAIL, ERROR_ORDER);
    };
    const onRefusal = (error: unknown): void => VKAPIBridgeJScript.cast(VK_EVENTS.EVENT_ONORDERFAIL, error);
    const method = 'VKWebAppShowOrderBox';
    // True means handed over, not paid: the outcome follows as an event. A throw during the call
    // gives false, and `VKAPIJScript` then raises the fail event.
    return bridge !== null && callPlatform(method, () => bridge.sendPromise(method, order).then(onAnswer, onRefusal));
  }

  static showInviteBox(): void {
    VKAPIBridgeJScript.tell('VKWebAppShowInviteBox', {});
  }

  static joinGroup(id: number): void {
    VKAPIBridgeJScript.tell('VKWebAppJoinGroup', { group_id: id });
  }

  private static tell(method: string, params: object): void {
    VKAPIBridgeJScript.ask(method, params).then(() => CTBaseConst.logDEB(method, 'done')(), logRefusal(method));
  }

  private static async ask(method: string, params: object): Promise<unknown> {
    // The method is async, so this throw reaches the caller as a rejection and is logged like a
    // refusal by VK.
    if (!VKAPIBridgeJScript.m_bridge) throw new Error('the page has no vkBridge');
    return VKAPIBridgeJScript.m_bridge.sendPromise(method, params);
  }

  private static cast(type: string, context: unknown): void {
    VKAPIBridgeJScript.s_objVK.eventCast(type, 0, context);
  }

  /** Two starts may be under way; the handler is attached once. */
  private static onInit(): void {
    if (VKAPIBridgeJScript.s_isInit) return;
    const subscribe = () => VKAPIBridgeJScript.m_bridge?.subscribe(VKAPIBridgeJScript.onEvent);
    // The flag takes the result of the subscription, so a failed one leaves the start open for
    // another try.
    VKAPIBridgeJScript.s_isInit = callPlatform('vkBridge.subscribe', subscribe);
  }

  private static onEvent(event: unknown): void {
    const type = textAt(event, 'detail', 'type');
    const data = valueAt(event, 'detail', 'data');
    // A result takes the callback out and calls it with the whole data; a failure just takes it
    // out, so that it does not stay in the map.
    if (type === 'VKWebAppCallAPIMethodResult') VKAPIBridgeJScript.takeCallback(data)?.(data);
    else if (type === 'VKWebAppCallAPIMethodFailed') VKAPIBridgeJScript.takeCallback(data);
    else if (LOGGED.includes(type)) CTBaseConst.logDEB(type)();
    else if (type === 'VKWebAppShowOrderBoxFailed') {
      const code = valueAt(data, 'error_data', 'error_code');
      // Without a code no event is raised from here.
      if (code !== undefined) VKAPIBridgeJScript.cast(VK_EVENTS.EVENT_ONORDERFAIL, code);
    }
  }

  private static takeCallback(data: unknown): TVKCallback | undefined {
    const id = textAt(data, 'request_id');
    // Read and deleted in one step: a repeated answer finds nothing, and `onEvent` then calls
    // nobody.
    const callback = VKAPIBridgeJScript.m_hash_retfun.get(id);
    VKAPIBridgeJScript.m_hash_retfun.delete(id);
    return callback;
  }
}

/** Only the code is logged: VK's error repeats the request, and so the access token. */
function logRefusal(step: string): (error: unknown) => void {
  return (error) => CTBaseConst.logDEB(`${step} refused`, textAt(error, 'error_data', 'error_code'))();
}
