import { CTCard } from '../cards/CTCard';
import { CTConstGames } from '../sdk/CTConstGames';

/** A card in words: "10 of hearts". */
export function getStringCard(card: number, getText: (key: string) => string): string {
  const letter = CTCard.getRangStr(card);
  const hasName = CTCard.getRang(card) >= CTCard.CrJack;
  const rank = hasName ? getText(letter + CTConstGames.PREFIX_RANG) : CTCard.getRangString(card);
  return `${rank} ${getText(CTCard.getSuitStr(card) + CTConstGames.PREFIX_SUIT)}`;
}
