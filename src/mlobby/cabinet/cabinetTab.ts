/** Ids of the cabinet's tabs. */
export const TAB = {
  INFO: 'info',
  INFO_DOP: 'info_dop',
  STAT: 'stat',
  STAT_TUR: 'stat_tur',
  THINGS: 'things',
} as const;
