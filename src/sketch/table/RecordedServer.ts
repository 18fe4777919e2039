import { CNHandler, type CNHandlerSession } from '../../overall/network/CNHandler';
import { CTNode } from '../../overall/object/CTNode';

/** Says what a recording says, at its pace, and waits where the recording waited for the client. */
export class RecordedServer implements CNHandlerSession {
  readonly id = 1;
  readonly isSocket = true;
  readonly isHTTP = false;
  readonly handler: CNHandler;
  /** Called when the next line waits for that request. */
  onWait: (method: string) => void = () => undefined;

  private readonly m_lines: string[];
  private m_last_id = 0;
  private m_timer: ReturnType<typeof setTimeout> | undefined;

  /** `speed`: 2 halves the pauses. */
  constructor(
    recording: string,
    private readonly m_speed = 1,
  ) {
    this.handler = new CNHandler('/dev/1/5/', this);
    this.m_lines = recording.split('\n').filter((line) => /^([<>] |\d+$)/.test(line));
    this.handler.addEventListener('destroy', { thisArg: this, callback: this.stop, args: [] });
  }

  send(_handler: number, path: string): number {
    const [mark, method] = this.m_lines[0]?.split(' ') ?? [];
    this.m_last_id++;
    if (mark !== '>' || !path.replace(this.handler.path ?? '', '').startsWith(method)) return this.m_last_id;
    this.m_lines.shift();
    this.m_timer = setTimeout(() => this.play());
    return this.m_last_id;
  }

  urlSend(): number {
    return -1;
  }

  stop(): void {
    clearTimeout(this.m_timer);
  }

  private play(): void {
    const line = this.m_lines[0];
    if (line?.startsWith('>')) {
      this.onWait(line.slice(2));
      return;
    }
    this.m_lines.shift();
    if (!line) return;
    const pause = Number(line);
    if (pause > 0) {
      this.m_timer = setTimeout(() => this.play(), pause / this.m_speed);
      return;
    }
    this.say(new CTNode(line.slice(2)));
    this.play();
  }

  private say(pack: CTNode): void {
    const error = new CTNode();
    if (pack.isName('csc')) this.handler.cmdReceive(pack.getAttr('path'), pack);
    else
      this.handler.receiveAnswer(
        this.m_last_id,
        pack,
        pack.getNode('error', error) ? Number(error.getAttr('code')) : 0,
      );
  }
}
