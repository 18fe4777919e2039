import { CTEvent } from '../events/CTEvent';
import { CTNode } from '../object/CTNode';
import { CNDataPack } from './CNDataPack';
import { CNErrors } from './CNErrors';
import { CNHandler } from './CNHandler';
import type { CNBody, CNHeader } from './CNHttpRequester';
import { CNIOHttp } from './CNIOHttp';
import { signData } from './packFrame';

/** A request of a service to a plain URL. */
export interface TStraight {
  /** Number of the session object. */
  id: number;
  sequence: number;
  data: CNBody;
  /** Milliseconds. */
  delay: number | null;
}

interface TRequest {
  data: CNDataPack | TStraight;
  url: string;
}

/** How the end of a request is told: `id` as in `receiveAnswer` of the session. */
export type CNResult = (
  sessionID: number,
  id: number,
  answer: CTNode | string | null,
  error: number,
  kind: number,
) => void;

/** Commands over HTTP and plain URL requests, strictly one after another. The head of the queue is under way. */
export class CNRequestQueue {
  private readonly m_http = new CNIOHttp();
  private m_queue: TRequest[] = [];

  constructor(private readonly m_result: CNResult) {
    this.m_http.addEventListener(CNIOHttp.EVENT_DATA, CTEvent.CBind(this, this.onRequestResult));
  }

  add(data: CNDataPack | TStraight, url: string): void {
    this.m_queue.push({ data, url });
    // An address that the browser refuses fails at once, and the sender must know the request's id by then.
    queueMicrotask(() => this.requestContinue());
  }

  clear(): void {
    this.m_queue = [];
    this.m_http.clear();
  }

  private requestContinue(): void {
    const head = this.m_queue[0];
    if (!head || !this.m_http.available) return;
    const { data, url } = head;
    if (data instanceof CNDataPack) this.m_http.load(url, ...printCommand(data));
    else this.m_http.load(url, data.data, null, data.delay);
  }

  private onRequestResult(event: CTEvent<number>): void {
    const head = this.m_queue.shift();
    if (!head) return;
    try {
      this.deliver(head.data, event.error ? null : (this.m_http.read() ?? ''));
    } finally {
      this.requestContinue();
    }
  }

  /** Without a text the request failed. */
  private deliver(data: CNDataPack | TStraight, text: string | null): void {
    const command = data instanceof CNDataPack;
    const answer = command && text !== null ? parseAnswer(text) : text;
    const kind = command ? CNHandler.TYPE_SEND_HTTP : CNHandler.TYPE_SEND_URL;
    const id = command ? data.command : data.sequence;
    this.m_result(data.id, id, answer, answer === null ? CNErrors.ERROR_NET_IO : CNErrors.OK, kind);
  }
}

/** Body and headers of a command. */
function printCommand(pack: CNDataPack): [string, CNHeader[]] {
  const body = `<data>${pack.data}</data>`;
  const { length, sequence, hash, value } = signData(body.length, pack.command, pack);
  return [
    body,
    [
      { key: 'x-codepacklen', value: length },
      { key: 'x-codepackrox', value: sequence },
      { key: 'x-codepackhsh', value: hash },
      { key: 'x-codepackval', value: value },
      { key: 'x-codecmd', value: pack.adress },
      { key: 'x-codecmdid', value: String(pack.command) },
      { key: 'x-codecmdpath', value: pack.method ?? '' },
    ],
  ];
}

/** An empty answer is an empty tree; none when the text is something else than XML. */
function parseAnswer(text: string): CTNode | null {
  const tree = new CTNode();
  if (text.trim()) return tree.init(text) ? tree : null;
  tree.clear();
  return tree;
}
