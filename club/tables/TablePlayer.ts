import type { TestPlayer } from '../TestPlayer';
import { el, type XmlNode } from '../wire/XmlNode';

/** A game's own choice of a move: from the own `place` of an offer to the attributes of a `turn`, or none. */
export type Choose = (place: XmlNode) => Record<string, string | number> | undefined;

/** Plays at a table like a client whose player agrees to every game and round. For tests. */
export class TablePlayer {
  /** All messages of the table that came, the last one at the end. */
  readonly heard: XmlNode[] = [];

  constructor(
    readonly player: TestPlayer,
    readonly path: string,
    public choose: Choose,
  ) {}

  /** Methods of the messages that came. */
  get methods(): string[] {
    return this.heard.map((message) => this.methodOf(message));
  }

  /** Answers every message until one with this method comes, which is left to the caller. */
  async playUntil(method: string): Promise<XmlNode> {
    for (;;) {
      const message = await this.next();
      if (this.methodOf(message) === method) return message;
      await this.answer(message);
    }
  }

  /** Waits for a message with this method and answers none. */
  async wait(method: string): Promise<XmlNode> {
    for (;;) {
      const message = await this.next();
      if (this.methodOf(message) === method) return message;
    }
  }

  ask(method: string, request = el('user', { id: this.player.uid })): Promise<XmlNode> {
    return this.player.ask(this.path + method, request);
  }

  /** Gives the seat up, or stops watching. */
  leave(): Promise<XmlNode> {
    const [, handle = '', room = '', id = ''] = this.path.split('/');
    return this.player.ask('/lobby/tleave', el('table', { id, room, handle }));
  }

  /** The own seat in a message, or another member's. */
  placeIn(message: XmlNode, uid = this.player.uid): XmlNode | undefined {
    const users = (message.child('users') ?? message).children;
    return users.find((user) => user.int('uid') === uid)?.child('place');
  }

  async answer(message: XmlNode): Promise<void> {
    const method = this.methodOf(message);
    if (method === 'goffer') await this.ask('gaccept');
    if (method === 'rd_offer') await this.ask('rd_accept');
    const place = method === 'tn_offer' && this.placeIn(message);
    const turn = place && this.choose(place);
    // A move can cross with one that makes it impossible.
    if (turn) await this.ask('tn_make', el('turn', { ...turn, place: place.get('id') })).catch(() => undefined);
  }

  private async next(): Promise<XmlNode> {
    const message = await this.player.pushedBy((path) => path.startsWith(this.path));
    this.heard.push(message);
    return message;
  }

  private methodOf(message: XmlNode): string {
    return message.get('path').slice(this.path.length);
  }
}
