import { afterEach } from 'vitest';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { closeTable, loadGame, openTable, type TTestTable, user } from '../sdk/table.fixture';
import type { CEPokersTable } from './CEPokersTable';
import type { CTPokersTable } from './CTPokersTable';

/** What the server says of a seat, as attributes of `game`, `cards` and `turn`. Its player's id is its number. */
export function seat(id: number, game: string, cards?: string, turn?: string): string {
  const nodes = Object.entries({ game, cards, turn }).filter(([, attributes]) => attributes !== undefined);
  return user(
    id,
    id,
    `<timer turntime="30"/>${nodes.map(([name, attributes]) => `<${name} ${attributes}/>`).join('')}`,
  );
}

/** Gives a function that opens a table of this kind of poker: chips of 10, a player on every seat, the own one first. */
export async function pokerTables(Game: new () => CTBaseGame) {
  const files = await loadGame(new Game().m_name);
  afterEach(closeTable);
  return ({ places = 2, ...options }: TTestTable = {}) => {
    const seats = Object.fromEntries(Array.from({ length: places }, (_, i) => [i + 1, i + 1]));
    const opened = openTable({ game: new Game(), ...files(), places, seats, convention: { chpr: 10 }, ...options });
    const { cmd, host } = opened;
    const view = opened.view as CEPokersTable;
    const state = (pokers: string, ...users: string[]): void =>
      cmd('change_state', `<game><pokers ${pokers}/></game><users>${users.join('')}</users>`);
    return {
      ...opened,
      view,
      table: opened.table as CTPokersTable,
      state,
      /** The first two seats get their cards and pay their blinds. */
      deal: (own = '13,12', other = '0,0'): void => {
        const first = seat(1, 'stat="game" balance="990" allbet="10" bet="10" current="1"', `deal="${own}" combs="9"`);
        const second = seat(2, 'stat="game" balance="980" allbet="20" bet="20"', `deal="${other}"`);
        state('state="shop" round="1" bank="0" pot="30" table_cards=""', first, second);
      },
      offer: (turn: string, game = 'turn="1"'): void => cmd('tn_offer', seat(1, game, undefined, turn)),
      hand: (pos: number): number[] => view.m_places_v[pos].m_hand.getCards(),
      chips: (pos: number): number => view.m_places_v[pos].getCoins().getValue(),
      bank: (): number => view.m_middle.m_bank.getValue(),
      board: (): number[] => view.m_middle.m_table_cards.flatMap((card) => card.getCards()),
      /** The labels of the buttons that can be pressed. */
      buttons: (inside = '.vmcl_acts'): string[] =>
        [...document.querySelectorAll<HTMLElement>(`${inside} button:enabled`)]
          .filter((button) => button.checkVisibility())
          .map((button) => button.textContent ?? ''),
      /** The attributes of the turns that were sent, without the seat. */
      turns: (): string[] => host.sent.map((sent) => sent.replace(/^tn_make <turn | place=.*$|"/g, '')),
    };
  };
}
