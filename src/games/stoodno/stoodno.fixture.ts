import { vi } from 'vitest';
import { findShown, openCardGame, runningGame, seat, type TSeat } from '../cards/cardGame.fixture';
import { loadGame, type TTestTable } from '../sdk/table.fixture';
import type { CEStoodnoTable } from './CEStoodnoTable';
import { CVStoodnoGame } from './CVStoodnoGame';

const files = await loadGame('stoodno');

export const running = (round: string, ...seats: TSeat[]): TTestTable => runningGame(`<stoodno ${round}/>`, seats);

/** The own seat holds 6♠ Q♠ 6♣ A♥, unless the options say otherwise. */
export function open101(options: TTestTable = {}, phone = false) {
  const usual = running('table_cards="8" cdeck="20"', { deal: '5,11,18,52' }, { deal: '0,0,0' });
  const opened = openCardGame({ game: new CVStoodnoGame(), ...files(), ...usual, ...options }, phone);
  const view = opened.view as CEStoodnoTable;
  const taken = vi.spyOn(view.m_deck, 'takeNext');
  return {
    ...opened,
    view,
    hands: (): string => view.m_places_v.map((_view, pos) => view.viewPlace(pos).m_hand.getCards()).join(' | '),
    /** The cards of the pile that are drawn. */
    pile: (): string =>
      findShown('.eo_card_table use')
        .map((card) => card.getAttribute('href')?.slice(13))
        .join(),
    /** The backs of the deck; they are as many as its cards up to six. */
    deck: (): number => findShown('.eo_deck use').length,
    /** The cards that have been dealt or drawn in view. */
    drawn: (): number => taken.mock.calls.length,
    offer: (turn: string): void => opened.cmd('tn_offer', seat(1, { turn })),
  };
}
