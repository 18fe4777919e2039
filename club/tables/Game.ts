import type { GameName } from '../games/gameNumbers';
import type { Member } from '../members/Member';
import type { Random } from '../Random';
import type { Session } from '../Session';
import type { XmlNode } from '../wire/XmlNode';
import type { Condition, Conditions } from './Conditions';
import type { Table } from './Table';

// All that a game and the tables know of each other. Seats count from 0; a viewer is a seat, or -1 for a watcher.
// Times are the club's seconds. `games/durak/wire.ts` is a whole example, `smallGames.fixture.ts` has short ones.

/** What a game's folder exports under the game's id. */
export type Rules = RoundRules | CourseRules;

export type Game = Rules & {
  readonly name: GameName;
  /** Ratings are kept under it. */
  readonly number: number;
};

interface CommonRules {
  /**
   * What a table can be opened with, made by `oneOf` and `between`: `places`, the game's own conditions, and those of
   * `chpr`, `chcn`, `turntime` and `gametime` that differ from the usual ones. `gametime` 0: only the turn's clock runs;
   * `turntime` 0: only that of the game, anew for each turn.
   */
  readonly conditions: { readonly places: Condition } & Readonly<Record<string, Condition>>;
  /** Adds conditions that follow from the chosen ones, and takes back those that mean nothing beside them. */
  complete?(conditions: Conditions): Conditions;
  /** False where no rating changes: every room is then open to all. */
  readonly isRated?: boolean;
}

/** The usual game: all seats taken, agreement, stakes, rounds, result. The table does all but the rounds. */
export interface RoundRules<R extends Round = Round> extends CommonRules {
  /** Deals. Throws an `Error` that says what is wrong with `position`; it is also called just to check that. */
  begin(setup: Setup<R>): R;
}

/** A game that leads its table itself. */
export interface CourseRules extends CommonRules {
  /** Called once for a table, while it is made: keep the table, but use it only from the first hook on. */
  lead(table: Table): Course;
  /** Throws an `Error` that says what is wrong with the text; the course gets it from `table.takePosition()`. */
  checkPosition?(position: string, conditions: Conditions): void;
}

export interface Setup<R = Round> {
  readonly seats: number;
  readonly conditions: Conditions;
  readonly random: Random;
  /** The round before in this game: scores, dealer and colours come from it. */
  readonly last: R | null;
  /** Hands or board, scores and the seat to move in the game's own words (`games/position.ts`); empty as a rule. */
  readonly position: string;
}

/** The message that is being written: the answer that opens the table, `rd_begin`, `tn_offer`, `tn_make`, `rd_end`. */
export type Moment = 'context' | 'begin' | 'offer' | 'report' | 'end';

export type Nodes = XmlNode | readonly XmlNode[];

/**
 * One round. After the deal and after each report the table waits until players have seen it move. Then it calls
 * `follow`; when nothing follows, it ends a round that is over, or else asks every seat.
 */
export interface Round {
  /** How long players see the deal. */
  readonly dealSeconds?: number;
  /** What the seat may do now, or null. Changes nothing; it is sent when it is new or the seat has been reported. */
  ask(seat: number): Offer | null;
  /**
   * Makes a move, written as the client writes it, or throws a `Refusal`. It can come from any seat at any time until
   * the round is over. `isForced`: the club moves for a player whose time is up.
   */
  play(seat: number, turn: XmlNode, isForced: boolean): Report | Answer;
  /** Makes one step that needs no player: a trick is cleared, cards are drawn, a seat cannot move. */
  follow?(): Report | null;
  /** A robot's move for a seat that is asked. Null lets an optional offer stand. */
  think(seat: number): Thinking | null;
  /** The move for a player whose time is up; without it, a robot's. */
  skip?(seat: number): Thinking;
  /** The player opens the table again; called before the context is written. The seat's offer is made anew. */
  onReturn?(seat: number): void;
  /** Whether a robot on this seat takes a draw; without it, it never does. */
  likesDraw?(seat: number): boolean;
  /** False for a seat that has no part in the game any more and can leave without losing. */
  isIn?(seat: number): boolean;
  /** The nodes under `game`, for "context", "begin" and "end". Without nodes the pushes have no `game`. */
  describe(viewer: number, moment: Moment): XmlNode[];
  /** The nodes of a seat, with what the viewer may not know left out. Changes nothing. */
  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[];
  readonly isOver: boolean;
  /** Read when the round is over: how the whole game ends, or null while another round follows. */
  readonly result: Result | null;
  /** The result of a game that ends early, during this round or after it. `usual` is what holds without this hook. */
  breakOff?(ending: Ending, usual: Result): Result;
}

