import type { GameName } from '../games/gameNumbers';
import type { Status } from '../members/Member';
import { type Conditions, makeConditions } from '../tables/Conditions';
import type { Game } from '../tables/Game';

export interface Prize {
  readonly place: number;
  /** Coins, per cent of the bank, days of club status, or a ticket with this number. */
  readonly kind: 'coins' | 'proc' | 'club' | 'bilet';
  readonly value: number;
}

/** What is announced of a tournament. */
export interface Plan {
  readonly game: GameName;
  readonly names: { readonly ru: string; readonly en: string };
  readonly players: number;
  readonly seats: number;
  /** Games of a match. */
  readonly games: number;
  /** Coins by status, and the number of the ticket that admits without them. */
  readonly fees: { readonly any?: number; readonly club?: number; readonly vip?: number; readonly bilet?: number };
  readonly prizes: readonly Prize[];
  /** Without it everybody is admitted. */
  readonly statuses?: readonly Status[];
  readonly hasTote?: boolean;
  /** Players may not chat while it runs. */
  readonly isSilent?: boolean;
  readonly championship?: 'round' | 'final';
}

const byPlace = (kind: Prize['kind'], values: readonly number[], first = 1): Prize[] =>
  values.map((value, index) => ({ place: first + index, kind, value }));

const USUAL = { players: 4, seats: 2, games: 1, fees: { any: 100 }, prizes: byPlace('proc', [60, 40]) };

/** One after another, then from the top again. */
export const TIMETABLE: readonly Plan[] = [
  {
    ...USUAL,
    game: 'durak_podkidnoy',
    names: { ru: 'Быстрый дурак', en: 'Quick Durak' },
    fees: { any: 100, club: 60, vip: 60 },
    championship: 'round',
  },
  {
    game: 'nardik',
    names: { ru: 'Кубок по нардам', en: 'Backgammon Cup' },
    players: 8,
    seats: 2,
    games: 3,
    fees: { any: 200, bilet: 7 },
    prizes: [...byPlace('coins', [1000]), ...byPlace('club', [7]), ...byPlace('coins', [500, 200], 2)],
    hasTote: true,
  },
  {
    ...USUAL,
    game: 'pokers_texas_tur',
    names: { ru: 'Вечер покера', en: 'Poker Night' },
    players: 8,
    seats: 4,
    prizes: byPlace('proc', [60, 20, 20]),
  },
  {
    ...USUAL,
    game: 'durak_perevodnoy',
    names: { ru: 'Тихая дюжина', en: 'The Silent Dozen' },
    players: 12,
    prizes: [...byPlace('bilet', [7]), ...byPlace('coins', [300, 100], 2)],
    hasTote: true,
    isSilent: true,
  },
  { ...USUAL, game: 'shashki', names: { ru: 'Клубные шашки', en: 'Club Draughts' }, statuses: ['club', 'vip'] },
];

export const FINAL_TICKET = 9;

export const FINAL: Plan = {
  ...USUAL,
  game: 'durak_podkidnoy',
  names: { ru: 'Финал чемпионата', en: 'Championship Final' },
  fees: { bilet: FINAL_TICKET },
  prizes: byPlace('coins', [3000, 1500, 500]),
  championship: 'final',
};

/** The timetable's tournament of this game, or a plain one, for so many players. */
export function planFor(game: Game, players: number): Plan {
  const known = TIMETABLE.find((plan) => plan.game === game.name);
  if (known) return { ...known, players };
  if ('lead' in game) throw new Error(`${game.name} has no winner`);
  const { places } = game.conditions;
  const names = { ru: 'Открытый турнир', en: 'Open Tournament' };
  return { ...USUAL, game: game.name, names, players, seats: places.allows(2) ? 2 : places.byDefault };
}

/** The conditions of a tournament's table. Nobody pays there: poker's chips are no coins. */
export function conditionsFor(game: Game, places: number): Conditions {
  if ('lead' in game) return makeConditions(game, { places, chpr: 10, chcn: 20, turntime: 30 });
  const usual = makeConditions(game, { places });
  return { ...usual, chpr: 0, ...(usual.turntime > 0 && { turntime: 30, gametime: 300 }) };
}

/** The name by which clients know the tournaments of a game. */
export const handlerOf = ({ game }: Plan): string => `${game}turs`;

export const writePrizes = ({ prizes }: Plan): string =>
  prizes.map(({ place, kind, value }) => `${place}:${kind}:${value}`).join(';');
