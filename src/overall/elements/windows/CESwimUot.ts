import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';
import { CTEvent } from '../../events/CTEvent';
import { CTTimer } from '../../events/CTTimer';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { Point } from '../../object/Point';
import { TextField } from '../controls/TextField';

const TICK = 100;
/** The anchor lies this far right of a field's left edge, and this far above or below its middle. */
const ANCHOR_X = 15;
const ANCHOR_Y = 10;
const TAIL_WIDTH = 40;

/** Where the notice would begin on the page without an offset of its own, and the box's left edge from there. */
interface TLaidBox {
  readonly origin: Point;
  readonly left: number;
  readonly width: number;
}

/**
 * A small text box with a tail that points at a field or a place of the page, fades out after a while and takes
 * itself off the page, after a press with "click". Its owner makes it once, shows it as often as needed and destroys it.
 */
export class CESwimUot extends CVObject {
  static readonly DEFAULT_CLASS_SWIMUOT = 'vmcl_tooltip';
  /** Milliseconds: shown, fading, fully opaque under the pointer. */
  static readonly DEFAULT_TIME_LIVE = 4000;
  static readonly DEFAULT_TIME_ALPHA = 3000;
  static readonly DEFAULT_TIME_MOUSE = 5000;
  static readonly DEFAULT_ALPHA = 0.8;

  private readonly m_text: TextField;
  private readonly m_text_el: HTMLElement;
  private readonly m_root: HTMLElement;
  private readonly m_content: HTMLElement;
  /** Tails for a box right below, right above, left below and left above its anchor. */
  private readonly m_an1: SVGElement;
  private readonly m_an2: SVGElement;
  private readonly m_an3: SVGElement;
  private readonly m_an4: SVGElement;
  private readonly m_timer = new CTTimer(TICK);
  private m_time_live = CESwimUot.DEFAULT_TIME_LIVE;
  private m_time_alpha = CESwimUot.DEFAULT_TIME_ALPHA;
  private m_time_mouse = CESwimUot.DEFAULT_TIME_MOUSE;
  /** Milliseconds before the fade of the present show. */
  private m_cur_time_live = CESwimUot.DEFAULT_TIME_LIVE;
  private m_alpha = CESwimUot.DEFAULT_ALPHA;
  private m_mouse = true;
  private m_close_click = true;
  /** What the notice points at, and where the notice begins from there. */
  private m_field: Element | null = null;
  private m_from_field = new Point();

  constructor(doc: Document) {
    super();
    this.m_root = createBlock(doc, 'position:relative;width:0px;height:0px;overflow:visible');
    this.m_content = createBlock(doc, 'position:relative;display:inline-block');
    this.m_text_el = createBlock(doc, '');
    this.m_text_el.className = CESwimUot.DEFAULT_CLASS_SWIMUOT;
    this.m_text_el.setAttribute('role', 'alert');
    this.m_text_el.onmousedown = () => false; // a press leaves the focus in the field, and a phone's keyboard open
    this.m_text = new TextField(this.m_text_el);
    this.m_root.append(this.m_content);
    this.m_content.append(this.m_text_el);
    this.m_an1 = CESwimUot.createAn(doc, '#vm_lobby_tooltip_an1');
    this.m_an2 = CESwimUot.createAn(doc, '#vm_lobby_tooltip_an2');
    this.m_an3 = CESwimUot.createAn(doc, '#vm_lobby_tooltip_an3');
    this.m_an4 = CESwimUot.createAn(doc, '#vm_lobby_tooltip_an4');
    this.create(this.m_root);
    this.setClassName('vmcl_tooltip_color_def');
    this.m_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
  }

  /** A tail that shows a symbol of the lobby's library. */
  static createAn(doc: Document, name: string): SVGElement {
    const tail = EBase.createSvg(doc);
    tail.setAttribute('viewBox', '0 0 40 20');
    tail.setAttribute('preserveAspectRatio', 'none');
    tail.setAttribute('class', 'vmcl_tooltip_svg_an');
    tail.append(EBase.createUseSvg(doc, name));
    return tail;
  }

  override onDestroy(): void {
    this.hide();
    this.m_text.destroy();
    super.onDestroy();
  }

  override removeParentChild(): boolean {
    this.m_timer.stop();
    return super.removeParentChild();
  }

  setClassName(className: string): void {
    this.m_root.className = className;
  }

  getTextField(): TextField {
    return this.m_text;
  }

  clearAngl(): void {
    for (const tail of [this.m_an1, this.m_an2, this.m_an3, this.m_an4]) tail.remove();
  }

