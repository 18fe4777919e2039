import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CTFunStat } from '../../object/CTFunStat';
import { Point } from '../../object/Point';
import { Rectangle } from '../../object/Rectangle';
import { CESwimUot } from './CESwimUot';

const DRAG_OPACITY = '0.6';
const PRIMARY_BUTTON = 0;
const PRIMARY_HELD = 1;
const DRAG_START = 'dragstart';

/** A window that can be dragged by its handle and shows notices beside its fields. The base of all windows. */
export class CEMoveElement extends CVObject {
  /** How far the pointer stays inside the edges, in pixels. */
  static readonly DXY = 10;
  static readonly INIT_OBJ_MOVE = 'eo_obj_move';

  private m_fmove = true;
  protected m_obj: HTMLElement | null = null;
  /** Its box bounds a drag; without one the whole view does. */
  private m_obj_rect: Element | null = null;
  /** A fixed drag area; `width` and `height` are its right and lower edge. */
  private m_rect: Rectangle | null = null;
  /** Where the pointer was last, on the page; null while nothing is dragged. */
  private m_pos: Point | null = null;
  /** The opacity from before the drag. */
  private m_alpha = 1;
  protected m_win_error: CESwimUot | null = null;

  constructor(display: Element | null = null) {
    super();
    this.create(display);
  }

  override onDestroy(): void {
    this.clear();
    super.onDestroy();
  }

  setNullMove(): void {
    this.m_fmove = true;
    this.m_obj = null;
    this.m_obj_rect = null;
    this.m_rect = null;
    this.m_pos = null;
    this.m_win_error = null;
  }

  /** Lets go of everything that `init` took; may run at any time. */
  clear(): void {
    this.releaseHandle();
    this.setNullMove();
  }

  private releaseHandle(): void {
    this.stopMove();
    this.unlistenElement(this.m_obj, CTEvent.MOUSE_DOWN, this.onMouseDownM);
    this.m_obj?.removeEventListener(DRAG_START, preventNativeDrag);
    this.unlistenElement(window, CTEvent.EVENT_RESIZE, this.onResize);
    CVObject.destroyCVObject(this.m_win_error);
  }

  /** Call before the window is shown. It can be dragged when it has a handle. */
  init(obj: HTMLElement | null = null, obj_rect: Element | null = null): boolean {
    this.releaseHandle();
    this.m_obj = obj ?? this.getHtmlObject(CEMoveElement.INIT_OBJ_MOVE);
    this.m_obj_rect = obj_rect ?? this.m_display?.parentElement ?? null;
    if (this.m_obj) {
      this.listenElement(this.m_obj, CTEvent.MOUSE_DOWN, this.onMouseDownM);
      this.m_obj.addEventListener(DRAG_START, preventNativeDrag);
      this.listenElement(window, CTEvent.EVENT_RESIZE, this.onResize);
    }
    this.m_win_error = new CESwimUot(this.document());
    return true;
  }

  /** Back to the place that the style sheet gives. */
  onResize(): void {
    const style = this.displayHTML()?.style;
    if (style) style.left = style.top = '';
  }

  onMouseDownM(event: MouseEvent): void {
    const isButton = event.target instanceof Element && !!event.target.closest('button');
    if (!this.m_fmove || isButton) return;
    if (!this.m_pos) this.m_alpha = this.alpha;
    this.m_pos = new Point(event.pageX, event.pageY);
    this.listenElement(this.document(), CTEvent.MOUSE_UP, this.onMouseUpM);
    this.listenElement(this.document(), CTEvent.MOUSE_MOVE, this.onMouseMoveM);
    this.displayHTML()?.style.setProperty('opacity', DRAG_OPACITY);
    event.stopImmediatePropagation();
  }

  /** Where the pointer may go, on the page. */
  generateRectMove(): Rectangle {
    const view = this.document().documentElement;
    const box = this.m_obj_rect
      ? CTFunStat.generateRectMove(this.m_obj_rect)
      : new Rectangle(scrollX, scrollY, scrollX + view.clientWidth, scrollY + view.clientHeight);
    const edge = CEMoveElement.DXY;
    return new Rectangle(box.x + edge, box.y + edge, Math.max(0, box.width - edge), Math.max(0, box.height - edge));
  }

  onMouseUpM(event: MouseEvent): void {
    if (event.button !== PRIMARY_BUTTON) return;
    this.stopMove();
    event.stopImmediatePropagation();
  }

  stopMove(): void {
    this.unlistenElement(this.document(), CTEvent.MOUSE_UP, this.onMouseUpM);
    this.unlistenElement(this.document(), CTEvent.MOUSE_MOVE, this.onMouseMoveM);
    if (this.m_pos) this.alpha = this.m_alpha;
    this.m_pos = null;
  }

  onMouseMoveM(event: MouseEvent): void {
    if (!(event.buttons & PRIMARY_HELD)) this.stopMove();
    if (!this.m_pos) return;
    const area = this.m_rect ?? this.generateRectMove();
    const x = hold(event.pageX, area.x, area.width);
    const y = hold(event.pageY, area.y, area.height);
    CTFunStat.moveElement(this.displayHTML(), x - this.m_pos.x, y - this.m_pos.y);
    this.m_pos = new Point(x, y);
  }

  setMove(f = true): void {
    if (!f) this.stopMove();
    this.m_fmove = f;
  }

  setRect(rect: Rectangle | null): void {
    this.m_rect = rect;
  }

  /** Shows what is wrong with a field of this window, and by default moves the focus there. */
  showError(
    layer: Element | null,
    obj: HTMLElement | null,
    str: string,
    focus = true,
    right = false,
    dx = 1,
    dy = 1,
  ): void {
    this.m_win_error?.showError(layer, obj, str, focus, right, dx, dy);
  }
}

function preventNativeDrag(event: Event): void {
  event.preventDefault();
}

function hold(value: number, min: number, max: number): number {
  return value < min ? min : Math.min(value, max);
}
