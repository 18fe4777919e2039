import { CTConstGames } from '../sdk/CTConstGames';
import { CTCard } from './CTCard';

export type TGetText = (key: string) => string;

/** A suit in words, from the game's texts. */
export function getStringSuit(suit: number, getText: TGetText): string {
  return getText(CTCard.suitToStr(suit) + CTConstGames.PREFIX_SUIT);
}

/** A card in words: "10 of hearts", "queen of spades". */
export function getStringCard(card: number, getText: TGetText): string {
  const hasName = CTCard.getRang(card) >= CTCard.CrJack;
  const rank = hasName ? getText(CTCard.getRangStr(card) + CTConstGames.PREFIX_RANG) : CTCard.getRangString(card);
  return `${rank} ${getStringSuit(CTCard.getSuit(card), getText)}`;
}
