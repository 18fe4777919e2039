import { CTEvent } from '../../../overall/events/CTEvent';
import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';
import { CVObject } from '../../../visuals/CVObject';
import { setDrawnButton } from '../../../visuals/drawnButton';
import { EBase } from '../../../visuals/EBase';

type Layer = SVGElement | null;

/**
 * What cards and tiles have in common: a group of layers of one size, the lowest the face, the highest an unseen one
 * that takes the pointer. A hand places the group; the face alone moves in it.
 */
export abstract class CEPieceView extends CVObject {
  /** How far a piece is lifted under the pointer. */
  static readonly DEF_DX = -10;
  static readonly DEF_DY = -15;
  /** How much the veil covers. */
  static readonly DEF_BLACK = 0.4;

  m_id = 0;
  protected m_obj: Layer = null;
  protected m_black: Layer = null;
  protected m_button: Layer = null;
  /** Where the layers rest in the group, and their size. */
  protected readonly m_oldPos = new Rectangle();
  protected readonly m_coordXY = new Point();
  /** Where the face stands under the pointer, and where when it is chosen. */
  protected m_shift = new Point(CEPieceView.DEF_DX, CEPieceView.DEF_DY);
  protected m_setPos = new Point(0, CEPieceView.DEF_DY - 3);

  /** Over an element that exists, or in a new group of the page. */
  constructor(display: SVGElement | Document) {
    super();
    this.create(display instanceof Document ? EBase.createGroupSvg(display) : display);
  }

  override onDestroy(): void {
    this.removeParentChild();
    this.clear();
    super.onDestroy();
  }

  clear(): void {
    this.setButton(false);
    for (const layer of this.layers()) CVObject.removeChildLUL(layer);
    this.m_obj = null;
    this.m_black = null;
    this.m_button = null;
    this.m_id = 0;
  }

  get width(): number {
    return this.m_oldPos.width;
  }

  set width(width: number) {
    if (width === this.m_oldPos.width) return;
    this.m_oldPos.width = width;
    for (const layer of this.layers()) if (layer) EBase.setAttribute(layer, 'width', width);
  }

  get height(): number {
    return this.m_oldPos.height;
  }

  set height(height: number) {
    if (height === this.m_oldPos.height) return;
    this.m_oldPos.height = height;
    for (const layer of this.layers()) if (layer) EBase.setAttribute(layer, 'height', height);
  }

  get x(): number {
    return this.m_coordXY.x;
  }

  set x(x: number) {
    this.setCoord(x, this.y);
  }

  get y(): number {
    return this.m_coordXY.y;
  }

  set y(y: number) {
    this.setCoord(this.x, y);
  }

  setCoord(x: number, y: number): void {
    if (x === this.x && y === this.y) return;
    this.m_coordXY.x = x;
    this.m_coordXY.y = y;
    this.m_display?.setAttribute('transform', `matrix( 1, 0, 0, 1, ${x},${y})`);
  }

  abstract onMouse(event: Event): void;
  abstract onMouseClick(event: Event | null, send?: boolean): void;

  /** What a screen reader calls the piece. */
  protected abstract getSign(): string;

  updateLanguage(): void {
    if (this.m_button?.hasAttribute('role')) setDrawnButton(this.m_button, this.getSign());
  }

  /** From the lowest up. */
  protected layers(): Layer[] {
    return [this.m_obj, this.m_black, this.m_button];
  }

  /** A size of 0 stays what the drawing has. */
  resizeObj(layer: Layer): void {
    if (!layer) return;
    const { x, y, width, height } = this.m_oldPos;
    const size = { x, y, width: width || Number.NaN, height: height || Number.NaN };
    for (const [name, value] of Object.entries(size)) EBase.setAttribute(layer, name, value);
  }

  protected addLayer(layer: Layer, isShown = false): Layer {
    this.resizeObj(layer);
    if (!isShown) CVObject.setDisplayNone(layer);
    return CVObject.appendChildLUL(this.m_display, layer);
  }

  protected addButton(button: Layer): void {
    if (button) {
      button.classList.add('vmcl_piece_button');
      button.style.fillOpacity = '0';
    }
    this.m_button = this.addLayer(button, true);
  }

  /** Whether the piece answers the pointer. */
  protected setButton(isActive: boolean): void {
    const button = this.m_button;
    if (!button) return;
    if (isActive) {
      this.listenElement(button, CTEvent.MOUSE_OUT, this.onMouse);
      this.listenElement(button, CTEvent.MOUSE_OVER, this.onMouse);
      this.listenElement(button, CTEvent.MOUSE_DOWN, this.onMouseClick);
    } else {
      this.unlistenElement(button, CTEvent.MOUSE_OUT, this.onMouse);
      this.unlistenElement(button, CTEvent.MOUSE_OVER, this.onMouse);
      this.unlistenElement(button, CTEvent.MOUSE_DOWN, this.onMouseClick);
    }
    // without its role the styles hide the part; its name stays for the next turn
    if (isActive) setDrawnButton(button, this.getSign());
    else button.removeAttribute('role');
  }

  /** The face stands that far from its rest. */
  protected moveFace(offset: Point | null): void {
    const { x, y } = this.m_oldPos;
    if (!this.m_obj) return;
    EBase.setAttribute(this.m_obj, 'x', x + (offset?.x ?? 0));
    EBase.setAttribute(this.m_obj, 'y', y + (offset?.y ?? 0));
  }

  protected setVeil(isShown: boolean, opacity: number): void {
    const veil = this.m_black;
    if (!veil) return;
    CVObject.setVisibleD(veil, isShown);
    if (isShown && veil.style.fillOpacity !== String(opacity)) veil.style.fillOpacity = String(opacity);
  }
}
