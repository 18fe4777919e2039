import { loadGames, shelve } from './shelf';

/** The games that can be played here: null, `shelve.begun(…)` or `shelve.finished(…)` for each. */
export const games = await loadGames({
  // Durak
  durak_podkidnoy: shelve.finished(import('./durak/wire')),
  durak_perevodnoy: shelve.finished(import('./durak/wire')),
  durak_dozavala: shelve.finished(import('./durak/wire')),
  durak_allcards: shelve.finished(import('./durak/wire')),
  durak_prostoy: shelve.finished(import('./durak/wire')),
  // Bura
  bkozel: shelve.finished(import('./bkozel/wire')),
  // Debertz
  debertz: shelve.finished(import('./debertz/wire')),
  // 101
  stoodno: shelve.finished(import('./stoodno/wire')),
  // Preference
  preference: shelve.finished(import('./preference/wire')),
  // Thousand
  thousand: shelve.finished(import('./thousand/wire')),
  // Poker
  pokers_texas: shelve.finished(import('./poker/wire')),
  pokers_omaha: shelve.finished(import('./poker/wire')),
  pokers_stud: shelve.finished(import('./poker/wire')),
  pokers_draw: shelve.finished(import('./poker/wire')),
  // Poker for one winner
  pokers_texas_tur: shelve.finished(import('./poker/wire')),
  // Backgammon
  nardid: shelve.finished(import('./nardi/wire')),
  nardik: shelve.finished(import('./nardi/wire')),
  // Dominoes
  domino_kozel: shelve.finished(import('./domino/wire')),
  domino_osel: shelve.finished(import('./domino/wire')),
  // Chess
  shahmati: shelve.finished(import('./shahmati/wire')),
  // Draughts
  shashki: shelve.finished(import('./shashki/wire')),
  poddavki: shelve.finished(import('./shashki/wire')),
  // Corners
  ugolki: shelve.finished(import('./ugolki/wire')),
});
