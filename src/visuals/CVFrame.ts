import { CEDialogs } from '../overall/elements/windows/CEDialogs';
import { CTEvent } from '../overall/events/CTEvent';
import { CTFrameLoop } from '../overall/events/CTFrameLoop';
import { CVLayer } from './CVLayer';
import { CVObject } from './CVObject';

/** The smallest change of opacity that is written. */
const MIN_STEP = 0.005;

/**
 * The base of the large screens: a stack of layers, one for each kind of content. While a window is open on the modal
 * layer, the layers below it take no input, and after a pause a backdrop darkens the main content.
 */
export class CVFrame extends CVObject {
  static readonly LAYER_COMMON_ID = 'VM_layer_common';
  static readonly LAYER_DOPOLN_ID = 'VM_layer_dopoln';
  static readonly LAYER_SWIM_TOOLS_ID = 'VM_layer_swim_tools';
  static readonly LAYER_ANIMAT_ID = 'VM_layer_anim';
  static readonly LAYER_MODAL_ID = 'VM_layer_modal';
  static readonly LAYER_ERROR_ID = 'VM_layer_error';
  static readonly LAYER_SWIM_MESS_ID = 'VM_layer_swim_mess';
  static readonly LAYER_CONSOLE_ID = 'VM_layer_console';

  /** Milliseconds from the first window to the first darkening. */
  static readonly m_pause = 2000;
  /** Milliseconds from transparent to `m_alfa`. */
  static readonly m_delay = 3000;
  /** Milliseconds in which frames change nothing. */
  static readonly m_delta = 300;
  static readonly m_alfa = 0.5;

  protected m_layerCommon!: CVLayer;
  protected m_layerDop!: CVLayer;
  protected m_layerSwimTools!: CVLayer;
  protected m_layerAnim!: CVLayer;
  protected m_layerModal!: CEDialogs;
  protected m_layerError!: CVLayer;
  protected m_layerSwimMess!: CVLayer;
  protected m_layerConsole!: CVLayer;
  /** The backdrop; on the page only while a window is open. */
  private m_fon_black: HTMLElement | null = null;
  /** The clock's readings at the start of the fade and at its last frame. */
  private m_timer_start = 0;
  private m_timer_step = 0;

  /** Takes the layers of the page, or with `fresh` builds new ones, which the screen puts where it needs them. */
  override create(root: Element | null, fresh = false): boolean {
    if (!super.create(root)) return false;
    const find = (id: string, className = '') => getLayerElement(this.document(), id, fresh, className);
    this.m_layerCommon = new CVLayer(find(CVFrame.LAYER_COMMON_ID, 'vm_cl_layer_common'));
    this.m_layerDop = new CVLayer(find(CVFrame.LAYER_DOPOLN_ID));
    this.m_layerSwimTools = new CVLayer(find(CVFrame.LAYER_SWIM_TOOLS_ID));
    this.m_layerAnim = new CVLayer(find(CVFrame.LAYER_ANIMAT_ID));
    this.m_layerModal = new CEDialogs(find(CVFrame.LAYER_MODAL_ID, 'vm_cl_layer_modal'));
    this.m_layerError = new CVLayer(find(CVFrame.LAYER_ERROR_ID));
    this.m_layerSwimMess = new CVLayer(find(CVFrame.LAYER_SWIM_MESS_ID, 'vm_cl_layer_swim'));
    this.m_layerConsole = new CVLayer(find(CVFrame.LAYER_CONSOLE_ID));
    this.m_layerModal.addEventListener(CEDialogs.EVENT_NOEPTY_DIALOG, CTEvent.CBind(this, this.onActivModal));
    this.m_layerModal.addEventListener(CEDialogs.EVENT_EPTY_DIALOG, CTEvent.CBind(this, this.onUnActivModal));
    this.m_fon_black = createBackdrop(this.document());
    return true;
  }

