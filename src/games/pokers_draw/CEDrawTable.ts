import { CEPokersTable } from '../pokers/CEPokersTable';

export class CEDrawTable extends CEPokersTable {
  protected override readonly m_layouts = [3, 5];
}
