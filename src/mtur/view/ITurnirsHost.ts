import type { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CTTurnir } from '../CTTurnir';

/** What the list of tournaments does for the view of the entered one. */
export interface ITurnirsHost {
  /** Opens a player's profile. */
  onClickInfo(uid: string): void;
  showNoMany(): void;
  showNoStatus(): void;
  showNoUpMaxPl(): void;
  showErrorMes(text: string): void;
  showConvention(tur: CTTurnir): void;
  layerModal(): CEDialogs;
  /** Calls the player to the tab; a context gives the words of the call. */
  sendGameEvents(event: CTEvent): void;
}
