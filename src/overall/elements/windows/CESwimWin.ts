import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';

/** Pixels between the anchor and the window. */
const GAP = 5;

/**
 * Shows a view beside an anchor until the player clicks elsewhere. Its element is a container that the owner puts on a
 * layer before each opening; closing takes it off again.
 */
export class CESwimWin extends CVObject {
  private m_open = false;
  /** The click that opened the popup has passed: the next one outside closes it. */
  private m_fsend = false;
  private m_timer: ReturnType<typeof setTimeout> | undefined;
  private m_point: Element | null = null;

  /** With `m_win_self` the popup destroys its window with itself. */
  constructor(
    display: Element,
    private m_window: CVObject | null,
    private readonly m_win_self = true,
  ) {
    super();
    this.create(display);
  }

  override onDestroy(): void {
    if (this.m_open) this.closeSwimWin();
    if (this.m_win_self) this.m_window?.destroy();
    this.m_window = null;
    super.onDestroy();
  }

  getSwimWin(): CVObject | null {
    return this.m_window;
  }

  /** Opens right of (below) the anchor for 1, left of (above) it for -1, towards the larger part of the page for 0. */
  openSwimWin(point: Element | null = null, dx = 0, dy = 0): void {
    const element = this.m_window?.displayHTML();
    if (!element || !this.m_display) return;
    this.m_point = point;
    if (point) placeBeside(element.style, point, this.m_display, dx, dy);
    this.m_window?.addEventListener(CTEvent.EVENT_CLOSE, CTEvent.CBind(this, this.onClickCloseWindow));
    this.listenElement(this.document(), CTEvent.MOUSE_CLICK, this.onClickWindow);
    // On the way down: Escape closes the popup and not the window that it belongs to.
    this.document().addEventListener(CTEvent.EVENT_KEYDOWN, this.createBind(this.onKeyDown), true);
    CVObject.appendChildLUL(this.m_display, element);
    // Who opened it by the keyboard goes on in it with Tab; closing brings the focus back.
    // A layer of dialogs has already moved it from the anchor to the bare container.
    element.tabIndex = -1;
    if ([point, this.m_display].some((one) => one?.matches(':focus-visible'))) element.focus();
    this.m_fsend = false;
    clearTimeout(this.m_timer);
    this.m_timer = setTimeout(() => this.onTimeOpen());
    this.m_open = true;
  }

  isOpen(): boolean {
    return this.m_open;
  }

  onTimeOpen(): void {
    this.m_fsend = true;
  }

  /** The window keeps its content and may be opened again. */
  closeSwimWin(): void {
    this.m_window?.removeEventListener(CTEvent.EVENT_CLOSE, CTEvent.CBind(this, this.onClickCloseWindow));
    clearTimeout(this.m_timer);
    this.m_fsend = false;
    this.m_open = false;
    const page: EventTarget = this.document();
    this.unlistenElement(page, CTEvent.MOUSE_CLICK, this.onClickWindow);
    page.removeEventListener(CTEvent.EVENT_KEYDOWN, this.getBEvent(this.onKeyDown), true);
    const hadFocus = this.m_display?.contains(this.document().activeElement);
    this.removeParentChild();
    this.m_window?.removeParentChild();
    if (hadFocus && this.m_point instanceof HTMLElement) this.m_point.focus();
    this.m_point = null;
  }

  /** A click on the bare container, a backdrop for instance, counts as outside. */
  onClickWindow(event: Event): void {
    const path = event.composedPath();
    const isInside = path[0] !== this.m_display && path.includes(this.m_display as Element);
    if (this.m_fsend && !isInside) this.closeSwimWin();
  }

  onClickCloseWindow(): void {
    this.closeSwimWin();
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    this.closeSwimWin();
  }
}

function placeBeside(style: CSSStyleDeclaration, point: Element, container: Element, dx: number, dy: number): void {
  const view = point.ownerDocument.documentElement;
  const at = point.getBoundingClientRect();
  const base = container.getBoundingClientRect();
  style.left = style.right = style.top = style.bottom = style.maxHeight = '';
  if ((dx || (at.left > view.clientWidth / 2 ? -1 : 1)) > 0) style.left = px(at.left - base.left);
  else style.right = px(base.right - at.right);
  if ((dy || (at.bottom > view.clientHeight / 2 ? -1 : 1)) > 0) {
    style.top = px(at.bottom + GAP - base.top);
    style.maxHeight = px(view.clientHeight - at.bottom - 2 * GAP); // a long list scrolls
  } else style.bottom = px(base.bottom - at.top + GAP);
}

function px(value: number): string {
  return `${Math.round(value)}px`;
}
