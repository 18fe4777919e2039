/*
 * Makes the animation of chips that fly between a seat and the bank, in either direction. The pile
 * is drawn when the flight is created, so its amount and chips are those of that moment. The two
 * ends are measured only when the flight begins, because the layout may have changed while it
 * waited in the queue.
 */
import { Point } from '../../overall/object/Point';
import { Rectangle } from '../../overall/object/Rectangle';
import { EBase } from '../../visuals/EBase';
import { CEChip } from '../coins/CEChip';
import { CECoins } from '../coins/CECoins';
import { CTAnimElement } from '../sdk/anim/CTAnimElement';
import { CTAnimElementObj } from '../sdk/anim/CTAnimElementObj';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import type { CEPokersSeat } from './CEPokersSeat';
import type { CEPokersTable } from './CEPokersTable';

/** Milliseconds. */
export const CHIPS_FLIGHT = 700;

export interface TChipsFlight {
  readonly seat: CEPokersSeat;
  readonly amount: number;
  readonly isToBank: boolean;
  readonly onBegin: () => void;
  readonly onEnd?: () => void;
}

export function chipTemplate(base: CTBaseGame): Element {
  const chip = base.getHtmlTemlate('vmid_game_poker_svg_coin');
  if (!chip) throw new Error('No template vmid_game_poker_svg_coin');
  return chip;
}

/** Where something of that size, at that point of a part, lies on the screen. */
export function screenRect(part: Node | null | undefined, { x, y }: Point, width: number, height: number): Rectangle {
  // A missing part, or one that is no SVG graphic, has nothing to convert by, so the rectangle
  // comes back in the coordinates given.
  const rect = new Rectangle(x, y, width, height);
  return part instanceof SVGGraphicsElement ? EBase.localToGlobalRect(part, rect) : rect;
}

function chipRect(part: Node | null | undefined, at = new Point()): Rectangle {
  return screenRect(part, at, CEChip.WIDTH_CHIP, CEChip.HEIGHT_CHIP);
}

/** A pile like that of the seat, with its amount written under it. */
function drawPile(table_v: CEPokersTable, { seat, amount }: TChipsFlight): SVGGElement {
  const pile = EBase.createGroupSvg(table_v.getDocument());
  const text = seat.m_coins.getElObject('eo_text');
  pile.classList.add('vmcl_chips');
  // The shallow clone takes the element with its attributes but not its old text.
  if (text) pile.append(text.cloneNode());
  const coins = new CECoins(pile, chipTemplate(table_v.getCore()));
  coins.setChips(seat.m_coins.getChips());
  coins.setCoins(amount, table_v.m_table.m_chip_pr);
  return pile;
}

/** Chips on their way between a seat and the bank. Both places are taken at the start, however long it waited. */
export function chipsFlight(table_v: CEPokersTable, chips: TChipsFlight): CTAnimElementObj {
  const { seat, isToBank, onBegin, onEnd } = chips;
  // These start empty and are handed over as they are. begin must fill these same objects and not
  // replace them, or the flight would not see the measured places.
  const [from, to] = [new Rectangle(), new Rectangle()];
  const pile = drawPile(table_v, chips);
  const carrier = EBase.createGroupSvg(table_v.getDocument());
  const begin = (): void => {
    const bank = table_v.m_middle.m_bank;
    // A seat with its own place at the bank uses that, and the others use the bank pile itself.
    const atBank = seat.m_pos_bank ? chipRect(bank.parent, seat.m_pos_bank) : chipRect(bank.display());
    Object.assign(isToBank ? to : from, atBank);
    Object.assign(isToBank ? from : to, chipRect(seat.m_coins.display()));
    // Fits the pile to the screen's scale: if a chip at the start is measured at half of
    // WIDTH_CHIP, x is 0.50.
    const [x, y] = [from.width / CEChip.WIDTH_CHIP, from.height / CEChip.HEIGHT_CHIP];
    pile.setAttribute('transform', `matrix(${x.toFixed(2)},0,0,${y.toFixed(2)},0,0)`);
    // Called after both ends are measured, so the caller may change the seat or the bank here
    // without moving the flight.
    onBegin();
  };
  // The pile keeps its scale in its own transform, and the carrier around it is what the animation
  // moves.
  carrier.append(pile);
  const flight = new CTAnimElementObj();
  flight.initObj(
    table_v.getLayerAnim(),
    carrier,
    to,
    CHIPS_FLIGHT,
    from,
    null,
    begin,
    onEnd,
    CTAnimElement.onMoveLineSize,
  );
  return flight;
}
