import { openCardGame, runningGame, type TSeat } from '../cards/cardGame.fixture';
import { loadGame, type TTestTable } from '../sdk/table.fixture';
import type { CEDebertzTable } from './CEDebertzTable';
import { CVDebertzGame } from './CVDebertzGame';

export { backs, seat } from '../cards/cardGame.fixture';

const files = await loadGame('debertz');

/** A running game: the attributes of the round, and the seats in their order. */
export const running = (round: string, ...seats: TSeat[]): TTestTable => runningGame(`<debertz ${round}/>`, seats);

export function openDebertz(options: TTestTable = {}, phone = false) {
  const opened = openCardGame({ game: new CVDebertzGame(), ...files(), ...options }, phone);
  const view = opened.view as CEDebertzTable;
  const seats = view.m_places_v.map((_view, pos) => view.viewPlace(pos));
  return {
    ...opened,
    view,
    hands: (): string => seats.map((one) => one.m_hand.getCards()).join(' | '),
    trick: (): string => seats.map((one) => one.m_hand_turn.getCards()).join(' | '),
    /** The open card, the fresh one and the suit of trumps. */
    middle: (): string[] => [
      document.querySelector('.eo_deck > use:not([href$="_100"], [href$="_0"])')?.getAttribute('href')?.slice(13) ?? '',
      view.m_hand_fres.getCards().join(),
      opened.sign(),
    ],
  };
}
