import { CElementsConst } from '../overall/elements/CElementsConst';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CTDemand } from '../overall/object/CTDemand';
import type { CVLobby } from './CVLobby';
import type { ILobbyPart } from './ILobbyPart';
import { showBox } from './lobbyWindows';

interface TWish<M = never> {
  readonly open: (code: M) => void;
  readonly onFail?: () => void;
  /** The player has been told of a failure once and tries again. */
  readonly again: boolean;
}

/**
 * Opens the screens whose code comes at their first opening. The lobby owns it. The wait sign locks nothing: a game may
 * be running beneath it.
 */
export class CVScreenLoader implements ILobbyPart {
  private readonly m_wishes = new Map<CTDemand<object>, TWish>();
  private m_sign: HTMLElement | null = null;

  constructor(private readonly m_view: CVLobby) {}

  /** `open` runs at once when the code is there. Of several wishes for code that is under way the last one counts. */
  open<M extends object>(demand: CTDemand<M>, open: (code: M) => void, onFail?: () => void): void {
    this.run(demand, { open, onFail, again: false });
  }

  /** What was asked for in the session opens no more. */
  endSession(): void {
    this.m_wishes.clear();
    this.updateSign();
  }

  private run<M extends object>(demand: CTDemand<M>, wish: TWish<M>): void {
    const { code } = demand;
    if (code) this.m_wishes.delete(demand);
    else this.m_wishes.set(demand, wish);
    this.updateSign();
    if (code) wish.open(code);
    else void demand.load().then((loaded) => this.onLoad(demand, wish, loaded));
  }

  private onLoad<M extends object>(demand: CTDemand<M>, wish: TWish<M>, code: M | null): void {
    if (this.m_wishes.get(demand) !== wish) return;
    this.m_wishes.delete(demand);
    this.updateSign();
    if (code) {
      wish.open(code);
      return;
    }
    wish.onFail?.();
    if (wish.again) this.offerReload();
    else this.offerAgain(() => this.run(demand, { ...wish, again: true }));
  }

  private offerAgain(onOk: () => void): void {
    this.tell('LOBBY_ERROR_LOAD_SCREEN', CELanguageConst.LOBBY_WINDOW_CONNECT_REPIAT, onOk);
  }

  /** An update of the club may have taken the code away, and some browsers never ask twice for code that failed. */
  private offerReload(): void {
    this.tell('LOBBY_ERROR_LOAD_SCREEN_AGAIN', 'LOBBY_WINDOW_BUTTON_RELOAD', () =>
      this.m_view.lobby().allReloadClient(),
    );
  }

  private tell(key: string, ok: string, onOk: () => void): void {
    const { LOBBY_NAME_WINDOW_ERROR: name, LOBBY_WINDOW_BUTTON_CANCEL: cancel } = CELanguageConst;
    showBox(this.m_view, { name, text: CELanguageConst.getLanguageStr(key), ok, cancel, onOk });
  }

  private updateSign(): void {
    if (this.m_wishes.size === 0) {
      this.m_sign?.remove();
      this.m_sign = null;
    } else if (!this.m_sign) {
      this.m_sign = this.m_view.load(CElementsConst.VM_WAIT_LOADER_1);
      this.m_sign?.classList.add('vmcl_wait_screen');
      if (this.m_sign) this.m_view.layerSwimMess().addChild(this.m_sign);
    }
  }
}
