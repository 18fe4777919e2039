import { Rectangle } from '../../overall/object/Rectangle';
import type { TBoardSprite } from '../board/boardSprite';

type TMetrics = readonly [anchorX: number, anchorY: number, width: number, height: number];

/** From the pawn to the king: the name of the drawings, and their metrics flat and solid. */
const FIGURES: readonly (readonly [name: string, flat: TMetrics, solid: TMetrics])[] = [
  ['peshka', [22, 27, 44, 51], [24, 48, 48, 79]],
  ['kon', [26, 35, 52, 71], [26, 62, 52, 93]],
  ['slon', [25, 35, 50, 70], [24, 75, 48, 106]],
  ['tura', [25, 33, 50, 70], [24, 66, 50, 98]],
  ['fers', [25, 43, 50, 79], [26, 83, 52, 114]],
  ['korol', [25, 43, 50, 79], [26, 96, 52, 128]],
];

/** None for a code that is no piece. */
export function figureSprite(code: number, is2d: boolean): TBoardSprite | null {
  const color = ['', 'w', 'b'][Math.floor(code / 10)];
  const [name, flat, solid] = FIGURES[(code % 10) - 1] ?? [];
  if (!color || !name) return null;
  const href = `#vm_lib_shahmati_${name}_${color}_${is2d ? '2d' : '3d'}`;
  return { href, metrics: new Rectangle(...(is2d ? flat : solid)) };
}

/** The key of the text that names a piece. */
export function figureKey(code: number): string {
  return `TEXT_FIGURE_${code % 10}`;
}
