import { CVObject } from '../../visuals/CVObject';
import { CEAvatarGame } from '../sdk/CEAvatarGame';

/** A seat of a poker table: where its clock runs during a turn, it tells afterwards what the player did. */
export class CEPokersAvatar extends CEAvatarGame {
  private readonly m_action: Element | null;

  constructor(element: Element) {
    super(element);
    this.m_action = this.getElObject('eo_action_view');
    this.setAction();
    this.showAction(false);
  }

  showAction(show: boolean): void {
    CVObject.setVisibleD(this.m_action, show);
  }

  setAction(text = ''): void {
    if (this.m_action) this.m_action.textContent = text;
  }

  updateMaxTime(): void {
    this.setTimesMax(this.m_ttm_max, this.m_rtm_max, this.m_gtm_max);
  }

  showTime(show: boolean): void {
    for (const clock of [this.m_ttm_progress, this.m_rtm_progress, this.m_gtm_progress])
      if (clock) clock.visible = clock.visible_d = show;
  }
}