  /** What is no number keeps its value. `mouse`: react to the pointer; `close_click`: a click takes the notice away. */
  init(
    mouse = true,
    _rect = false,
    time_live = Number.NaN,
    time_alpha = Number.NaN,
    time_mouse = Number.NaN,
    alpha = Number.NaN,
    _color_begin = Number.NaN,
    _color_end = Number.NaN,
    _format: unknown = null,
    close_click = false,
  ): void {
    this.m_time_live = numberOr(time_live, this.m_time_live);
    this.m_time_alpha = numberOr(time_alpha, this.m_time_alpha);
    this.m_time_mouse = numberOr(time_mouse, this.m_time_mouse);
    this.m_alpha = numberOr(alpha, this.m_alpha);
    this.m_mouse = mouse;
    this.m_close_click = close_click;
  }

  /** For a notice that lies over fields: nothing of them shows through. */
  setOpaque(): void {
    this.m_alpha = 1;
  }

  setText(str: string, html = false): void {
    if (html) this.m_text.htmlText = str;
    else this.m_text.text = str;
  }

  redrawRect(str: string, dx = 1, dy = 1, html = false): void {
    this.setText(str, html);
    this.updateRect(dx, dy);
  }

  /** Lays the box right of (below) its anchor for 1, left of (above) it for -1, centred for 0 and 0. */
  updateRect(dx = 1, dy = 1): void {
    this.layBox(dx, dy);
  }

  /** Reads all sizes at one moment: each reading after a change makes the browser lay the page out. */
  private layBox(dx: number, dy: number): TLaidBox {
    const style = this.m_content.style;
    style.left = style.top = '';
    const tail = dx && dy ? this.addTail(dx, dy) : null;
    if (!tail) this.clearAngl();
    const [root, box, text] = [this.m_root, this.m_content, this.m_text_el].map((part) => part.getBoundingClientRect());
    const isCentre = !dx && !dy;
    const left = isCentre ? -box.width / 2 : dx < 0 && dy ? -box.width : 0;
    if (tail) tail.style.left = dx > 0 ? '' : `${text.width - TAIL_WIDTH}px`;
    if (left) style.left = `${left}px`;
    if (isCentre || (dy < 0 && dx)) style.top = `${isCentre ? -box.height / 2 : -box.height}px`;
    this.m_timer.stop();
    this.m_cur_time_live = this.m_time_live;
    this.setOpacity(this.m_alpha);
    this.listenPointer(this.m_mouse, this.m_close_click);
    return { origin: this.findOrigin(root), left: box.left + left - root.left, width: box.width };
  }

  startTimer(): void {
    this.m_timer.reset();
    this.m_timer.start();
  }

  onTimer(): void {
    this.followField();
    const left = this.m_cur_time_live + this.m_time_alpha - this.m_timer.currentCount * TICK;
    if (left <= 0) this.hide();
    else if (left < this.m_time_alpha) this.setOpacity((this.m_alpha * left) / this.m_time_alpha);
  }

  onMouse(event: Event): void {
    if (event.type === CTEvent.EVENT_CLICK) {
      this.removeParentChild();
      if (event instanceof MouseEvent) focusField(event);
      this.eventCast(CTEvent.EVENT_CLICK);
    } else if (event.type === CTEvent.MOUSE_OVER) {
      this.restart(this.m_time_mouse, 1);
    } else if (Number.parseFloat(this.m_content.style.opacity) > this.m_alpha) {
      this.restart(0, this.m_alpha);
    }
  }

  /** Centred in the layer, until the owner takes the notice away. */
  setPositionLayerCenter(layer: Element | null = null): void {
    const place = layer ?? this.m_root.parentElement;
    if (!place) return;
    this.attach(place);
    const { left, top, width, height } = place.getBoundingClientRect();
    // The notice begins behind the layer's content, wherever that ends.
    const { origin } = this.layBox(0, 0);
    this.setPosition(Math.max(0, left + width / 2 - origin.x), top + height / 2 - origin.y);
  }

  /** Shows a text beside an element. Without dx and dy it opens towards the larger part of the page. */
  showError(
    layer: Element | null,
    obj: Element | null,
    str: string,
    focus = true,
    _right = false,
    dx = Number.NaN,
    dy = Number.NaN,
  ): void {
    if (!layer || !obj) return;
    this.attach(layer); // may move the element
    const box = obj.getBoundingClientRect();
    this.showAt(layer, str, box, box.height / 2, dx, dy);
    this.m_from_field = this.measureFrom(obj);
    this.m_field = obj;
    if (focus && (obj instanceof HTMLElement || obj instanceof SVGElement)) obj.focus();
    this.startTimer();
  }

  showCoord(layer: Element | null, coord: Point | null, str: string, dx = Number.NaN, dy = Number.NaN): void {
    if (!layer || !coord) return;
    this.showAt(layer, str, coord, 0, dx, dy);
    this.startTimer();
  }

