import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CECardsHand } from './CECardsHand';

const NO_CARD = -1;

/**
 * How the player picks a card from a hand. A click plays it; on a phone the first tap raises it and the second one
 * plays it, and the hand can be enlarged. The seat's view holds it and asks `press` for every press on a card.
 */
export class CECardChoice {
  /** The transform of the enlarged hand at x 127.5. */
  static readonly LARGE = 'matrix( 1.8, 0, 0, 1.8, -310, -90)';
  /** The same for the hand at x 190. */
  static readonly LARGE_450 = 'matrix( 1.8, 0, 0, 1.8, -360, -90)';

  /** The card of the first of two taps. */
  private m_set_card = NO_CARD;

  constructor(
    private readonly m_seat: CEPlaceGame,
    private readonly m_hand: CECardsHand,
    private readonly m_large = CECardChoice.LARGE,
  ) {}

  /** Only these cards are bright and can be pressed; all without a list. With `fset` a click raises them too. */
  open(ids: readonly number[] | null = null, fset = false): void {
    this.m_hand.locks();
    if (ids) this.m_hand.blackOthers(ids);
    if (ids?.length !== 0) this.unlock(ids, fset);
  }

  /** These cards can be pressed too; the others stay as they are. */
  unlock(ids: readonly number[] | null = null, fset = false): void {
    this.m_seat.readAllGlobalSettings();
    if (this.m_seat.isSettingsResizeHandAndOneClick()) this.allowLarge();
    this.m_hand.unlocks(ids, false, fset || !this.m_seat.isSettingsHandOneClick());
    this.m_hand.unBlackCards(ids);
    this.m_set_card = NO_CARD;
  }

  /** From now on a tap enlarges the hand, where device and settings want it; the seat's `setHandMax` does so at once. */
  allowLarge(): void {
    const table = this.m_seat.getTableV().getResInTable('eo_table_view');
    this.m_seat.enableModeMobileHand(this.m_hand.display(), table, this.m_large);
  }

  /** These cards, or all, are bright and inert; the hand is small again and nothing is chosen. */
  close(ids: readonly number[] | null = null): void {
    this.m_set_card = NO_CARD;
    this.m_seat.disableModeMobileHand();
    this.m_hand.locksAndUnBlack(ids);
  }

  /** True when the press plays the card; otherwise it has chosen it. */
  press(id: number): boolean {
    if (this.m_seat.isSettingsHandOneClick() || id === this.m_set_card) return true;
    this.m_set_card = id;
    this.m_hand.unsetShiftCards();
    this.m_hand.setShiftCards([id]);
    return false;
  }
}
