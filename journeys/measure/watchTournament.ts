import type { TestClub } from '../../club/testClient';
import type { Visitor } from '../Visitor';

/** Opens a tournament of robots, enters it as a watcher and lets it begin. Gives its number. */
export async function watchTournament(visitor: Visitor, club: TestClub, players: number): Promise<number> {
  const id = await club.run<number>('tournament', 'durak_podkidnoy', players, 600);
  await visitor.press('.eo_turnir button');
  await visitor.press('.vmcl_tur:not(.cl_tur_ende) .eo_elm');
  await visitor.press('.eo_tool_buttons .eo_view');
  await visitor.sees('.eo_tur_exit');
  await club.run('hurry', id);
  await visitor.sees('.eo_tab_rows .eo_view');
  return id;
}
