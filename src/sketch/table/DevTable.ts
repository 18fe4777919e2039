import { CTTableGame } from '../../games/sdk/CTTableGame';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { DevPlace } from './DevPlace';
import type { DevTableView } from './DevTableView';

export class DevTable extends CTTableGame {
  declare m_table_v: DevTableView;
  declare m_places: DevPlace[];

  override onReceiveRoundBegin(data: CTNode): void {
    const game = childNode(data, 'game');
    if (game) this.m_table_v.animDeal(readInt(game, 'deck'), readInt(game, 'trump'));
  }

  override receiveMsgTurnMake(data: CTNode, error: number, id: number): void {
    if (this.isTurnRefused()) {
      this.m_table_v.stopAnimQueue();
      this.m_table_v.m_beats.delCard(this.getDevSelf().takeBack());
    }
    super.receiveMsgTurnMake(data, error, id);
  }

  override onTableTurnMake(_data: CTNode, places: number[]): void {
    for (const index of places) this.m_table_v.animTurn(this.m_places[index]);
  }

  override onReceiveRoundEnd(): void {
    this.m_table_v.animClear();
  }

  private getDevSelf(): DevPlace {
    return this.getSelfPlace() as DevPlace;
  }
}
