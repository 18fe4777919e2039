import { isRecord, type StoredRecord } from './storedRecord';

/** Applies to `stored` what has changed from `seen` to `now`, name by name and inside an object field by field. */
export function mergeRecord(stored: StoredRecord, seen: StoredRecord, now: StoredRecord): StoredRecord {
  return mergeFields(stored, seen, now, (name, value) => {
    const theirs = stored[name];
    const before = isRecord(seen[name]) ? seen[name] : {};
    const emptied = isRecord(value) && Object.keys(value).length === 0 && Object.keys(before).length > 0;
    if (emptied || !isRecord(value) || !isRecord(theirs)) return value;
    return mergeFields(theirs, before, value, (_, field) => field);
  });
}

function mergeFields(
  stored: StoredRecord,
  seen: StoredRecord,
  now: StoredRecord,
  change: (name: string, value: unknown) => unknown,
): StoredRecord {
  const result = { ...stored };
  for (const name of Object.keys(seen)) {
    if (!Object.hasOwn(now, name)) delete result[name];
  }
  for (const [name, value] of Object.entries(now)) {
    if (JSON.stringify(value) !== JSON.stringify(seen[name])) result[name] = change(name, value);
  }
  return result;
}
