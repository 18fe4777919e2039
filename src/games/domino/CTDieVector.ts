import type { CTDieObject } from './CTDieObject';
import { START_DIRECTIONS } from './dieGrid';

/** One branch of the board. */
export class CTDieVector {
  /** The half at the free end; -1 while the branch takes no tiles. */
  m_end = -1;
  /** Closed by a locked double. */
  m_lock = false;
  /** The direction of the last tile. */
  m_dx = 0;
  m_dy = 0;
  /** From the centre outwards. */
  m_vector: CTDieObject[] = [];

  /** `m_num` is the number of the end, 1 to 4. */
  constructor(readonly m_num: number) {
    this.restart(-1);
  }

  /** Begins anew at this half of the centre. The lock stays. */
  restart(end: number): void {
    this.m_vector = [];
    this.m_end = end;
    [this.m_dx, this.m_dy] = START_DIRECTIONS[this.m_num - 1];
  }

  /** Goes on where this tile points. */
  follow({ m_end, m_dx, m_dy }: CTDieObject): void {
    Object.assign(this, { m_end, m_dx, m_dy });
  }

  push(tile: CTDieObject): void {
    this.m_vector.push(tile);
    this.follow(tile);
  }

  clone(): CTDieVector {
    return Object.assign(new CTDieVector(this.m_num), this, { m_vector: this.m_vector.map((tile) => tile.clone()) });
  }
}
