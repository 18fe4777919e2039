import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { nameOf } from '../cards/cardSigns.fixture';
import { CVDurakPodkidnoyGame } from '../durak_podkidnoy/CVDurakPodkidnoyGame';
import { loadGame, openTable, user } from '../sdk/table.fixture';
import type { CEDurakPlace } from './CEDurakPlace';
import type { CEDurakTable } from './CEDurakTable';
import type { CTDurakTable } from './CTDurakTable';

const files = await loadGame('durak_podkidnoy');

export interface TSeat {
  deal?: string;
  /** Attributes of the `game` node. */
  game?: string;
  /** Attributes of the `turn` node. */
  turn?: string;
  time?: number;
}

/** What the server says of a seat; its player's id is the number of the seat. */
export function seat(id: number, { deal, game, turn, time = 30 }: TSeat = {}): string {
  const role = game === undefined ? '' : `<game ${game}/>`;
  const cards = deal === undefined ? '' : `<cards deal="${deal}"/>`;
  const made = turn === undefined ? '' : `<turn ${turn}/>`;
  return user(id, id, `<timer turntime="${time}" gametime="600"/>${role}${cards}${made}`);
}

export const board = (attributes: string): string => `<game><players><board ${attributes}/></players></game>`;

export interface TOptions {
  game?: CVDurakPodkidnoyGame;
  seats?: number;
  /** The own player; 9 watches. */
  uid?: number;
  /** A phone on which the first tap chooses a card and the second one plays it. */
  phone?: boolean;
}

/** A durak table with a player on every seat; the own player is in front. Cards arrive when `land` is called. */
export function openDurak({ game = new CVDurakPodkidnoyGame(), seats = 2, uid = 1, phone = false }: TOptions = {}) {
  const numbers = Object.fromEntries(Array.from({ length: seats }, (_, i) => [i + 1, i + 1]));
  const opened = openTable({ game, ...files(), uid, places: seats, seats: numbers });
  CTBaseConst.MOBILE = phone;
  CTBaseConst.setSettingsGameOneClick(false);
  CTEvent.initMOUSE_CLICK(false);
  const view = opened.view as CEDurakTable;
  const hand = (pos = 0) => (view.getPlaceV(pos) as CEDurakPlace).m_hand;
  const buttonsIn = (part: Element | null): Element[] => [...(part?.querySelectorAll('[role=button]') ?? [])];
  return {
    ...opened,
    view,
    table: opened.table as CTDurakTable,
    hand,
    /** The cards of the own hand that can be pressed. */
    open: (): string[] => buttonsIn(hand().display()).map(nameOf),
    trick: (): string =>
      view.m_beats
        .getCardsAndCoords()
        .map(({ m_id }) => m_id)
        .join(),
    lights: (): string[] => buttonsIn(view.m_beats.display()).map(nameOf),
    press: (name: string): void => {
      const button = buttonsIn(document.body).find((one) => nameOf(one) === name);
      if (!button) throw new Error(`Nothing to press: ${name}`);
      for (const type of ['mousedown', 'click']) button.dispatchEvent(new MouseEvent(type, { bubbles: true }));
    },
    buttons: (): string[] =>
      [view.m_b_take, view.m_b_endadd]
        .filter((button) => button.visible && button.enabled)
        .map(({ label }) => `${label}`),
  };
}
