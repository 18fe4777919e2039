import { CTEvent } from '../events/CTEvent';
import { CNCommandPack } from '../network/CNCommandPack';
import type { CNBody } from '../network/CNHttpRequester';
import { CNIOHttp } from '../network/CNIOHttp';
import { type CNCallback, callAnswer } from '../network/callAnswer';

interface TRequest {
  m_url: string;
  m_data: CNBody;
  m_fun: CNCallback<string> | null;
  m_metod: string;
}

/** Form posts that need no session with the game server, one after another. The head of the queue is under way. */
export class CNHTTPQuery {
  private readonly m_http = new CNIOHttp();
  private readonly m_queue: TRequest[] = [];

  constructor() {
    this.m_http.addEventListener(CNIOHttp.EVENT_DATA, CTEvent.CBind(this, this.onRequestResult));
  }

  /** The callback gets an event named after the method. */
  addQueryRequest(url: string, data: CNBody, callback: CNCallback<string> | null, method: string): void {
    if (!method) throw new Error('No method provided.');
    this.m_queue.push({ m_url: url, m_data: data, m_fun: callback, m_metod: method });
    this.sendNext();
  }

  private sendNext(): void {
    const head = this.m_queue[0];
    if (head && this.m_http.available) this.m_http.load(head.m_url, head.m_data);
  }

  private onRequestResult(event: CTEvent<number>): void {
    const request = this.m_queue.shift();
    if (!request) return;
    const { m_metod, m_fun } = request;
    const pack = new CNCommandPack(m_metod, request, event.error ? null : this.m_http.read());
    try {
      if (m_fun) callAnswer(m_fun, new CTEvent(m_metod, event.error, pack));
    } finally {
      this.sendNext();
    }
  }
}
