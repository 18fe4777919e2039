import type { Game, Rules } from '../tables/Game';
import { type GameName, gameNumbers } from './gameNumbers';

export type ShelvedGame = Game & { readonly isFinished: boolean };

/** A module that exports a game's rules under the game's id. */
interface Entry<Module> {
  readonly module: Promise<Module>;
  readonly isFinished: boolean;
}

type Shelf = { readonly [Name in GameName]: Entry<Record<Name, Rules>> | null };

export const shelve = {
  /** Every club offers it. */
  finished: <Module>(module: Promise<Module>): Entry<Module> => ({ module, isFinished: true }),
  /** Only a club with `hasBegunGames` offers it: in tests, and after `GAMES=begun npm start`. */
  begun: <Module>(module: Promise<Module>): Entry<Module> => ({ module, isFinished: false }),
};

/** Gives rules the name and number of a game. */
export function nameGame(name: GameName, rules: Rules): Game {
  return { ...rules, name, number: gameNumbers[name] };
}

export async function loadGames(shelf: Shelf): Promise<ShelvedGame[]> {
  const load = async <Name extends GameName>(name: Name): Promise<ShelvedGame[]> => {
    const entry: Entry<Record<Name, Rules>> | null = shelf[name];
    return entry ? [{ ...nameGame(name, (await entry.module)[name]), isFinished: entry.isFinished }] : [];
  };
  return (await Promise.all((Object.keys(shelf) as GameName[]).map(load))).flat();
}
