import { CTCard } from './CTCard';

const SIGNS = ['', '♠', '♣', '♦', '♥'];
const FACE = new RegExp(`^${CTCard.CECARD_NAME}(\\d+)$`);

/** A card as the tests write it: "10♥". */
export function signOf(card: number): string {
  const letter = CTCard.getRangStr(card);
  return (letter === CTCard.Cr10Str ? '10' : letter) + SIGNS[CTCard.getSuit(card)];
}

/** What a control of a table is called; a card by its sign, whatever its name says in the present language. */
export function nameOf(control: Element): string {
  const [, card] = FACE.exec(control.parentElement?.firstElementChild?.getAttribute('href') ?? '') ?? [];
  return card ? signOf(Number(card)) : (control.getAttribute('aria-label') ?? control.textContent ?? '').trim();
}
