/*
 * Pairs both variants of the rules with the conditions under which a table may be opened, and
 * makes a `NardiRound` from the setup and its `last`.
 */
import { between, type Conditions, oneOf } from '../../tables/Conditions';
import type { RoundRules } from '../../tables/Game';
import { NardiRound } from './NardiRound';
import { variants } from './rules';

const conditions = { places: oneOf([2]), gametime: between(30, 7200, 1800, [600, 1800]) };

export const nardid: RoundRules<NardiRound> = {
  conditions,
  begin: (setup) => new NardiRound(variants.nardid, setup, setup.last),
};

export const nardik: RoundRules<NardiRound> = {
  conditions: { ...conditions, maxscore: oneOf([1, 3, 5, 7], 1, [1, 1, 3, 5]), upstake: oneOf([0, 1], 0, [0, 1, 1]) },
  complete: dropIdleCube,
  begin: (setup) => new NardiRound(variants.nardik, setup, setup.last),
};

/** In a single game for a single point a double would change nothing. */
function dropIdleCube(table: Conditions): Conditions {
  // The entries of `own` are strings, hence '1' and '0'. A changed copy is returned and the given
  // table stays as it was; with `maxscore` 3, say, `upstake` is kept.
  return table.own.maxscore === '1' && table.chcn === 1 ? { ...table, own: { ...table.own, upstake: '0' } } : table;
}
