import { expect } from 'vitest';
import type { TestClub } from '../club/testClient';
import { beginRound, ROUND } from './beginRound';
import { chooseGame } from './chooseGame';
import { OK, type Visitor } from './Visitor';

export const keyOf = (cell: string): string => `.vmcl_board_keys [aria-label*=${cell}]`;

export async function enterRoom(visitor: Visitor, game: string): Promise<void> {
  await chooseGame(visitor, game);
  await visitor.sees(`.eo_rooms_header [src*=${game}]`);
}

export async function openTable(anna: Visitor, club: TestClub, game: string, position: string): Promise<void> {
  await enterRoom(anna, game);
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('position', 'anna', position);
}

export async function agree(visitor: Visitor): Promise<void> {
  await visitor.press(OK);
  await visitor.sees(ROUND);
  expect(await findCutCaptions(visitor), 'captions wider than their buttons').toEqual([]);
  await beginRound(visitor);
}

function findCutCaptions({ page }: Visitor): Promise<string[]> {
  return page
    .locator('.eo_game_continue, .eo_game_finish')
    .evaluateAll((buttons) => buttons.filter((one) => one.scrollWidth > one.clientWidth).map((one) => one.textContent));
}

export async function move(visitor: Visitor, cells: string): Promise<void> {
  for (const cell of cells.split(' ')) await visitor.press(keyOf(cell));
}
