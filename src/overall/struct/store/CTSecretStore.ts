import { CTBaseConst } from '../../../base/CTBaseConst';
import { decryptText, encryptText, readSecrets, writeSecret } from './secretDatabase';

/** Longest wait for the browser's database, in milliseconds; the start of the client waits for it. */
const OPEN_LIMIT = 3000;

/**
 * Keeps texts that nobody else may read from one visit to the next, encrypted under keys that the browser does not
 * give out. They are read into memory once, so that `get` answers at once. Without such a storage nothing is kept.
 */
export class CTSecretStore {
  private m_available = false;
  private m_name = '';
  private readonly m_texts = new Map<string, string>();
  /** Writes go one after another. */
  private m_written: Promise<boolean> = Promise.resolve(true);

  /** Reads what is kept under `name`; false when this browser keeps nothing. */
  async open(name: string): Promise<boolean> {
    this.m_name = name;
    let timer = 0;
    const late = new Promise<never>((_, reject) => {
      timer = window.setTimeout(() => reject(new Error('no answer')), OPEN_LIMIT);
    });
    try {
      await Promise.race([this.read(), late]);
    } catch (error) {
      CTBaseConst.logDEB('CTSecretStore', `this browser keeps no secrets: ${error}`)();
    } finally {
      clearTimeout(timer);
    }
    return this.available;
  }

  get available(): boolean {
    return this.m_available;
  }

  get(id: string): string {
    return this.m_texts.get(id) ?? '';
  }

  /** Holds the text from now on, or drops it when empty; resolves to true when that is stored. */
  set(id: string, text: string): Promise<boolean> {
    if (!this.available) return Promise.resolve(text === '');
    if (text) this.m_texts.set(id, text);
    else this.m_texts.delete(id);
    this.m_written = this.m_written.then(() => this.write(id, text));
    return this.m_written;
  }

  private async read(): Promise<void> {
    if (!isSecureContext) throw new Error('the page is not secure');
    for (const [id, secret] of Object.entries(await readSecrets(this.m_name))) {
      const text = await decryptText(secret).catch(() => ''); // spoilt: counts as none
      if (text) this.m_texts.set(id, text);
    }
    this.m_available = true;
  }

  private async write(id: string, text: string): Promise<boolean> {
    try {
      await writeSecret(this.m_name, id, text ? await encryptText(text) : null);
      return true;
    } catch (error) {
      CTBaseConst.logDEB('CTSecretStore', `"${id}" not stored: ${error}`)();
      return false;
    }
  }
}
