import { readCards } from '../club/games/cards';

/** The button of a card that can be pressed, found by the card's drawing: `card('Q♥')`. */
export const card = (name: string): string => `[href="#vm_lib_card_${readCards(name)[0]}"] ~ [role=button]`;
