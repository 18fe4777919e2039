const DATABASE = 'secrets';
const TABLE = 'records';

/** An encrypted text and its key, which the browser uses but never gives out. */
export interface SecretText {
  key: CryptoKey;
  iv: Uint8Array<ArrayBuffer>;
  data: ArrayBuffer;
}

export type SecretRecord = Record<string, SecretText>;

/** A phone closes the connection of a page that was out of sight, so each step opens one of its own. */
async function useTable<T>(mode: IDBTransactionMode, step: (table: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  const database = await openSecrets();
  try {
    return await new Promise((resolve, reject) => {
      const transaction = database.transaction(TABLE, mode);
      const request = step(transaction.objectStore(TABLE));
      transaction.oncomplete = () => resolve(request.result);
      transaction.onabort = () => reject(transaction.error);
    });
  } finally {
    database.close();
  }
}

function openSecrets(): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(DATABASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(TABLE);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });
}

export async function readSecrets(name: string): Promise<SecretRecord> {
  return (await useTable<SecretRecord | undefined>('readonly', (table) => table.get(name))) ?? {};
}

/** Puts one text of the record, or drops it, in a step that no other page can come between. */
export async function writeSecret(name: string, id: string, secret: SecretText | null): Promise<void> {
  await useTable('readwrite', (table) => {
    const read: IDBRequest<SecretRecord | undefined> = table.get(name);
    read.onsuccess = () => {
      const { [id]: _, ...others } = read.result ?? {};
      table.put(secret ? { ...others, [id]: secret } : others, name);
    };
    return read;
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
