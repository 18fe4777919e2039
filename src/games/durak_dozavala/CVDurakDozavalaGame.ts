import { CVDurakBase } from '../durak/CVDurakBase';

/** Durak in which an attack has no limit but the defender's hand. */
export class CVDurakDozavalaGame extends CVDurakBase {
  override m_name = 'durak_dozavala';
}
