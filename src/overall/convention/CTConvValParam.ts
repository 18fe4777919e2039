/** One choice of a table's parameter. */
export class CTConvValParam {
  /** The value that the convention takes. */
  m_set = '';
  /** Text key of the label. */
  m_name = '';
  /** Words separated by commas: the choice is offered while all of them are active. */
  m_mask = '';
  /** Words: the choice is made by itself when all of them are active. */
  m_set_mask = '';
  /** Words that are active while this choice is made. */
  m_add_mask = '';
}
