import { callPlatform } from './outside';

const WIDTH = 800;
const MIN_HEIGHT = 650;

/** The page interface of OK. */
interface OKInterface {
  init(server: string, connection: string, onDone: () => void, onFail: () => void): void;
  Util: { getRequestParameters(): Record<string, string> };
  UI: {
    getPageInfo(): void;
    setWindowSize(width: number, height: number): void;
    showInvite(text: string, userID: string): void;
    showPayment(
      name: string,
      description: string,
      code: string,
      price: number,
      options: null,
      attributes: string,
      currency: null,
      callback: string,
    ): void;
  };
}

type Page = typeof globalThis & { FAPI?: OKInterface };

/** The OK page around the client. */
export class CAPIOdnoklassniki {
  static m_FAPI: OKInterface | null = null;
  private static s_isInit = false;

  static isInitOK(): boolean {
    return CAPIOdnoklassniki.s_isInit;
  }

  /** Starts the page's interface; false until it has answered. */
  static initOKAPI(): boolean {
    const { FAPI } = globalThis as Page;
    if (CAPIOdnoklassniki.s_isInit || !FAPI) return CAPIOdnoklassniki.s_isInit;
    CAPIOdnoklassniki.m_FAPI = FAPI;
    Object.assign(globalThis, { API_callback: CAPIOdnoklassniki.API_callback });
    const onDone = () => {
      CAPIOdnoklassniki.s_isInit = true;
      callPlatform('FAPI.UI.getPageInfo', () => FAPI.UI.getPageInfo());
    };
    callPlatform('FAPI.init', () => {
      const { api_server, apiconnection } = FAPI.Util.getRequestParameters();
      FAPI.init(api_server, apiconnection, onDone, () => undefined);
    });
    return CAPIOdnoklassniki.s_isInit;
  }

  static setWindowSize(width: number, height: number): void {
    callPlatform('FAPI.UI.setWindowSize', () => CAPIOdnoklassniki.m_FAPI?.UI.setWindowSize(width, height));
  }

  /** OK answers every call here. What it tells of its page limits the height of the client's frame. */
  static API_callback(method: string, result: string, data: unknown): void {
    if (method !== 'getPageInfo' || result !== 'ok' || !data) return;
    try {
      const info = (typeof data === 'string' ? JSON.parse(data) : data) as { offsetTop?: number; innerHeight?: number };
      const room = (Number(info.innerHeight) || MIN_HEIGHT) - 20 - (Number(info.offsetTop) || 0);
      if (document.documentElement.clientHeight <= room) return;
      CAPIOdnoklassniki.setWindowSize(WIDTH, Math.max(room, MIN_HEIGHT));
    } catch {
      CAPIOdnoklassniki.setWindowSize(WIDTH, MIN_HEIGHT); // unreadable information
    }
  }
}
