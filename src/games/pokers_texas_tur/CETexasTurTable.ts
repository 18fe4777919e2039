import { CEPokersTurTable } from '../pokers_tur/CEPokersTurTable';

export class CETexasTurTable extends CEPokersTurTable {
  protected override readonly m_layouts = [2, 4, 6, 8, 10];
}
