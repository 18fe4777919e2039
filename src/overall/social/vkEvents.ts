/** What VK tells of its boxes and its page. */
export const VK_EVENTS = {
  /** Context: the order's id on computers, the ordered item in VK's applications. */
  EVENT_ONORDERSUCCESS: 'onOrderSuccess',
  EVENT_ONORDERCANCEL: 'onOrderCancel',
  /** Context: VK's error. One order may fail twice. */
  EVENT_ONORDERFAIL: 'onOrderFail',
  /** Context: the balance. */
  EVENT_ONBALANCECHANGED: 'onBalanceChanged',
  EVENT_ONWINDOWBLUR: 'onWindowBlur',
  EVENT_ONWINDOWFOCUS: 'onWindowFocus',
  /** Context: the access bits that the player now grants. */
  EVENT_ONSETTINGSCHANGED: 'onSettingsChanged',
} as const;

/** Gets VK's answer as it comes; the result lies in its "response". */
export type TVKCallback = (answer: unknown) => void;

export interface TVKOrder {
  readonly type: string;
  readonly item: string | number;
}
