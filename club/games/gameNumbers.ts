import type { Game, Rules } from '../tables/Game';

/** Every game of the club by its id, with the number under which its ratings are kept. The numbers never change. */
export const gameNumbers = {
  durak_podkidnoy: 11,
  durak_perevodnoy: 12,
  durak_dozavala: 13,
  durak_allcards: 14,
  durak_prostoy: 15,
  bkozel: 21,
  debertz: 22,
  stoodno: 23,
  preference: 24,
  thousand: 25,
  pokers_texas: 31,
  pokers_omaha: 32,
  pokers_stud: 33,
  pokers_draw: 34,
  pokers_texas_tur: 35,
  nardid: 41,
  nardik: 42,
  domino_kozel: 51,
  domino_osel: 52,
  shahmati: 61,
  shashki: 62,
  poddavki: 63,
  ugolki: 64,
} as const;

export type GameName = keyof typeof gameNumbers;

/** Gives rules the name and number of a game. */
export function nameGame(name: GameName, rules: Rules): Game {
  return { ...rules, name, number: gameNumbers[name] };
}
