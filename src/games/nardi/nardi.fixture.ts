import { loadGame, openTable, type TTestTable, user } from '../sdk/table.fixture';
import type { CTNardiTable } from './CTNardiTable';
import { CVNardidGame } from './CVNardidGame';
import { CVNardikGame } from './CVNardikGame';
import { WHITE } from './nardiPoints';

const [long, short] = await Promise.all([loadGame('nardid'), loadGame('nardik')]);

export interface TOptions extends Pick<TTestTable, 'uid' | 'convention'> {
  isLong?: boolean;
  /** Of the first seat, which is the own one unless `uid` says otherwise. */
  color?: number;
  /** Attributes of the board, and of the seats' `game` nodes. */
  board?: string;
  first?: string;
  second?: string;
}

/** The whole state of a game that is under way. */
export function state({ color = WHITE, board = '', first = '', second = '' }: TOptions): TTestTable {
  const seatNodes = { 1: `<game color="${color}" ${first}/>`, 2: `<game color="${3 - color}" ${second}/>` };
  return { state: 'run', gameNodes: `<board ${board}/>`, seatNodes };
}

const all = (selector: string): Element[] => [...document.querySelectorAll(selector)];
const isShown = (part: Element): boolean => !part.closest('[style*="display: none"]');
const numberOf = (part: Element): string => part.closest('g')?.getAttribute('class')?.replace('eo_stack_', '') ?? '';

/** What the screen shows. */
const SCREEN = {
  /** The checkers of a colour on the screen, "6:5 8:3". */
  drawn: (color: 'white' | 'red'): string => {
    const stacks = all(`.eo_table_view [href$="fishka_${color}"]`).map(numberOf);
    return [...new Set(stacks)].map((one) => `${one}:${stacks.filter((other) => other === one).length}`).join(' ');
  },
  /** The stacks with a dot, mark or ring. */
  signs: (sign: 'toch' | 'metka' | 'circle'): string => all(`[href$="${sign}"]`).map(numberOf).join(),
  /** The names of the stacks that can be pressed. */
  open: (): string[] => all('.eo_table_view [role=button]').map((part) => part.getAttribute('aria-label') ?? ''),
  /** "-" for a die that is not there. */
  dice: (): string =>
    all('.eo_cubik_1, .eo_cubik_2')
      .map((die) => (isShown(die) ? die.getAttribute('href')?.at(-1) : '-'))
      .join(''),
  /** The buttons in view; those that are disabled stand in brackets. */
  buttons: (): string[] =>
    all('.vmcl_acts button, .vmcl_ask button')
      .filter(isShown)
      .map((button) => (button.matches(':disabled') ? `[${button.textContent}]` : `${button.textContent}`)),
};

/** A backgammon table, by default of the short game. Checkers and dice arrive when `land` is called. */
export function openNardi(options: TOptions = {}) {
  const { isLong = false, uid = 1, convention = { maxscore: 5, upstake: 1 } } = options;
  const game = isLong ? new CVNardidGame('nardid') : new CVNardikGame('nardik');
  const opened = openTable({ game, ...(isLong ? long() : short()), uid, convention, ...state(options) });
  const table = opened.table as CTNardiTable;
  const tell =
    (method: string) =>
    (turn: string, seat = 1) =>
      opened.cmd(method, user(seat, seat, `<turn ${turn}/>`));
  const point = (type: string, stack: number, detail = 0): void => {
    const group = all(`.eo_stack_${stack}`).find(({ childElementCount }) => childElementCount > 0);
    group?.lastElementChild?.dispatchEvent(new MouseEvent(type, { bubbles: true, detail }));
  };
  return {
    ...opened,
    table,
    offer: tell('tn_offer'),
    report: tell('tn_make'),
    land: (): void => table.viewTable().stopAnims(),
    point,
    /** Presses stacks by the numbers of the screen. */
    pick: (...stacks: number[]): void => {
      for (const [i, stack] of stacks.entries()) point('mousedown', stack, stack === stacks[i - 1] ? 2 : 1);
    },
    /** The turns that were sent since the last call. */
    sent: (): string[] => opened.host.sent.splice(0).map((text) => text.replace(/^tn_make <turn | place=.*|"/g, '')),
    ...SCREEN,
  };
}
