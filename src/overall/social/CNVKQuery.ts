/*
 * Builds signed forms from the values given to `init` and the parameters of each call, and passes
 * them to the inherited `addQueryRequest`. `init` has to run first, since the id and the secret
 * start out empty.
 */
import { CNConst } from '../network/CNConst';
import type { CNCallback } from '../network/callAnswer';
import { CNHTTPQuery } from './CNHTTPQuery';
import { signQuery, type TQueryParams, toForm } from './signQuery';

/** Requests to VK in the name of the player whose frame the client runs in. */
export class CNVKQuery extends CNHTTPQuery {
  m_api_sid = '';
  m_api_url: string = CNConst.VK_DEFAULT_URL_API;
  m_api_id = 0;
  m_viewer_id = 0;
  m_api_secret = '';
  m_test_mode = false;

  init(sid: string, appID: number, viewerID: number, secret: string, url: string, test: boolean): void {
    this.m_api_sid = sid;
    this.m_api_id = appID;
    this.m_viewer_id = viewerID;
    this.m_api_secret = secret;
    if (url) this.m_api_url = url;
    this.m_test_mode = test;
  }

  sendRequest(
    method: string,
    callback: CNCallback<string> | null,
    params: TQueryParams = {},
    format: string = CNConst.VK_DEFAULT_FORMAT,
    version: string = CNConst.VK_DEFAULT_VERSION,
  ): void {
    // False spreads to nothing, so outside the test mode the field is absent and takes no part in
    // the signature.
    const test = this.m_test_mode && { test_mode: '1' };
    const all = { method, api_id: this.m_api_id, format, v: version, ...test, ...params };
    // `sid` joins after the signing and must stay out of `all`.
    const form = toForm({ ...all, sig: this.generateSignature(all), sid: this.m_api_sid });
    this.addQueryRequest(this.m_api_url, form, callback, method);
  }

  generateSignature(params: TQueryParams): string {
    // An id of 0 signs with an empty prefix, not with "0".
    return signQuery(this.m_viewer_id > 0 ? String(this.m_viewer_id) : '', params, this.m_api_secret);
  }
}
