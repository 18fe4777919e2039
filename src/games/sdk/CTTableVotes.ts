import { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTConstGames } from './CTConstGames';
import { CTTableEchoes } from './CTTableEchoes';
import { CTTableState } from './CTTableState';

type TShowRequest = 'showGameSurrenderWin' | 'showGameDrawWin' | 'showGameFinish';
type TShowDecline = 'showGameSurrenderDecline' | 'showGameDrawDecline' | 'showGameFinishDecline';

/** What players ask each other: to let one of them give up, to call it a draw, to finish the game between two rounds. */
export class CTTableVotes extends CTTableEchoes {
  receiveCmdSurrenderRequest(data: CTNode): void {
    if (!this.isGameRun()) return;
    this.receiveRequest(data, 'showGameSurrenderWin', this.sendSurrenderAccept, this.sendSurrenderDecline);
  }

  receiveMsgSurrenderRequest(_data: CTNode, error: number): void {
    this.showError(error);
  }

  receiveCmdSurrenderDecline(data: CTNode): void {
    this.delState(CTTableState.STATE_OFFER);
    this.receiveDecline(data, 'showGameSurrenderDecline');
  }

  receiveCmdDrawRequest(data: CTNode): void {
    if (!this.isGameRun()) return;
    this.receiveRequest(data, 'showGameDrawWin', this.sendDrawAccept, this.sendDrawDecline);
  }

  receiveMsgDrawRequest(_data: CTNode, error: number): void {
    this.showError(error);
  }

  receiveCmdDrawDecline(data: CTNode): void {
    this.delState(CTTableState.STATE_OFFER);
    this.receiveDecline(data, 'showGameDrawDecline');
  }

  receiveCmdFinishRequest(data: CTNode): void {
    this.receiveRequest(data, 'showGameFinish', this.sendFinishAccept, this.sendFinishDecline);
  }

  receiveMsgFinishRequest(_data: CTNode, error: number): void {
    this.showError(error);
  }

  receiveMsgFinishAccept(_data: CTNode, error: number): void {
    this.showError(error);
  }

  /** The table is back in the pause between two rounds. */
  receiveCmdFinishDecline(data: CTNode): void {
    this.delState(CTTableState.STATE_OFFER);
    this.offerRound();
    this.receiveDecline(data, 'showGameFinishDecline');
  }

  protected offerRound(): void {
    this.addState(CTTableState.STATE_OFFER);
    if (!this.isState(CTTableState.STATE_ROUND_END)) this.addState(CTTableState.STATE_ROUND_BEGIN);
  }

  protected showError(error: number): void {
    if (error) this.m_table_v.showGameErrorWin(`Erorr: ${error}`);
  }

  /** Players are asked, watchers only told. */
  private receiveRequest(data: CTNode, show: TShowRequest, accept: () => number, decline: () => number): void {
    if (!this.isOtherPlayer(data)) return;
    if (this.isWatcher()) {
      this.m_table_v[show](data, null, null, true);
      return;
    }
    this.addState(CTTableState.STATE_OFFER);
    this.m_table_v[show](data, CTEvent.CBind(this, accept), CTEvent.CBind(this, decline));
    this.m_base.sendGameEvents(CTConstGames.SELECT_TURN_ACTIONS);
  }

  private receiveDecline(data: CTNode, show: TShowDecline): void {
    if (this.isOtherPlayer(data)) this.m_table_v[show](data);
  }

  /** False for the own request that comes back, and for a message without a player. */
  private isOtherPlayer(data: CTNode): boolean {
    const user = childNode(data, 'user');
    return !!user && readInt(user, 'uid') !== (this.getSelfPlace()?.m_uid ?? 0);
  }
}
