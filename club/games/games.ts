/*
 * Joins the rules of the single games with their ids and numbers into one list. The rules come
 * from the wire modules, and nameGame adds the name and the number from gameNumbers.
 */
import type { Game, Rules } from '../tables/Game';
import { bkozel } from './bkozel/wire';
import { debertz } from './debertz/wire';
import { domino_kozel, domino_osel } from './domino/wire';
import { durak_allcards, durak_dozavala, durak_perevodnoy, durak_podkidnoy, durak_prostoy } from './durak/wire';
import { type GameName, nameGame } from './gameNumbers';
import { nardid, nardik } from './nardi/wire';
import { pokers_draw, pokers_omaha, pokers_stud, pokers_texas, pokers_texas_tur } from './poker/wire';
import { preference } from './preference/wire';
import { shahmati } from './shahmati/wire';
import { poddavki, shashki } from './shashki/wire';
import { stoodno } from './stoodno/wire';
import { thousand } from './thousand/wire';
import { ugolki } from './ugolki/wire';

/**
 * The Record type makes the compiler demand an entry for each id in gameNumbers and reject others.
 * The key order here is also the order of the games list.
 */
const RULES: Record<GameName, Rules> = {
  durak_podkidnoy,
  durak_perevodnoy,
  durak_dozavala,
  durak_allcards,
  durak_prostoy,
  bkozel,
  debertz,
  stoodno,
  preference,
  thousand,
  pokers_texas,
  pokers_omaha,
  pokers_stud,
  pokers_draw,
  pokers_texas_tur,
  nardid,
  nardik,
  domino_kozel,
  domino_osel,
  shahmati,
  shashki,
  poddavki,
  ugolki,
};

/** The games that can be played here. */
export const games: readonly Game[] = (Object.keys(RULES) as GameName[]).map((name) => nameGame(name, RULES[name]));
