import type { CVNavigator } from '../visuals/CVNavigator';

/** What the lobby asks of its tabs; the last operations only of those that show the player or depend on the screen. */
export interface TLobbyTab extends CVNavigator {
  /** The language has changed. */
  updateLanguage(): void;
  /** A player has signed in. */
  onAuthorization?(): void;
  /** The own profile has changed. */
  updateProfile?(): void;
  /** A small screen stands upright, or no longer does. */
  updateMobileVertical?(vertical: boolean): void;
}
