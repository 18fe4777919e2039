/** What a player writes in. */
export const TEXT_FIELD =
  'textarea, [contenteditable], input:not([type=checkbox], [type=radio], [type=button], [type=file], [type=range])';
