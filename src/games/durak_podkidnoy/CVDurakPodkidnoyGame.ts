import { CVDurakBase } from '../durak/CVDurakBase';

/** Durak in which everybody adds to an attack. */
export class CVDurakPodkidnoyGame extends CVDurakBase {
  override m_name = 'durak_podkidnoy';
}
