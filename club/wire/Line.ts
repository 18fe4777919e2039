import type { WebSocket } from 'ws';
import type { Faults } from '../Faults';
import { type Keys, writePack } from './pack';
import type { XmlNode } from './XmlNode';

const FULL_PACK = 30_000;
const FULL_FRAME = 60_000; // the client takes longer ones, but not from every server

/** The server's end of a WebSocket: gathers what is written in one go into packs and sends them. */
export class Line {
  private m_waiting: XmlNode[] = [];
  private m_number = 0;
  private m_held = '';

  constructor(
    private readonly m_socket: WebSocket,
    private readonly m_keys: Keys,
    private readonly m_faults: Faults,
  ) {}

  write(element: XmlNode): void {
    if (this.m_waiting.push(element) === 1) setImmediate(() => this.flush());
  }

  /** Runs a step and puts its answer before everything that the step has written; null is no answer. */
  answer(step: () => XmlNode | null): void {
    const before = this.m_waiting.splice(0);
    const answer = step();
    const after = this.m_waiting.splice(0);
    for (const element of [...before, answer, ...after]) if (element) this.write(element);
  }

  close(): void {
    this.flush();
    this.m_socket.close();
  }

  private flush(): void {
    let commands = '';
    for (const element of this.m_waiting.splice(0)) {
      commands += element;
      if (commands.length < FULL_PACK) continue;
      this.send(commands);
      commands = '';
    }
    if (commands) this.send(commands);
  }

  private send(commands: string): void {
    if (this.m_faults.silent || this.m_socket.readyState !== this.m_socket.OPEN) return;
    const keys = this.m_faults.take('badSignature') ? { ...this.m_keys, key: 'wrong' } : this.m_keys;
    const strange = this.m_faults.take('strangeElement') ? '<foo/>' : '';
    const text = `${writePack(keys, ++this.m_number, strange + commands)}\0`;
    if (this.m_faults.take('holdPack')) this.m_held += text;
    else this.sendFrames(this.m_held + text);
  }

  private sendFrames(text: string): void {
    this.m_held = '';
    const size = this.m_faults.take('splitPack') ? Math.ceil(text.length / 3) : FULL_FRAME;
    for (let at = 0; at < text.length; at += size) this.m_socket.send(text.slice(at, at + size));
  }
}
