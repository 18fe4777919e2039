import { CTEvent, type TListener } from '../events/CTEvent';
import { CTEventor } from '../events/CTEventor';

type TSource = Pick<CTEventor, 'addEventListener' | 'removeEventListener'>;

interface THeard {
  readonly on: TSource;
  readonly type: string;
  readonly record: TListener;
}

/** The base of every object with an end. */
export class CTObject extends CTEventor {
  private m_destroy = false;
  /** What this object listens to elsewhere. */
  private m_heard: THeard[] = [];

  /** Callers write the result back: `this.m_view = CTObject.destroyCVObject(this.m_view)`. */
  static destroyCVObject(object: CTObject | null | undefined): null {
    object?.destroy();
    return null;
  }

  isCTObject(): boolean {
    return true;
  }

  isDestroy(): boolean {
    return this.m_destroy;
  }

  destroy(): void {
    if (this.m_destroy) return;
    this.m_destroy = true;
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_DESTROY, 0, 0, null, this));
    for (const { on, type, record } of this.m_heard.splice(0)) on.removeEventListener(type, record);
    this.onDestroy();
  }

  /** Overridden to release the object's own parts; ends with the base's. */
  onDestroy(): void {
    this.listenersClear();
  }

  /** Adds a listener that ends with this object. */
  protected listenTo(on: TSource, type: string, method: (event: CTEvent<never>) => void): void {
    if (this.m_destroy) return;
    const record = CTEvent.CBind(this, method);
    on.addEventListener(type, record);
    // windows come and go during a long life: one that has ended is not kept in memory
    this.m_heard = this.m_heard.filter((heard) => !(heard.on instanceof CTObject && heard.on.isDestroy()));
    this.m_heard.push({ on, type, record });
  }
}
