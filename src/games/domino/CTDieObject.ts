import type { CEDominoContent } from './CEDominoContent';

/** A tile on the board, or a place where it could lie. */
export class CTDieObject {
  /** What is drawn for a laid tile; a locked double has a view. */
  m_obj: SVGElement | CEDominoContent | null = null;
  /** The grid point in the middle of the tile. */
  m_x = 0;
  m_y = 0;
  /** What speaks against this place; lower is better. */
  m_kach = 0;
  /** 0 lying, 1 upright. */
  m_rotation = 0;
  /** The half that points away from the centre. */
  m_end = 0;
  /** A double that becomes the centre. */
  m_isCross = false;

  /** `m_dx`, `m_dy`: the direction in which the branch goes on; see `dieGrid.ts`. */
  constructor(
    public m_id: number,
    public m_dx: number,
    public m_dy: number,
  ) {}

  /** Everything but the drawing. */
  copyLogic(from: CTDieObject): this {
    return Object.assign(this, from, { m_obj: this.m_obj });
  }

  /** A record of its own, without a drawing. */
  clone(): CTDieObject {
    return new CTDieObject(0, 0, 0).copyLogic(this);
  }
}
