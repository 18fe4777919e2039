import { CTBaseConst } from '../../base/CTBaseConst';
import { loadGame, openTable, type TTestTable, user } from '../sdk/table.fixture';
import type { CEDebertzTable } from './CEDebertzTable';
import { CVDebertzGame } from './CVDebertzGame';

const files = await loadGame('debertz');

export interface TSeat {
  deal?: string;
  /** Attributes of these nodes. */
  game?: string;
  cards?: string;
  turn?: string;
}

export const backs = (count: number): string => Array(count).fill(0).join();

export function seatNodes({ deal, game = '', cards = '', turn }: TSeat): string {
  const hand = deal === undefined ? '' : `<cards deal="${deal}" ${cards}/>`;
  return `<game ${game}/>${hand}${turn === undefined ? '' : `<turn ${turn}/>`}`;
}

/** What the server says of a seat; its player's id is the number of the seat. */
export const seat = (id: number, said: TSeat = {}): string => user(id, id, `<timer turntime="30"/>${seatNodes(said)}`);

/** A running game: the attributes of the round, and the seats in their order. */
export function running(round: string, ...seats: TSeat[]): TTestTable {
  const nodes = Object.fromEntries(seats.map((said, i) => [i + 1, seatNodes(said)]));
  const numbers = Object.fromEntries(seats.map((_said, i) => [i + 1, i + 1]));
  return { state: 'run', gameNodes: `<debertz ${round}/>`, seatNodes: nodes, seats: numbers, places: seats.length };
}

function isShown(part: Element | null): boolean {
  const style = part && getComputedStyle(part);
  return !style || (style.display !== 'none' && style.visibility !== 'hidden' && isShown(part.parentElement));
}

/** Cards arrive when `land` is called. On a phone the first tap chooses a card. */
export function openDebertz(options: TTestTable = {}, phone = false) {
  const opened = openTable({ game: new CVDebertzGame(), ...files(), ...options });
  CTBaseConst.MOBILE = phone;
  CTBaseConst.setSettingsGameOneClick(false);
  const view = opened.view as CEDebertzTable;
  const seats = view.m_places_v.map((_view, pos) => view.viewPlace(pos));
  const shown = (selector: string): Element[] => [...document.querySelectorAll(selector)].filter(isShown);
  const controls = () => shown(':is(.eo_hand_0, .eo_select_win) [role=button], .vmcl_acts button:enabled');
  const nameOf = (control: Element): string => control.getAttribute('aria-label') ?? control.textContent ?? '';
  return {
    ...opened,
    view,
    hands: (): string => seats.map((one) => one.m_hand.getCards()).join(' | '),
    trick: (): string => seats.map((one) => one.m_hand_turn.getCards()).join(' | '),
    /** The open card, the fresh one and the suit of trumps. */
    middle: (): string[] => [
      document.querySelector('.eo_deck > use:not([href$="_100"], [href$="_0"])')?.getAttribute('href')?.slice(13) ?? '',
      view.m_hand_fres.getCards().join(),
      shown('.eo_trumps use')[0]?.getAttribute('aria-label') ?? '',
    ],
    /** All that the player can press in the game. */
    offered: (): string[] => controls().map(nameOf),
    press: (name: string): void => {
      const control = controls().find((one) => nameOf(one) === name);
      if (!control) throw new Error(`Nothing to press: ${name}`);
      for (const type of ['mousedown', 'click']) control.dispatchEvent(new MouseEvent(type, { bubbles: true }));
    },
  };
}
