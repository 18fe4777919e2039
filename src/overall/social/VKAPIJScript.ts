import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEventor } from '../events/CTEventor';

/** The page interface of VK on computers, as far as the start needs it. */
interface VKInterface {
  init(onDone: () => void, onFail: () => void, version: string): void;
  addCallback(name: string, callback: (value?: unknown) => void): void;
}

type Page = typeof globalThis & {
  VK?: VKInterface;
  vkBridge?: { send(method: string, params: object): Promise<unknown> };
};

/** The VK page or VK application around the client. */
export class VKAPIJScript {
  static readonly EVENT_ONORDERSUCCESS = 'onOrderSuccess';
  static readonly EVENT_ONORDERCANCEL = 'onOrderCancel';
  static readonly EVENT_ONORDERFAIL = 'onOrderFail';
  static readonly EVENT_ONBALANCECHANGED = 'onBalanceChanged';
  static readonly EVENT_ONWINDOWBLUR = 'onWindowBlur';
  static readonly EVENT_ONWINDOWFOCUS = 'onWindowFocus';
  static readonly EVENT_ONSETTINGSCHANGED = 'onSettingsChanged';

  private static readonly s_objVK = new CTEventor();
  private static s_isInit = false;
  private static m_access_token = '';

  static isInitVK(): boolean {
    return VKAPIJScript.s_isInit;
  }

  /** Raises the events above; context: what VK tells with them. */
  static getObjVK(): CTEventor {
    return VKAPIJScript.s_objVK;
  }

  /** Starts the page's interface; false until it has answered. */
  static initVK(token: string): boolean {
    if (VKAPIJScript.s_isInit) return true;
    VKAPIJScript.m_access_token = token;
    if (CTBaseConst.isSetMobil()) VKAPIJScript.initBridge();
    else (globalThis as Page).VK?.init(VKAPIJScript.onInit, () => undefined, '5.95');
    return VKAPIJScript.s_isInit;
  }

  /** Goes with every request of VK's mobile applications. */
  static getToken(): string {
    return VKAPIJScript.m_access_token;
  }

  private static async initBridge(): Promise<void> {
    const bridge = (globalThis as Page).vkBridge;
    if (!bridge) return;
    try {
      const answer = bridge.send('VKWebAppInit', {});
      if (CTBaseConst.isPlatformVKNativeIOS()) VKAPIJScript.s_isInit = true; // there the answer may never come
      await answer;
      VKAPIJScript.s_isInit = true;
    } catch (error) {
      CTBaseConst.logDEB('VKWebAppInit refused', String(error))();
    }
  }

  private static onInit(): void {
    VKAPIJScript.s_isInit = true;
    const events = [
      VKAPIJScript.EVENT_ONORDERSUCCESS,
      VKAPIJScript.EVENT_ONORDERCANCEL,
      VKAPIJScript.EVENT_ONORDERFAIL,
      VKAPIJScript.EVENT_ONBALANCECHANGED,
      VKAPIJScript.EVENT_ONWINDOWBLUR,
      VKAPIJScript.EVENT_ONWINDOWFOCUS,
      VKAPIJScript.EVENT_ONSETTINGSCHANGED,
    ];
    for (const name of events) {
      (globalThis as Page).VK?.addCallback(name, (value = null) => VKAPIJScript.s_objVK.eventCast(name, 0, value));
    }
  }
}
