const DATABASE = 'secrets';
const TABLE = 'records';

/** An encrypted text and its key, which the browser uses but never gives out. */
export interface SecretText {
  key: CryptoKey;
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

export type SecretRecord = Record<string, SecretText>;

export function openSecrets(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

export function readSecrets(database: IDBDatabase, name: string): Promise<SecretRecord> {
  return new Promise((resolve, reject) => {
    const request = database.transaction(TABLE).objectStore(TABLE).get(name);
    request.onsuccess = () => resolve(request.result ?? {});
    request.onerror = () => reject(request.error);
  });
}

/** Puts one text of the record, or drops it, in a step that no other page can come between. */
export function writeSecret(database: IDBDatabase, name: string, id: string, secret: SecretText | null): Promise<void> {
  return new Promise((resolve, reject) => {
    const step = database.transaction(TABLE, 'readwrite');
    const table = step.objectStore(TABLE);
    const read: IDBRequest<SecretRecord | undefined> = table.get(name);
    read.onsuccess = () => {
      const { [id]: _, ...others } = read.result ?? {};
      table.put(secret ? { ...others, [id]: secret } : others, name);
    };
    step.oncomplete = () => resolve();
    step.onabort = () => reject(step.error);
  });
}

export async function encryptText(text: string): Promise<SecretText> {
  const key = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
  const iv = crypto.getRandomValues(new Uint8Array(12));
  return { key, iv, data: await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, key, new TextEncoder().encode(text)) };
}

export async function decryptText({ key, iv, data }: SecretText): Promise<string> {
  return new TextDecoder().decode(await crypto.subtle.decrypt({ name: 'AES-GCM', iv }, key, data));
}
