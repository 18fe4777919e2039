import { EBase } from '../../visuals/EBase';
import { CEDominoContent } from './CEDominoContent';
import { nameMove } from './describeDomino';

/** How far around the drawing a press still counts: on a phone the board's tiles are smaller than a fingertip. */
const REACH = 14;

/** A place on the board where the chosen tile can go. The board keeps one for each end. */
export class CEDieCandidate extends CEDominoContent {
  constructor(
    page: Document,
    readonly m_end: number,
  ) {
    super(page);
    this.addStyle('vmcl_die_place');
    const area = { x: -REACH, y: -REACH, width: this.width + 2 * REACH, height: this.height + 2 * REACH };
    for (const [name, value] of Object.entries(area)) if (this.m_button) EBase.setAttribute(this.m_button, name, value);
  }

  showTile(id: number, lock: boolean): void {
    this.setLockBase();
    this.objChange(id);
    this.setBlack(true);
    this.setUnLock();
    this.setVisibleLock(lock);
  }

  protected override getSign(): string {
    return nameMove(super.getSign(), this.m_end);
  }
}
