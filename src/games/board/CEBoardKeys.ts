import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';
import { EBase } from '../../visuals/EBase';
import { CELL_COUNT, CELL_SIZE, type IPressedGrid, positionCenter } from './boardGrid';

/** Unseen fields over the cells. Those that can be pressed are buttons, for the keyboard and for screen readers. */
export class CEBoardKeys {
  private readonly m_group: SVGGElement;
  /** By position. */
  private readonly m_keys: SVGElement[];
  /** The cells that can be pressed. */
  private m_cells: readonly number[] = [];

  constructor(
    parent: Element,
    private readonly m_grid: IPressedGrid,
  ) {
    this.m_group = EBase.createGroupSvg(parent.ownerDocument);
    this.m_group.setAttribute('class', 'vmcl_board_keys');
    this.m_keys = Array.from({ length: CELL_COUNT }, (_, position) => newKey(parent.ownerDocument, position));
    this.m_group.append(...this.m_keys);
    CVObject.appendChildLUL(parent, this.m_group);
  }

  /**
   * The Tab key goes through the pieces and then through the targets, each in the order of reading. A focus that is on
   * the board moves to the first target.
   */
  show(pieces: readonly number[], targets: readonly number[]): void {
    const hadFocus = this.m_group.contains(this.m_group.ownerDocument.activeElement);
    this.m_cells = [...pieces, ...targets];
    this.writeNames();
    const targetKeys = this.getKeys(targets);
    this.m_group.append(...this.getKeys(pieces), ...targetKeys);
    if (hadFocus) targetKeys[0]?.focus({ preventScroll: true });
  }

  writeNames(): void {
    const names = new Map(this.m_cells.map((cell) => [this.m_grid.getLInd(cell), this.m_grid.nameCell(cell)]));
    for (const [position, key] of this.m_keys.entries()) setDrawnButton(key, names.get(position) ?? null);
  }

  private getKeys(cells: readonly number[]): SVGElement[] {
    return this.m_keys.filter((_, position) => cells.some((cell) => this.m_grid.getLInd(cell) === position));
  }

  /** -1 for anything but a key. */
  getPosition(target: EventTarget | null): number {
    return target instanceof SVGElement ? this.m_keys.indexOf(target) : -1;
  }
}

function newKey(page: Document, position: number): SVGElement {
  const key = page.createElementNS(EBase.SVG, 'rect');
  const center = positionCenter(position);
  const box = { x: center.x - CELL_SIZE / 2, y: center.y - CELL_SIZE / 2, width: CELL_SIZE, height: CELL_SIZE };
  for (const [name, value] of Object.entries(box)) EBase.setAttribute(key, name, value);
  return key;
}