  /**
   * Somebody types: who was told what is wrong with a field has read it. Any other notice may have come while they were
   * typing, and goes only if it lies over their field.
   */
  makeWay(typed: Element): void {
    const isRefusal = this.m_field?.getAttribute('aria-invalid') === 'true';
    const [notice, field] = [this.m_text_el, typed].map((part) => part.getBoundingClientRect());
    const isBeside = notice.right <= field.left || field.right <= notice.left;
    const isOver = !isBeside && notice.top < field.bottom && field.top < notice.bottom;
    if (isRefusal || isOver) this.removeParentChild();
  }

  /** A phone's keyboard that opens or closes moves the window, and the field with it. */
  private followField(): void {
    if (!this.m_field?.getClientRects().length) return;
    const { x, y } = this.measureFrom(this.m_field);
    const [dx, dy] = [this.m_from_field.x - x, this.m_from_field.y - y];
    if (!dx && !dy) return;
    const { left, top } = this.m_root.style;
    this.setPosition(Number.parseFloat(left) + dx, Number.parseFloat(top) + dy);
  }

  private measureFrom(field: Element): Point {
    const [root, box] = [this.m_root, field].map((part) => part.getBoundingClientRect());
    return new Point(root.left - box.left, root.top - box.top);
  }

  private showAt(layer: Element, str: string, at: { x: number; y: number }, middle: number, dx: number, dy: number) {
    this.m_field = null;
    const { clientWidth, clientHeight } = layer.ownerDocument.documentElement;
    const roomy = at.x * 2 > clientWidth ? -1 : 1;
    const side = numberOr(dx, roomy);
    const above = numberOr(dy, at.y * 2 > clientHeight ? -1 : 1);
    this.attach(layer);
    this.setText(str);
    const x = at.x + ANCHOR_X;
    let box = this.layBox(side, above);
    // on a narrow screen the side that was asked for may have no room
    if (side < 0 && roomy > 0 && x < box.width) box = this.layBox(roomy, above);
    const { origin } = box;
    const left = Math.max(-box.left, Math.min(x, clientWidth - box.left - box.width));
    this.setPosition(left - origin.x, at.y - origin.y + middle + ANCHOR_Y * above);
  }

  private attach(layer: Element): void {
    if (layer.lastChild !== this.m_root) CVObject.appendChildLUL(layer, this.m_root);
  }

  /** The notice still stands where it was shown last: at the same place nothing is written. */
  private findOrigin({ left, top }: DOMRect): Point {
    const { style } = this.m_root;
    return new Point(left - (Number.parseFloat(style.left) || 0), top - (Number.parseFloat(style.top) || 0));
  }

  private setPosition(left: number, top: number): void {
    this.m_root.style.left = `${roundPlace(left)}px`;
    this.m_root.style.top = `${roundPlace(top)}px`;
  }

  private addTail(dx: number, dy: number): SVGElement {
    const [tail, mirrored] = dy > 0 ? [this.m_an1, this.m_an3] : [this.m_an2, this.m_an4];
    const shown = dx > 0 ? tail : mirrored;
    if (shown.parentNode) return shown;
    this.clearAngl();
    if (dy > 0) this.m_content.prepend(shown);
    else this.m_content.append(shown);
    return shown;
  }

  private setOpacity(opacity: number): void {
    this.m_content.style.opacity = String(opacity);
  }

  private restart(timeLive: number, opacity: number): void {
    this.m_cur_time_live = timeLive;
    this.setOpacity(opacity);
    this.startTimer();
  }

  private hide(): void {
    this.listenPointer(false, false);
    this.removeParentChild();
  }

  private listenPointer(hover: boolean, click: boolean): void {
    for (const type of [CTEvent.MOUSE_OVER, CTEvent.MOUSE_OUT, CTEvent.EVENT_CLICK]) {
      this.unlistenElement(this.m_text_el, type, this.onMouse);
      if (type === CTEvent.EVENT_CLICK ? click : hover) this.listenElement(this.m_text_el, type, this.onMouse);
    }
  }
}

/** Who presses where an empty field can be seen around the notice means that field; a filled one is not written in. */
function focusField({ clientX, clientY }: MouseEvent): void {
  const covered = document.elementFromPoint(clientX, clientY);
  const isField = covered instanceof HTMLInputElement || covered instanceof HTMLTextAreaElement;
  if (isField && !covered.value) covered.focus();
}

/** Quarters of a pixel are laid out exactly, so that reading a place gives what was written. */
function roundPlace(place: number): number {
  return Math.round(place * 4) / 4;
}

function createBlock(doc: Document, style: string): HTMLElement {
  const block = doc.createElement('div');
  block.style.cssText = style;
  return block;
}

function numberOr(value: number, other: number): number {
  return Number.isNaN(value) ? other : value;
}
