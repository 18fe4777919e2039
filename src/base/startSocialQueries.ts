/*
 * Picks the social network in which the client runs and builds its query object from the start
 * parameters. The VK and Mail branches first load their network's script with a dynamic import, so
 * a client elsewhere does not fetch it through here; the OK branch needs none and is synchronous.
 * The caller gets an object with at most one field set.
 */
import type { CNetwork } from '../overall/network/CNetwork';
import { CTFunStat } from '../overall/object/CTFunStat';
import { parseIntDef } from '../overall/object/parseIntDef';
import type { CNMLQuery } from '../overall/social/CNMLQuery';
import type { CNOKQuery } from '../overall/social/CNOKQuery';
import type { CNVKQuery } from '../overall/social/CNVKQuery';
import type { CBase } from './CBase';
import { CTBaseConst } from './CTBaseConst';

export interface TSocialQueries {
  vk?: CNVKQuery;
  ml?: CNMLQuery;
  ok?: CNOKQuery;
}

/** Prepares the signed requests to the social network around the client; nothing outside of one. */
export async function startSocialQueries(core: CBase, network: CNetwork): Promise<TSocialQueries> {
  // An absent parameter becomes an empty string, which lets the fallbacks below use a plain "or".
  const param = (name: string) => core.paramGet(name) ?? '';
  if (CTBaseConst.isSocialsVK()) return { vk: await startVK(param, network) };
  if (CTBaseConst.isSocialsML()) return { ml: await startML(param, network) };
  if (CTBaseConst.isSocialsOK()) return { ok: startOK(param, network) };
  if (CTBaseConst.isSocialsFB()) CTBaseConst.logDEB('startSocialQueries', 'fb: nothing to prepare')();
  return {};
}

type TParam = (name: string) => string;

async function startVK(param: TParam, network: CNetwork): Promise<CNVKQuery> {
  const { VKAPIJScript } = await import('../overall/social/VKAPIJScript');
  const [appID, viewerID] = [parseIntDef(param('api_id')), parseIntDef(param('viewer_id'))];
  // The address given by the network at start comes first; the configured one serves when that is
  // absent or empty.
  const url = param('api_url') || CTBaseConst.getParametrStr('URL_API_VK');
  const query = network.initVKQuery(param('sid'), appID, viewerID, param('secret'), url, true);
  VKAPIJScript.initVK(param('access_token'));
  return query;
}

async function startML(param: TParam, network: CNetwork): Promise<CNMLQuery> {
  const { CAPIMailConnection } = await import('../overall/social/CAPIMailConnection');
  // The key is set once. If the connection is already initialised its present key stays, and the
  // query below is made with that key, not with the configured one.
  if (!CAPIMailConnection.isInitMail()) CAPIMailConnection.initMail(CTBaseConst.getParametrStr('PRIVATE_MAIL_KEY'));
  return network.initMLQuery(param('session_key'), param('app_id'), param('vid'), CAPIMailConnection.m_key);
}

function startOK(param: TParam, network: CNetwork): CNOKQuery {
  // The three names are looked up in this order, and the destructuring depends on it.
  const [application, session, secret] = ['application_key', 'session_key', 'session_secret_key'].map(param);
  // The server's address arrives encoded, so it is decoded before the check for emptiness that
  // brings in the configured address.
  const server = CTFunStat.decodeSTR(param('api_server')) || CTBaseConst.getParametrStr('URL_API_OK');
  return network.initOKQuery(application, session, param('logged_user_id'), secret, server);
}
