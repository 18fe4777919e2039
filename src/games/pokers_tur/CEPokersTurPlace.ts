import { CEPokersPlace } from '../pokers/CEPokersPlace';
import { TABLE } from '../pokers/CTPokersConst';
import type { CEPokersTurTable } from './CEPokersTurTable';
import type { CTPokersTurPlace } from './CTPokersTurPlace';

/** A seat on the screen of a game of many hands. A free one can be taken between games only. */
export class CEPokersTurPlace extends CEPokersPlace {
  declare readonly m_table_v: CEPokersTurTable;
  declare m_place: CTPokersTurPlace;
  /** Nobody comes during a game: who gets no cards has dropped out. */
  protected override readonly m_idle = ['LABEL_ACTION_LOST', 'LABEL_OWN_LOST'] as const;

  override animRoundBegin(): void {
    super.animRoundBegin();
    if (this.m_place.isLoser()) this.showCaption(this.m_idle[0]);
  }

  override updatePlace(): void {
    super.updatePlace();
    this.m_table_v.m_table.m_fgame = false;
  }

  override enabledSit(enabled: boolean): void {
    this.enabledSit_super(enabled || (!this.isJoin() && this.m_table_v.m_table.getGameState() === TABLE.NOGAME));
  }
}
