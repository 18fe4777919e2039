import { CTBaseConst } from '../../../base/CTBaseConst';
import { textAt, valueAt } from '../outside';
import { CTLoginCaller, type TOnLogin } from './CTLoginCaller';

type TListener = (answer: unknown) => void;

interface VKOpenAPI {
  init(options: { apiId: string }): void;
  Observer: { subscribe(event: string, listener: TListener): void };
  Auth: { getLoginStatus(listener: TListener): void; login(listener: TListener, rights: number): void };
  Api: { call(method: string, params: object, listener: TListener): void };
}

/** The fields of VK's session. */
type TSession = Readonly<Record<'m_mid' | 'm_sid' | 'm_secret' | 'm_sig' | 'm_expire', string>>;

const VERSION = '5.131';
const SCRIPT = { NONE: 0, LOADING: 1, READY: 2 };

/** Signing in with VK on the club's own site. VK's script is fetched at the first try; a login lasts for the page. */
export class VKJScript {
  /** Ids of settings. */
  static readonly VK_LOGIN_APP_ID = 'VK_LOGIN_APP_ID';
  static readonly URL_SCRIPT_VK_LOGIN = 'URL_SCRIPT_VK_LOGIN';

  private static readonly s_funLogin = new CTLoginCaller();
  private static s_isInitScript = SCRIPT.NONE;
  private static s_accept_setings = 0;
  private static s_objVK: TSession | null = null;

  /** False when there is a login already, or one is under way. */
  static loginVK(onLogin: TOnLogin, rights: number, automatic: boolean): boolean {
    if (VKJScript.isInitVK() || VKJScript.s_funLogin.isPending) return false;
    VKJScript.s_funLogin.wait(onLogin, automatic);
    VKJScript.s_accept_setings = rights;
    if (VKJScript.s_isInitScript === SCRIPT.NONE) VKJScript.insertScript();
    else if (VKJScript.isReady()) VKJScript.request();
    return true;
  }

  static cancelLoginVK(): boolean {
    VKJScript.s_funLogin.drop();
    return !VKJScript.isInitVK();
  }

  /** VK's script is there. */
  static isReady(): boolean {
    return VKJScript.s_isInitScript === SCRIPT.READY;
  }

  static isInitVK(): boolean {
    return VKJScript.s_objVK !== null;
  }

  static readonly getMID = (): string => VKJScript.s_objVK?.m_mid ?? '';
  static readonly getSID = (): string => VKJScript.s_objVK?.m_sid ?? '';
  static readonly getSecret = (): string => VKJScript.s_objVK?.m_secret ?? '';
  static readonly getSIG = (): string => VKJScript.s_objVK?.m_sig ?? '';
  static readonly getExpire = (): string => VKJScript.s_objVK?.m_expire ?? '';

  static callApiVK(method: string, params: object, onAnswer: TListener): void {
    openAPI()?.Api.call(method, { ...params, v: VERSION }, onAnswer);
  }

  private static insertScript(): void {
    const src = CTBaseConst.getParametrStr(VKJScript.URL_SCRIPT_VK_LOGIN);
    const script = Object.assign(document.createElement('script'), { src, async: true });
    const onFail = (): void => {
      CTBaseConst.logDEB('VKJScript', `No script "${src}"`)();
      script.remove();
      VKJScript.s_isInitScript = SCRIPT.NONE;
      VKJScript.s_funLogin.giveUp();
    };
    script.addEventListener('error', onFail);
    // a blocker may put an empty script in its place
    script.addEventListener('load', () => openAPI() || onFail());
    Object.assign(globalThis, { vkAsyncInit: VKJScript.onAsuncInitVK });
    VKJScript.s_isInitScript = SCRIPT.LOADING;
    (document.getElementById('vk_api_transport') ?? document.head).append(script);
  }

  private static onAsuncInitVK(): void {
    const api = openAPI();
    if (!api) return;
    VKJScript.s_isInitScript = SCRIPT.READY;
    const [onUpdateSessionVK, onLoginVK] = [VKJScript.onUpdateSessionVK, VKJScript.onLoginVK];
    api.Observer.subscribe('auth.login', (event) => (VKJScript.isInitVK() ? onUpdateSessionVK : onLoginVK)(event));
    api.Observer.subscribe('auth.logout', () => CTBaseConst.logDEB('VKJScript', 'auth.logout')());
    api.Observer.subscribe('auth.statusChange', onUpdateSessionVK);
    api.Observer.subscribe('auth.sessionChange', onUpdateSessionVK);
    api.init({ apiId: CTBaseConst.getParametrStr(VKJScript.VK_LOGIN_APP_ID) });
    if (VKJScript.s_funLogin.isPending) VKJScript.request();
  }

  private static request(): void {
    openAPI()?.Auth.getLoginStatus(VKJScript.onLoginStatusVK);
    if (!VKJScript.s_funLogin.isAutomatic) VKJScript.askPlayer();
  }

  private static askPlayer(): void {
    openAPI()?.Auth.login(VKJScript.onLoginVK, VKJScript.s_accept_setings);
  }

  private static onLoginStatusVK(answer: unknown): void {
    if (VKJScript.isInitVK()) return;
    if (VKJScript.s_funLogin.isAutomatic) VKJScript.onLoginVK(isConnected(answer) ? answer : undefined);
    else if (!isConnected(answer)) VKJScript.askPlayer();
  }

  private static onLoginVK(answer: unknown): void {
    if (VKJScript.isInitVK() || !VKJScript.s_funLogin.isPending) return;
    VKJScript.s_objVK = readSession(answer);
    VKJScript.s_funLogin.answer(answer);
  }

  private static onUpdateSessionVK(event: unknown): void {
    const session = readSession(event);
    if (session && session.m_mid === VKJScript.s_objVK?.m_mid) VKJScript.s_objVK = session;
  }
}

function openAPI(): VKOpenAPI | undefined {
  return (globalThis as { VK?: VKOpenAPI }).VK;
}

function isConnected(answer: unknown): boolean {
  return valueAt(answer, 'status') === 'connected';
}

function readSession(answer: unknown): TSession | null {
  const read = (name: string): string => textAt(answer, 'session', name);
  if (!isConnected(answer) || !read('mid')) return null;
  return {
    m_mid: read('mid'),
    m_sid: read('sid'),
    m_secret: read('secret'),
    m_sig: read('sig'),
    m_expire: read('expire'),
  };
}
