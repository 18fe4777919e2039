import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CTTurnir } from '../CTTurnir';
import { turText } from '../turText';

const ACTIONS = ['play', 'view', 'info'] as const;

/** Take part, watch, read the conditions. */
export type TTurAction = (typeof ACTIONS)[number];

export function isTurAction(value: unknown): value is TTurAction {
  return ACTIONS.some((action) => action === value);
}

export function isOffered(action: TTurAction, state: number): boolean {
  if (action === 'play') return CTTurnir.isWaitPl(state);
  return action === 'view' ? CTTurnir.isRunTur(state) : !CTTurnir.isEnde(state);
}

/** The three buttons of a tournament, in its row or in the panel. A press raises "click" with its `TTurAction`. */
export class CETurButtons extends CVObject {
  private readonly m_buttons = new Map<TTurAction, CHIconLabel>();

  /** `m_titles`: the text key of each button's name. */
  constructor(
    block: HTMLElement,
    private readonly m_titles: Readonly<Record<TTurAction, string>>,
  ) {
    super();
    this.create(block);
    for (const action of ACTIONS) {
      const button = new CHIconLabel(this.requirePart(`eo_${action}`), action);
      this.listenTo(button, CTEvent.EVENT_CLICK, () => this.eventCast(CTEvent.EVENT_CLICK, 0, action));
      this.m_buttons.set(action, button);
    }
    this.updateLanguage();
  }

  override onDestroy(): void {
    for (const button of this.m_buttons.values()) button.destroy();
    super.onDestroy();
  }

  setState(state: number): void {
    for (const [action, button] of this.m_buttons) {
      const isOn = isOffered(action, state);
      if (button.enabled === isOn) continue;
      button.enabled = isOn;
      if (isOn) button.setEnable();
      else button.setDisable();
    }
  }

  /** The main button shows that an entry waits for its answer. */
  setBusy(busy: boolean): void {
    const play = this.m_buttons.get('play');
    play?.getElement().classList.toggle('vmcl_busy', busy && play.enabled);
  }

  updateLanguage(): void {
    for (const [action, button] of this.m_buttons) button.setTitle(turText(this.m_titles[action]));
  }
}
