import { CTBaseConst } from '../../base/CTBaseConst';
import type { TSetting } from '../../base/clubSettings';

// A social id is the network's two letters, in single-game builds two letters of the client, and the network's own id.

const NETWORKS = ['vk', 'v1', 'ml', 'm1', 'fb', 'f1', 'ok', 'o1'];
const YANDEX = 'ya';
const CLIENT_CODES = ['ug', 'th', 'pf', 'so'];

/** A profile page begins with the setting of this name, or with the network's usual address. */
const PROFILE_PAGES: Readonly<Record<string, readonly [setting: TSetting, usual: string, page: string]>> = {
  vk: ['URL_SITE_VK', 'https://vk.com', '/id'],
  v1: ['URL_SITE_VK', 'https://vk.com', '/id'],
  fb: ['URL_SITE_FB', 'https://www.facebook.com', '/profile.php?id='],
  f1: ['URL_SITE_FB', 'https://www.facebook.com', '/profile.php?id='],
};

/** The social id of a player of the current network. */
export function getAppVUIDSocial(id: string): string {
  return CTBaseConst.SOCIAL_CLIENT + CTBaseConst.getParametrStr(CTBaseConst.ID_TYPE_CLIENT) + id;
}

/** Takes one leading client code off. */
export function delGSisVUIDSocial(rest: string): string {
  if (rest.length < 2) return rest;
  const code = rest.slice(0, 2);
  const known = code === CTBaseConst.getParametrStr(CTBaseConst.ID_TYPE_CLIENT) || CLIENT_CODES.includes(code);
  return known ? rest.slice(2) : rest;
}

/** The network's own id. Yandex ids may begin with any letters, so nothing is taken off them. */
export function getVUIDSocial(vuid: string): string {
  const network = getVUIDCode(vuid);
  if (network === YANDEX) return vuid.slice(2);
  return NETWORKS.includes(network) ? delGSisVUIDSocial(vuid.slice(2)) : vuid;
}

/** The two letters of the network. */
export function getVUIDCode(vuid: string): string {
  return vuid.length < 2 ? '' : vuid.slice(0, 2);
}

/** The address of the player's page in the network; `lurl` comes from another player, so only a web address passes. */
export function getUrlLKSocial(vuid: string, lurl = ''): string {
  const network = getVUIDCode(vuid);
  if (Object.hasOwn(PROFILE_PAGES, network)) {
    const [setting, usual, page] = PROFILE_PAGES[network];
    return (CTBaseConst.getParametrStr(setting) || usual) + page + delGSisVUIDSocial(vuid.slice(2));
  }
  return NETWORKS.includes(network) && /^https?:\/\//.test(lurl) ? lurl : '';
}
