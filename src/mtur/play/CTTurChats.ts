import { CTObject } from '../../overall/object/CTObject';
import type { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';

/** The chat rooms of a tournament and of its table. */
export class CTTurChats extends CTObject {
  constructor(readonly m_view: CVNavigatorTurnir) {
    super();
  }

  readonly open = (): void => undefined;
  readonly close = (): void => undefined;
}
