import { Point } from '../../../overall/object/Point';

/** What a tile may do (`actions`) and what it shows now (`fsets`), bit by bit. */
export interface IObjParams {
  readonly actions: number;
  readonly fsets: number;
}

/** One slot of a hand. The hand owns the view that shows it. */
export class ObjElem<V = unknown> {
  m_id: number;
  m_obj: V | null;
  /** The upper left corner, in the hand's own coordinates. */
  m_pos: Point;
  m_params: IObjParams | null;

  constructor(id: number, obj: V | null = null, pos: Point | null = null, params: IObjParams | null = null) {
    this.m_id = id;
    this.m_obj = obj;
    this.m_pos = pos?.clone() ?? new Point();
    this.m_params = params;
  }

  /** Shows with its own view what the other slot says. */
  takeOver(from: ObjElem<V>): void {
    this.m_id = from.m_id;
    this.m_pos = from.m_pos.clone();
    this.m_params = from.m_params;
  }
}
