import { CEPokersTable } from '../pokers/CEPokersTable';

export class CEOmahaTable extends CEPokersTable {
  protected override readonly m_layouts = [2, 4, 6, 8];
}
