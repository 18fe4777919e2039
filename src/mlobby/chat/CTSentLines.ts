import type { CTNode } from '../../overall/object/CTNode';
import { readText } from '../../overall/struct/requestNode';

/** The player's lines to the rooms of the chat, until it is known that they have arrived: also after a lost connection. */
export class CTSentLines {
  /** Requests of this session. */
  private readonly m_open = new Set<CTNode>();
  private m_lost: CTNode[] = [];

  add(message: CTNode): void {
    this.m_open.add(message);
  }

  /** The club has answered. */
  delete(message: CTNode): void {
    this.m_open.delete(message);
  }

  /** A room shows the player's own line to everybody; not every club answers as well. */
  onShown(line: CTNode): void {
    const isSame = (one: CTNode): boolean =>
      one.getAttr('roomid') === line.getAttr('roomid') && readText(one, 'text') === readText(line, 'text');
    const sent = [...this.m_open].find(isSame);
    if (sent) this.m_open.delete(sent);
  }

  /** The session is over, and nobody will answer any more. */
  close(): void {
    this.m_lost.push(...this.m_open);
    this.m_open.clear();
  }

  clear(): void {
    this.m_open.clear();
    this.m_lost = [];
  }

  /** Hands over the texts that may never have reached that room, which remembers that the player has said `own`. */
  takeLost(room: string, own: readonly string[]): string[] {
    const lost = this.m_lost.filter((one) => one.getAttr('roomid') === room);
    this.m_lost = this.m_lost.filter((one) => !lost.includes(one));
    const texts = lost.map((one) => readText(one, 'text'));
    // lines arrive in their order, so the first of these may be the last that the room has heard
    let arrived = texts.length;
    while (arrived > 0 && own.slice(-arrived).join('\n') !== texts.slice(0, arrived).join('\n')) arrived--;
    return texts.slice(arrived);
  }
}
