import { EBase } from '../../visuals/EBase';

const SUIT_LETTERS = ['', 'P', 'T', 'B', 'C', 'J'];
const RANK_LETTERS = '234567890JQKA';
const JOKERS: Readonly<Record<number, string>> = { 53: 'B', 54: 'R' };

/** One number names a card everywhere in the client: (suit - 1) * 13 + rank. This class alone looks into it. */
export class CTCard {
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
  static readonly CidPikaJack = 10;
  static readonly CidPikaQueen = 11;
  static readonly CidPikaKing = 12;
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
  static readonly CidChervaAce = 52;

  static readonly CidJokerBlack = 53;
  static readonly CidJokerRed = 54;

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
  static readonly Cr10Str = '0';
  static readonly CrJackStr = 'J';
  static readonly CrQueenStr = 'Q';
  static readonly CrKingStr = 'K';
  static readonly CrAceStr = 'A';
  static readonly CrJBlackStr = 'B';
  static readonly CrJRedStr = 'R';

  /** Followed by the id: the picture of a card. */
  static readonly CECARD_NAME = '#vm_lib_card_';
  /** A dark card that veils another one; unseen, it takes the presses on a card. */
  static readonly CECARD_BLACK = '#vm_lib_card_black';
  /** A light that lies over a card. */
  static readonly CECARD_SVET = '#vm_lib_card_svet';
  static readonly DEF_HEIGHT = 110;
  /** Height of a card divided by its width. */
  static readonly DEF_SIZE_K = 1.294117647;
  /** The picture of a card's back in a deck. */
  private static readonly BACK = 100;

  static getCardObj(page: Document, id: number, height = 0): SVGUseElement {
    return createCard(page, CTCard.CECARD_NAME + id, height);
  }

  static getBackCard(page: Document, height = 0): SVGUseElement {
    return CTCard.getCardObj(page, CTCard.BACK, height);
  }

  static getBlackCard(page: Document, height = 0): SVGUseElement {
    return createCard(page, CTCard.CECARD_BLACK, height);
  }

  static getSvetCard(page: Document, height = 0): SVGUseElement {
    return createCard(page, CTCard.CECARD_SVET, height);
  }

  static getWidthCard(height = CTCard.DEF_HEIGHT): number {
    return Math.round(height / CTCard.DEF_SIZE_K);
  }

  /** 1 to 4, 5 for the jokers, 0 for a hidden card. */
  static getSuit(id: number): number {
    return id <= 0 ? CTCard.CsNone : Math.ceil(id / CTCard.CrCount);
  }

  /** 1 to 13, 0 for jokers and a hidden card. */
  static getRang(id: number): number {
    return id <= 0 || id in JOKERS ? CTCard.CrNone : 1 + ((id - 1) % CTCard.CrCount);
  }

  static getSuitStr(id: number): string {
    return CTCard.suitToStr(CTCard.getSuit(id));
  }

  static suitToStr(suit: number): string {
    return SUIT_LETTERS[suit] || 'S';
  }

  /** One letter, by which hands sort their cards and texts are found. */
  static getRangStr(id: number): string {
    return JOKERS[id] ?? ((id <= CTCard.CidChervaAce && RANK_LETTERS[CTCard.getRang(id) - 1]) || 'undefine');
  }

  /** As the games write it in their texts. */
  static getRangString(id: number): string {
    const letter = CTCard.getRangStr(id);
    return { [CTCard.Cr10Str]: '10', [CTCard.CrAceStr]: 'T' }[letter] ?? letter;
  }
}

function createCard(page: Document, name: string, height: number): SVGUseElement {
  const high = height > 0 ? height : CTCard.DEF_HEIGHT;
  return EBase.createUseSvg(page, name, 0, 0, CTCard.getWidthCard(high), high);
}
