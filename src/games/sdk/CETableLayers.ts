import { CTBaseConst } from '../../base/CTBaseConst';
import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import { CESwimUot } from '../../overall/elements/windows/CESwimUot';
import { CTEvent } from '../../overall/events/CTEvent';
import { Point } from '../../overall/object/Point';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CTAnimAtOnce } from './anim/CTAnimAtOnce';
import type { CTAnimation } from './anim/CTAnimation';
import { CTAnimationDelay } from './anim/CTAnimationDelay';
import { CTAnimationFun } from './anim/CTAnimationFun';
import { CTAnimQueue } from './anim/CTAnimQueue';
import type { CEPlaceGame } from './CEPlaceGame';
import { CETableFocus } from './CETableFocus';
import type { CTBaseGame } from './CTBaseGame';
import type { CTTableGame } from './CTTableGame';
import { gameNotice } from './gameNotice';

/**
 * What every table screen stands on: its layers from below (table, things in flight, notices, windows), the two
 * queues of animations and the game's sounds. While a window is open, the table beneath takes no input.
 */
export class CETableLayers extends CVObject {
  /** Set by `init`, as the table's element. */
  m_table!: CTTableGame;
  protected m_table_e: Element | null = null;
  /** By position on the screen; 0 is the seat in front. */
  m_places_v: CEPlaceGame[] = [];
  readonly m_layer_common: CVLayer;
  readonly m_layer_anim: SVGSVGElement;
  readonly m_layer_g_swim: CVLayer;
  readonly m_layer_dialog: CEDialogs;
  /** One animation after the other, and all side by side. */
  readonly m_anim_queue = new CTAnimQueue();
  readonly m_anim_atonce = new CTAnimAtOnce();
  protected readonly m_win_wait_pl: CESwimUot;
  protected m_str_wait = '';
  /** The player has left: what still waits in the queues ends in silence. */
  protected m_closing = false;
  private readonly m_focus: CETableFocus;
  private m_table_notice: CESwimUot | null = null;
  /** The frame in which the waiting notice finds its place. */
  private m_wait_frame = 0;

  constructor(readonly m_base: CTBaseGame) {
    super();
    this.m_layer_common = new CVLayer(this.addLayer('vm_cl_layer_common'));
    this.m_layer_anim = EBase.createSvg(this.getDocument());
    this.m_layer_anim.setAttribute('class', 'vm_cl_layer_game_anim');
    CVObject.appendChildLUL(m_base.getWindow(), this.m_layer_anim);
    this.m_layer_g_swim = new CVLayer(this.addLayer('vm_cl_layer_swim'));
    this.m_layer_dialog = new CEDialogs(this.addLayer('vm_cl_layer_modal'));
    this.listenTo(this.m_layer_dialog, CEDialogs.EVENT_NOEPTY_DIALOG, this.onLockTable);
    this.listenTo(this.m_layer_dialog, CEDialogs.EVENT_EPTY_DIALOG, this.onUnlockTable);
    this.m_win_wait_pl = new CESwimUot(this.getDocument());
    this.m_focus = new CETableFocus(this.m_layer_common.getLayer(), (step) => this.addStep(step));
  }

  private addLayer(className: string): HTMLElement {
    const layer = this.getDocument().createElement('div');
    layer.className = className;
    CVObject.appendChildLUL(this.m_base.getWindow(), layer);
    return layer;
  }

  override onDestroy(): void {
    cancelAnimationFrame(this.m_wait_frame);
    this.m_focus.destroy();
    this.m_win_wait_pl.destroy();
    this.m_table_notice?.destroy();
    this.m_layer_dialog.observerStop();
    CVObject.removeChildScene(this.m_layer_dialog.getLayer());
    this.m_layer_common.setUnLock();
    super.onDestroy();
  }

  getCore(): CTBaseGame {
    return this.m_base;
  }

  getDocument(): Document {
    return this.m_base.getWindow().ownerDocument;
  }

  override document(): Document {
    return this.getDocument();
  }

  /** The first element of a class on the table. */
  getResInTable<E extends Element = HTMLElement>(className: string): E | null {
    return CVObject.getElementObj<E>(this.m_table_e, className);
  }

  /** Lies over the table in the page's own coordinates. */
  getLayerAnim(): SVGSVGElement {
    return this.m_layer_anim;
  }

  getLayerGSwim(): HTMLElement {
    return this.m_layer_g_swim.getLayer();
  }

  getPlaceV(pos: number): CEPlaceGame {
    return this.m_places_v[pos];
  }

  /** An idle queue begins within the call. */
  addAnimQueue(animation: CTAnimation): void {
    this.m_anim_queue.push(animation);
  }

  /** Runs when all that is in the queue has come to rest; at once when nothing is. A method may be given unbound. */
  addStep(step: () => void): void {
    this.addAnimQueue(new CTAnimationFun(CTEvent.CBind(this, step)));
  }

  /** Keeps the queue waiting for so many milliseconds. */
  addPause(time: number): void {
    this.addAnimQueue(new CTAnimationDelay(time));
  }

  /** Brings everything in the queue to its end at once, in order. */
  stopAnimQueue(): void {
    this.m_anim_queue.stop();
  }

  addAnimAtOnce(animation: CTAnimation): void {
    this.m_anim_atonce.push(animation);
  }

  stopAnimAtOnce(): void {
    this.m_anim_atonce.stop();
  }

  /** Plays a sound of the game's list, once the frame that asks for it is drawn: a browser takes its time to begin. */
  startSoundStr(id: string): void {
    if (this.m_closing) return;
    CTBaseConst.addFunRunQueryFreeCursor(CTSoundConst.playSoundObject, this.m_base.getAudioObj(id));
  }

  /** A short notice in the middle of the table, or of one of its parts. The next one takes its place. */
  showMsg(text: string, part: Element | null = this.getResInTable('eo_table_view') ?? this.m_table_e): void {
    if (!part?.isConnected) return; // off the page it has no place
    const { x, y, width, height } = part.getBoundingClientRect();
    this.m_table_notice ??= gameNotice(this.getDocument());
    this.m_table_notice.showCoord(this.getLayerGSwim(), new Point(x + width / 2, y + height / 2), text, 0, 0);
  }

  /** Takes the notice away before its time. */
  hideMsg(): void {
    this.m_table_notice?.removeParentChild();
  }

  /** The waiting notice is placed by the size of the table. */
  onResize(): void {
    this.centreWaiting();
  }

  /** Waits for the frame: measuring now would lay out a table that is still being built. */
  private centreWaiting(): void {
    cancelAnimationFrame(this.m_wait_frame);
    if (!this.m_win_wait_pl.parent) return;
    this.m_wait_frame = requestAnimationFrame(() => this.m_win_wait_pl.setPositionLayerCenter());
  }

  /** Tells that the table waits for players, until it is called with false. */
  protected showWaiting(show: boolean): void {
    if (show === !!this.m_win_wait_pl.parent) return;
    if (show) CVObject.appendChildLUL(this.m_layer_common.getLayer(), this.m_win_wait_pl.displayHTML());
    else this.m_win_wait_pl.removeParentChild();
    this.centreWaiting();
  }

  protected updateWaiting(text: string): void {
    this.m_str_wait = text;
    this.m_win_wait_pl.init(false, false, Number.NaN, Number.NaN, Number.NaN, 0.8);
    this.m_win_wait_pl.setText(text);
    this.centreWaiting();
  }

  private onLockTable(): void {
    this.m_layer_common.setLock();
  }

  private onUnlockTable(): void {
    this.m_layer_common.setUnLock();
  }
}
