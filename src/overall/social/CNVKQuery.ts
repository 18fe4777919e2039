import { CNConst } from '../network/CNConst';
import { CNHTTPQuery } from './CNHTTPQuery';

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
}
