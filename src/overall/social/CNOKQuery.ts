/*
 * Keeps the session values given to `init` and turns a method name with its parameters into a
 * signed form, which goes to the inherited `addQueryRequest`. `init` has to come before
 * `sendRequest`, because the keys start out empty.
 */
import { CNConst } from '../network/CNConst';
import type { CNCallback } from '../network/callAnswer';
import { CNHTTPQuery } from './CNHTTPQuery';
import { signQuery, type TQueryParams, toForm } from './signQuery';

/** Requests to OK in the name of the player whose frame the client runs in. */
export class CNOKQuery extends CNHTTPQuery {
  m_api_url = `${CNConst.OK_DEFAULT_URL_API}/fb.do`;
  m_application_key = '';
  m_session_key = '';
  m_session_secret_key = '';
  m_viewer_id = '';

  /** `server` ends in a slash. */
  init(applicationKey: string, sessionKey: string, userID: string, secretKey: string, server: string): void {
    this.m_application_key = applicationKey;
    this.m_session_key = sessionKey;
    this.m_viewer_id = userID;
    this.m_session_secret_key = secretKey;
    // An empty `server` leaves the default address standing.
    if (server) this.m_api_url = `${server}fb.do`;
  }

  sendRequest(
    method: string,
    callback: CNCallback<string> | null,
    params: TQueryParams = {},
    format: string = CNConst.OK_DEFAULT_FORMAT,
  ): void {
    // `params` is spread last, so a caller's entry replaces a common one of the same name, and the
    // signature covers the replacement.
    const all = { method, application_key: this.m_application_key, session_key: this.m_session_key, format, ...params };
    this.addQueryRequest(this.m_api_url, toForm({ ...all, sig: this.generateSignature(all) }), callback, method);
  }

  generateSignature(params: TQueryParams): string {
    return signQuery('', params, this.m_session_secret_key);
  }
}
