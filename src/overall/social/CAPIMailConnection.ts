/** The page interface of Mail.ru, as far as the start needs it. */
interface MailInterface {
  loader: { require(module: string, onLoad: () => void): void };
  app: { init(key: string): void };
}

type Page = typeof globalThis & { mailru?: MailInterface };

/** The Mail.ru page around the client. */
export class CAPIMailConnection {
  static m_mailru: MailInterface | null = null;
  /** Signs requests to Mail.ru; a secret that the server configures. */
  static m_key = '';
  private static s_isInit = false;

  static isInitMail(): boolean {
    return CAPIMailConnection.s_isInit;
  }

  /** Starts the page's interface; false until it has answered. An empty key leaves the one in use. */
  static initMail(key: string): boolean {
    if (CAPIMailConnection.s_isInit) return true;
    if (key) CAPIMailConnection.m_key = key;
    const { mailru } = globalThis as Page;
    CAPIMailConnection.m_mailru = mailru ?? null;
    mailru?.loader.require('api', () => {
      mailru.app.init(CAPIMailConnection.m_key);
      CAPIMailConnection.s_isInit = true;
    });
    return CAPIMailConnection.s_isInit;
  }
}
