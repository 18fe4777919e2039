import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import type { CTTurnir } from '../CTTurnir';
import type { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';

/** The stay at the tables of a tournament. */
export class CTTurPlay extends CTObject {
  constructor(readonly m_view: CVNavigatorTurnir) {
    super();
  }

  readonly join = (_table: CTNode): void => undefined;
  readonly watch = (_table: string): void => undefined;
  readonly restore = (_table: number): void => undefined;
  readonly preload = (_tur: CTTurnir): void => undefined;
  readonly dropTable = (): void => undefined;
  readonly close = (): void => undefined;
  readonly updateLanguage = (): void => undefined;
  readonly onActiveWindow = (): void => undefined;
}
