import type { CTNode } from '../../object/CTNode';
import { childNode, readInt } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst, type TToteResult } from './CTUserConst';
import { updateRating } from './readRatings';
import { changeTicket } from './userTickets';

/** What games and tournaments change in the account: rating, tickets, bets. */
export class CTUserGames extends CTUserArea {
  override readonly commands = new Map<string, TRoute>([
    ['rating_upd', (push) => updateRating(this.m_user, push)],
    ['/lobby/addbilet', (push) => changeTicket(this.m_user, push, true)],
    ['/lobby/delbilet', (push) => changeTicket(this.m_user, push, false)],
    ['/turnirs/rtote', (push) => this.onToteResult(push)],
  ]);

  private onToteResult(push: CTNode): void {
    const data = childNode(push, 'tote');
    if (!data) return;
    const result: TToteResult = {
      m_tur: data.getAttr('tur'),
      m_bet: readInt(data, 'bet'),
      m_win: readInt(data, 'win'),
      m_all: readInt(data, 'all'),
    };
    this.m_user.dispatchEvent(CTUserConst.EVENT_TOTE_RESULT, 0, result);
  }
}
