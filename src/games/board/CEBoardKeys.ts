import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';
import { EBase } from '../../visuals/EBase';
import { CELL_COUNT, CELL_SIZE, cellName, type IBoardGrid, positionCenter } from './boardGrid';

/** Unseen fields over the cells. Those that can be pressed are buttons, for the keyboard and for screen readers. */
export class CEBoardKeys {
  /** By position. */
  private readonly m_keys: SVGElement[];

  constructor(
    parent: Element,
    private readonly m_grid: IBoardGrid,
  ) {
    const group = EBase.createGroupSvg(parent.ownerDocument);
    group.setAttribute('class', 'vmcl_board_keys');
    this.m_keys = Array.from({ length: CELL_COUNT }, (_, position) => newKey(parent.ownerDocument, position));
    group.append(...this.m_keys);
    CVObject.appendChildLUL(parent, group);
  }

  /** When a key with the focus is no button any more, the cell `next` takes it. */
  show(cells: readonly number[], next = -1): void {
    const hadFocus = this.m_keys.some((key) => key === key.ownerDocument.activeElement);
    const names = new Map(cells.map((cell) => [this.m_grid.getLInd(cell), cellName(cell)]));
    for (const [position, key] of this.m_keys.entries()) setDrawnButton(key, names.get(position) ?? null);
    if (hadFocus && next >= 0) this.m_keys[this.m_grid.getLInd(next)].focus({ preventScroll: true });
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
