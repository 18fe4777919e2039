import type { XmlNode } from '../wire/XmlNode';
import { sign } from './signatures';

/** Who a sign-in request says the player is. */
export interface Claim {
  readonly aid: string;
  readonly vuid: string;
  readonly data: string;
}

/** How the players of one platform are known. */
export interface Voucher {
  /** The two letters before their ids. */
  readonly prefix: string;
  /** The signature that the platform gives for that claim; null when it gives none. */
  readonly expect: (claim: Claim) => string | null;
}

/** Inside the frames, by project. */
export const IN_FRAMES: ReadonlyMap<string, Voucher> = new Map<string, Voucher>([
  ['3', { prefix: 'vk', expect: ({ aid, vuid }) => sign('vk', aid, vuid) }],
  [
    '4',
    { prefix: 'ml', expect: ({ aid, vuid, data }) => (data.endsWith(`vid=${vuid}`) ? sign('ml', aid, data) : null) },
  ],
  ['5', { prefix: 'fb', expect: ({ aid, vuid }) => sign('fb', aid, vuid) }],
  ['6', { prefix: 'ok', expect: ({ aid, vuid, data }) => sign('ok', aid, vuid, data) }],
]);

/** On the web site and in Yandex Games, by project. */
export const ON_SITE: ReadonlyMap<string, Voucher> = new Map<string, Voucher>([
  [
    '3',
    {
      prefix: 'vk',
      expect: ({ aid, vuid, data }) => (data.includes(`mid=${vuid}secret=`) ? sign('vk site', aid, data) : null),
    },
  ],
  [
    '4',
    {
      prefix: 'ml',
      expect: ({ aid, vuid, data }) => (data.endsWith(`vid=${vuid}`) ? sign('ml site', aid, data) : null),
    },
  ],
  ['5', { prefix: 'fb', expect: ({ aid, vuid }) => sign('fb site', aid, vuid) }],
  ['14', { prefix: 'ya', expect: ({ vuid }) => sign('ya', vuid) }],
]);

/** The player's social id, such as "vk101"; empty when the platform does not vouch for them. */
export function vouchedId(vouchers: ReadonlyMap<string, Voucher>, request: XmlNode, data: string): string {
  const voucher = vouchers.get(request.get('project'));
  const vuid = request.get('vuid');
  const isSigned = voucher?.expect({ aid: request.get('aid'), vuid, data }) === request.get('akey');
  return voucher && isSigned ? voucher.prefix + vuid : '';
}
