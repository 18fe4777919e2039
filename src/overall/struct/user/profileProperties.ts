import type { CTUserSelfInfo } from '../CTUserSelfInfo';

/** What a form reads and writes of the profile; the record's fields have these names behind `m_`. */
const NAMES = [
  'login',
  'password',
  'name',
  'nick',
  'gender',
  'birthday',
  'color',
  'avatar',
  'email',
  'phone',
  'language',
  'country',
  'city',
  'hobby',
  'credo',
  'meet',
] as const;

export type TProfileProperties = { [name in (typeof NAMES)[number]]: CTUserSelfInfo[`m_${name}`] };

/** Reading a property gives what the account holds; writing it changes only the edit in `m_newData`. */
export function addProfileProperties(prototype: CTUserSelfInfo & { readonly m_newData: CTUserSelfInfo }): void {
  for (const name of NAMES) {
    const field = `m_${name}` as const;
    Object.defineProperty(prototype, name, {
      get(this: typeof prototype) {
        return this[field];
      },
      set(this: typeof prototype, value: never) {
        this.m_newData[field] = value;
      },
    });
  }
}
