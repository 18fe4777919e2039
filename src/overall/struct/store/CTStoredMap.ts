import { mergeRecord } from './mergeRecord';
import { isRecord, readRecord, type StoredRecord, writeRecord } from './storedRecord';

/**
 * A map of named values that several pages of one browser write. A write changes only the names, and the fields of an
 * object value, that this page changed itself; what other pages wrote stays in the store and does not come in here.
 */
export class CTStoredMap {
  private m_values: StoredRecord = {};
  /** The values as this page last read or wrote them. */
  private m_seen: StoredRecord = {};

  load(key: string): void {
    this.m_values = readRecord(key) ?? this.m_values;
    this.m_seen = structuredClone(this.m_values);
  }

  /** The map's own value: what the caller changes in it goes to the store with the next save of any name. */
  get(name: string): unknown {
    return Object.hasOwn(this.m_values, name) ? this.m_values[name] : null;
  }

  save(key: string, name: string, value: unknown): boolean {
    this.m_values[name] = value ?? null;
    // A plain value that is set again counts as changed, even when it is the old one.
    if (!isRecord(value)) delete this.m_seen[name];
    const stored = readRecord(key);
    const written = writeRecord(key, stored ? mergeRecord(stored, this.m_seen, this.m_values) : this.m_values);
    if (written) this.m_seen = JSON.parse(JSON.stringify(this.m_values));
    return written;
  }
}
