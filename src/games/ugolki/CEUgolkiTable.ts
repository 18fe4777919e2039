import { TextField } from '../../overall/elements/controls/TextField';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { CELL_COUNT, cellName } from '../board/boardGrid';
import type { TBoardParts } from '../board/CEBoardTable';
import { CEChipsTable } from '../board/CEChipsTable';
import type { CTUgolkiPlace } from './CTUgolkiPlace';
import type { CTUgolkiTable } from './CTUgolkiTable';

/** The three counters: the table's condition, the key of the caption, the logic's field. */
const COUNTERS = [
  ['house', 'LABEL_HOUSE_TEXT', 'm_house'],
  ['half', 'LABEL_HALF_TEXT', 'm_half'],
  ['ends', 'LABEL_ALL_STEPS', 'm_ends'],
] as const;
/** A limit below this is none, and its counter is not shown. */
const LEAST_LIMIT = 10;
/** By the table's `config`: how the houses are drawn, and white's cells. Black's lie opposite. */
const HOUSES: readonly (readonly [drawing: string, cells: readonly number[]])[] = [
  ['#vmg_lib_table_config1', [40, 41, 42, 48, 49, 50, 56, 57, 58]],
  ['#vmg_lib_table_config2', [40, 41, 42, 43, 48, 49, 50, 51, 56, 57, 58, 59]],
  ['#vmg_lib_table_config3', [32, 40, 41, 48, 49, 50, 56, 57, 58, 59]],
];

/** The screen of corners: the board with its two houses, and the moves that are left. One press plays a whole move. */
export class CEUgolkiTable extends CEChipsTable {
  protected readonly m_root_class = 'vmcl_game_ugolki_table_svg';
  /** In the order of `COUNTERS`. */
  private m_counters: (readonly [caption: TextField, value: TextField])[] = [];

  protected override createBoard(): TBoardParts {
    this.m_counters = COUNTERS.map(([name]) => {
      const [caption, value] = [`eo_${name}`, `eo_${name}_v`].map((part) => new TextField(this.needPart(part)));
      if (this.readCondition(name) < LEAST_LIMIT) for (const field of [caption, value]) field.removeParentChild();
      return [caption, value];
    });
    return super.createBoard();
  }

  protected override getOverlays(): string[] {
    return this.findHouse().map(([drawing]) => drawing);
  }

  private findHouse(): typeof HOUSES {
    return HOUSES.filter((_, i) => i + 1 === this.readCondition('config'));
  }

  override onDestroy(): void {
    for (const field of this.m_counters.flat()) field.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    for (const [i, [caption]] of this.m_counters.entries()) caption.text = this.m_base.getLanguageStr(COUNTERS[i][1]);
  }

  /** Behind the pieces stand the houses and the counters. */
  override describe(): string[] {
    const shown = this.m_counters.filter(([, value]) => value.text && value.display()?.isConnected);
    const counters = shown.map(([caption, value]) => `${caption.text}: ${value.text}`);
    return [...super.describe(), ...this.findHouse().flatMap(([, cells]) => this.describeHouses(cells)), ...counters];
  }

  private describeHouses(white: readonly number[]): string[] {
    const black = white.map((cell) => CELL_COUNT - 1 - cell).reverse();
    const write = (key: string, cells: readonly number[]): string =>
      this.m_base.getLanguageStr(key).replace('{value}', () => cells.map(cellName).join(', '));
    return [write('TEXT_WORDS_HOUSE_W', white), write('TEXT_WORDS_HOUSE_B', black)];
  }

  override clearGame(): void {
    super.clearGame();
    this.updateHouse();
  }

  updateHouse(): void {
    for (const [i, [, value]] of this.m_counters.entries()) {
      const left = (this.m_table as CTUgolkiTable)[COUNTERS[i][2]];
      value.text = left >= 0 ? String(left) : '';
    }
  }

  /** A move of either side, from the cell on which the piece stands. */
  animSteps(cells: readonly number[]): void {
    this.animPath(cells, (from, to) => this.animStep(from, to, this.logicTable().m_board[from]));
  }

  protected override selfPlace(): CTUgolkiPlace | null {
    return super.selfPlace() as CTUgolkiPlace | null;
  }

  protected override getWayTo(cell: number): readonly number[] {
    return this.selfPlace()?.getWay(this.m_select, cell).slice(0, -1) ?? [];
  }

  protected moveTo(cell: number): void {
    const begin = this.m_select;
    const way = this.selfPlace()?.getWay(begin, cell);
    if (!way?.length) return;
    this.beginMove();
    this.animSteps([begin, ...way]);
    this.selfPlace()?.sendEnds(begin, cell);
  }

  private readCondition(name: string): number {
    return CTFunStat.parseIntDef(this.m_table.m_convention.m_object.get(name));
  }
}
