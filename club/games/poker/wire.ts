/*
 * Sets up the rules of the poker tables: one builder makes a cash game from a variant and its seat
 * counts, and a rated Texas freezeout is derived from one of these. The conditions list what a
 * table may choose, and `lead` makes the course that runs it.
 */
import { between, oneOf } from '../../tables/Conditions';
import type { CourseRules } from '../../tables/Game';
import { antesOf } from './blinds';
import { CashCourse } from './CashCourse';
import { FreezeoutCourse } from './FreezeoutCourse';
import { readPosition } from './position';
import { type Variant, variants } from './variants';

function cashGame(variant: Variant, places: readonly number[], usual: number): CourseRules {
  // Robots leave a seat free, so one of them would sit alone at a table for two.
  const forRobots = [usual, ...places.filter((count) => count > 2)];
  return {
    conditions: {
      places: oneOf(places, usual, forRobots),
      chpr: oneOf([1, 5, 10, 50, 100], 5, [1, 5, 5, 10]),
      chcn: oneOf([50, 100], 100),
      gametime: oneOf([0]),
    },
    isRated: false,
    lead: (table) => new CashCourse(table, variant),
    // Reading is the check: the fields are dropped, and only an error from `readPosition` matters.
    checkPosition: (position, conditions) => void readPosition(position, conditions, variant),
  };
}

export const pokers_texas = cashGame(variants.texas, [2, 4, 6, 8, 10], 6);
export const pokers_omaha = cashGame(variants.omaha, [2, 4, 6, 8], 6);
export const pokers_stud = cashGame(variants.stud, [2, 4, 6], 6);
export const pokers_draw = cashGame(variants.draw, [3, 5], 5);

export const pokers_texas_tur: CourseRules = {
  ...pokers_texas,
  // Tournaments give fewer chips, and seat any number.
  conditions: {
    ...pokers_texas.conditions,
    places: between(2, 10, 6, [2, 4, 6, 6]),
    chcn: oneOf([100, 20], 100, [100]),
  },
  // Joined to one text, "a,b,c", from the chosen `chpr`.
  complete: (conditions) => ({ ...conditions, own: { antes: antesOf(conditions.chpr).join() } }),
  isRated: true,
  // Replaces the cash course that the spread above brought in; `checkPosition` stays as it is
  // there.
  lead: (table) => new FreezeoutCourse(table, variants.texas),
};
