import type { Point } from '../../../overall/object/Point';
import type { Rectangle } from '../../../overall/object/Rectangle';
import { CTAnimation } from './CTAnimation';
import type { TAnimCall } from './CTAnimElement';
import { CTAnimElementObj, type TFlying } from './CTAnimElementObj';

/** One object flies. */
export class CTAnimationObj extends CTAnimation {
  /** The arguments are those of `initObj` of `CTAnimElementObj`. */
  constructor(
    window: Element,
    obj: TFlying,
    in_: Rectangle,
    time = 500,
    out: Rectangle | null = null,
    rotation: number | Point | null = null,
    funBegin: TAnimCall | null = null,
    funEnd: TAnimCall | null = null,
  ) {
    super();
    this.initObj(window, obj, in_, time, out, rotation, funBegin, funEnd);
  }

  initObj(...flight: ConstructorParameters<typeof CTAnimationObj>): void {
    this.init();
    const element = new CTAnimElementObj();
    element.initObj(...flight);
    this.addElement(element);
  }
}
