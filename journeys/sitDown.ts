import type { BrowserContextOptions } from 'playwright';
import { onTestFinished } from 'vitest';
import { openTestClub, type TestClub, type TestOptions } from '../club/testClient';
import { beginRound } from './beginRound';
import type { IVisitor } from './IVisitor';
import { OK, Visitor } from './Visitor';

/** Opens a club for a member called Anna, who has a browser of her own. */
export async function bringAnna(options: TestOptions, browser?: BrowserContextOptions): Promise<[Visitor, TestClub]> {
  const club = await openTestClub({ hasClient: true, ...options });
  onTestFinished(() => club.close());
  return [await Visitor.come(club, browser), club];
}

/** Anna opens a table, robots come to play with her, and the cards are dealt. */
export async function sitDown(anna: IVisitor, club: TestClub, position = '', robots = 1): Promise<void> {
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  if (position) await club.run('position', 'anna', position);
  await club.run('robot', 'anna', String(robots));
  await anna.press(OK);
  await beginRound(anna);
}
