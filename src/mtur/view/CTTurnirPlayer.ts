import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { readInt } from '../../overall/struct/requestNode';
import { CItemElUser } from './CItemElUser';

/** What a tournament knows of somebody, beside who they are. */
function newStanding() {
  return {
    m_wait: 0,
    m_dop_tur: false,
    m_wait_users: null,
    m_sort: 0,
    m_step: 0,
    m_ntable: 0,
    m_out: false,
    m_tote_bet: 0,
    m_finish: 0,
    m_self_bet: 0,
  };
}

/** A player or a watcher of a tournament. */
export class CTTurnirPlayer extends CItemElUser {
  /** Seconds until the next game is asked for. */
  declare m_wait: number;
  /** Has lost in qualifying, and may go on all the same. */
  declare m_dop_tur: boolean;
  /** Ids of those who may come to this player's next table. */
  declare m_wait_users: string[] | null;
  declare m_sort: number;
  declare m_step: number;
  /** Number of the table; 0: at none. */
  declare m_ntable: number;
  /** Has left the tournament. */
  declare m_out: boolean;
  /** Coins that all have bet on this player. */
  declare m_tote_bet: number;
  /** The final place; 0: still playing; 100: out in qualifying. */
  declare m_finish: number;
  /** Coins that the signed-in player has bet on this one. */
  declare m_self_bet: number;

  override reset(): void {
    super.reset();
    Object.assign(this, newStanding());
  }

  override clone(): CTTurnirPlayer {
    const copy = Object.assign(new CTTurnirPlayer(), this);
    this.setInfo(copy); // its lists become the copy's own
    copy.m_wait_users = this.m_wait_users && [...this.m_wait_users];
    return copy;
  }

  /** Neither finished nor gone. */
  isActive(): boolean {
    return this.m_finish <= 0 && !this.m_out;
  }

  isWaitUser(uid: string): boolean {
    return this.m_wait_users?.includes(uid) ?? false;
  }

  parseUser(node: CTNode): void {
    this.m_wait = readInt(node, 'wait');
    this.m_sort = readInt(node, 'sort');
    this.m_step = readInt(node, 'tur');
    this.m_finish = readInt(node, 'finish');
    this.m_out = readInt(node, 'plout') > 0;
    if (node.isAttr('st_bet')) this.m_tote_bet = readInt(node, 'st_bet');
    const awaited = CTFunStat.setMas(node.getAttr('wplrs'), CTFunStat.SET_MAS_STRING);
    this.m_wait_users = node.isAttr('wplrs') && this.isActive() ? awaited : null;
  }
}
