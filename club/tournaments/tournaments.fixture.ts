import { vi } from 'vitest';
import type { ClubOptions } from '../Club';
import { TestTables } from '../tables/TestTables';
import type { XmlNode } from '../wire/XmlNode';
import { states } from './states';
import type { TestEntrant } from './TestEntrant';
import type { Tournament } from './Tournament';

/** A club whose clock crawls: within a test nothing happens there but what the test asks for. */
export const openStillClub = (options: Partial<ClubOptions> = {}): Promise<TestTables> =>
  TestTables.open(() => undefined, { minute: 60_000_000, ...options });

export const methodOf = (message: XmlNode): string => message.get('path').split('/').at(-1) ?? '';

export const methodsOf = async (entrant: TestEntrant): Promise<string[]> => (await entrant.drain()).map(methodOf);

/** Ends the matches that are on, and calls the players of every full table. */
export function hurry(tournament: Tournament, winner?: TestEntrant): void {
  tournament.hurry(winner?.member);
  for (const pairing of tournament.tables.all) for (const entrant of pairing.players) pairing.getReady(entrant);
}

export function playOut(tournament: Tournament, winner?: TestEntrant): void {
  for (let turn = 0; turn < 20 && tournament.state !== states.over; turn++) hurry(tournament, winner);
}

export const until = (isDone: () => unknown): Promise<unknown> =>
  vi.waitUntil(isDone, { timeout: 20_000, interval: 5 });
