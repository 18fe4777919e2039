import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { setDrawnButton } from '../../../visuals/drawnButton';
import { EBase } from '../../../visuals/EBase';
import { CTEvent } from '../../events/CTEvent';
import { CTFunStat } from '../../object/CTFunStat';
import { CElementsConst } from '../CElementsConst';
import { fitSeatName } from './fitSeatName';

const MAX_THINGS = 5;
/** Firefox drops a picture that is set at once; milliseconds. */
const FIREFOX_PAUSE = 100;

/** A player: picture, name and up to five small things. One class for HTML avatars and the SVG seats of tables. */
export class CEAvatar extends CVObject {
  protected readonly m_image: HTMLImageElement | SVGImageElement | null;
  protected readonly m_name: HTMLElement | SVGElement | null;
  protected readonly m_name_svg_gr: SVGElement | null;
  protected readonly m_things: Element | null;
  protected readonly m_rights: Element | null;
  /** Slots of SVG avatars, by position. */
  private readonly m_arr_things: SVGImageElement[];
  private readonly m_arr_rights: SVGImageElement[];
  protected m_uid = '';
  /** The whole nick, of which a seat may show only the beginning. */
  private m_whole_name = '';
  private m_pause: ReturnType<typeof setTimeout> | undefined;

  /** A click on the picture opens the player's profile, or with `m_fprofile` false raises "click" with the user id. */
  constructor(
    display: Element,
    private readonly m_fprofile = true,
  ) {
    super();
    this.create(display);
    this.m_image = this.getElObject<HTMLImageElement | SVGImageElement>('eo_image_view');
    this.m_name = this.getElObject<HTMLElement | SVGElement>('eo_name_view');
    this.m_name_svg_gr = this.getElObject<SVGElement>('eo_name_view_svg_gr');
    this.m_things = this.getElObject('eo_list_left');
    this.m_rights = this.getElObject('eo_list_reght');
    const isSvg = this.m_image instanceof SVGElement;
    if (isSvg) EBase.removeAttributeHref(this.m_image);
    this.m_arr_things = isSvg ? findSlots(this.m_things) : [];
    this.m_arr_rights = isSvg ? findSlots(this.m_rights) : [];
    this.clear();
    this.listenElement(this.m_image, CTEvent.MOUSE_CLICK, this.onClickAvatar);
  }

  /** Takes the things away. */
  clear(): void {
    for (const slot of [...this.m_arr_things, ...this.m_arr_rights]) CVObject.setDisplayNone(slot);
    if (this.m_image instanceof SVGElement) return;
    this.m_things?.replaceChildren();
    this.m_rights?.replaceChildren();
  }

  override onDestroy(): void {
    clearTimeout(this.m_pause);
    this.unlistenElement(this.m_image, CTEvent.MOUSE_CLICK, this.onClickAvatar);
    if (this.m_image) setDrawnButton(this.m_image, null);
    this.loadUnSubscribe();
    this.clear();
    super.onDestroy();
  }

  /** Markup for an HTML avatar, with the player's text in it escaped; the plain nick for an SVG one. */
  setName(name: string): void {
    if (this.m_name instanceof HTMLElement) this.m_name.innerHTML = name;
    else if (this.m_name) this.m_name.textContent = name;
    this.m_whole_name = this.m_name?.textContent ?? '';
    this.updateControl();
  }

  /** The same with a style class; before it is drawn, an SVG name is centred or shortened to the seat's width. */
  setNameStyle(name: string, className: string): void {
    this.setName(name);
    if (this.m_name instanceof SVGTextContentElement) fitSeatName(this.m_name, className);
    else if (this.m_name && className) wrapName(this.m_name, className);
  }

  /** The letters of an SVG name may have got another size. */
  fitName(): void {
    if (!(this.m_name instanceof SVGTextContentElement)) return;
    this.m_name.textContent = this.m_whole_name;
    fitSeatName(this.m_name, this.m_name.getAttribute('class') ?? '');
  }

