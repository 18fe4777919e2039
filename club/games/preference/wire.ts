/*
 * Lists the table conditions the game accepts, with three places as the sole choice, and starts a
 * round by wrapping its setup in `PreferenceRound`.
 */
import { between, oneOf } from '../../tables/Conditions';
import type { RoundRules } from '../../tables/Game';
import { PreferenceRound } from './PreferenceRound';

export const preference: RoundRules<PreferenceRound> = {
  conditions: {
    places: oneOf([3]),
    maxbullet: oneOf([6, 10, 20], 10, [6, 10]),
    exitnot3: oneOf([0, 1]),
    chpr: between(0, 10_000, 1, [1, 1, 5]),
    chcn: oneOf([100]),
    turntime: oneOf([0]),
    gametime: oneOf([180]),
  },
  begin: (setup) => new PreferenceRound(setup),
};
