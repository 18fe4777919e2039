import { CNConst } from '../network/CNConst';
import type { CNCallback } from '../network/callAnswer';
import { CNHTTPQuery } from './CNHTTPQuery';
import { signQuery, type TQueryParams, toForm } from './signQuery';

/** Requests to Mail.ru, by way of a script of the club. */
export class CNMLQuery extends CNHTTPQuery {
  m_app_id = '';
  m_session_key = '';
  m_vuid = '';
  m_privat_key = '';
  m_api_url: string = CNConst.ML_DEFAULT_URL_API;

  init(sessionKey: string, appID: string, userID: string, privateKey: string, url: string): void {
    this.m_session_key = sessionKey;
    this.m_app_id = appID;
    this.m_vuid = userID;
    this.m_privat_key = privateKey;
    if (url) this.m_api_url = url;
  }

  sendRequest(
    method: string,
    callback: CNCallback<string> | null,
    params: TQueryParams = {},
    format: string = CNConst.ML_DEFAULT_FORMAT,
  ): void {
    const who: TQueryParams = this.m_session_key ? { session_key: this.m_session_key } : { uid: this.m_vuid };
    const all = { method, app_id: this.m_app_id, ...who, secure: '0', format, ...params };
    const pairs = Object.entries({ ...all, sig: this.generateSignature(all) });
    const query = pairs.map(([name, value]) => `${name}=${value}`).join('&');
    // the script decodes this field once more than the form asks for
    this.addQueryRequest(this.m_api_url, toForm({ social: 'ml', vars: encodeURIComponent(query) }), callback, method);
  }

  generateSignature(params: TQueryParams): string {
    return signQuery(this.m_vuid, params, this.m_privat_key);
  }
}
