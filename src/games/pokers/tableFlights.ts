import { Point } from '../../overall/object/Point';
import type { Rectangle } from '../../overall/object/Rectangle';
import { EBase } from '../../visuals/EBase';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimationCardsDeal } from '../sdk/anim/CTAnimationCardsDeal';
import { CTAnimationObj } from '../sdk/anim/CTAnimationObj';
import { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import type { CEPokersPlace } from './CEPokersPlace';
import type { CEPokersTable } from './CEPokersTable';
import { screenRect } from './chipStacks';

// Milliseconds.
const GROUP_PAUSE = 2000;
const MARKER_FLIGHT = 500;
const { DEF_TIME_FLIGHT, DEF_TIME_DELAY } = CTAnimationCardsDeal;

const MARKER = { sprite: '#vm_lib_table_poker_diller', width: 23, height: 17 };

/** Deals the board from position `dealt` on, group by group, with a pause between two groups. */
export function dealBoard(
  table_v: CEPokersTable,
  cards: readonly number[],
  dealt: number,
  groups: readonly number[],
): void {
  let [from, end] = [dealt, 0];
  for (const size of groups) {
    end = Math.min(end + size, cards.length);
    if (end <= from) continue;
    if (from > dealt) table_v.addPause(GROUP_PAUSE);
    const open = cards.slice(0, end);
    table_v.addStep(() => table_v.sayBoard(open));
    table_v.addAnimQueue(boardGroup(table_v, cards.slice(from, end), from));
    table_v.addStep(() => table_v.m_words.updateNow());
    from = end;
  }
}

function boardGroup(table_v: CEPokersTable, cards: readonly number[], first: number): CTAnimation {
  const group = new CTAnimation();
  group.init();
  group.m_style = CTAnimation.STYLE_TIME;
  group.m_wait = DEF_TIME_DELAY;
  for (const [i, card] of cards.entries()) {
    const slot = table_v.getPosCardTable(first + i);
    if (!slot) continue;
    const flight = new CTAnimElementCard();
    slot.clearCards();
    flight.initCard(table_v.getLayerAnim(), table_v.m_middle.m_deck, slot, card, DEF_TIME_FLIGHT, 0);
    group.addElement(flight);
  }
  return group;
}

function markerRect({ m_seat: { m_diller } }: CEPokersPlace): Rectangle {
  const [x, y] = ['x', 'y'].map((name) => (m_diller ? EBase.getAttribute(m_diller, name, 0) : 0));
  // The marker itself may be hidden, and then has no place on the screen.
  return screenRect(m_diller?.parentNode, new Point(x, y), MARKER.width, MARKER.height);
}

/** The dealer button goes to its new seat, and flies there when it had another one before. */
export function moveDealer(table_v: CEPokersTable, from?: CEPokersPlace, to?: CEPokersPlace): void {
  for (const seat of table_v.m_places_v) seat.m_seat.showDiller(false);
  if (!from || !to || from === to) {
    to?.showDiller();
    return;
  }
  const start = markerRect(from);
  const marker = EBase.createUseSvg(table_v.getDocument(), MARKER.sprite, 0, 0, start.width, start.height);
  const land = (): void => to.showDiller();
  const layer = table_v.getLayerAnim();
  table_v.addAnimAtOnce(new CTAnimationObj(layer, marker, markerRect(to), MARKER_FLIGHT, start, null, null, land));
}
