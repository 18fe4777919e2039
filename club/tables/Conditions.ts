import { codes, Refusal } from '../Refusal';
import type { XmlNode } from '../wire/XmlNode';
import type { Game } from './Game';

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

/** Least and greatest value, and the one that holds when none is given. */
const LIMITS = {
  chpr: [0, 10_000, 10],
  chcn: [1, 100, 1],
  turntime: [5, 600, 30],
  roundtime: [0, 7200, 0],
  gametime: [30, 7200, 600],
} as const;

export const betOf = ({ chpr, chcn }: Conditions): number => chpr * chcn;

/** Reads the `param` nodes of a new table; conditions that the game does not know are refused. */
export function readConditions(game: Game, convention: XmlNode | undefined): Conditions {
  const given = new Map((convention?.children ?? []).map((param) => [param.get('id'), param.get('value')]));
  const take = (id: string): string | undefined => {
    const value = given.get(id);
    given.delete(id);
    return value;
  };
  const number = (id: keyof typeof LIMITS): number => readNumber(id, take(id));
  const places = Number(take('places') ?? game.places[0]);
  if (!game.places.includes(places)) throw new Refusal(codes.badConvention, `a table for ${places}`);
  const own = Object.entries(game.conditions).map(([id, values]) => [id, readChoice(id, values, take(id))]);
  const conditions = {
    places,
    ...{ chpr: number('chpr'), chcn: number('chcn') },
    ...{ turntime: number('turntime'), roundtime: number('roundtime'), gametime: number('gametime') },
    own: Object.fromEntries(own),
  };
  if (given.size > 0) throw new Refusal(codes.badConvention, `unknown conditions: ${[...given.keys()]}`);
  return conditions;
}

function readNumber(id: keyof typeof LIMITS, text: string | undefined): number {
  const [least, most, byDefault] = LIMITS[id];
  const value = text === undefined ? byDefault : Number(text);
  if (!Number.isInteger(value) || value < least || value > most)
    throw new Refusal(codes.badConvention, `${id}=${text}`);
  return value;
}

function readChoice(id: string, values: readonly string[], text = values[0] ?? ''): string {
  if (!values.includes(text)) throw new Refusal(codes.badConvention, `${id}=${text}`);
  return text;
}

/** The conditions as attributes, which some games read instead of the `param` nodes. */
export function conditionAttributes(conditions: Conditions): Record<string, string | number> {
  const { own, ...common } = conditions;
  return { ...common, bet: betOf(conditions), ...own };
}
