import { CNConnect } from '../overall/network/CNConnect';
import { CTNode } from '../overall/object/CTNode';
import { legacyEscape } from '../overall/object/legacyEscape';
import { parseIntDef } from '../overall/object/parseIntDef';
import type { CBase } from './CBase';
import { CTBaseConst } from './CTBaseConst';
import { findMissingSettings } from './missingSettings';

/** Who sent the player here; told to the server when the session opens. All escaped. */
export interface TReferral {
  friend: string;
  refcode: string;
  referrer: string;
}

/** Takes the configured values and gives the servers; none when the text is no configuration. */
export function readNetConfig(text: string): CNConnect[] {
  const config = new CTNode(text);
  const urls = new CTNode();
  if (config.getNode('urls', urls)) CTBaseConst.parseParamUrl(urls);
  const missing = findMissingSettings();
  if (missing.length > 0) CTBaseConst.logDEB('config/net.xml lacks', missing.join('\n'))();
  const proxies = config.getNodes('proxies.proxy') ?? [];
  return proxies.map(
    (proxy) => new CNConnect(proxy.getAttr('host'), parseIntDef(proxy.getAttr('port')), proxy.getAttr('http')),
  );
}

export function readReferral(core: CBase): TReferral {
  const query = new Map<string, string>();
  if (core.getLoaderParams(query) === 0) return { friend: '0', refcode: '', referrer: '' };
  const plain = (name: string) => legacyEscape((query.get(name) ?? '').replace(/^.*["'].*$/s, ''));
  const friend = legacyEscape(friendId(query.get('myfriend') ?? '0'));
  return { friend, refcode: plain('refcode'), referrer: plain('refererurl') };
}

/** Inside a social network a friend's number is told with the network and the type of the client. */
function friendId(friend: string): string {
  const id = parseIntDef(friend);
  if (id <= 0 || CTBaseConst.isVelmoraWeb()) return friend;
  return `${CTBaseConst.SOCIAL_CLIENT}${CTBaseConst.getParametrStr(CTBaseConst.ID_TYPE_CLIENT)}${id}`;
}
