import { EBase } from '../../visuals/EBase';
import { CardLetters } from './CardLetters';

const SUIT_LETTERS = ['', 'P', 'T', 'B', 'C', 'J'];
const RANK_LETTERS = '234567890JQKA';
const SIGNS = ['', '♠', '♣', '♦', '♥'];
const JOKERS: Readonly<Record<number, string>> = { 53: 'B', 54: 'R' };

/** One number names a card everywhere in the client; this class alone looks into it. */
export class CTCard extends CardLetters {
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

  /** What a screen reader says, the same in every language: "10♥". */
  static getSign(id: number): string {
    const letter = CTCard.getRangStr(id);
    return (letter === CTCard.Cr10Str ? '10' : letter) + (SIGNS[CTCard.getSuit(id)] ?? '★');
  }
}

function createCard(page: Document, name: string, height: number): SVGUseElement {
  const high = height > 0 ? height : CTCard.DEF_HEIGHT;
  return EBase.createUseSvg(page, name, 0, 0, CTCard.getWidthCard(high), high);
}
