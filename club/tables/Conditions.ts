import { codes, Refusal } from '../Refusal';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Rules } from './Game';

/** What the players of a table have agreed on. Times are in seconds. */
export interface Conditions {
  readonly places: number;
  /** Price of a chip and the number of chips that make the bet. */
  readonly chpr: number;
  readonly chcn: number;
  readonly turntime: number;
  readonly roundtime: number;
  readonly gametime: number;
  /** Conditions that only this game has. */
  readonly own: Readonly<Record<string, string>>;
}

/** The values that one condition can take. */
export interface Condition {
  allows(value: number): boolean;
  /** Holds when none is given. */
  readonly byDefault: number;
  /** Robots open their tables with one of these. */
  readonly usual: readonly number[];
}

export function oneOf(values: readonly number[], byDefault = values[0] ?? 0, usual = values): Condition {
  return { allows: (value) => values.includes(value), byDefault, usual };
}

export function between(least: number, most: number, byDefault: number, usual = [byDefault]): Condition {
  return { allows: (value) => Number.isInteger(value) && value >= least && value <= most, byDefault, usual };
}

const COMMON = {
  chpr: between(0, 10_000, 10, [10, 10, 50, 100]),
  chcn: between(1, 100, 1),
  turntime: between(5, 600, 30, [15, 30, 60]),
  roundtime: between(0, 7200, 0),
  gametime: between(30, 7200, 600, [300, 600]),
};

export const betOf = ({ chpr, chcn }: Conditions): number => chpr * chcn;

/** Every condition of the game's tables, by id. */
export function conditionsOf(rules: Rules): [string, Condition][] {
  return Object.entries({ ...COMMON, ...rules.conditions });
}

/** Reads the `param` nodes of a new table; conditions that the game does not know are refused. */
export function readConditions(rules: Rules, convention: XmlNode | undefined): Conditions {
  const given = new Map((convention?.children ?? []).map((param) => [param.get('id'), param.get('value')]));
  const values = Object.fromEntries(conditionsOf(rules).map(([id, one]) => [id, readValue(id, one, given.get(id))]));
  const unknown = [...given.keys()].filter((id) => !Object.hasOwn(values, id));
  if (unknown.length > 0) throw new Refusal(codes.badConvention, `unknown conditions: ${unknown}`);
  const { places = 0, chpr = 0, chcn = 0, turntime = 0, roundtime = 0, gametime = 0, ...rest } = values;
  const own = Object.fromEntries(Object.entries(rest).map(([id, value]) => [id, String(value)]));
  const conditions = { places, chpr, chcn, turntime, roundtime, gametime, own };
  return rules.complete?.(conditions) ?? conditions;
}

/** The same for a table that the club opens itself. */
export function makeConditions(rules: Rules, wishes: Readonly<Record<string, string | number>> = {}): Conditions {
  return readConditions(rules, writeWishes(wishes));
}

export function writeWishes(wishes: Readonly<Record<string, string | number>>): XmlNode {
  return el('convention', {}, ...Object.entries(wishes).map(([id, value]) => el('param', { id, value })));
}

function readValue(id: string, condition: Condition, text: string | undefined): number {
  if (text === undefined) return condition.byDefault;
  if (text === '' || !condition.allows(Number(text))) throw new Refusal(codes.badConvention, `${id}=${text}`);
  return Number(text);
}

/** `complete` of a game with the condition `team`: only four play in pairs. */
export function pairsNeedFour(conditions: Conditions): Conditions {
  return conditions.places === 4 ? conditions : { ...conditions, own: { ...conditions.own, team: '0' } };
}

/** The conditions as attributes, which some games read instead of the `param` nodes. */
export function conditionAttributes(conditions: Conditions): Record<string, string | number> {
  const { own, ...common } = conditions;
  return { ...common, bet: betOf(conditions), ...own };
}
