import type { TestClub } from '../club/testClient';
import { beginRound } from './beginRound';
import { RESULT } from './playDurak';
import { OK, type Visitor } from './Visitor';

export const WINDOW = '.eo_obj_window';

/** Enters the first tournament of the list. */
export async function joinTournament(visitor: Visitor): Promise<void> {
  await visitor.press('.eo_turnir button');
  await visitor.press('.vmcl_tur .eo_elm');
  await visitor.press(':is(.eo_tool_buttons, .eo_tur_buttons) .eo_play');
}

/** The players are called to their table and begin a game, which Anna wins with her only card. */
export async function beginMatch(club: TestClub, ...players: Visitor[]): Promise<void> {
  for (const player of players) await player.reads(WINDOW, /Вы готовы\?|ready\?/i);
  const tables = await club.run<{ players: string[] }[]>('tables');
  const isFirst = tables.findLast((table) => table.players.includes('Anna'))?.players[0] === 'Anna';
  await club.run('position', 'anna', `hands: ${isFirst ? 'As / 6h 7h; turn: 1' : '6h 7h / As; turn: 2'}; trump: 6s`);
  for (const player of players) await player.press(OK);
  for (const player of players) await beginRound(player);
}

export async function leaveMatch(visitor: Visitor, result: RegExp): Promise<void> {
  await visitor.reads(RESULT, result);
  await visitor.press(`${WINDOW}:has(${RESULT}) ${OK}`);
  await visitor.press('.eo_game_exit');
}
