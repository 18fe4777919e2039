import { CTEvent } from '../events/CTEvent';
import { CNCommandPack } from './CNCommandPack';
import { CNConst } from './CNConst';
import type { CNBody } from './CNHttpRequester';
import { CNIOHttp } from './CNIOHttp';
import { type CNCallback, callAnswer } from './callAnswer';

/** Stands for the missing address in an answer. */
const NO_ADDRESS = 'no address';

/** Requests to plain URLs that run side by side, each on a channel of its own. */
export class CNIOControlUrlAsync {
  /** How many idle channels are kept for the next requests. */
  static readonly HESH_MAX_LEN = 10;

  /** A request's place is the id that its channel carries. */
  private m_loaders: (CNIOHttp | null)[] = [null];
  private readonly m_hesh: CNIOHttp[] = [];

  /** Cancels all requests; nobody hears of it. */
  clear(): void {
    for (const channel of this.m_loaders) this.delCNIOHttp(channel);
    this.m_loaders = [null];
  }

  getCNIOHttp(): CNIOHttp {
    const channel = this.m_hesh.pop() ?? new CNIOHttp();
    channel.clear();
    return channel;
  }

  delCNIOHttp(channel: CNIOHttp | null): void {
    if (!channel) return;
    channel.removeEventListener(CNIOHttp.EVENT_DATA, CTEvent.CBind(this, this.onRequestResult));
    if (this.m_hesh.length >= CNIOControlUrlAsync.HESH_MAX_LEN) {
      channel.destroy();
      return;
    }
    channel.clear();
    this.m_hesh.push(channel);
  }

  /** `delay` in milliseconds. */
  urlSend(
    url: string,
    body: CNBody = null,
    delay: number | null = null,
    callback: CNCallback<string> | null = null,
  ): void {
    const channel = this.getCNIOHttp();
    const free = this.m_loaders.indexOf(null);
    const place = free < 0 ? this.m_loaders.length : free;
    this.m_loaders[place] = channel;
    channel.addEventListener(CNIOHttp.EVENT_DATA, CTEvent.CBind(this, this.onRequestResult));
    channel.load(url, body, null, delay, place, callback);
  }

  onRequestResult(event: CTEvent<number>): void {
    const place = event.context;
    const channel = this.m_loaders[place];
    if (!channel) return;
    const callback = channel.getCallback() as CNCallback<string> | null;
    const url = event.error === CNIOHttp.ERROR_DATA_URL ? NO_ADDRESS : channel.getUrl();
    const pack = new CNCommandPack(url, channel.getRequest(), event.error ? null : channel.read());
    this.m_loaders[place] = null;
    this.delCNIOHttp(channel);
    if (callback) callAnswer(callback, new CTEvent(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, event.error, pack));
  }
}
