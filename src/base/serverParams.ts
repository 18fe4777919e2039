/*
 * Holds the configured values in one map that is filled from the network configuration and read by
 * id. The other functions are questions put to that map, so before parsing they answer with an
 * empty string or false.
 */
import type { CTNode } from '../overall/object/CTNode';
import type { TSetting } from './clubSettings';

// The values that the club's server configured, by id. Offered by `CTBaseConst`.

export const ID_TYPE_CLIENT = 'ID_TYPE_CLIENT';
export const SYSTEMS_REG_SOCIALS = 'SYSTEMS_REG_SOCIALS';

const params = new Map<string, string>();

/** Takes the values that the server configured from the element `urls` of "config/net.xml". */
export function parseParamUrl(urls: CTNode): void {
  // Parsing adds to what is already there: a repeated id takes the later value, and ids absent
  // from this element keep their earlier ones.
  for (const url of urls.getNodes('url') ?? []) {
    const id = url.getAttr('id');
    if (id) params.set(id, url.getAttr('value'));
  }
}

export function getParametrStr(id: TSetting): string {
  return params.get(id) ?? '';
}

/**
 * Looks for the name anywhere in the list's text, so "vkontakte,facebook" answers true for
 * "facebook" and false for "mail".
 */
export function isAvalibleRegSocila(network: string): boolean {
  return getParametrStr(SYSTEMS_REG_SOCIALS).includes(network);
}

export function isRegVK(): boolean {
  return isAvalibleRegSocila('vkontakte');
}

export function isRegML(): boolean {
  return isAvalibleRegSocila('mail');
}

export function isRegFB(): boolean {
  return isAvalibleRegSocila('facebook');
}

export function isRegOK(): boolean {
  return isAvalibleRegSocila('odnoklassniki');
}

export function isRegTW(): boolean {
  return isAvalibleRegSocila('twitter');
}

export function getHelpFrameStr(): string {
  return getParametrStr('HELP_FRAME_LIST');
}

export function isHelpFrame(): boolean {
  return getHelpFrameStr() !== '';
}
