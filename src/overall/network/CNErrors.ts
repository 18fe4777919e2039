/** Error codes of the network client. Codes of the server reach the caller unchanged beside them. */
export class CNErrors {
  static readonly OK = 0;
  /** A queued item of an unknown kind. */
  static readonly ERROR_LOGIC_PROGRAMM = 1;
  /** No channel, or the chosen proxy has no WebSocket. */
  static readonly ERROR_NO_CONFIG_CHANNEL = 2;
  /** None of the proxies could be reached. */
  static readonly ERROR_NO_CONNECT_CHANNEL = 3;
  /** The session could not be created or opened. */
  static readonly ERROR_NO_OPEN_SESSION = 4;
  /** The WebSocket closed while the session was in use. */
  static readonly ERROR_DISCONNECT_CHANNEL = 5;
  /** The server stopped pinging. */
  static readonly ERROR_SERVER_OUT = 6;
  /** Data from the server that is no valid pack, or belongs to another session. */
  static readonly ERROR_UNKNOWN_PACK = 7;
  /** An HTTP request failed before the server could answer it. */
  static readonly ERROR_NET_IO = 1001;
}
