import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTSharedData } from '../../overall/struct/store/CTSharedData';
import type { TLoginData } from './TLoginData';

/** Remembered instead of a login: "v1_soc" stands for signing in through that network again. */
const SOCIAL_LOGIN = '_soc';
const SOCIAL_PASS = '1';
const SOCIAL_CODES: readonly string[] = [
  CTBaseConst.SOCIAL_LOGIN_VK,
  CTBaseConst.SOCIAL_LOGIN_ML,
  CTBaseConst.SOCIAL_LOGIN_FB,
  CTBaseConst.SOCIAL_CLIENT_YA,
];

/** The network through which this browser signs in; empty: by login and password. */
export function readSocialCode(shared: CTSharedData): string {
  const login = shared.getLogin();
  if (shared.getPass() !== SOCIAL_PASS) return '';
  return SOCIAL_CODES.find((code) => login === code + SOCIAL_LOGIN) ?? '';
}

/** Null: no whole sign-in. */
export function readRemembered(shared: CTSharedData): TLoginData | null {
  if (!shared.fsave) return null;
  const code = readSocialCode(shared);
  const [login, pass] = [shared.getLogin(), shared.getPass()];
  if (code) return { login: code, pass, social_login: '1' };
  return login && pass ? { login, pass } : null;
}
