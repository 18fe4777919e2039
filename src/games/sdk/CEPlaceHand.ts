import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';

/**
 * How a player on a phone plays from the own hand. A press on the hand enlarges it over the table, a press on the table
 * makes it small again; the presses themselves still reach cards and table. Two settings of the player govern this.
 */
export class CEPlaceHand extends CTObject {
  private m_enable_mobile = false;
  /** The transform of the enlarged hand. */
  private m_matrix = '';
  private m_hand_mobile: Element | null = null;
  private m_table_mobile: Element | null = null;
  private readonly m_funOnHand = (): void => this.onClickAllHand();
  private readonly m_funOnTable = (): void => this.onClickTable();
  private m_cur_settings_one_click = false;
  private m_cur_settings_resize_hand = true;

  override onDestroy(): void {
    this.disableModeMobileHand();
    super.onDestroy();
  }

  onClickAllHand(): void {
    if (!this.m_enable_mobile) return;
    this.m_hand_mobile?.setAttribute('transform', this.m_matrix);
    this.m_table_mobile?.addEventListener(CTEvent.MOUSE_DOWN, this.m_funOnTable);
  }

  onClickTable(): void {
    this.m_table_mobile?.removeEventListener(CTEvent.MOUSE_DOWN, this.m_funOnTable);
    if (this.m_enable_mobile) this.m_hand_mobile?.setAttribute('transform', '');
  }

  /** Enlarges the hand as a press on it does. */
  setHandMax(): void {
    this.onClickAllHand();
  }

  setHandMin(): void {
    this.onClickTable();
  }

  /** Lets the player enlarge the hand by this transform, where device and settings want it so. */
  enableModeMobileHand(hand: Element | null, table: Element | null, matrix: string): void {
    if (!hand || !table) return;
    this.disableModeMobileHand();
    if (!this.isSettingsResizeHand()) return;
    this.m_enable_mobile = true;
    this.m_hand_mobile = hand;
    this.m_table_mobile = table;
    this.m_matrix = matrix;
    hand.addEventListener(CTEvent.MOUSE_DOWN, this.m_funOnHand);
  }

  disableModeMobileHand(): void {
    if (!this.m_enable_mobile) return;
    this.onClickTable();
    this.m_hand_mobile?.removeEventListener(CTEvent.MOUSE_DOWN, this.m_funOnHand);
    this.m_enable_mobile = false;
    this.m_hand_mobile = this.m_table_mobile = null;
  }

  /** Read anew at each turn, so a change of the settings counts from the next one on. */
  readAllGlobalSettings(): void {
    this.m_cur_settings_one_click = CTBaseConst.getSettingsGameOneClick();
    this.m_cur_settings_resize_hand = CTBaseConst.getSettingsGameResizeHand();
  }

  /** Whether the first press on a card plays it. Otherwise it selects the card, and the second press plays it. */
  isSettingsHandOneClick(): boolean {
    return !CTBaseConst.isMobilDevice() || this.m_cur_settings_one_click;
  }

  isSettingsResizeHandAndOneClick(): boolean {
    return !this.isSettingsHandOneClick() && this.m_cur_settings_resize_hand;
  }

  isSettingsResizeHand(): boolean {
    return CTBaseConst.isMobilDevice() && this.m_cur_settings_resize_hand;
  }
}
