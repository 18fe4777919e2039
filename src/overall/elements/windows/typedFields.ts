import { CTEvent } from '../../events/CTEvent';

type TField = HTMLInputElement | HTMLSelectElement | HTMLTextAreaElement;

/** What stands in the fields of a form, in their order. */
export type TTypedFields = readonly string[];

export function readFields(form: Element | null): TTypedFields {
  return findFields(form).map(readField);
}

/** The same; null while no text stands in any of them. */
export function readTyped(form: Element | null): TTypedFields | null {
  const isBegun = findFields(form).some((field) => field instanceof HTMLInputElement && !isBox(field) && field.value);
  return isBegun ? readFields(form) : null;
}

/** Fills a form of the same kind in as the player would, where it differs. */
export function typeFields(form: Element | null, typed: TTypedFields): void {
  for (const [index, field] of findFields(form).entries()) {
    const value = typed[index];
    if (value === undefined || value === readField(field)) continue;
    if (field instanceof HTMLSelectElement) field.selectedIndex = Number(value);
    else if (isBox(field)) field.checked = value !== '';
    else field.value = value;
    for (const type of [CTEvent.EVENT_INPUT, CTEvent.EVENT_CHANGE]) {
      field.dispatchEvent(new Event(type, { bubbles: true }));
    }
  }
}

function findFields(form: Element | null): TField[] {
  return [...(form?.querySelectorAll<TField>('input:not([type=file]), select, textarea') ?? [])];
}

function readField(field: TField): string {
  if (field instanceof HTMLSelectElement) return String(field.selectedIndex);
  return isBox(field) ? (field.checked ? 'on' : '') : field.value;
}

function isBox(field: TField): field is HTMLInputElement & { type: 'checkbox' } {
  return field.type === 'checkbox';
}
