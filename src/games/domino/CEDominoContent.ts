import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';
import { EBase } from '../../visuals/EBase';
import { CEObjContent, type IObjEvent } from '../sdk/anim/CEObjContent';
import { CTConstGames } from '../sdk/CTConstGames';
import { CTDomino } from './CTDomino';

/** The context of a tile's events. */
export interface IDominoEvent extends IObjEvent {
  /** It happened on the lock button. */
  readonly lock: boolean;
}

/** A screen reader says it in its own language. */
const PADLOCK = '\u{1F512}';

/**
 * A tile in a hand or on the board. A double may have a second button below it, which chooses to lay it locked, and may
 * lie face down under a lock.
 */
export class CEDominoContent extends CEObjContent {
  static readonly DEF_W_DOMINO = 38;
  static readonly DEF_H_DOMINO = 72;
  /** The back and the lock sign. */
  static readonly ACTION_LOCK = 32;
  /** Chosen to be laid locked. */
  static readonly ACTION_LOCK_SELECT = 64;
  /** The lock button is under the pointer. */
  static readonly ACTION_LOCK_OVER = 128;

  declare private m_lock_obj: SVGElement | null;
  declare private m_s_lock: SVGElement | null;
  declare private m_s_lock_click: SVGElement | null;
  declare private m_s_lock_over: SVGElement | null;
  declare private m_button_lock: SVGElement | null;

  static getObjectDomino(page: Document, id: number, height = 0): SVGElement {
    return CTDomino.getDominoObj(page, id, height);
  }

  override init(id = 0, height = 0, width = 0): void {
    if (this.m_obj) return;
    super.init(id, height, width);
    const page = this.document();
    this.m_lock_obj = this.addLayer(CTDomino.getDominoLock(page));
    this.m_s_lock = this.addLockPart(CTDomino.getDominoSelectLock(page));
    this.m_s_lock_click = this.addLockPart(CTDomino.getDominoSelectLockClick(page));
    this.m_s_lock_over = this.addLockPart(CTDomino.getDominoSelectLockOver(page));
    CVObject.appendChildLUL(this.m_display, this.m_button);
    this.m_button_lock = this.addLockPart(this.onGetButtonLock());
    Object.assign(this.m_button_lock.style, { fillOpacity: '0', cursor: 'pointer' });
  }

  override clear(): void {
    this.setLockButton(false);
    for (const part of [this.m_s_lock, this.m_s_lock_click, this.m_s_lock_over, this.m_button_lock]) {
      CVObject.removeChildLUL(part);
    }
    super.clear();
  }

  override setActions(mask = 0): void {
    const both = CEDominoContent.ACTION_LOCK_SELECT | CEDominoContent.ACTION_LOCK_OVER;
    this.setLockButton((mask & both) === both);
    super.setActions(mask);
  }

  override setFSets(mask = 0): void {
    const { ACTION_LOCK, ACTION_LOCK_SELECT, ACTION_LOCK_OVER } = CEDominoContent;
    const before = this.m_fsets;
    super.setFSets(mask);
    const changed = before ^ this.m_fsets;
    if (changed & ACTION_LOCK) CVObject.setVisibleD(this.m_lock_obj, this.isSets(ACTION_LOCK));
    if (changed & ACTION_LOCK && this.m_obj) this.onChangeObject(this.m_obj, this.m_id);
    if (changed & ACTION_LOCK_SELECT) CVObject.setVisibleD(this.m_s_lock_click, this.isSets(ACTION_LOCK_SELECT));
    if (changed & ACTION_LOCK_OVER) CVObject.setVisibleD(this.m_s_lock_over, this.isSets(ACTION_LOCK_OVER));
  }