  /** Whether this is a seat that nobody has taken. */
  isImageEmpty(): boolean {
    return !this.m_uid && !!this.m_image && !CVObject.getVisible(this.m_image);
  }

  setImageEmpty(uid = '', _things = ''): void {
    this.reset(uid, false);
  }

  /** `things`: ids separated by commas. */
  setImage(url: string, uid = '', things = ''): void {
    this.reset(uid, true);
    if (CTBaseConst.isFirefox()) this.m_pause = setTimeout(() => this.setImageTimer(url), FIREFOX_PAUSE);
    else this.setImageTimer(url);
    const urls = CTFunStat.setMas(things, CTFunStat.SET_MAS_STRING).map(
      (id) => id && CElementsConst.getThingSmallUrl(id),
    );
    if (this.m_image instanceof SVGElement) this.showSlots(urls);
    else this.m_things?.append(...urls.filter(Boolean).slice(0, MAX_THINGS).map(createIcon));
  }

  setImageTimer(url: string): void {
    this.loadSubscribe();
    this.setAddress(url);
  }

  loadSubscribe(): void {
    this.listenElement(this.m_image, CTEvent.EVENT_LOAD, this.onComplete);
    this.listenElement(this.m_image, CTEvent.EVENT_ERROR, this.onLoadNone);
  }

  loadUnSubscribe(): void {
    this.unlistenElement(this.m_image, CTEvent.EVENT_LOAD, this.onComplete);
    this.unlistenElement(this.m_image, CTEvent.EVENT_ERROR, this.onLoadNone);
  }

  onComplete(): void {
    this.loadUnSubscribe();
  }

  onLoadNone(): void {
    this.loadUnSubscribe();
    this.setAddress(CElementsConst.AVATAR_NONE_SRC_URL);
  }

  onClickAvatar(): void {
    if (!this.hasUser()) return;
    if (this.m_fprofile) CElementsConst.showWinUserInfo(this.m_uid);
    else this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, this.m_uid, null, this));
  }

  private hasUser(): boolean {
    return CTFunStat.parseIntDef(this.m_uid, 0) !== 0;
  }

  private reset(uid: string, isShown: boolean): void {
    clearTimeout(this.m_pause);
    this.clear();
    this.m_uid = uid;
    this.loadUnSubscribe();
    for (const part of [this.m_image, this.m_name, this.m_name_svg_gr]) CVObject.setVisible(part, isShown);
    this.updateControl();
  }

  /** A picture that opens a profile is a button with the player's name, also for the keyboard. */
  private updateControl(): void {
    if (!this.m_image || !this.m_fprofile) return;
    setDrawnButton(this.m_image, this.hasUser() ? this.m_whole_name : null);
  }

  private setAddress(url: string): void {
    if (this.m_image instanceof SVGElement) EBase.setAttributeHref(this.m_image, url);
    else if (this.m_image) this.m_image.src = url;
  }

  /** A thing keeps the place that it has in the list. */
  private showSlots(urls: readonly string[]): void {
    this.m_arr_things.forEach((slot, i) => {
      if (!urls[i]) return;
      EBase.setAttributeHref(slot, urls[i]);
      CVObject.setDisplayEmpty(slot);
    });
  }
}

function createIcon(url: string): HTMLImageElement {
  const icon = document.createElement('img');
  icon.src = url;
  icon.alt = '';
  return icon;
}

function wrapName(name: HTMLElement | SVGElement, className: string): void {
  const font = document.createElement('font');
  font.className = className;
  font.append(...name.childNodes);
  name.append(font);
}

function findSlots(list: Element | null): SVGImageElement[] {
  const slots = Array.from({ length: MAX_THINGS }, (_, i) => CVObject.getElementObj<Element>(list, `eo_pos_${i}`));
  return slots.filter((slot) => slot instanceof SVGImageElement);
}
