/*
 * Copies the attributes of a user node into the `m_` fields of the account, decoding texts and
 * parsing numbers on the way.
 */
import { CTFunStat } from '../../object/CTFunStat';
import type { CTNode } from '../../object/CTNode';
import type { CTUserSelfInfo } from '../CTUserSelfInfo';
import { readInt, readText } from '../requestNode';

/**
 * Each name is both the attribute and, behind `m_`, the field. `saveRequest` codes these same
 * nine, so the two must change together.
 */
const CODED = ['login', 'password', 'name', 'nick', 'email', 'city', 'hobby', 'credo', 'meet'] as const;
const PLAIN = ['birthday', 'phone', 'language', 'country'] as const;

/** Reads the account's own data; with `partial` what the answer leaves out stays, else it becomes empty. */
export function readAccount(user: CTUserSelfInfo, data: CTNode, partial: boolean): void {
  const has = (name: string) => !partial || data.isAttr(name);
  if (has('register')) user.m_regdate = data.getAttr('register');
  for (const name of CODED) if (has(name)) user[`m_${name}`] = readText(data, name);
  for (const name of PLAIN) if (has(name)) user[`m_${name}`] = data.getAttr(name);
  if (has('gender')) user.m_gender = readInt(data, 'gender');
  // Hexadecimal, as `saveRequest` writes it: "ffffff" gives 16777215.
  if (has('color')) user.m_color = CTFunStat.parseIntDef(data.getAttr('color'), 0, 16);
  if (has('avatar')) user.m_avatar = readInt(data, 'avatar');
}
