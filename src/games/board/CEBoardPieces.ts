import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import type { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimationObj } from '../sdk/anim/CTAnimationObj';
import { type IBoardGrid, SIDE } from './boardGrid';
import { drawSprite, spriteRect, type TBoardSprite } from './boardSprite';

/** Pixels a second. */
const SPEED = 600;

export interface IBoardLook extends IBoardGrid {
  /** None for a code that is no piece. */
  getSprite(code: number): TBoardSprite | null;
}

interface BoardFigure {
  readonly m_figure: Element;
  readonly m_id: number;
}

/**
 * The pieces as they are drawn, which follow the logic's board flight by flight. Each row has a group of its own, so
 * that a tall piece covers the row behind it. The board's view owns them.
 */
export class CEBoardPieces {
  private readonly m_layers_cont: SVGGElement[];
  private readonly m_board_figurs = new Map<number, BoardFigure>();

  constructor(
    private readonly m_parent: SVGGraphicsElement,
    private readonly m_look: IBoardLook,
  ) {
    this.m_layers_cont = Array.from({ length: SIDE }, () => EBase.createGroupSvg(m_parent.ownerDocument));
    CVObject.appendLUL(m_parent, ...this.m_layers_cont);
  }

  /** Replaces what stands there; a code without a sprite leaves the cell empty. */
  setCell(cell: number, code: number): void {
    this.delCell(cell);
    const sprite = this.m_look.getSprite(code);
    if (!sprite) return;
    const figure = drawSprite(this.m_parent.ownerDocument, sprite, this.m_look.getCoordXY(cell));
    CVObject.appendChildLUL(this.m_layers_cont[Math.floor(this.m_look.getLInd(cell) / SIDE)], figure);
    this.m_board_figurs.set(cell, { m_figure: figure, m_id: code });
  }

  delCell(cell: number): void {
    CVObject.removeChildLUL(this.m_board_figurs.get(cell)?.m_figure);
    this.m_board_figurs.delete(cell);
  }

  /** The same pieces with the sprites that hold now. */
  redraw(): void {
    for (const [cell, { m_id }] of [...this.m_board_figurs]) this.setCell(cell, m_id);
  }

  /** A flight through `layer` that takes the piece off its cell; `land` puts it down. None without a sprite. */
  newFlight(layer: Element, c1: number, c2: number, code: number, land: () => void): CTAnimation | null {
    const sprite = this.m_look.getSprite(code);
    if (!sprite) return null;
    const [from, to] = [c1, c2].map((cell) =>
      EBase.localToGlobalRect(this.m_parent, spriteRect(sprite, this.m_look.getCoordXY(cell))),
    );
    const flying = EBase.createUseSvg(layer.ownerDocument, sprite.href, 0, 0, from.width, from.height);
    const flight = new CTAnimationObj(layer, flying, to, -SPEED, from, null, () => this.delCell(c1), land);
    flight.setDelta(0);
    return flight;
  }
}
