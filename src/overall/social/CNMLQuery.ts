import { CNConst } from '../network/CNConst';
import { CNHTTPQuery } from './CNHTTPQuery';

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
}
