import { afterEach, expect, test } from 'vitest';
import { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { signOf } from '../cards/cardSigns.fixture';
import { readCards } from '../cards/readCards';
import { closeTable, press } from '../sdk/table.fixture';
import recording from './match.recording.txt?raw';
import { openThousand } from './thousand.fixture';

afterEach(closeTable);

type TTable = ReturnType<typeof openThousand>;

/**
 * A match of three at the practice club, as the first seat heard it, without clocks, names and a seat's zeros. A line is
 * a command with its content; ">" is a turn that the club took from this seat, "state" its whole state at that moment.
 */
const LINES = recording
  .trim()
  .split('\n')
  .map((line) => [line.split(' ')[0], line.replace(/^\S+ ?/, '')] as const);

const sorted = (cards: readonly number[]): string => [...cards].sort().join();

/** Makes the turn with the controls of the table. */
function makeTurn(table: TTable, turn: CTNode): void {
  for (const name of ['c1', 'c2', 'card'].filter((one) => turn.isAttr(one))) {
    table.press(signOf(readInt(turn, name)));
    table.land();
  }
  const bets = document.querySelector('.eo_order') as HTMLSelectElement;
  if (turn.isAttr('bet')) bets.selectedIndex = [...bets.options].findIndex(({ text }) => text === turn.getAttr('bet'));
  if (turn.isAttr('bet') || turn.getAttr('set') === '1') press('.eo_button2');
  if (turn.isAttr('pass') || turn.isAttr('write') || turn.getAttr('set') === '0') press('.eo_button3');
}

function readPicture({ hands, trick, talons, sign, each, marked, offered, asked, read }: TTable): unknown[] {
  const numbers = ['eo_score', 'eo_rscore', 'eo_vsatka_list', 'eo_text_order_txt'].map(each);
  const signs = [sign(), marked('eo_text_info'), marked('eo_bochka'), read('.eo_text_state, .eo_txt_golden')];
  return [hands(), trick(), talons(), numbers, signs, offered(), asked()];
}

/** Hands and scores by seat, as the server has last told them. */
function noteSeats(content: string, told: { hands: string[]; scores: string[] }): void {
  const message = new CTNode(`<csc>${content}</csc>`);
  for (const user of (childNode(message, 'users') ?? message).getNodes('user') ?? []) {
    const [game, cards] = [childNode(user, 'place.game'), childNode(user, 'place.cards')];
    if (game) told.scores[readInt(user, 'uid') - 1] = String(readInt(game, 'score'));
    if (cards) told.hands[readInt(user, 'uid') - 1] = sorted(readCards(cards, 'deal'));
  }
}

test('a recorded match can be played by presses to its result, and a whole state shows what the messages did', () => {
  const table = openThousand({ places: 3, seats: { 1: 1, 2: 2, 3: 3 } });
  const { cmd, answer, land, host, view, each, text } = table;
  const told = { hands: [], scores: [] };
  const phases = new Set<string>();
  let offer = '';
  for (const [method, content] of LINES) {
    if (method === '>') {
      land();
      expect(view.viewPlaces().map((seat) => sorted(seat.m_hand.getCards()))).toEqual(told.hands);
      makeTurn(table, new CTNode(content));
      expect(host.sent.splice(0)).toEqual([`tn_make ${content.replace('/>', ' place="1"/>')}`]);
    } else if (method === 'state') {
      land();
      const picture = readPicture(table);
      answer('gready', content);
      cmd('tn_offer', offer);
      land();
      expect(readPicture(table)).toEqual(picture);
      phases.add(view.logicTable().m_gstate);
    } else {
      cmd(method, content);
      noteSeats(content, told);
      if (method === 'tn_offer') offer = content;
      if (method === 'rd_end') expect(each('eo_score')).toEqual(told.scores);
    }
  }
  expect([...phases].sort()).toEqual(['play', 'setbet', 'talon', 'torg']);
  expect([each('eo_score').includes('1000'), table.offered(), view.getLayerAnim().children.length]).toEqual([
    true,
    [],
    0,
  ]);
  expect(text('eo_result_table')).toMatch(/30 Win.*0 Loss.*0 Loss/);
}, 60_000);
