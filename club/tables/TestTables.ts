import { expect, onTestFinished } from 'vitest';
import { Club, type ClubOptions } from '../Club';
import { ClubServer } from '../ClubServer';
import { runCommand } from '../commands/runCommand';
import { TestPlayer } from '../TestPlayer';
import { el } from '../wire/XmlNode';
import { writeWishes } from './Conditions';
import { type Choose, TablePlayer } from './TablePlayer';

/** A fast club for one test of a game at its tables. It closes with the test, which fails if a table has. */
export class TestTables {
  private constructor(
    readonly server: ClubServer,
    private readonly m_choose: Choose,
  ) {}

  /** `choose` makes the moves of its players. */
  static async open(choose: Choose, options: Partial<ClubOptions> = {}): Promise<TestTables> {
    const club = new Club({ minute: 1000, seed: 1, ...options });
    const server = new ClubServer(club, 'club/wire');
    await server.start();
    onTestFinished(async () => {
      const faults = club.lines.filter((line) => /a table failed|refused with 101500/.test(line));
      await server.stop();
      club.close();
      expect(faults).toEqual([]);
    });
    return new TestTables(server, choose);
  }

  get club(): Club {
    return this.server.club;
  }

  /** A new member with a new table in the game's first room. */
  async host(name: string, game: string, conditions: Record<string, number> = {}): Promise<TablePlayer> {
    const player = await TestPlayer.enter(this.server, name);
    const request = el('table', { room: 1, handle: game }, writeWishes(conditions));
    const id = (await player.ask('/lobby/tcreate', request)).child('table')?.get('id');
    return this.arrive(player, `/${game}/1/${id}/`, 'gready');
  }

  /** A new member takes a seat at the other one's table, or watches there. */
  async guest(name: string, { path }: TablePlayer, watch: '' | 'yes' = ''): Promise<TablePlayer> {
    const player = await TestPlayer.enter(this.server, name);
    const [, handle = '', room = '', id = ''] = path.split('/');
    await player.ask('/lobby/tjoin', el('table', { id, room, handle, ...(watch && { watch }) }));
    return this.arrive(player, path, watch ? 'gwatch' : 'gready');
  }

  async arrive(player: TestPlayer, path: string, method: 'gready' | 'gwatch'): Promise<TablePlayer> {
    const arrived = new TablePlayer(player, path, this.m_choose);
    await arrived.ask(method);
    return arrived;
  }

  /** A command of the club's terminal. */
  run(...words: string[]): unknown {
    return runCommand(this.club, words);
  }

  coinsOf(...names: string[]): (number | undefined)[] {
    return names.map((name) => this.club.members.byLogin(name)?.coins);
  }
}
