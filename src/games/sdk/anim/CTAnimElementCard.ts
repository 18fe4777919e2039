import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';
import { CVObject } from '../../../visuals/CVObject';
import { CTAnimDataCard } from './CTAnimDataCard';
import { CTAnimElement, type TAnimCall } from './CTAnimElement';
import { CTRect } from './CTRect';
import { flightLine } from './flightLine';
import type { IFlightSource, IFlightTarget } from './IFlight';
import { putSprite } from './putSprite';

/**
 * The flight of one card. The card leaves its source when the flight starts and reaches its destination when it ends;
 * between the two it is only a sprite in the layer. Source and destination outlive the flight.
 */
export class CTAnimElementCard extends CTAnimElement {
  private m_window: Element | null = null;
  private m_out: IFlightSource | Rectangle = new Rectangle();
  private m_in: IFlightTarget | Rectangle = new Rectangle();

  /** The card shows `idbegin` first and turns over to `id`; below 0 it shows `id` all the way. */
  initCard(
    window: Element,
    out: IFlightSource | Rectangle,
    in_: IFlightTarget | Rectangle,
    id: number,
    time = 500,
    idbegin = -1,
    funBegin: TAnimCall | null = null,
    funEnd: TAnimCall | null = null,
  ): boolean {
    this.m_window = window;
    this.m_out = out;
    this.m_in = in_;
    const data = this.newData();
    data.id = id;
    data.idbegin = idbegin >= 0 ? idbegin : id;
    return this.init(id, data, time, flightLine, funBegin, funEnd);
  }

  override drop(): void {
    super.drop();
    CVObject.removeChildLUL(this.m_data?.obj);
  }

  protected newData(): CTAnimDataCard {
    return new CTAnimDataCard();
  }

  protected override onStart(): void {
    const { m_data: data, m_out: out, m_in: target } = this;
    if (!(data instanceof CTAnimDataCard)) return;
    // the landing first: taking the card out changes the page, and reading a place after that costs a layout
    const end = target instanceof Rectangle ? new CTRect(target) : target.getLanding(data.id);
    const begin = out instanceof Rectangle ? new CTRect(out) : out.flyOut(data.idbegin);
    data.begin = begin;
    data.end = end;
    data.rotation = new Point(begin.rotation, end.rotation);
    this.showSprite(data);
  }

  protected override onAim(): void {
    if (!(this.m_in instanceof Rectangle)) this.m_data?.turnTo(this.m_in.getLanding(this.m_id));
  }

  protected override onEnd(): void {
    CVObject.removeChildLUL(this.m_data?.obj);
    if (!(this.m_in instanceof Rectangle)) this.m_in.flyIn(this.m_id);
  }

  private showSprite(data: CTAnimDataCard): void {
    const sprite = data.newSprite(this.m_window?.ownerDocument ?? document, data.begin.height);
    putSprite(this.m_window, sprite, data);
    data.obj = sprite;
  }
}
