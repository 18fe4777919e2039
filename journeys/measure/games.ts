/** Ten kinds of games, by their entries in the menu. */
export const GAMES = [
  'durak_podkidnoy',
  'bkozel',
  'debertz',
  'preference',
  'thousand',
  'pokers_texas_tur',
  'nardik',
  'domino_osel',
  'shahmati',
  'shashki',
];
