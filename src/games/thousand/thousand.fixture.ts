import { findShown, openCardGame, runningGame, type TSeat } from '../cards/cardGame.fixture';
import { loadGame, type TTestTable } from '../sdk/table.fixture';
import type { CEThousandTable } from './CEThousandTable';
import { CVThousandGame } from './CVThousandGame';

const files = await loadGame('thousand');

/** The deal's attributes, and its lists of cards by name. */
export function data(attributes: string, lists: Record<string, string> = {}): string {
  const nodes = Object.entries(lists).map(([name, cards]) => `<${name} cards="${cards}"/>`);
  return `<data ${attributes}>${nodes.join('')}</data>`;
}

export const running = (deal: string, ...seats: TSeat[]): TTestTable => runningGame(deal, seats);

export function openThousand(options: TTestTable, phone = false) {
  const opened = openCardGame({ game: new CVThousandGame(), ...files(), ...options }, phone);
  const view = opened.view as CEThousandTable;
  const seats = view.viewPlaces();
  const read = (selector: string): string[] => findShown(selector).map((part) => part.textContent ?? '');
  return {
    ...opened,
    view,
    read,
    land: (): void => view.stopAnimations(),
    hands: (): string => seats.map((one) => one.m_hand.getCards()).join(' | '),
    trick: (): string => seats.map((one) => one.m_card_t.getCards()).join(' | '),
    talons: (): string => [view.m_hand_widow, view.m_hand_widow2].map((spot) => spot.getCards()).join(' | '),
    /** What a part says at each seat. */
    each: (name: string): string[] => seats.map((one) => opened.text(`${name}_${one.getPos()}`)),
    /** The positions at which a sign shows. */
    marked: (name: string): number[] =>
      seats.map((one) => one.getPos()).filter((pos) => findShown(`.${name}_${pos}`).length > 0),
    /** Prompt, bets and buttons of the bet window. */
    asked: (): string => read('.eo_select_win :is(.eo_text, option, button)').join('; '),
  };
}
