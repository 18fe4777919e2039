import type { Game } from '../tables/Game';
import { durak } from './durak/wire';

/** The games that can be played here. */
export const games: readonly Game[] = [
  durak('podkidnoy', 11),
  durak('perevodnoy', 12),
  durak('dozavala', 13),
  durak('allcards', 14),
  durak('prostoy', 15),
];
