/** The ids of the cards: (suit - 1) * 13 + rank. `CTCard` offers them all. */
export class CardIds {
  /** No card, or one that the player may not see. */
  static readonly CidNone = 0;

  // spades
  static readonly CidPika2 = 1;
  static readonly CidPika3 = 2;
  static readonly CidPika4 = 3;
  static readonly CidPika5 = 4;
  static readonly CidPika6 = 5;
  static readonly CidPika7 = 6;
  static readonly CidPika8 = 7;
  static readonly CidPika9 = 8;
  static readonly CidPika10 = 9;
  /**
   * The two has rank 1, so numbers run one behind the pips: the 10 has id 9, and the jack takes
   * 10.
   */
  static readonly CidPikaJack = 10;
  static readonly CidPikaQueen = 11;
  static readonly CidPikaKing = 12;
  /**
   * The last id of a suit is a multiple of 13, so a suit has to be worked out from id - 1: (13 -
   * 1) / 13 rounds down to 0, the spades, while 13 / 13 would already give the clubs.
   */
  static readonly CidPikaAce = 13;

  // clubs
  static readonly CidTrefa2 = 14;
  static readonly CidTrefa3 = 15;
  static readonly CidTrefa4 = 16;
  static readonly CidTrefa5 = 17;
  static readonly CidTrefa6 = 18;
  static readonly CidTrefa7 = 19;
  static readonly CidTrefa8 = 20;
  static readonly CidTrefa9 = 21;
  static readonly CidTrefa10 = 22;
  static readonly CidTrefaJack = 23;
  static readonly CidTrefaQueen = 24;
  static readonly CidTrefaKing = 25;
  static readonly CidTrefaAce = 26;

  // diamonds
  static readonly CidBubna2 = 27;
  static readonly CidBubna3 = 28;
  static readonly CidBubna4 = 29;
  static readonly CidBubna5 = 30;
  static readonly CidBubna6 = 31;
  static readonly CidBubna7 = 32;
  static readonly CidBubna8 = 33;
  static readonly CidBubna9 = 34;
  static readonly CidBubna10 = 35;
  /**
   * Suit 3 and rank 10: (3 - 1) * 13 + 10 = 36.
   */
  static readonly CidBubnaJack = 36;
  static readonly CidBubnaQueen = 37;
  static readonly CidBubnaKing = 38;
  static readonly CidBubnaAce = 39;

  // hearts
  static readonly CidCherva2 = 40;
  static readonly CidCherva3 = 41;
  static readonly CidCherva4 = 42;
  static readonly CidCherva5 = 43;
  static readonly CidCherva6 = 44;
  static readonly CidCherva7 = 45;
  static readonly CidCherva8 = 46;
  static readonly CidCherva9 = 47;
  static readonly CidCherva10 = 48;
  static readonly CidChervaJack = 49;
  static readonly CidChervaQueen = 50;
  static readonly CidChervaKing = 51;
  /**
   * The highest id that the formula yields: (4 - 1) * 13 + 13 = 52.
   */
  static readonly CidChervaAce = 52;

  /**
   * The jokers simply follow the last ace. The formula does not hold for them: suit 5 with the
   * jokers' rank 0 would give 52, the ace of hearts.
   */
  static readonly CidJokerBlack = 53;
  static readonly CidJokerRed = 54;
}
