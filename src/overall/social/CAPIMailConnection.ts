import { CTBaseConst } from '../../base/CTBaseConst';
import { callPlatform } from './outside';

type TAnswer = (answer: unknown) => void;

/** The page interface of Mail.ru. */
interface MailInterface {
  loader: { require(module: string, onLoad: () => void): void };
  events: { listen(event: unknown, listener: () => void): number; remove(id: number): void };
  app: {
    init(key: string): void;
    events: { paymentDialogStatus: unknown };
    payments: { showDialog(params: object): void };
    friends: { invite(): void };
  };
  common: {
    /** Without ids: the player. */
    users: { getInfo(callback: TAnswer, ids?: string): void };
    friends: { getAppUsers(callback: TAnswer, isExtended: boolean): void; getExtended(callback: TAnswer): void };
  };
}

type Page = typeof globalThis & { mailru?: MailInterface };

/** The Mail.ru page around the client. */
export class CAPIMailConnection {
  static m_mailru: MailInterface | null = null;
  /** Signs requests to Mail.ru; a secret that the server configures. */
  static m_key = '';
  private static s_isInit = false;
  /** Of the listener on the payment dialog; 0: none. */
  private static m_cid = 0;
  private static m_callback: (() => void) | null = null;
  private static m_on_ready: (() => void) | null = null;

  static isInitMail(): boolean {
    return CAPIMailConnection.s_isInit;
  }

  /** Starts the page's interface; false until it has answered. An empty key leaves the one in use. */
  static initMail(key: string): boolean {
    if (CAPIMailConnection.s_isInit) return true;
    CAPIMailConnection.m_key = key || CAPIMailConnection.m_key || CTBaseConst.getParametrStr('DEFAULT_MAIL_KEY');
    const { mailru } = globalThis as Page;
    CAPIMailConnection.m_mailru = mailru ?? null;
    callPlatform('mailru.loader.require', () => mailru?.loader.require('api', CAPIMailConnection.onLoad));
    return CAPIMailConnection.s_isInit;
  }

  /** Runs `next` once the interface has started, which is tried again for it. A later caller takes its place. */
  static whenReady(next: () => void): void {
    if (CAPIMailConnection.initMail('')) next();
    else CAPIMailConnection.m_on_ready = next;
  }

  /** The callback comes once, at the dialog's first report, whatever that says. False when no dialog opens. */
  static showDialog(callback: (() => void) | null, params: object): boolean {
    const mailru = CAPIMailConnection.m_mailru;
    if (!mailru) return false;
    CAPIMailConnection.m_callback = callback;
    return callPlatform('mailru.app.payments.showDialog', () => {
      CAPIMailConnection.stopListening(); // a dialog before this one may never have reported
      CAPIMailConnection.m_cid = mailru.events.listen(
        mailru.app.events.paymentDialogStatus,
        CAPIMailConnection.onStatus,
      );
      mailru.app.payments.showDialog(params);
    });
  }

  private static onLoad(): void {
    if (CAPIMailConnection.s_isInit) return;
    const { m_mailru, m_key } = CAPIMailConnection;
    if (!callPlatform('mailru.app.init', () => m_mailru?.app.init(m_key))) return;
    CAPIMailConnection.s_isInit = true;
    CAPIMailConnection.m_on_ready?.();
    CAPIMailConnection.m_on_ready = null;
  }

  private static onStatus(): void {
    CAPIMailConnection.stopListening();
    CAPIMailConnection.m_callback?.();
  }

  private static stopListening(): void {
    if (CAPIMailConnection.m_cid > 0) CAPIMailConnection.m_mailru?.events.remove(CAPIMailConnection.m_cid);
    CAPIMailConnection.m_cid = 0;
  }
}
