import { loadGame, openTable, type TTestTable, user } from '../sdk/table.fixture';
import type { CEDominoTable } from './CEDominoTable';
import { CTDomino } from './CTDomino';
import { CVDominoKGame } from './CVDominoKGame';
import { CVDominoOGame } from './CVDominoOGame';

const [kozel, osel] = await Promise.all([loadGame('domino_kozel'), loadGame('domino_osel')]);

const cards = (deal: string): string => `<game score="0"/><cards deal="${deal}"/>`;

/** What the server says of a seat; its player's id is the number of the seat. `turn`: that node's attributes. */
export function seat(id: number, deal: string, turn?: string): string {
  return user(id, id, `<timer turntime="30"/>${cards(deal)}${turn === undefined ? '' : `<turn ${turn}/>`}`);
}

/** The branches of a board, each as its `die`, in the order of the ends. */
export function board(cross: string, ...branches: string[]): string {
  const ends = branches.map((text, i) => {
    const [die, lock = 0] = text.split(' ');
    return `<board_end type="${i + 1}" die="${die}" lock="${lock}" ${cross && `cross="${cross}"`}/>`;
  });
  return `<players>${ends.join('')}</players>`;
}

/** A round as a whole state tells it. */
export function running(gameNodes: string, ...hands: string[]): TTestTable {
  return { state: 'run', gameNodes, seatNodes: Object.fromEntries(hands.map((deal, i) => [i + 1, cards(deal)])) };
}

const facesIn = (part: Element | null, path: string): string[] =>
  [...(part?.querySelectorAll(path) ?? [])].map((face) =>
    CTDomino.convertIDToDie(Number(face.getAttribute('href')?.slice(CTDomino.CEDOMINO_NAME.length))),
  );

/** A table for two with the own player on seat 1. Tiles arrive when `land` is called. */
export function openDomino(state: TTestTable, type: 'kozel' | 'osel' = 'kozel') {
  const game = type === 'kozel' ? { game: new CVDominoKGame(), ...kozel() } : { game: new CVDominoOGame(), ...osel() };
  const opened = openTable({ ...game, ...state });
  const view = opened.view as CEDominoTable;
  const face = `[href^="${CTDomino.CEDOMINO_NAME}"]`;
  return {
    ...opened,
    view,
    /** The faces that a hand shows. */
    hand: (pos = 0): string => facesIn(view.viewPlace(pos).m_hand.display(), face).join(),
    /** The faces on the board, sorted; 0 is a locked double. */
    laid: (): string => facesIn(view.m_board.display(), `${face}:not(.vmcl_die_place *)`).sort().join(),
    /** The names of all tiles and places that can be pressed. */
    open: (): string[] =>
      [...document.querySelectorAll('use[role=button]')].map((button) => button.getAttribute('aria-label') ?? ''),
    press: (...names: string[]): void => {
      for (const name of names) {
        const button = document.querySelector(`[role=button][aria-label="${name}"]`);
        if (!button) throw new Error(`Nothing to press: ${name}`);
        button.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
      }
    },
  };
}
