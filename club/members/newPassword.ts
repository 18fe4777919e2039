import { randomBytes } from 'node:crypto';

/** A password that the club makes up: ten letters and digits. */
export function newPassword(): string {
  return randomBytes(5).toString('hex');
}
