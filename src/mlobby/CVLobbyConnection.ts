import { CElementsConst } from '../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import { CEHeldLine } from '../overall/elements/windows/CEHeldLine';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTSoundConst } from '../overall/sound/CTSoundConst';
import type { TLobbyDrop } from '../overall/struct/navigator/CTUpdaterHandlers';
import { CVObject } from '../visuals/CVObject';
import { CEDialogWinRetry } from './CEDialogWinRetry';
import { CTLobbyConst } from './CTLobbyConst';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import type { ILobbyPart } from './ILobbyPart';

/** Seconds after which the first box tries again by itself; each further box waits longer. */
const RETRY = 25;
const RETRY_MORE = 10;
/** Seconds after which a lost session is restarted by itself. */
const RESTART = 3;

interface TErrorBox {
  readonly text: string;
  readonly seconds: number;
  readonly recover: () => void;
}

/** How the lobby stands with its session, and the boxes that lead back to one. The lobby owns it. */
export class CVLobbyConnection implements ILobbyPart {
  private m_state: number = CVLobbyConst.STATE_LV_NONE;
  /** Covers the lobby while a session opens. */
  private m_wait: HTMLElement | null = null;
  /** How many attempts to open the session have failed in a row. */
  private m_failures = 0;

  constructor(private readonly m_view: CVLobby) {}

  get state(): number {
    return this.m_state;
  }

  get wait(): HTMLElement | null {
    return this.m_wait;
  }

  get failures(): number {
    return this.m_failures;
  }

  /** The frame is there. */
  begin(): void {
    this.m_state = CVLobbyConst.STATE_LV_INIT;
    this.m_wait = this.m_view.load(CElementsConst.VM_WAIT_LOADER_1);
  }

  /** The session is open. */
  open(): void {
    this.m_failures = 0;
    this.hideWait();
    CTSoundConst.loadAudio();
  }

  /** A list of games has come; the first one ends the start. */
  run(): void {
    if (this.m_state === CVLobbyConst.STATE_LV_INIT) this.m_state = CVLobbyConst.STATE_LV_RUN;
  }

  /** The player signs out. */
  exit(): void {
    this.m_state = CVLobbyConst.STATE_LV_EXIT;
  }

  endSession(): void {
    this.m_state = CVLobbyConst.STATE_LV_RECONNECT;
  }

  showWait(): void {
    if (this.m_wait) this.m_view.layerModal().addChild(this.m_wait);
  }

  hideWait(): void {
    CVObject.removeChildLUL(this.m_wait);
  }

  /** The session could not be opened: offers another attempt. */
  showNoConnect(): void {
    this.hideWait();
    if (this.m_failures === 0) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
    this.openBox(CElementsConst.VM_DIALOG_WIN_RECONNECT, CELanguageConst.LOBBY_WINDOW_CONNECT_REPIAT, {
      text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_ERROR_CONNECT_WINDOW_TEXT),
      seconds: RETRY + RETRY_MORE * this.m_failures,
      recover: this.m_view.onUserClickConnect,
    });
    this.m_failures++;
  }

  /** The session is lost, or must not go on: one box over everything else. Only a window that is being written in stays. */
  showError(event: CTEvent): void {
    const box = describe(this.m_view, event);
    if (!box) return;
    if (this.m_state !== CVLobbyConst.STATE_LV_ERROR) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
    this.m_view.layerModal().clearDialogs(CEHeldLine.findWritten());
    this.m_state = CVLobbyConst.STATE_LV_ERROR;
    this.m_view.closeHelp();
    this.openBox(CElementsConst.VM_DIALOG_WIN_BASE, CELanguageConst.LOBBY_WINDOW_BUTTON_OK, box);
  }

  /** The player, or a countdown, has chosen the way back that the event names. */
  recover(event: string): void {
    this.m_view.m_windows.close(CVLobbyConst.WIN_QUESTION);
    // nobody listens while the session is sound, and nothing would take the wait box away
    const isOpening = event !== CVLobbyConst.EVENT_CLICK_ALLRELOAD;
    if (isOpening && this.m_view.isListType(event)) this.showWait();
    this.m_view.dispatchEvent(new CTEvent(event));
  }

  private openBox(template: string, button: string, { text, seconds, recover }: TErrorBox): void {
    const dialog = new (seconds ? CEDialogWinRetry : CEDialogWinBase)(this.m_view.load(template));
    const name = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_NAME_WINDOW_ERROR);
    const ok = CELanguageConst.getLanguageStr(button);
    dialog.initBase(name, text, true, ok, '', seconds, 0, false, CTEvent.CBind(this.m_view, recover));
    this.m_view.m_windows.open(dialog, { name: CVLobbyConst.WIN_QUESTION });
  }
}

function describe(view: CVLobby, event: CTEvent): TErrorBox | null {
  const text = (key: string): string => CELanguageConst.getLanguageStr(key);
  switch (event.type) {
    case CTLobbyConst.EVENT_LOBBYDROP: {
      const { m_ip } = event.context as TLobbyDrop;
      const told = text(CELanguageConst.LOBBY_ERROR_LOBBYDROP_WINDOW_TEXT).replace('{ip}', () => m_ip);
      return { text: told, seconds: 0, recover: () => view.m_sign_out.comeBack() };
    }
    case CTLobbyConst.EVENT_DISCONNECT: {
      const told = text(CELanguageConst.LOBBY_ERROR_DISCONNECT_WINDOW_TEXT);
      return { text: told, seconds: RESTART, recover: view.onUserClickAllReconnect };
    }
    case CTLobbyConst.EVENT_LOBBYTIMEOUT: {
      const told = text(CELanguageConst.LOBBY_ERROR_LOBBYTIMEOUT_WINDOW_TEXT);
      return { text: told, seconds: 0, recover: view.onUserClickReload };
    }
    case CVLobbyConst.EVENT_DUBLICATE_CLIENT15: {
      const told = text(CVLobbyConst.LANGUAGE_CODE_BLOCK_ACCAUNTS);
      return { text: told, seconds: 0, recover: view.onUserClickReload };
    }
    default:
      return null;
  }
}
