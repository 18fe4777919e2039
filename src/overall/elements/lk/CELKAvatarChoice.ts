/*
 * Lets the player step through a list of avatar numbers with two arrows, or ask for a picture of
 * their own to be loaded. Arrows, setAvatar, redraw and setNewAvatar all end in setAvatarInd,
 * which draws the picture, updates the arrows and raises the change event. Nothing is drawn before
 * init has supplied the user's data. Loading itself is left to whoever hears the load event, and
 * setNewAvatar then shows the photo afresh.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { parseIntDef } from '../../object/parseIntDef';
import { CTSoundConst } from '../../sound/CTSoundConst';
import type { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CHIconLabel } from '../controls/CHIconLabel';
import { CEAvatar } from '../people/CEAvatar';
import { CELKTab } from './CELKTab';

const PHOTO = 0;

/**
 * The own picture with its arrows and the file chooser; the own info tab holds it. Raises "change" after every choice,
 * and "event_load_avatar" with a file.
 */
export class CELKAvatarChoice extends CELKTab {
  static readonly EID_AVA_LEFT = 'left';
  static readonly EID_AVA_RIGHT = 'right';

  private readonly m_avatar = this.own(new CEAvatar(this.requirePart('eo_avatar'), false));
  private readonly m_left = this.newArrow('eo_avatar_left', CELKAvatarChoice.EID_AVA_LEFT, -1);
  private readonly m_right = this.newArrow('eo_avatar_right', CELKAvatarChoice.EID_AVA_RIGHT, 1);
  private readonly m_file = this.requirePart<HTMLInputElement>('eo_avatar_load_file');
  private readonly m_load: Element = this.requirePart('eo_avatar_load_lab');
  private m_data: CTUserInfo | null = null;
  /**
   * The numbers in the order in which the arrows visit them.
   */
  private m_avatars: number[] = [];
  /**
   * The number shown, not its index; -1 until something has been drawn.
   */
  private m_cur_avatar = -1;
  /** The photo is fetched past the cache once, not at every turn of the arrows. */
  private m_avatar_url0 = '';

  constructor(element: Element) {
    super(element);
    // A chooser closed without a file leaves the list empty, and then nothing is asked.
    this.watch(this.m_file, CTEvent.EVENT_CHANGE, () => this.m_file.files?.[0] && this.askLoad(this.m_file.files[0]));
    const isFromNetwork = CTBaseConst.isSocialsOK();
    if (isFromNetwork) this.m_load = this.replaceChooser();
    const script = CTBaseConst.getParametrStr(isFromNetwork ? 'URL_LOAD_AVATAR_VK' : 'URL_SCRIPT_AVATAR');
    // Without an address to load to, the control is hidden.
    CVObject.setVisibleD(this.m_load, script !== '');
  }

  get current(): number {
    return this.m_cur_avatar;
  }

  /**
   * The data and the list must be in place before setAvatar, which draws from both. This also
   * raises a change event, though the player has chosen nothing.
   */
  init(data: CTUserInfo): void {
    this.m_data = data;
    this.m_avatar_url0 = '';
    this.m_avatars = CElementsConst.getArrAvatars();
    this.m_cur_avatar = -1;
    this.setName(data.getHtmlNick());
    this.setAvatar(data.m_avatar, true);
  }

  setName(markup: string): void {
    this.m_avatar.setName(markup);
  }

  /** Shows the things beside the picture anew. */
  redraw(things: string): void {
    if (!this.m_data || this.m_data.m_things === things) return;
    this.m_data.m_things = things;
    // The number stays the same, so without force the call would return before drawing.
    this.setAvatar(this.m_cur_avatar, true);
  }

  hidenLoadLabel(): void {
    CVObject.setVisible(this.m_load, false);
  }

  clearInputAvatar(): void {
    // An input that keeps its value raises no change when the same file is picked again.
    this.m_file.value = '';
  }

  setNewAvatar(): void {
    // Dropping the kept address makes getUrl ask for a new one, so a newly loaded photo replaces
    // the old.
    this.m_avatar_url0 = '';
    this.setAvatar(PHOTO, true);
  }

  /** Where the photo comes from the network, a plain button takes the place of the file chooser. */
  private replaceChooser(): Element {
    const label = this.m_load;
    const button = Object.assign(document.createElement('button'), { type: 'button', className: label.className });
    // The input leaves the page first, so it cannot move into the button with the label's
    // children. The field still refers to it, and clearing it goes on working.
    this.m_file.remove();
    button.append(...label.childNodes);
    label.replaceWith(button);
    this.watch(button, CTEvent.EVENT_CLICK, () => this.askLoad(null));
    return button;
  }

  setAvatar(avatar: number, force = false): void {
    // An unknown number joins the list: the photo in front, others at the end, since splice cuts
    // Infinity down to the length. From 3, 5 the photo gives 0, 3, 5, and 7 gives 3, 5, 7.
    if (!this.m_avatars.includes(avatar)) this.m_avatars.splice(avatar === PHOTO ? 0 : Infinity, 0, avatar);
    this.setAvatarInd(this.m_avatars.indexOf(avatar), force);
  }

  private setAvatarInd(index: number, force = false): void {
    const avatar = this.m_avatars[index];
    // An index before the start or past the end finds undefined, so a click on an arrow at its end
    // does nothing and the list does not wrap round.
    if (!this.m_data || avatar === undefined || (avatar === this.m_cur_avatar && !force)) return;
    const { m_id, m_things } = this.m_data;
    this.m_avatar.setImage(this.getUrl(avatar, parseIntDef(m_id, 0)), m_id, m_things);
    this.clearInputAvatar();
    // Set before the event is raised, so that a listener reading current gets the new number.
    this.m_cur_avatar = avatar;
    offerArrow(this.m_left, index > 0);
    offerArrow(this.m_right, index < this.m_avatars.length - 1);
    this.eventCast(CTEvent.EVENT_CHANGE);
  }

  private getUrl(avatar: number, uid: number): string {
    if (avatar !== PHOTO) return CElementsConst.getUrlAvatar(avatar, uid);
    this.m_avatar_url0 ||= CElementsConst.getUrlAvatar(PHOTO, uid, false);
    return this.m_avatar_url0;
  }

  private newArrow(className: string, eid: string, step: number): CHIconLabel {
    const element = this.requirePart(className);
    const arrow = this.own(new CHIconLabel(element, eid));
    arrow.setTitle(element.getAttribute('aria-label') ?? '');
    // The position is looked up at each click, because the list may have grown since the arrow was
    // made.
    this.listenTo(arrow, CTEvent.EVENT_CLICK, () =>
      this.setAvatarInd(this.m_avatars.indexOf(this.m_cur_avatar) + step),
    );
    return arrow;
  }

  private askLoad(file: File | null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    // A null file tells the listener that the plain button was pressed and no local file was
    // chosen.
    this.eventCast(CElementsConst.EVENT_LOAD_AVATAR, 0, file);
  }
}

/** An arrow at its end keeps the keyboard's focus. */
function offerArrow(arrow: CHIconLabel, isOffered: boolean): void {
  if (isOffered) arrow.setEnable();
  else arrow.setDisable();
  arrow.getElement().setAttribute('aria-disabled', String(!isOffered));
}