  /** The tile can be played; with `lock`, a double also locked. */
  setUnLockBase(lock = false): void {
    const { ACTION_S_CLICK, ACTION_S_OVER, ACTION_BLACK, ACTION_LOCK_SELECT, ACTION_LOCK_OVER } = CEDominoContent;
    const locking = lock && CTDomino.isDoubleId(this.m_id) ? ACTION_LOCK_SELECT | ACTION_LOCK_OVER : 0;
    this.setActions(this.m_actions | ACTION_S_CLICK | ACTION_S_OVER | locking);
    this.setFSets(this.m_fsets & ~ACTION_BLACK);
  }

  /** Face down under a lock. The tile keeps its id. */
  setVisibleLock(lock = true): void {
    this.setActions(this.m_actions | CEDominoContent.ACTION_LOCK);
    this.switchSet(CEDominoContent.ACTION_LOCK, lock);
  }

  override unSetClick(): void {
    this.switchSet(CEDominoContent.ACTION_S_CLICK | CEDominoContent.ACTION_LOCK_SELECT, false);
  }

  override onMouseClick(event: Event | null, send = true): void {
    if (this.isAction(CEDominoContent.ACTION_S_CLICK)) this.switchSet(CEDominoContent.ACTION_LOCK_SELECT, false);
    super.onMouseClick(event, send);
  }

  protected override onGetObject(id: number): SVGElement {
    return CTDomino.getDominoObj(this.document(), id);
  }

  protected override onChangeObject(obj: SVGElement, id: number): SVGElement {
    const face = this.isSets(CEDominoContent.ACTION_LOCK) ? CTDomino.CidNone : id;
    EBase.setAttributeHref(obj, CTDomino.CEDOMINO_NAME + face);
    return obj;
  }

  protected override onGetSOver(): SVGElement {
    return CTDomino.getDominoSover(this.document());
  }

  protected override onGetSClick(): SVGElement {
    return CTDomino.getDominoSClick(this.document());
  }

  protected override onGetBlack(): SVGElement {
    return CTDomino.getDominoBlack(this.document());
  }

  protected override onGetButton(): SVGElement {
    return CTDomino.getDominoButton(this.document(), this.height);
  }

  protected onGetButtonLock(): SVGElement {
    return CTDomino.getDominoButtonLock(this.document());
  }

  protected override getSign(): string {
    return CTDomino.getSign(this.m_id);
  }

  protected override layers(): (SVGElement | null)[] {
    return [...super.layers(), this.m_lock_obj];
  }

  protected override report(type: string, lock = false): void {
    const context: IDominoEvent = { id: this.m_id, obj: this, lock };
    this.dispatchEvent(new CTEvent(type, 0, context, null, this));
  }

  /** These parts are taller than the tile and keep their size. */
  private addLockPart(part: SVGElement): SVGElement {
    CVObject.setDisplayNone(part);
    CVObject.appendChildLUL(this.m_display, part);
    return part;
  }

  private setLockButton(isActive: boolean): void {
    const button = this.m_button_lock;
    if (!button) return;
    const listen = isActive ? this.listenElement : this.unlistenElement;
    for (const type of [CTEvent.MOUSE_OVER, CTEvent.MOUSE_OUT]) listen.call(this, button, type, this.onLockMouse);
    listen.call(this, button, CTEvent.MOUSE_DOWN, this.onLockClick);
    setDrawnButton(button, isActive ? `${this.getSign()} ${PADLOCK}` : null);
    for (const part of [button, this.m_s_lock]) CVObject.setVisibleD(part, isActive);
  }

  private onLockMouse(event: Event): void {
    if (CTBaseConst.isMobilDevice()) return;
    const isOver = event.type === CTEvent.MOUSE_OVER;
    this.switchSet(CEDominoContent.ACTION_LOCK_OVER, isOver);
    this.report(isOver ? CTConstGames.EVENT_MOUSE_IN : CTConstGames.EVENT_MOUSE_OUT, true);
  }

  private onLockClick(): void {
    this.setFSets((this.m_fsets ^ CEDominoContent.ACTION_LOCK_SELECT) & ~CEDominoContent.ACTION_S_CLICK);
    this.report(CElementsConst.EVENT_OK, true);
  }
}
