/*
 * Gives suits and ranks their numbers and one-character letters, on top of the ids that it
 * inherits. Suit and rank numbers are the two parts of an id: hearts 4 and queen 11 make (4 - 1) *
 * 13 + 11 = 50. A letter is unique only among its own kind, so J is both a jack and the joker
 * suit.
 */
import { CardIds } from './CardIds';

/** The codes of suits and ranks with their letters. `CTCard` offers them all. */
export class CardLetters extends CardIds {
  static readonly CsNone = 0;
  static readonly CsPika = 1;
  static readonly CsTrefa = 2;
  static readonly CsBubna = 3;
  static readonly CsCherva = 4;
  static readonly CsJoker = 5;

  static readonly CsPikaStr = 'P';
  static readonly CsTrefaStr = 'T';
  static readonly CsBubnaStr = 'B';
  static readonly CsChervaStr = 'C';
  static readonly CsJokerStr = 'J';

  /** Also the rank of the jokers. */
  static readonly CrNone = 0;
  static readonly Cr2 = 1;
  static readonly Cr3 = 2;
  static readonly Cr4 = 3;
  static readonly Cr5 = 4;
  static readonly Cr6 = 5;
  static readonly Cr7 = 6;
  static readonly Cr8 = 7;
  static readonly Cr9 = 8;
  static readonly Cr10 = 9;
  static readonly CrJack = 10;
  static readonly CrQueen = 11;
  static readonly CrKing = 12;
  static readonly CrAce = 13;
  /** Ranks of a suit. */
  static readonly CrCount = 13;

  static readonly Cr2Str = '2';
  static readonly Cr3Str = '3';
  static readonly Cr4Str = '4';
  static readonly Cr5Str = '5';
  static readonly Cr6Str = '6';
  static readonly Cr7Str = '7';
  static readonly Cr8Str = '8';
  static readonly Cr9Str = '9';
  /**
   * One character like the other ranks, so a reader who wants "10" has to replace it.
   */
  static readonly Cr10Str = '0';
  static readonly CrJackStr = 'J';
  static readonly CrQueenStr = 'Q';
  static readonly CrKingStr = 'K';
  static readonly CrAceStr = 'A';
  /**
   * Both jokers have rank 0, so only the id or this letter tells them apart.
   */
  static readonly CrJBlackStr = 'B';
  static readonly CrJRedStr = 'R';
}
