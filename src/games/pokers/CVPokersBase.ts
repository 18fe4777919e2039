/*
 * Builds the table and seat objects that the kinds of poker have in common, and words the texts
 * for leaving. The logic objects and their views are made by separate factory methods, and the
 * texts read the player's own seat from the table.
 */
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CETableGame } from '../sdk/CETableGame';
import { CTBaseGame } from '../sdk/CTBaseGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import { writeCount } from '../sdk/tableLines';
import { CEPokersPlace } from './CEPokersPlace';
import { CTPokersPlace } from './CTPokersPlace';
import { CTPokersTable } from './CTPokersTable';

/** What the kinds of poker share. Each gives its name and its table view. */
export class CVPokersBase extends CTBaseGame {
  override newTableT(): CTTableGame {
    return new CTPokersTable(this);
  }

  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTPokersPlace(id, table);
  }

  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEPokersPlace(pos, table_v);
  }

  override getExitWarning(): string {
    // Without a table or an own seat the warning names a bet of 0.
    const seat = this.m_table?.getSelfPlace();
    const bet = seat instanceof CTPokersPlace ? seat.m_allbet : 0;
    return this.getLanguageStr('MES_EXIT_HAND').replace('{value}', writeCount('GAMES_WORDS_COINS', bet));
  }

  override getFarewell(): string {
    const seat = this.m_table?.getSelfPlace();
    // Only a player who was sitting out gets a poker reason: a balance of 500 gives the text about
    // time, 0 the one about chips. Everyone else gets the general farewell.
    if (!(seat instanceof CTPokersPlace) || seat.m_state !== CTPokersPlace.STATE_OUTGAME) return super.getFarewell();
    return this.getLanguageStr(seat.m_balance > 0 ? 'MES_GONE_TIME' : 'MES_GONE_CHIPS');
  }

  override insertReplaceSketchTemplate(): boolean {
    super.insertReplaceSketchTemplate();
    this.insertTemplateObj('vmid_game_suit_window', 'eo_container_game_suit_window');
    this.insertTemplateObj('vmid_game_poker_buttons', 'eo_container_game_buttons');
    return true;
  }
}
