import { CTBaseConst } from '../../base/CTBaseConst';
import { openTable, type TTestTable, user } from '../sdk/table.fixture';
import { nameOf } from './cardSigns.fixture';

// For the tests of games whose seats are told with a `game`, a `cards` and a `turn` node.

export interface TSeat {
  deal?: string;
  /** Attributes of these nodes. */
  game?: string;
  cards?: string;
  turn?: string;
}

export const backs = (count: number): string => Array(count).fill(0).join();

function seatNodes({ deal, game = '', cards = '', turn }: TSeat): string {
  const dealt = deal === undefined ? '' : `deal="${deal}" `;
  const hand = dealt || cards ? `<cards ${dealt}${cards}/>` : '';
  return `<game ${game}/>${hand}${turn === undefined ? '' : `<turn ${turn}/>`}`;
}

/** What the server says of a seat; its player's id is the number of the seat. */
export const seat = (id: number, said: TSeat = {}): string => user(id, id, `<timer turntime="30"/>${seatNodes(said)}`);

/** A running game: its own nodes, and the seats in their order. */
export function runningGame(gameNodes: string, seats: readonly TSeat[]): TTestTable {
  const nodes = Object.fromEntries(seats.map((said, i) => [i + 1, seatNodes(said)]));
  const numbers = Object.fromEntries(seats.map((_said, i) => [i + 1, i + 1]));
  return { state: 'run', gameNodes, seatNodes: nodes, seats: numbers, places: seats.length };
}

function isShown(part: Element | null): boolean {
  const style = part && getComputedStyle(part);
  return !style || (style.display !== 'none' && style.visibility !== 'hidden' && isShown(part.parentElement));
}

export const findShown = (selector: string): Element[] => [...document.querySelectorAll(selector)].filter(isShown);

const CONTROLS = ':is(.eo_hand_0, .eo_widow, .eo_select_win) [role=button], .vmcl_acts button:enabled';

/** Cards arrive when `land` is called. On a phone the first tap chooses a card. */
export function openCardGame(options: TTestTable, phone = false, selector = CONTROLS) {
  const controls = () => findShown(selector);
  const opened = openTable(options);
  CTBaseConst.MOBILE = phone;
  CTBaseConst.setSettingsGameOneClick(false);
  CTBaseConst.setSettingsGameResizeHand(true);
  return {
    ...opened,
    /** The suit on the sign. */
    sign: (): string => findShown('.eo_trumps use')[0]?.getAttribute('aria-label') ?? '',
    /** All that the player can press in the game. */
    offered: (): string[] => controls().map(nameOf),
    press: (...names: string[]): void => {
      for (const name of names) {
        const control = controls().find((one) => nameOf(one) === name);
        if (!control) throw new Error(`Nothing to press: ${name}`);
        for (const type of ['mousedown', 'click']) control.dispatchEvent(new MouseEvent(type, { bubbles: true }));
      }
    },
  };
}
