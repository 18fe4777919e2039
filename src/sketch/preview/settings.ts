/** What the preview pages choose. */
export const settings = {
  /** Whether groups get a card. */
  fg_visible: true,
};
