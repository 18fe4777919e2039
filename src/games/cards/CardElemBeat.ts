import { ObjElem } from '../sdk/anim/ObjElem';

/** One card of the pairs, with the light that may lie over it. */
export class CardElemBeat extends ObjElem<SVGElement> {
  m_svet: SVGElement | null = null;
}
