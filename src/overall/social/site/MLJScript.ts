import { CTBaseConst } from '../../../base/CTBaseConst';
import { textAt } from '../outside';
import { joinSorted } from '../signQuery';
import { CTLoginCaller, type TOnLogin } from './CTLoginCaller';

type TListener = (answer: unknown) => void;

interface MailConnect {
  loader: { require(module: string, onLoad: () => void): void };
  events: { listen(event: unknown, listener: TListener): unknown };
  connect: {
    events: { login: unknown };
    init(application: string, key: string): void;
    getLoginStatus(listener: TListener): void;
    login(rights: readonly string[]): void;
  };
  common: { users: { getInfo(listener: TListener): void } };
}

/** Signing in with Mail.ru on the club's own site, whose page brings `mailru`. A login lasts for the page. */
export class MLJScript {
  /** Ids of settings. */
  static readonly MAIL_LOGIN_APP_ID = 'MAIL_LOGIN_APP_ID';
  static readonly PRIVATE_MAIL_LOGIN_KEY = 'PRIVATE_MAIL_LOGIN_KEY';

  /** Null until its module has come and was started. */
  static m_mailru: MailConnect | null = null;
  private static readonly s_funLogin = new CTLoginCaller();
  private static s_objML: Readonly<Record<'m_vid' | 'm_sig' | 'm_params', string>> | null = null;

  /** False when there is a login already. The callback takes the place of one that still waits. */
  static loginML(onLogin: TOnLogin, _rights: number, automatic: boolean): boolean {
    if (MLJScript.isInitML()) return false;
    const { mailru } = globalThis as { mailru?: MailConnect };
    MLJScript.s_funLogin.wait(onLogin, automatic);
    if (MLJScript.m_mailru) MLJScript.m_mailru.connect.getLoginStatus(MLJScript.onLoginStatusML);
    else if (mailru) mailru.loader.require('api', () => MLJScript.onLoad(mailru));
    else MLJScript.s_funLogin.giveUp();
    return true;
  }

  /** A confirmation that comes later is still kept. */
  static cancelLoginML(): boolean {
    MLJScript.s_funLogin.drop();
    return !MLJScript.isInitML();
  }

  static isInitML(): boolean {
    return MLJScript.s_objML !== null;
  }

  static readonly getVID = (): string => MLJScript.s_objML?.m_vid ?? '';
  static readonly getSIG = (): string => MLJScript.s_objML?.m_sig ?? '';
  /** The text that Mail.ru has signed. */
  static readonly getParams = (): string => MLJScript.s_objML?.m_params ?? '';

  private static onLoad(mailru: MailConnect): void {
    if (MLJScript.m_mailru) return; // an earlier try was answered late
    const { connect, events } = mailru;
    const setting = CTBaseConst.getParametrStr;
    connect.init(setting(MLJScript.MAIL_LOGIN_APP_ID), setting(MLJScript.PRIVATE_MAIL_LOGIN_KEY));
    events.listen(connect.events.login, MLJScript.onLoginML);
    MLJScript.m_mailru = mailru;
    if (MLJScript.s_funLogin.isAutomatic) connect.getLoginStatus(MLJScript.onLoginStatusML);
    else if (MLJScript.s_funLogin.isPending) connect.login([]);
  }

  private static onLoginStatusML(answer: unknown): void {
    if (MLJScript.isInitML() || !MLJScript.s_funLogin.isPending) return;
    if (textAt(answer, 'is_app_user') === '1') MLJScript.onLoginML(answer);
    else if (MLJScript.s_funLogin.isAutomatic) MLJScript.onLoginML();
    else MLJScript.m_mailru?.connect.login([]);
  }

  private static onLoginML(answer?: unknown): void {
    if (MLJScript.isInitML()) return;
    if (textAt(answer, 'session_key')) {
      const pairs = Object.entries(answer ?? {}).filter(([name]) => name !== 'sig');
      MLJScript.s_objML = {
        m_vid: textAt(answer, 'vid'),
        m_sig: textAt(answer, 'sig'),
        m_params: joinSorted(pairs as [string, string][]),
      };
    }
    MLJScript.s_funLogin.answer(answer);
  }
}
