import type { Point } from '../../../overall/object/Point';
import type { Rectangle } from '../../../overall/object/Rectangle';

export interface IRowRules {
  /** Where the pieces lie. */
  readonly area: Rectangle;
  /** Width and height of a piece. */
  readonly size: Point;
  /** From the right edge to the left. */
  readonly fromRight: boolean;
  /** Between pieces that all fit side by side. */
  readonly gap: number;
  /** The smallest step of pieces that cover each other. */
  readonly minStep: number;
  /** From one row to the next. */
  readonly rowStep: number;
}

/**
 * Lays pieces side by side, else over each other, else in rows. In an area that is no wider than a piece every piece
 * stays where it is.
 */
export function layRow(places: readonly { m_pos: Point }[], rules: IRowRules): void {
  const { area, size, fromRight } = rules;
  const room = area.width - size.x;
  if (room <= 0) return;
  const { perRow, step, rowStep } = findSteps(places.length, room, rules);
  places.forEach(({ m_pos }, i) => {
    const x = (i % perRow) * step;
    m_pos.x = area.x + (fromRight ? room - x : x);
    m_pos.y = area.y + Math.floor(i / perRow) * rowStep;
  });
}

function findSteps(count: number, room: number, { area, size, gap, minStep, rowStep }: IRowRules) {
  const steps = count - 1;
  if (steps * (size.x + gap) < room) return { perRow: Math.max(count, 1), step: size.x + gap, rowStep: 0 };
  if (steps * minStep < room) return { perRow: count, step: room / steps, rowStep: 0 };
  const perRow = Math.ceil(room / minStep);
  const rows = Math.ceil(count / perRow);
  const isHigh = (rows - 1) * rowStep + size.y > area.height;
  return { perRow, step: minStep, rowStep: isHigh ? (area.height - size.y) / (rows - 1) : rowStep };
}
