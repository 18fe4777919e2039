import { CECardsHand } from '../../games/cards/CECardsHand';
import { CEPlaceGame } from '../../games/sdk/CEPlaceGame';
import type { CTPlaceGame } from '../../games/sdk/CTPlaceGame';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { DevPlace } from './DevPlace';
import type { DevTableView } from './DevTableView';

const LARGE = 'matrix( 1.8, 0, 0, 1.8, -310, -90)';

export class DevPlaceView extends CEPlaceGame {
  declare m_place: DevPlace | null;
  declare readonly m_table_v: DevTableView;
  m_hand!: CECardsHand;

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    this.m_hand = new CECardsHand(this.m_table_v.getResInTable(`eo_hand_${this.m_pos}`));
    this.listenTo(this.m_hand, CElementsConst.EVENT_OK, this.onCard);
  }

  override onDestroy(): void {
    this.m_hand.destroy();
    super.onDestroy();
  }

  offerCards(ids: readonly number[]): void {
    this.m_hand.unlocksAndBlack(ids);
    const hand = this.m_table_v.getResInTable('eo_hand_0');
    if (this.isSettingsResizeHandAndOneClick())
      this.enableModeMobileHand(hand, this.m_table_v.getResInTable('eo_table_view'), LARGE);
  }

  private onCard({ context }: CTEvent<{ id: number }>): void {
    this.disableModeMobileHand();
    this.m_hand.locksAndUnBlack();
    this.m_table_v.animCard(this.m_hand, context.id, context.id, true);
    this.m_place?.play(context.id);
  }

  override onStartTurn(): void {
    this.m_table_v.m_light.show(this.m_pos);
  }

  override onStopTurn(): void {
    this.m_table_v.m_light.show(this.m_pos, false);
  }
}
