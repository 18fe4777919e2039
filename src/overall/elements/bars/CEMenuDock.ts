import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';

/** Pages without room for the menu beside the games; 1100 pixels at the usual size of letters. */
const NARROW = '(width < 68.75em)';
const CHOSEN = '.cl_active_t2';

/**
 * Where the side menu stands: docked beside the games, or popping over the lobby from a layer of its own. "resize" says
 * that the room beside it has changed.
 */
export class CEMenuDock extends CVObject {
  /** The docked place. */
  private readonly m_parent_menu: Element | null;
  /** Head of the menu, shown only while it pops over. */
  private readonly m_el_menu: Element | null;
  private m_menu_abs = false;
  private m_ingame = false;
  private m_setabs = false;
  private m_focus: HTMLElement | null = null;
  /** The docked menu was shown, not put away by the menu button. */
  private m_last_ds = true;

  constructor(
    private readonly m_menu: Element,
    private readonly m_layer_menu: Element,
  ) {
    super();
    this.create(m_layer_menu);
    this.m_parent_menu = m_menu.parentElement;
    this.m_el_menu = CVObject.getHtmlObj(m_menu, 'eo_el_menu');
    CVObject.setDisplayNone(this.m_el_menu);
    this.listenElement(m_layer_menu, CTEvent.MOUSE_CLICK, this.onClickLayer);
    this.listenElement(this.document(), CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    this.listenElement(this.document(), 'focusin', this.onFocus);
    this.listenElement(window, CTEvent.EVENT_RESIZE, this.updateMode);
    this.updateMode();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_layer_menu, CTEvent.MOUSE_CLICK, this.onClickLayer);
    this.unlistenElement(this.document(), CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    this.unlistenElement(this.document(), 'focusin', this.onFocus);
    this.unlistenElement(window, CTEvent.EVENT_RESIZE, this.updateMode);
    super.onDestroy();
  }

  /** A table needs the room. */
  setInGame(ingame: boolean): void {
    this.m_ingame = ingame;
    this.updateMode();
  }

  /** The tab that is shown needs the room. */
  setABS(abs: boolean): void {
    this.m_setabs = abs;
    this.updateMode();
  }

  /** The menu button: shows the menu, or puts it away. */
  newSetMenu(): void {
    if (!this.m_menu_abs) {
      CVObject.setVisibleD(this.m_menu, !isShown(this.m_menu));
      this.eventCast(CTEvent.EVENT_RESIZE);
    } else if (isShown(this.m_layer_menu)) this.closeAbsMenu();
    else this.openAbsMenu();
  }

  closeAbsMenu(): void {
    if (!this.m_menu_abs || !isShown(this.m_layer_menu)) return;
    const isInside = this.m_menu.contains(document.activeElement);
    CVObject.setDisplayNone(this.m_layer_menu);
    if (isInside) this.m_focus?.focus();
  }

  /** The keyboard goes into the menu, and returns when the menu closes. */
  private openAbsMenu(): void {
    this.m_focus = document.activeElement instanceof HTMLElement ? document.activeElement : null;
    CVObject.setVisibleD(this.m_layer_menu, true);
    this.m_menu.querySelector('button')?.focus({ preventScroll: true });
  }

  private isSizeWindow(): boolean {
    return matchMedia(NARROW).matches;
  }

  private updateMode(): void {
    this.setModeMenu(this.m_ingame || this.m_setabs || this.isSizeWindow());
  }

  private setModeMenu(abs: boolean): void {
    if (this.m_menu_abs === abs) return;
    CVObject.removeChildLUL(this.m_menu);
    if (abs) this.popOver();
    else this.dock();
    CVObject.setDisplayNone(this.m_layer_menu);
    this.m_menu_abs = abs;
    this.eventCast(CTEvent.EVENT_RESIZE);
  }

  private popOver(): void {
    this.m_last_ds = isShown(this.m_menu);
    CVObject.appendChildLUL(this.m_layer_menu, this.m_menu);
    CVObject.setVisibleD(this.m_menu, true);
    CVObject.setDisplayFlex(this.m_el_menu);
  }

  private dock(): void {
    CVObject.setDisplayNone(this.m_el_menu);
    CVObject.appendBeforeLUL(this.m_parent_menu, this.m_menu);
    CVObject.setVisibleD(this.m_menu, this.m_last_ds || isShown(this.m_layer_menu));
    this.showChosen();
  }

  /** A menu that was moved stands at its top again, and the game just left may lie far below. */
  private showChosen(): void {
    const item = this.m_menu.querySelector(CHOSEN)?.getBoundingClientRect();
    const menu = this.m_menu.getBoundingClientRect();
    if (item && item.bottom > menu.bottom) this.m_menu.scrollTop += item.bottom - menu.top - menu.height / 2;
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (event.key === 'Escape') this.closeAbsMenu();
  }

  /** The keyboard has gone on to the page, which the menu must not cover then. */
  private onFocus({ target }: FocusEvent): void {
    const isByKeys = target instanceof Element && target.matches(':focus-visible');
    if (isByKeys && !this.m_layer_menu.contains(target)) this.closeAbsMenu();
  }

  /** What is chosen already stands beneath the menu, so nothing else answers a press on it. */
  private onClickLayer({ target }: MouseEvent): void {
    const isChosen = target instanceof Element && target.closest(CHOSEN) !== null;
    if (target === this.m_layer_menu || isChosen) this.closeAbsMenu();
  }
}

function isShown(element: Element): boolean {
  return CVObject.getVisibleD(element);
}