  override onDestroy(): void {
    if (this.m_display) {
      this.onUnActivModal();
      for (const layer of this.listLayers()) CVObject.removeChildScene(layer.getLayer());
      this.m_layerModal.removeEventListener(CEDialogs.EVENT_NOEPTY_DIALOG, CTEvent.CBind(this, this.onActivModal));
      this.m_layerModal.removeEventListener(CEDialogs.EVENT_EPTY_DIALOG, CTEvent.CBind(this, this.onUnActivModal));
      this.m_layerModal.clearDialogs();
    }
    super.onDestroy();
  }

  layerCommon(): HTMLElement {
    return this.m_layerCommon.getLayer();
  }

  layerDop(): HTMLElement {
    return this.m_layerDop.getLayer();
  }

  layerSwimTools(): HTMLElement {
    return this.m_layerSwimTools.getLayer();
  }

  layerAnim(): HTMLElement {
    return this.m_layerAnim.getLayer();
  }

  layerError(): HTMLElement {
    return this.m_layerError.getLayer();
  }

  layerConsole(): HTMLElement {
    return this.m_layerConsole.getLayer();
  }

  /** The layer object itself: windows are put on it by its own operations. */
  layerModal(): CEDialogs {
    return this.m_layerModal;
  }

  layerSwimMess(): CVLayer {
    return this.m_layerSwimMess;
  }

  protected onActivModal(): void {
    for (const layer of this.listLocked()) layer.setLock();
    this.layerCommon().style.webkitUserSelect = 'none';
    if (this.m_fon_black) {
      CVObject.removeChildScene(this.m_fon_black);
      this.m_layerAnim.addChild(this.m_fon_black);
      this.m_fon_black.style.opacity = '0';
    }
    CTFrameLoop.addEventFrame(CTEvent.CBind(this, this.onTen));
    this.m_timer_start = performance.now();
    this.m_timer_step = this.m_timer_start;
  }

  protected onUnActivModal(): void {
    for (const layer of this.listLocked()) layer.setUnLock();
    this.layerCommon().style.webkitUserSelect = '';
    this.disableTen();
  }

  protected disableTen(): void {
    if (!this.m_fon_black) return;
    CVObject.removeChildScene(this.m_fon_black);
    this.m_fon_black.style.opacity = '0';
    this.endFade();
    this.m_timer_start = 0;
    this.m_timer_step = 0;
  }

  /** One frame of the fade. It follows the clock, so a slow display arrives at the same time. */
  protected onTen(): void {
    if (!this.m_fon_black?.parentNode) {
      this.endFade();
      return;
    }
    this.m_timer_step = performance.now();
    const elapsed = this.m_timer_step - this.m_timer_start;
    const part = Math.min((elapsed - CVFrame.m_pause) / CVFrame.m_delay, 1);
    if (elapsed < CVFrame.m_delta || part <= 0) return;
    if (part === 1) this.endFade();
    const alfa = CVFrame.m_alfa * part;
    const style = this.m_fon_black.style;
    if (Math.abs(alfa - Number(style.opacity)) > MIN_STEP) style.opacity = String(alfa);
  }

  private endFade(): void {
    CTFrameLoop.delEventFrame(CTEvent.CBind(this, this.onTen));
  }

  private listLocked(): CVLayer[] {
    return [this.m_layerCommon, this.m_layerDop, this.m_layerSwimTools, this.m_layerAnim];
  }

  private listLayers(): (CVLayer | CEDialogs)[] {
    return [...this.listLocked(), this.m_layerModal, this.m_layerError, this.m_layerSwimMess, this.m_layerConsole];
  }
}

function getLayerElement(page: Document, id: string, fresh: boolean, className: string): HTMLElement {
  const element = fresh ? page.createElement('div') : page.getElementById(id);
  if (!element) throw new Error(`The page has no layer ${id}`);
  if (fresh && className) element.className = className;
  return element;
}

function createBackdrop(page: Document): HTMLElement {
  const backdrop = page.createElement('div');
  const style = { width: '100%', height: '100%', position: 'absolute', backgroundColor: '#000000', opacity: '1' };
  Object.assign(backdrop.style, style);
  return backdrop;
}
