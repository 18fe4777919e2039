import { CTBaseConst } from '../../../base/CTBaseConst';
import { textAt, valueAt } from '../outside';
import { CTLoginCaller, type TOnLogin } from './CTLoginCaller';

type TListener = (answer: unknown) => void;

interface FacebookSDK {
  init(options: object): void;
  Event: { subscribe(event: string, listener: TListener): void };
  getLoginStatus(listener: TListener): void;
  login(listener: TListener): void;
  api(path: string, params: object, listener: TListener): void;
}

const OPTIONS = { channelUrl: '', autoLogAppEvents: true, xfbml: true, version: 'v6.0' };

/** Signing in with Facebook on the club's own site, whose page brings `FB`. A login lasts for the page. */
export class FBJScript {
  /** Null until it was started. */
  static m_FB: FacebookSDK | null = null;
  private static readonly s_funLogin = new CTLoginCaller();
  private static s_objFB: { readonly m_params: string; m_sig: string } | null = null;

  static get APP_ID(): string {
    return CTBaseConst.getParametrStr('FB_LOGIN_APP_ID');
  }

  /** False when there is a login already. The callback takes the place of one that still waits. */
  static loginFB(onLogin: TOnLogin, _rights: number, automatic: boolean): boolean {
    if (FBJScript.isInitFB()) return false;
    FBJScript.s_funLogin.wait(onLogin, automatic);
    FBJScript.m_FB ??= FBJScript.start();
    if (!FBJScript.m_FB) FBJScript.s_funLogin.giveUp();
    else if (automatic) FBJScript.m_FB.getLoginStatus(FBJScript.onLoginStatusFB);
    else FBJScript.m_FB.login(FBJScript.onLoginFB);
    return true;
  }

  /** A confirmation that comes later is still kept. */
  static cancelLoginFB(): boolean {
    FBJScript.s_funLogin.drop();
    return !FBJScript.isInitFB();
  }

  static isInitFB(): boolean {
    return FBJScript.s_objFB !== null;
  }

  /** Facebook's signed request. */
  static readonly getParams = (): string => FBJScript.s_objFB?.m_params ?? '';
  /** The club's signature for that request. */
  static readonly getSIG = (): string => FBJScript.s_objFB?.m_sig ?? '';

  static setSIG(sign: string): void {
    if (FBJScript.s_objFB) FBJScript.s_objFB.m_sig = sign;
  }

  private static start(): FacebookSDK | null {
    const { FB } = globalThis as { FB?: FacebookSDK };
    FB?.init({ appId: FBJScript.APP_ID, ...OPTIONS });
    FB?.Event.subscribe('auth.authResponseChange', FBJScript.onLoginFB);
    return FB ?? null;
  }

  private static onLoginStatusFB(answer: unknown): void {
    if (isConnected(answer)) FBJScript.onLoginFB(answer);
    else if (FBJScript.s_funLogin.isAutomatic) FBJScript.s_funLogin.giveUp();
  }

  private static onLoginFB(answer: unknown): void {
    if (FBJScript.isInitFB()) return;
    const m_params = textAt(answer, 'authResponse', 'signedRequest');
    if (isConnected(answer) && m_params) FBJScript.s_objFB = { m_params, m_sig: '' };
    FBJScript.s_funLogin.answer(answer);
  }
}

function isConnected(answer: unknown): boolean {
  return valueAt(answer, 'status') === 'connected';
}
