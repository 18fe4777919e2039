import { CEPokersTable } from '../pokers/CEPokersTable';

export class CETexasTable extends CEPokersTable {
  protected override readonly m_layouts = [2, 4, 6, 8, 10];
}
