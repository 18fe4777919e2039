import { CVObject } from '../../visuals/CVObject';
import { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CEBoardTable } from './CEBoardTable';

/** A seat beside a board, with a ring that shows while its clocks run. */
export class CEBoardPlace extends CEPlaceGame {
  private m_turn: Element | null = null;

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    this.m_turn = this.m_table_v.getResInTable(`eo_turn_${this.m_pos}`);
    this.setTurn(false);
  }

  viewTable(): CEBoardTable {
    return this.m_table_v as CEBoardTable;
  }

  setTurn(visible = true): void {
    CVObject.setVisibleD(this.m_turn, visible);
  }

  override updatePlace(): void {
    super.updatePlace();
    if (!this.isJoin()) this.stopTimer();
  }

  override onStartTurn(): void {
    this.setTurn(true);
  }

  override onStopTurn(): void {
    this.setTurn(false);
  }

  override onCloseOffer(): void {
    this.viewTable().closeInput();
  }
}