export interface Offer {
  /** For the seat's player: as a rule one `turn`. */
  readonly own: Nodes;
  /** For everybody else, watchers too; without it an empty `turn`. */
  readonly others?: Nodes;
  /** The seat may answer, but the round does not wait for it: no clock runs. */
  readonly isOptional?: boolean;
  /** The seat's last move did not end its turn: the clock goes on where it stopped. */
  readonly isSameTurn?: boolean;
  /** A robot waits so much longer: something moves with the offer, or others should get their chance. */
  readonly robotSeconds?: number;
  /** In place of a robot's usual pause, which grows with the offer: for games whose offers are always long. */
  readonly robotPause?: number;
}

/** A `tn_make` for all. It lists `seat` and every seat whose description has changed. */
export interface Report {
  readonly seat: number;
  /** Stands at `seat`: one for all, or one for each viewer. */
  readonly turn?: Nodes | ((viewer: number) => Nodes);
  /** How long players see it move. The next report, the next offers with their clocks, and the end wait for that. */
  readonly seconds?: number;
  /** Lists every seat. */
  readonly isWhole?: boolean;
  /** Only the seat's own player is told. */
  readonly isPrivate?: boolean;
  /** The seat's client would go on with the same offer, but nothing of it fits any more: an empty `turn` tells it so. */
  readonly endsOffer?: boolean;
}

/** Nothing has changed: the player gets these nodes as the answer, and nobody is told. */
export interface Answer {
  readonly answer: Nodes;
}

/**
 * A move as a client would write it, or a search for one: a generator that yields every few milliseconds, either
 * nothing or its best move so far. Other tables play in between. The last move yielded is made when the search ends or
 * after half a second; where nobody looks on, the first one.
 */
export type Thinking = XmlNode | Iterable<XmlNode | undefined>;

export type Outcome = 'win' | 'lose' | 'draw';

/** All lists are by seat. */
export interface Result {
  readonly outcomes: readonly Outcome[];
  /** Coins out of the bank, which holds everybody's bet. Without it the winners share the bank evenly. */
  readonly cash?: readonly number[];
  /** Where a match at a tournament goes by points and not by games won: more is better. */
  readonly points?: readonly number[];
  /** The rule that has ended the game, told of all who have not won. The game's texts must know the word. */
  readonly reason?: string;
}

/** All have agreed, or one seat has lost. */
export type Ending =
  { readonly reason: 'draw' | 'finish' } | { readonly reason: 'leave' | 'time' | 'surrender'; readonly seat: number };

/**
 * What goes on at a table, for as long as it stands. It speaks through `table.tell`, `tellSeat` and `send`, waits with
 * `table.host.timers`, keeps coins in `table.seats`, and can use `Clock`, `Vote`, `think` and `rateGame`.
 */
export interface Course {
  /** A game is on: the context says "run". */
  readonly isRunning: boolean;
  /** Somebody may take a free seat. Call `table.tellHost()` when this changes. */
  readonly isOpen: boolean;
  /** Seats that robots leave free for people. */
  readonly spareSeats?: number;
  /** How long the seat of a player without connection is kept. */
  readonly absence: number;
  /** The seat has something to lose: its player cannot stand up, and goes elsewhere only after a warning. */
  isIn(seat: number): boolean;
  /** The seat is kept beyond `absence` while this holds. */
  keepsSeat?(seat: number): boolean;
  /** At a tournament: the players are called to the table. Nothing is offered there before. */
  start?(): void;
  /** At a tournament: the match ends at once, and this seat has won it. */
  award?(seat: number): void;
  /** The seat is taken, and everybody has been told. A person's client does not show the table yet. */
  onSit(seat: number): void;
  /** A context is about to be written for the seat's player. */
  onEnter?(seat: number): void;
  /** A player or watcher has got the context: send what is open. */
  onArrive(session: Session, viewer: number): void;
  /** The player's connection is lost. */
  onLost?(seat: number): void;
  /** The player is about to go, for whatever reason. The seat's coins are paid back after this. */
  onLeave?(seat: number): void;
  /** The seat is free, and everybody has been told. */
  onLeft(seat: number, member: Member): void;
  /** The table is gone. */
  onClose?(): void;
  /** A `tn_make` from a seat, at any time. Gives the answer or throws a `Refusal`. */
  play(seat: number, turn: XmlNode): XmlNode[];
  /** Any other request of a seat: `gaccept`, `sr_request` and the like. Without this hook all are refused. */
  request?(seat: number, method: string): void;
  /** For a context: the nodes under `game`, and those of a taken seat with its `timer`. */
  describe(viewer: number): XmlNode[];
  describeSeat(seat: number, viewer: number): XmlNode[];
}

/** What a tournament wants of one of its tables (`table.contest`). Nobody pays there, and the club gives the seats. */
export interface Contest {
  /** The match goes over so many games, or more while it is level. */
  readonly games: number;
  /** For a course whose players drop out one by one, while the others play on. */
  onOut?(member: Member): void;
  /** Called by `table.endContest`, after "spend". */
  onEnd(standings: readonly Standing[]): void;
}

/** How a match has ended for one of its players. */
export interface Standing {
  readonly member: Member;
  /** Games won, points or chips. */
  readonly score: number;
  readonly isWinner: boolean;
  readonly hasLeft: boolean;
}
