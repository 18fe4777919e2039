import type { Member } from '../members/Member';
import { TestPlayer } from '../TestPlayer';
import type { TestTables } from '../tables/TestTables';
import { el, type XmlNode } from '../wire/XmlNode';
import { handlerOf } from './plans';
import type { Tournament } from './Tournament';

type Values = Record<string, string | number>;

/** A client without a screen that has to do with one tournament. For tests. */
export class TestEntrant {
  private constructor(
    readonly player: TestPlayer,
    readonly member: Member,
    readonly tournament: Tournament,
    /** The answer to the sign-in. */
    readonly welcome: XmlNode,
  ) {}

  /** Signs in, and is not inside yet. */
  static async come({ server, club }: TestTables, name: string, id: unknown): Promise<TestEntrant> {
    const player = await TestPlayer.enter(server);
    const welcome = await player.signIn(name);
    const [member, tournament] = [club.members.byLogin(name), club.tournaments.byId(Number(id))];
    if (!member || !tournament) throw new Error(`no ${name} at tournament ${id}`);
    return new TestEntrant(player, member, tournament, welcome);
  }

  static async enter(tables: TestTables, name: string, id: unknown, values: Values = {}): Promise<TestEntrant> {
    const entrant = await TestEntrant.come(tables, name, id);
    await entrant.ask('in_turnir', values);
    return entrant;
  }

  ask(method: string, values: Values = {}): Promise<XmlNode> {
    const { id, plan } = this.tournament;
    return this.player.ask(`/turnirs/${method}`, el('tur', { handle: handlerOf(plan), id, ...values }));
  }

  askAbout(method: string, table: string | number): Promise<XmlNode> {
    const { id, plan } = this.tournament;
    return this.player.ask(`/turnirs/${method}`, el('table', { id: table, tur: id, handle: handlerOf(plan) }));
  }

  /** What the next message of the tournament with this method holds, or of a whole path. */
  async hear(method: string): Promise<XmlNode> {
    const message = await this.player.pushed(method.startsWith('/') ? method : this.tournament.path + method);
    return message.children[0] ?? message;
  }

  /** Waits for the call to a match, and gives the path of its table. */
  async called(): Promise<string> {
    return `${this.tournament.path}${(await this.hear('pljoin')).get('id')}/`;
  }

  /** The messages about tournaments that have come until now and that nobody has waited for. */
  async drain(): Promise<XmlNode[]> {
    await this.player.ask('/lobby/hlist');
    return this.player.pushes
      .splice(0)
      .filter((push) => /^\/(broadcast|turnirs|\w+turs\/\d+)\/\w+$/.test(push.get('path')));
  }
}
