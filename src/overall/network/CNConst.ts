/** The vocabulary of the game server's protocol: addresses, method names and the network's event names. */
export class CNConst {
  /** Request to a service. */
  static readonly ADRESS_TO_SERVER = 'ccs';
  /** The request that creates a session. */
  static readonly ADRESS_TO_REQUEST = 'ccr';
  /** Request to the server program itself: session, account, contacts. */
  static readonly ADRESS_TO_PROGRAM = 'ccp';
  /** Command that the server sends unasked. */
  static readonly ADRESS_FROM_SERVER = 'csc';
  static readonly ADRESS_FROM_SERVER_ANSWER = 'msc';
  static readonly ADRESS_FROM_PROGRAM_ANSWER = 'mpc';
  static readonly ADRESS_FROM_REQUEST_ANSWER = 'mrc';

  static readonly METHOD_CREATE = 'create';
  static readonly METHOD_OPEN = 'open';
  static readonly METHOD_CLOSE = 'close';
  static readonly METHOD_QUERY = 'query';

  static readonly METHOD_PING = 'ping';
  static readonly METHOD_LOBBY_UPDATE = 'lupdate';
  static readonly METHOD_LOBBY_RETURN = 'goto_lobby';
  static readonly METHOD_LOBBY_DROP = 'ldrop';
  static readonly METHOD_LOBBY_TIMEOUT = 'ltimeout';
  static readonly METHOD_LOBBY_STATUS = 'status';
  static readonly METHOD_LOBBY_UGOTO = 'ugoto';
  static readonly METHOD_HANDLE_LIST = 'hlist';

  static readonly METHOD_ROOM_ENTER = 'renter';
  static readonly METHOD_ROOM_UPDATE = 'rupdate';
  static readonly METHOD_ROOM_INFO = 'rinfo';
  static readonly METHOD_ROOM_LEAVE = 'rleave';

  static readonly METHOD_TABLE_INFO = 'tinfo';
  static readonly METHOD_TABLE_CREATE = 'tcreate';
  static readonly METHOD_TABLE_JOIN = 'tjoin';
  static readonly METHOD_TABLE_LEAVE = 'tleave';
  static readonly METHOD_TABLE_DROP = 'tdrop';
  static readonly METHOD_TABLE_FIND = 'tfind';

  static readonly METHOD_USER_INFO = 'info';
  static readonly METHOD_USER_PERSONAL = 'personal';
  static readonly METHOD_USER_STATGAME = 'stat';
  static readonly METHOD_USER_STATGAME_TUR = 'sttur';
  static readonly METHOD_USER_RATEGAME = 'rate';
  static readonly METHOD_USER_LASTPAYINFO = 'lpay';
  static readonly METHOD_USER_CHECKTHING = 'checkthing';
  static readonly METHOD_USER_FRIENDS_LIST = 'frnd_list';
  static readonly METHOD_USER_ITEMS = 'list';
  static readonly METHOD_USER_ITEM_DEL = 'destroy';

  static readonly METHOD_CHAT_SUBSCRIBE = 'subscribe';
  static readonly METHOD_CHAT_UNSUBSCRIBE = 'unsubscribe';
  static readonly METHOD_CHAT_MESSAGE = 'message';
  static readonly METHOD_CHAT_SYSMESSAGE = 'sysmessage';
  static readonly METHOD_CHAT_CONTACT_ADD = 'contact_add';
  static readonly METHOD_CHAT_CONTACT_DEL = 'contact_del';
  static readonly METHOD_CHAT_CONTACTS_LIST = 'contact_obtain';
  static readonly METHOD_CHAT_CONTACTS_OPEN = 'contact_online';
  static readonly METHOD_CHAT_CONTACTS_CLOSE = 'contact_offline';
  static readonly METHOD_CHAT_CONTACTS_CONTACTSTATE = 'contactstate';
  static readonly METHOD_CHAT_FRIENDS_SOC_ONLINE = 'frndonline';
  static readonly METHOD_CHAT_USRBAN = 'usrban';

  static readonly METHOD_TURNIR_REPLTURS = 'replturs';
  static readonly METHOD_TURNIR_START = 'tur_start';
  static readonly METHOD_TURNIR_WAITPL = 'tur_waitpl';
  static readonly METHOD_TURNIR_WAITCH = 'tur_waitch';
  static readonly METHOD_TURNIR_RUNTOTE = 'tur_runtote';
  static readonly METHOD_TURNIR_RUNTUR = 'tur_runtur';
  static readonly METHOD_TURNIR_END = 'tur_end';
  static readonly METHOD_TURNIR_CLOSE = 'tur_close';

  /** The session is ready; no context. */
  static readonly SESSION_EVENT_CREATE = 'sesCreate';
  /** The server confirmed the close; no context. */
  static readonly SESSION_EVENT_CLOSE = 'sesClose';
  /** The network has reset itself; the error is one of `CNErrors`, no context. */
  static readonly NET_EVENT_FATAL_ERROR = 'netFatalError';
  /** A service handler ends; no context. */
  static readonly HANDLER_EVENT_DESTROY = 'hndDestroy';
  /** A command of the server for the handler's path; context: `CNCommandPack`. */
  static readonly HANDLER_EVENT_CMD_RECEIVE = 'hndCmdRcv';
  /** An answer, or the failure of its request; context: `CNCommandPack`. */
  static readonly HANDLER_EVENT_RECEIVE_ANSWER = 'hndReceiveAnswer';
  /** Marks a queued request for the WebSocket. */
  static readonly HANDLER_EVENT_CMD_SEND = 'hndCmdSnd';
  /** Marks a queued request for HTTP. */
  static readonly HANDLER_EVENT_HTTP_SEND = 'hndHttpSnd';
  static readonly HANDLER_EVENT_CMD_HTTP_SEND = 'hndCmdHttpSnd';

  static readonly VK_DEFAULT_URL_API = 'https://api.vk.com/api.php';
  static readonly VK_DEFAULT_VERSION = '3.0';
  static readonly VK_FORMAT_XML = 'XML';
  static readonly VK_FORMAT_JSON = 'JSON';
  static readonly VK_DEFAULT_FORMAT = 'XML';
  static readonly ML_DEFAULT_URL_API = '/tools/send_api.php';
  static readonly ML_DEFAULT_FORMAT = 'xml';
  static readonly OK_DEFAULT_URL_API = 'https://api.ok.ru';
  static readonly OK_DEFAULT_FORMAT = 'JSON';
}
