import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTConstGames } from '../sdk/CTConstGames';
import { writeCount } from '../sdk/tableLines';
import { CTCard } from './CTCard';

export type TGetText = (key: string) => string;

/** Stands behind the key of a rank's name in the form of what is beaten. */
export const OBJECT = '_object';

/** A suit in words, from the game's texts. */
export function getStringSuit(suit: number, getText: TGetText): string {
  return getText(CTCard.suitToStr(suit) + CTConstGames.PREFIX_SUIT);
}

/** A card in words: "10 of hearts", "queen of spades". */
export function getStringCard(card: number, getText: TGetText, form: typeof OBJECT | '' = ''): string {
  const hasName = CTCard.getRang(card) >= CTCard.CrJack;
  const key = CTCard.getRangStr(card) + CTConstGames.PREFIX_RANG + form;
  return `${hasName ? getText(key) : CTCard.getRangString(card)} ${getStringSuit(CTCard.getSuit(card), getText)}`;
}

/** A card in the words that all games share. */
export function nameCard(card: number): string {
  return getStringCard(card, (key) => CELanguageConst.getLanguageStr(key));
}

/** What a press on a card that lies there does: "Beat the queen of spades". */
export function nameBeating(card: number): string {
  const beaten = getStringCard(card, (key) => CELanguageConst.getLanguageStr(key), OBJECT);
  return CELanguageConst.getLanguageStr('GAMES_WORDS_BEAT').replace('{value}', () => beaten);
}

/** A card that can do nothing but pass the attack on: "queen of spades: pass it on". */
export function namePassing(card: number): string {
  return CELanguageConst.getLanguageStr('GAMES_WORDS_PASSING').replace('{value}', () => nameCard(card));
}

/** Those that lie face down are only counted. */
export function nameCards(cards: readonly number[]): string[] {
  const open = cards.filter((card) => card !== CTCard.CidNone);
  const closed = cards.length - open.length;
  return [...open.map(nameCard), ...(closed > 0 ? [writeCount('GAMES_WORDS_CLOSED', closed)] : [])];
}
