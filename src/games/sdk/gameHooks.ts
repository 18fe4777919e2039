import type { TScoreColumn } from '../../overall/elements/tables/CEWinGameScore';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import type { CEPlaceGame, TScoreRow } from './CEPlaceGame';
import type { CETableGame } from './CETableGame';
import type { CTPlaceGame } from './CTPlaceGame';
import type { CTTableGame } from './CTTableGame';

/*
 * All that a game may override in its five classes, and when it is called. "Base first" and "base last" say that the
 * base does work of its own; the other hooks are empty there. The order within one message:
 *
 *   whole state  table.onParseGame → seats.onReceiveContext → views.updatePlace → table.onCommitGame
 *   "gbegin"     views.onGameBegin → table.onReceiveGameBegin
 *   "rd_begin"   offers end → table.onClearRoundBegin → seats.onReceiveRoundBegin → table.onReceiveRoundBegin
 *   "tn_offer"   the seat's former offer ends if the seat has a new one → its clocks start → seats.onReceiveTurnOffer → table.tableTurnOffer
 *   "tn_make"    seats.onParseTurnMake → for each seat: its offer ends, onReceiveTurnMake → table.onTableTurnMake
 *   "rd_end"     clocks stop, offers end → seats.onReceiveRoundEnd → table.onReceiveRoundEnd
 *   "gend"       offers end → seats.onReceiveGameEnd → table.onReceiveGameEnd → the result, when nothing moves
 *
 * The life of the own offer:
 *
 *   open      from "tn_offer" on. `isOfferOpen()`; steps of `addOfferStep` run
 *   answered  by `sendTurnMake`: view.onCloseOffer, and waiting steps never run. A refusal opens it again
 *   ended     by the seat's reported turn, a newer offer, a whole state, "rd_begin", "rd_end", "gend":
 *             view.onCloseOffer if it was still open, then seat.onEndOffer. Where one answer settles what several
 *             were asked, the game calls `endTurns`
 */

/** The module, `CTBaseGame`. */
export interface IGameHooks {
  /** Once, when the page is loaded: puts templates into it. Base first, for the avatars, or `insertCardTemplates`. */
  insertReplaceSketchTemplate(): boolean;
  /** With the first good answer, in this order. */
  newTableT(): CTTableGame | null;
  newTableE(): CETableGame | null;
  newPlaceT(id: number, table: CTTableGame): CTPlaceGame | null;
  newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame | null;
  /** What leaving costs now: by default the game and its stake. Empty where no coins are played for. */
  getExitWarning(): string;
  /** The server has just taken the own seat or the table away: tells the player why, as far as the game knows. */
  getFarewell(): string;
}

/** The table's logic, `CTTableGame`. Commands of a game's own come with `addComand`. */
export interface ITableHooks {
  /** Once, before seats and views exist. Base first. */
  parseConvention(convention: CTNode): void;
  /** A whole state: at the start, after taking or leaving a seat, after a reload. The seats have not read theirs. */
  onParseGame(game: CTNode): void;
  /** The whole state is read and every seat is drawn. */
  onCommitGame(game: CTNode): void;
  onReceiveGameBegin(data: CTNode): void;
  onReceiveRoundOffer(data: CTNode): void;
  /** Before the seats read the new round. */
  onClearRoundBegin(data: CTNode): void;
  onReceiveRoundBegin(data: CTNode): void;
  /** After the seats have read their offers. */
  tableTurnOffer(data: CTNode): void;
  /** After the seats have acted; `places` are their indexes. */
  onTableTurnMake(data: CTNode, places: number[]): void;
  /** The answer to the own turn. With `isTurnRefused()` put the picture of `getRefusedPlace()` back; base last, which shows the offer again. */
  receiveMsgTurnMake(data: CTNode, error: number, id: number): void;
  onReceiveRoundEnd(data: CTNode): void;
  onReceiveGameEnd(data: CTNode): void;
  /** Whether leaving a running game costs nothing. */
  isGameExit(): boolean;
}

/** A seat's logic, `CTPlaceGame`. `user` and `place` are the seat's nodes of the message. */
export interface IPlaceHooks {
  onUserJoin(uid: number): void;
  /** The base calls `clearGame`. */
  onUserLeave(): void;
  clearGame(): void;
  onReceiveContext(user: CTNode, place: CTNode): void;
  /** Nobody reads the result. */
  onReceiveRoundBegin(user: CTNode, place: CTNode): boolean;
  /** True when the seat takes the offer. After a refusal it runs again with the same nodes and `isOfferAgain()`. */
  onReceiveTurnOffer(user: CTNode, place: CTNode): boolean;
  /** Whether the seat's node of a "tn_offer" replaces its offer. By default a `turn` does; all else is news of the seat. */
  bringsOffer(place: CTNode): boolean;
  /** The own offer is over for good: forget what it allowed. */
  onEndOffer(): void;
  /** First pass over a report: all seats read before any of them acts. The offer has not ended yet. */
  onParseTurnMake(user: CTNode, place: CTNode): void;
  /** True when this reported turn is only a part of the answer, so that its offer goes on. */
  keepsOffer(place: CTNode): boolean;
  onReceiveTurnMake(user: CTNode, place: CTNode): void;
  onReceiveRoundEnd(user: CTNode, place: CTNode): void;
  onReceiveGameEnd(): void;
}

/** The table's screen, `CETableGame`. It offers `addStep`, `addPause`, `showMsg` and `startSoundStr`. */
export interface ITableViewHooks {
  /** The class of the layout for so many seats. */
  getNameView(count: number): string;
  /** Once, when the seats' views are made and before any text is written. */
  createParts(): void;
  /** Base first. */
  updateLanguage(): void;
  /** What a listener reads of the table, line by line: trump, trick or board, own hand, the other seats. */
  describe(): string[];
  onResize(): void;
  onGameBegin(): void;
  /** After every message and request, for a player. The first call follows `createParts`: no state is read yet. */
  onUpdateButtons(): void;
  /** Presses on the system buttons that only some games show. */
  onTurnEnd(event: CTEvent): void;
  onPause(event: CTEvent): void;
  /** The columns of the score window; the seats' views give the rows. */
  createColumsScoreGame(): TScoreColumn[];
  /** The queues are stopped. Base last. */
  onDestroy(): void;
}

/** A seat on the screen, `CEPlaceGame`. It offers `addOfferStep`, `showSwim`, and `say` for those who only listen. */
export interface IPlaceViewHooks {
  /** Base first. The parts that the table's view makes do not exist yet. */
  init(place: CTPlaceGame | null): void;
  /** Somebody came or left, the seats were rotated, or a whole state was read. Base first. */
  updatePlace(): void;
  updateLanguage(): void;
  onGameBegin(): void;
  /** The seat's clocks start and stop. */
  onStartTurn(): void;
  onStopTurn(): void;
  /** Whether the game waits for the seat. By default while its clocks run, which a game may use for something else too. */
  isDue(): boolean;
  /** The own offer takes no more input: lock the hand or board, hide its buttons and marks, close its window. */
  onCloseOffer(): void;
  getObjDataScore(): TScoreRow;
  /** Base last. */
  onDestroy(): void;
}
