import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTObject } from '../overall/object/CTObject';

/** What the lobby's controller tells, for the modules beside it and behind the view. */
export class CTLobbyConst extends CTObject {
  /** The server ends this session; context: `TLobbyDrop`. */
  static readonly EVENT_LOBBYDROP = 'event_lobbydrop';
  /** The server has waited too long for the player. */
  static readonly EVENT_LOBBYTIMEOUT = 'event_lobbytimeout';
  /** The session could not be opened. */
  static readonly EVENT_NOCONNECT = 'event_noconnect';
  /** The open session was lost. */
  static readonly EVENT_DISCONNECT = 'event_disconnect';
  static readonly EVENT_FATALERROR = 'event_fatalerror';
  /** The news were read; context: the list of `CTNews`. */
  static readonly EVENT_LOADNEWS = 'event_loadnews';
  /** The catalogue of things was read; context: id → `CTThing`. */
  static readonly EVENT_LOADTHINGS = 'event_loadthings';
  /** The best players of a game have come; context: `CTTopDayDataAll`. */
  static readonly EVENT_RECIVER_TOPDAY = CElementsConst.EVENT_RECIVER_TOPDAY;

  static readonly PATH_SKETCH_LOBBY = 'sketch/lobby.svg';
  static readonly PATH_THINGS = 'config/things.xml';
  /** Setting with the address of the script that sends mails. */
  static readonly URL_SCRIPT_SENDMAIL = 'URL_SCRIPT_SENDMAIL';
}
