import { CVDurakBase } from '../durak/CVDurakBase';
import type { CETableGame } from '../sdk/CETableGame';
import { CEAllcardsTable } from './CEAllcardsTable';

/** Durak in which the whole pack is dealt at once. */
export class CVDurakAllcardsGame extends CVDurakBase {
  override m_name = 'durak_allcards';

  override newTableE(): CETableGame {
    return new CEAllcardsTable(this);
  }
}
