import { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';
import { ACTION } from '../pokers/CTPokersConst';
import { CTPokersPlace } from '../pokers/CTPokersPlace';
import { CTConstGames } from '../sdk/CTConstGames';
import type { CTPokersTurTable } from './CTPokersTurTable';

/** A seat in a game of many hands. It can drop out, and its player decides whether a new game begins. */
export class CTPokersTurPlace extends CTPokersPlace {
  static readonly STATE_LOSER = 'loser';

  declare readonly m_table: CTPokersTurTable;
  /** The open offer of a game is answered by the table's button; no window asks. */
  m_by_button = false;
  /** The player has agreed to the game that was last offered, and it has not begun. */
  m_agreed = false;

  isLoser(): boolean {
    return this.m_state === CTPokersTurPlace.STATE_LOSER;
  }

  override parseGame(place: CTNode): void {
    super.parseGame(place);
    if (childNode(place, 'game')?.isAttr('loser')) this.m_state = CTPokersTurPlace.STATE_LOSER;
    if (this.isGame()) this.m_agreed = false;
  }

  sendGameAccept(): void {
    this.m_agreed = true;
    this.m_table.getCore().leadToTable();
    this.sendTurnMake([['action', ACTION.GAME_NEW]]);
  }

  /** A tournament game can't be declined. */
  sendGameDecline(): void {
    const game = this.m_table.getCore();
    if (!game.isTurnir()) game.exitIsGame(this.m_table.m_table_v.isAnswerLate());
  }

  /** After a game the result is on the screen, and after a refusal nothing may count down again. */
  protected override offerNewGame(): void {
    const [accept, decline] = [CTEvent.CBind(this, this.sendGameAccept), CTEvent.CBind(this, this.sendGameDecline)];
    this.m_agreed = false;
    this.m_by_button = this.m_table.m_fgame || this.isOfferAgain();
    if (!this.m_by_button) this.m_table.m_table_v.showGameOfferWin(accept, decline);
    this.m_table.getCore().sendGameEvents(CTConstGames.SELECT_GAME_OFFER);
  }
}
