import { CTBaseConst } from '../../../base/CTBaseConst';
import { parseIntDef } from '../../object/parseIntDef';

export const NO_COUNTRY = '000';

/** VK numbers them from 1. */
const VK = ['RUS', 'UKR', 'BLR', 'KAZ', 'AZE', 'ARM', 'GEO', 'ISR', 'USA', 'CAN'];
const OK = new Map([
  ['RUSSIAN_FEDERATION', 'RUS'],
  ['USA', 'USA'],
]);
const FACEBOOK = new Map([
  ['ru', 'RUS'],
  ['us', 'USA'],
]);
const MAIL_RUSSIA = 24;

/** The club's code for a country as the network in use names it. */
export function socialCountry(value: string): string {
  if (CTBaseConst.isSocialsVK_all()) return VK[parseIntDef(value) - 1] ?? NO_COUNTRY;
  if (CTBaseConst.isSocialsML_all()) return parseIntDef(value) === MAIL_RUSSIA ? 'RUS' : NO_COUNTRY;
  if (CTBaseConst.isSocialsOK_all()) return OK.get(value) ?? NO_COUNTRY;
  return (CTBaseConst.isSocialsFB_all() && FACEBOOK.get(value)) || NO_COUNTRY;
}
