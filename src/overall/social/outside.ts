import { CTBaseConst } from '../../base/CTBaseConst';

// What a platform answers may be anything. These read it without trusting its form.

/** The value at the end of the path; undefined where a step is missing. */
export function valueAt(source: unknown, ...path: (string | number)[]): unknown {
  let value = source;
  for (const step of path) {
    if (typeof value !== 'object' || value === null) return undefined;
    value = (value as Record<string | number, unknown>)[step];
  }
  return value;
}

/** A text or a number as text; anything else is empty. */
export function textAt(source: unknown, ...path: (string | number)[]): string {
  const value = valueAt(source, ...path);
  return typeof value === 'string' || typeof value === 'number' ? String(value) : '';
}

export function listAt(source: unknown, ...path: (string | number)[]): readonly unknown[] | null {
  const value = valueAt(source, ...path);
  return Array.isArray(value) ? value : null;
}

/** Null for a text that is no JSON. */
export function readJson(text: string | null): unknown {
  try {
    return JSON.parse(text ?? '');
  } catch {
    return null; // the callers treat it like a missing answer
  }
}

/** Calls a platform's page object, which may throw or lack the function; false when it did. */
export function callPlatform(step: string, call: () => void): boolean {
  try {
    call();
    return true;
  } catch (error) {
    CTBaseConst.logDEB(`${step} failed`, String(error))();
    return false;
  }
}
