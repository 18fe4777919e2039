import type { Random } from '../Random';
import type { XmlNode } from '../wire/XmlNode';

/** A game as rooms and tables know it. */
export interface Game {
  /** Name of the game's service. */
  readonly name: string;
  /** The number under which ratings are kept. */
  readonly number: number;
  /** Numbers of seats that a table can have. */
  readonly places: readonly number[];
  /** Conditions of this game alone, with the values that they can take; the first one holds when none is given. */
  readonly conditions: Readonly<Record<string, readonly string[]>>;
  readonly begin: (setup: Setup) => Round;
}

export interface Setup {
  readonly seats: number;
  readonly conditions: Readonly<Record<string, string>>;
  readonly random: Random;
  /** The round before, when the game has several. */
  readonly last: Round | null;
}

export type Outcome = 'win' | 'lose' | 'draw';

/** One round as the table plays it, whatever the game. Seats count from 0. */
export interface Round {
  /** What an offer of a turn holds for the seat, or null when it has nothing to do. */
  ask(seat: number): XmlNode | null;
  /** The round waits for this seat: its clock runs. */
  isAwaited(seat: number): boolean;
  /** Makes a move, given as the client writes it. Throws a `Refusal` when it is not allowed. */
  play(seat: number, turn: XmlNode): Played;
  /** What follows by itself, such as a trick that is cleared: reported as a turn of its own, until there is none. */
  follow(): Step | null;
  /** A robot's move, written like a client's. */
  think(seat: number): XmlNode;
  /** The move for a player whose time is up. */
  skip(seat: number): XmlNode;
  /** Whether a robot on this seat would take a draw. */
  likesDraw(seat: number): boolean;
  /** Whether the seat still has a part in the round; who has none can leave without losing. */
  isIn(seat: number): boolean;
  /** The game's own nodes under `game`. */
  describe(): XmlNode[];
  /** The game's own nodes of a seat, with all that its owner sees, or with what is hidden from the others left out. */
  describeSeat(seat: number, isOwner: boolean): XmlNode[];
  readonly isOver: boolean;
  /** How the whole game ends for each seat; null while another round follows. */
  readonly outcomes: readonly Outcome[] | null;
}

/** The `turn` that everybody is told, or only an answer for the player when nothing has changed. */
export type Played = { readonly turn: XmlNode } | { readonly answer: XmlNode };

export interface Step {
  readonly seat: number;
  readonly turn: XmlNode;
}
