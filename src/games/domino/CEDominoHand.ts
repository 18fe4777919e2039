import type { Point } from '../../overall/object/Point';
import type { TPicked } from '../sdk/anim/CEHandBase';
import { CEObjsHand } from '../sdk/anim/CEObjsHand';
import { CEDominoContent } from './CEDominoContent';

const OPERATIONS = ['setBlack', 'unSetClick', 'setLockBase', 'setUnLockBase'];

/** The tiles of a seat. */
export class CEDominoHand extends CEObjsHand {
  constructor(
    display: Element | null,
    objs: readonly number[] | null = null,
    size: Point | null = null,
    xy: Point | null = null,
    typeR?: number,
  ) {
    super(display, CEDominoContent.DEF_W_DOMINO, CEDominoContent.DEF_H_DOMINO, objs, size, xy, typeR);
  }

  override getNewObject(id: number, height: number, width: number): CEDominoContent {
    return new CEDominoContent(this.document(), id, height, width);
  }

  override getWidth(): number {
    return this.m_sizeObj.x > 0 ? this.m_sizeObj.x : CEDominoContent.DEF_W_DOMINO;
  }

  override getHeight(): number {
    return this.m_sizeObj.y > 0 ? this.m_sizeObj.y : CEDominoContent.DEF_H_DOMINO;
  }

  override isCallFunName(name: string): boolean {
    return OPERATIONS.includes(name);
  }

  /** Drawn tiles stay where they have landed, behind those that the hand holds. */
  override takeDealt(ids: readonly number[], add: boolean): void {
    this.setObjects(add ? [...this.getObjs(), ...ids] : ids);
  }

  /** These tiles can be played, with `lock` their doubles also locked; the others are veiled. */
  unlocks(ids: TPicked = null, pos = false, lock = false): void {
    this.callFunObjs('setBlack', null, false, true);
    this.callFunObjs('setUnLockBase', ids, pos, lock);
  }

  locks(ids: TPicked = null, pos = false): void {
    this.callFunObjs('setLockBase', ids, pos);
  }

  /** No tile stays chosen but these. */
  unSetClick(ids: TPicked = null, pos = false): void {
    const kept = this.pick(ids ?? [], pos);
    for (const slot of this.m_list) if (!kept.includes(slot)) slot.m_obj?.unSetClick();
  }
}
