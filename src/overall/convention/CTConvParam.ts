import type { CTConvValParam } from './CTConvValParam';

/** What the games file tells of one parameter that the players of a table agree on. */
export class CTConvParam {
  /** A mask of exactly this text: the parameter is never shown. */
  static readonly MASK_NO_VISIBLE = 'no_visible';
  /** A formula: the bet is the coins of a chip times the chips. */
  static readonly FORMUL_BET = 'formul_code_bet';

  /** Name of the parameter in the convention. */
  m_id = '';
  /** Text key of the label. */
  m_name = '';
  /** Words separated by commas: the parameter is shown while all of them are active. */
  m_mask = '';
  /** Not empty: the value is computed. */
  m_formul = '';
  /** Position of the choice that stands at first. */
  m_default = 0;
  readonly m_values: CTConvValParam[] = [];
}
