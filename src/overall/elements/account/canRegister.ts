import { CTBaseConst } from '../../../base/CTBaseConst';

/** Whether the club takes new players: by the full form, or by the application's, which asks for the picture's code alone. */
export function canRegister(fast = false): boolean {
  const { getParametrStr } = CTBaseConst;
  const isCode = getParametrStr('URL_SCRIPT_CODE') !== '' && getParametrStr('URL_PATH_CODE') !== '';
  return isCode && (fast || getParametrStr('URL_SCRIPT_REGISTRATION') !== '');
}
