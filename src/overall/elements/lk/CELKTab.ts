import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import type { CTObject } from '../../object/CTObject';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { Button } from '../controls/Button';

/**
 * A page of the cabinet. It sends nothing: a wish of the player is raised as "buttondown" with the action's id. Labels
 * that never change stand in the template as text keys.
 */
export class CELKTab extends CVObject {
  /** On a page inside a social network: shows the rows "vmcl_net" in place of the rows "vmcl_site". */
  static readonly CLASS_SOCIAL = 'vmcl_lk_social';

  private readonly m_parts: CTObject[] = [];
  private readonly m_end = new AbortController();

  constructor(element: Element) {
    super();
    this.create(element);
  }

  override onDestroy(): void {
    this.m_end.abort();
    for (const part of this.m_parts.splice(0)) part.destroy();
    super.onDestroy();
  }

  /** The part ends with the tab. */
  protected own<P extends CTObject>(part: P): P {
    this.m_parts.push(part);
    return part;
  }

  /** Listens on a page element as long as the tab lives. */
  protected watch(element: Element, type: string, listener: (event: Event) => void): void {
    element.addEventListener(type, listener, { signal: this.m_end.signal });
  }

  protected newButton(className: string, onPress: () => void): Button {
    const button = this.own(new Button(this.requirePart(className)));
    const press = (): unknown => button.enabled && onPress();
    button.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(this, press));
    return button;
  }

  /** A button that asks the window for an action; with the sound null it is silent. */
  protected newAction(className: string, eid: string, sound: TSound | null = CTSoundConst.SOUND_TYPE_BUTTON): Button {
    return this.newButton(className, () => {
      if (sound !== null) CTSoundConst.playSoundType(sound);
      this.eventCast(Button.BUTTON_DOWN, 0, eid);
    });
  }
}

type TSound = Parameters<typeof CTSoundConst.playSoundType>[0];
