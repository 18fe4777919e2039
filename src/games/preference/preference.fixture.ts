import { findShown, openCardGame } from '../cards/cardGame.fixture';
import { loadGame, type TTestTable, user } from '../sdk/table.fixture';
import type { CEPreferenceTable } from './CEPreferenceTable';
import { CVPreferenceGame } from './CVPreferenceGame';

const files = await loadGame('preference');

/** The hand, then attributes of the `game` and `turn` nodes. */
export type TSeat = readonly [hand: string, game?: string, turn?: string];

/** "a=1 b=2,3" as attributes. */
const quote = (text: string): string => text.replace(/=(\S*)/g, '="$1"');

function seatNodes([hand, game = '', turn]: TSeat): string {
  return `<game ${quote(game)}/><cards onhands="${hand}"/>${turn === undefined ? '' : `<turn ${quote(turn)}/>`}`;
}

/** What the server says of a seat; its player's id is the number of the seat. */
export const seat = (id: number, ...said: TSeat): string => user(id, id, `<timer turntime="30"/>${seatNodes(said)}`);

export const board = (attributes: string): string => `<board ${quote(attributes)}/>`;

/** A running game: the attributes of the board, and the three seats. */
export function running(attributes: string, ...seats: TSeat[]): TTestTable {
  const nodes = Object.fromEntries(seats.map((said, i) => [i + 1, seatNodes(said)]));
  return { state: 'run', gameNodes: board(attributes), seatNodes: nodes };
}

const CONTROLS = ':is([class^=eo_hand], .eo_widow, .eo_select_order) [role=button], .eo_select_win button';

function readSay(pos: number): string {
  const suit = findShown(`.eo_order_set_${pos} .eo_order > g`)[0]?.getAttribute('class')?.slice(3) ?? '';
  return `${findShown(`.eo_order_set_${pos} .eo_text, .eo_text_order_txt_${pos}`)[0]?.textContent ?? ''} ${suit}`.trim();
}

/** The values of all attributes in a line. */
const valuesOf = (line: string): string => (line.match(/"[^"]*"/g) ?? []).join(' ').replaceAll('"', '');

/** Lists are by position on the screen. On a phone the first tap chooses a card. */
export function openPreference(options: TTestTable = {}, phone = false) {
  const table = { places: 3, seats: { 1: 1, 2: 2, 3: 3 }, convention: { maxbullet: 10, exitnot3: 1 } };
  const opened = openCardGame({ game: new CVPreferenceGame(), ...files(), ...table, ...options }, phone, CONTROLS);
  const view = opened.view as CEPreferenceTable;
  const each = (read: (pos: number) => unknown): string => [0, 1, 2].map(read).join(' | ');
  const land = (): void => view.stopAnimations();
  return {
    ...opened,
    view,
    land,
    /** A message of the server, and all that it moves. */
    tell: (method: string, ...nodes: string[]): void => {
      opened.cmd(method, nodes.join(''));
      land();
    },
    hands: (): string => each((pos) => view.viewPlace(pos).m_hand.getCards()),
    trick: (): string => each((pos) => view.viewPlace(pos).m_card_t.getCards()),
    talon: (): string => view.m_hand_widow.getCards().join(),
    says: (): string => each(readSay),
    tricks: (): string => each((pos) => opened.text(`eo_vsatka_list_${pos}`)),
    /** The position whose hand has the contour. */
    due: (): number => [0, 1, 2].findIndex((pos) => findShown(`.eo_contur_pos_${pos}`).length > 0),
    /** Bullet, mount, whists left and right, and the score of each seat; the sheet must be open. */
    sheet: (): string =>
      each((pos) =>
        ['pula', 'gora', 'vist_left', 'vist_right', 'score'].map((name) => opened.text(`eo_${name}_${pos}`)),
      ),
    sent: (): string[] => opened.host.sent.map(valuesOf),
    /** Each card lands before the next press. */
    press: (...names: string[]): void => {
      for (const name of names) {
        opened.press(name);
        land();
      }
    },
  };
}
