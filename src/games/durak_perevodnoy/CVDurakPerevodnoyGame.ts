import { CVDurakBase } from '../durak/CVDurakBase';

/** Durak in which an attack can be passed on. */
export class CVDurakPerevodnoyGame extends CVDurakBase {
  override m_name = 'durak_perevodnoy';
}
