import { findShown, openCardGame, runningGame, seat, type TSeat } from '../cards/cardGame.fixture';
import { loadGame, type TTestTable } from '../sdk/table.fixture';
import type { CEBkozelTable } from './CEBkozelTable';
import { CVBkozelGame } from './CVBkozelGame';

const files = await loadGame('bkozel');

export const board = (attributes: string): string => `<players><board ${attributes}/></players>`;

export const running = (attributes: string, ...seats: TSeat[]): TTestTable => runningGame(board(attributes), seats);

/** The own seat holds 6♠ 7♠ 6♣ A♥, unless the options say otherwise. */
export function openBura(options: TTestTable = {}, phone = false) {
  const usual = running('trump="38" decknum="24"', { deal: '5,6,18,52' }, { deal: '0,0,0,0' }, { deal: '0,0,0,0' });
  const opened = openCardGame({ game: new CVBkozelGame(), ...files(), ...usual, ...options }, phone);
  const view = opened.view as CEBkozelTable;
  const places = [...view.m_places_v.keys()];
  const isDim = (i: number): boolean => findShown(`.eo_card_h_${i} [href$=_black]`).length > 0;
  return {
    ...opened,
    view,
    hands: (): string => places.map((pos) => view.viewPlace(pos).m_hand.getCards()).join(' | '),
    /** The plays in their order; a dim one has a tilde. */
    trick: (): string => places.map((i) => `${isDim(i) ? '~' : ''}${view.getHendTurn(i).getCards()}`).join(' | '),
    raised: (): string => view.viewPlace(0).m_hand.getSetCards().join(),
    /** The buttons that can be pressed. */
    buttons: (): string[] => opened.offered().filter((name) => !/[♠♣♦♥]/.test(name)),
    offer: (turn: string): void => opened.cmd('tn_offer', seat(1, { turn })),
  };
}
