/**
 * A part of the lobby that keeps something for the player, and knows what becomes of it. `CTLobbyParts` lists them all;
 * each implements what concerns it.
 */
export interface ILobbyPart {
  /** Somebody has signed in: the player of before, or another one, after `forget`. */
  startSession?(uid: string): void;
  /** The session is over. The same player is signed in again in the next one, and finds what the part still has. */
  endSession?(): void;
  /** Nothing of the player is left: they have signed out, or somebody else has signed in. */
  forget?(): void;
  /** The lobby itself ends. */
  destroy?(): void;
}
