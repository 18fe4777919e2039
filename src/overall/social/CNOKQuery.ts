import { CNConst } from '../network/CNConst';
import { CNHTTPQuery } from './CNHTTPQuery';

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
    if (server) this.m_api_url = `${server}fb.do`;
  }
}
