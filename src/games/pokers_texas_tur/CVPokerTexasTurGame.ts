import { CVPokersBase } from '../pokers/CVPokersBase';
import { CEPokersTurPlace } from '../pokers_tur/CEPokersTurPlace';
import { CTPokersTurPlace } from '../pokers_tur/CTPokersTurPlace';
import { CTPokersTurTable } from '../pokers_tur/CTPokersTurTable';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { warnOfExit } from '../sdk/tableStake';
import { CETexasTurTable } from './CETexasTurTable';

/** Texas hold'em with rising blinds, until one player has all the chips. */
export class CVPokerTexasTurGame extends CVPokersBase {
  override m_name = 'pokers_texas_tur';

  /** The stake is lost with the game, as in other games. */
  override getExitWarning(): string {
    return warnOfExit(this);
  }

  override getFarewell(): string {
    const hasLost = !this.isTurnir() && this.m_table instanceof CTPokersTurTable && this.m_table.hasDroppedOut();
    return hasLost ? this.getLanguageStr('LABEL_OWN_LOST') : super.getFarewell();
  }

  override newTableT(): CTTableGame {
    return new CTPokersTurTable(this);
  }

  override newTableE(): CETableGame {
    return new CETexasTurTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTPokersTurPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEPokersTurPlace(pos, table_v);
  }
}
