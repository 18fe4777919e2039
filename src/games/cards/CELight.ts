import { CVObject } from '../../visuals/CVObject';

const MAX_LIGHTS = 10;

/** The lamps of a table: one for each seat in view, lit while that seat's clock runs. */
export class CELight extends CVObject {
  private readonly m_lights: Element[] = [];

  /** The lamps are numbered from 0, without gaps. */
  constructor(display: Element | null) {
    super();
    this.create(display);
    while (this.m_lights.length < MAX_LIGHTS) {
      const light = this.getElObject<Element>(`eo_light_${this.m_lights.length}`);
      if (!light) break;
      this.m_lights.push(light);
    }
    this.hides();
  }

  hides(): void {
    for (const light of this.m_lights) CVObject.setDisplayNone(light);
  }

  show(index: number, on = true): void {
    CVObject.setVisibleD(this.m_lights[index], on);
  }
}
