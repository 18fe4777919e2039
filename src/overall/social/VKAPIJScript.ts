/*
 * Gives the client one set of VK operations and chooses at each call between the page's `VK`
 * object and the mobile bridge, by `CTBaseConst.isSetMobil`. On computers `initVK` keeps the `VK`
 * object and asks it to start; once it answers, `onInit` passes VK's callbacks on as events of
 * `s_objVK`. API answers go straight to the caller's callback instead. Operations need `initVK` to
 * have found the interface, but not its answer.
 */
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEventor } from '../events/CTEventor';
import { callPlatform } from './outside';
import { VKAPIBridgeJScript } from './VKAPIBridgeJScript';
import { type TVKCallback, type TVKOrder, VK_EVENTS } from './vkEvents';

const INIT_VERSION = '5.95';
/**
 * Sent with API calls on computers; the bridge adds its own version.
 */
const API_VERSION = '5.103';

/** The page interface of VK on computers. */
interface VKInterface {
  init(onDone: () => void, onFail: () => void, version: string): void;
  addCallback(name: string, callback: (value?: unknown) => void): void;
  api(method: string, params: object, callback: TVKCallback): void;
  callMethod(name: string, ...values: unknown[]): void;
}

type Page = typeof globalThis & { VK?: VKInterface };

/** The VK page around the client; in VK's mobile applications every operation goes to `VKAPIBridgeJScript`. */
export class VKAPIJScript {
  static readonly EVENT_ONORDERSUCCESS = VK_EVENTS.EVENT_ONORDERSUCCESS;
  static readonly EVENT_ONORDERCANCEL = VK_EVENTS.EVENT_ONORDERCANCEL;
  static readonly EVENT_ONORDERFAIL = VK_EVENTS.EVENT_ONORDERFAIL;
  static readonly EVENT_ONBALANCECHANGED = VK_EVENTS.EVENT_ONBALANCECHANGED;
  static readonly EVENT_ONWINDOWBLUR = VK_EVENTS.EVENT_ONWINDOWBLUR;
  static readonly EVENT_ONWINDOWFOCUS = VK_EVENTS.EVENT_ONWINDOWFOCUS;
  static readonly EVENT_ONSETTINGSCHANGED = VK_EVENTS.EVENT_ONSETTINGSCHANGED;

  private static readonly s_objVK = new CTEventor();
  private static s_isInit = false;
  /**
   * Set when the start is asked for, not when it is answered, so calls can go out in between.
   */
  private static m_VK: VKInterface | null = null;

  static isInitVK(): boolean {
    return CTBaseConst.isSetMobil() ? VKAPIBridgeJScript.isInitVK() : VKAPIJScript.s_isInit;
  }

  /** Raises the events above. */
  static getObjVK(): CTEventor {
    // The two platforms have separate sources: a listener added before the mobile mode is set
    // would hear nothing from the bridge.
    return CTBaseConst.isSetMobil() ? VKAPIBridgeJScript.getObjVK() : VKAPIJScript.s_objVK;
  }

  /** Starts the page's interface; false until it has answered. */
  static initVK(token: string): boolean {
    if (CTBaseConst.isSetMobil()) return VKAPIBridgeJScript.initVK(token);
    const { VK } = globalThis as Page;
    // Without the `VK` object this gives false, and a later call looks for it again.
    if (VKAPIJScript.s_isInit || !VK) return VKAPIJScript.s_isInit;
    VKAPIJScript.m_VK = VK;
    // A failed start changes nothing: `s_isInit` stays false, and the next `initVK` asks again.
    callPlatform('VK.init', () => VK.init(VKAPIJScript.onInit, () => undefined, INIT_VERSION));
    return VKAPIJScript.s_isInit;
  }

  static getCitiesById(cids: string, callback: TVKCallback): void {
    VKAPIJScript.callApi('database.getCitiesById', { cids }, callback);
  }

  static getUsers(ids: string, callback: TVKCallback): void {
    // Several ids go in one string, as in `1,2`.
    VKAPIJScript.callApi('users.get', { user_ids: ids, fields: 'photo_100' }, callback);
  }

  static getAppUsers(callback: TVKCallback): void {
    VKAPIJScript.callApi('friends.getAppUsers', {}, callback);
  }

  static getFriends(callback: TVKCallback): void {
    VKAPIJScript.callApi('friends.get', { fields: 'first_name,last_name' }, callback);
  }

  /** One of the three order events follows, also when VK could not be asked for the box: that gives false. */
  static showOrderBox(order: TVKOrder): boolean {
    const isAsked = CTBaseConst.isSetMobil()
      ? VKAPIBridgeJScript.showOrderBox(order)
      : VKAPIJScript.callMethod('showOrderBox', order);
    // False means that no box was asked for and no answer will come, so the failure is raised
    // here, with error and context left at their defaults.
    if (!isAsked) VKAPIJScript.getObjVK().eventCast(VK_EVENTS.EVENT_ONORDERFAIL);
    return isAsked;
  }

  static showPaymentBox(amount: number): void {
    // Does nothing in the mobile application.
    if (!CTBaseConst.isSetMobil()) VKAPIJScript.callMethod('showPaymentBox', amount);
  }

  static showInviteBox(): void {
    if (CTBaseConst.isSetMobil()) VKAPIBridgeJScript.showInviteBox();
    else VKAPIJScript.callMethod('showInviteBox');
  }

  /** Asks the player for access; `EVENT_ONSETTINGSCHANGED` tells what was granted. */
  static showSettingsBox(bits: number): void {
    if (!CTBaseConst.isSetMobil()) VKAPIJScript.callMethod('showSettingsBox', bits);
  }

  static joinGroup(id: number): void {
    // Does nothing on computers.
    if (CTBaseConst.isSetMobil()) VKAPIBridgeJScript.joinGroup(id);
  }

  private static callApi(method: string, params: object, callback: TVKCallback): void {
    // The parameters go over without a version or token, since the bridge adds both.
    if (CTBaseConst.isSetMobil()) VKAPIBridgeJScript.callApi(method, params, callback);
    else callPlatform(method, () => VKAPIJScript.m_VK?.api(method, { ...params, v: API_VERSION }, callback));
  }

  private static callMethod(name: string, ...values: unknown[]): boolean {
    const VK = VKAPIJScript.m_VK;
    // False before `initVK` has found the interface, and also when the call throws.
    return VK !== null && callPlatform(name, () => VK.callMethod(name, ...values));
  }

  /** Two starts may be under way; the callbacks are added once. */
  private static onInit(): void {
    if (VKAPIJScript.s_isInit) return;
    // Set before the callbacks are added, so that the answer to a second start returns above and
    // adds none.
    VKAPIJScript.s_isInit = true;
    // The values serve twice: as the names VK knows its callbacks by and as the types of the
    // client's own events.
    for (const name of Object.values(VK_EVENTS)) {
      // A callback without a value gives the context null; `onOrderSuccess` called with 77 gives
      // the context 77.
      const cast = (value: unknown = null) => VKAPIJScript.s_objVK.eventCast(name, 0, value);
      callPlatform('VK.addCallback', () => VKAPIJScript.m_VK?.addCallback(name, cast));
    }
  }
}
