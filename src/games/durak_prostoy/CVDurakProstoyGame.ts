import { CVDurakBase } from '../durak/CVDurakBase';
import type { CETableGame } from '../sdk/CETableGame';
import { CEProstoyTable } from './CEProstoyTable';

/** Durak in which nothing is added to an attack. */
export class CVDurakPorostoyGame extends CVDurakBase {
  override m_name = 'durak_prostoy';

  override newTableE(): CETableGame {
    return new CEProstoyTable(this);
  }
}
