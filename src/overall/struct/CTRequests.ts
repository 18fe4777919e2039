import type { CTEvent } from '../events/CTEvent';
import type { CNCommandPack } from '../network/CNCommandPack';
import { CNErrors } from '../network/CNErrors';
import { CNHandler } from '../network/CNHandler';
import type { CTNode } from '../object/CTNode';

/** Milliseconds. */
const TIME_ANSWER = 15_000;

/** The outcome of a request: 0 and the answer, or an error. */
export type TOutcome = (error: number, answer: CTNode | null) => void;

export interface TRequestOptions {
  /** Gets a good answer that nobody waits for any more. */
  readonly onLate?: (answer: CTNode | null) => void;
  /** Of the requests with one topic only the newest is waited for: the page of a list, the profile that is shown. */
  readonly topic?: string;
  /** `CNHandler.TYPE_SEND_…`; the WebSocket unless given. */
  readonly kind?: number;
  readonly adress?: string;
  /** Milliseconds of silence after which the request ends. */
  readonly time?: number;
}

interface TOpen {
  readonly topic: string;
  readonly timer: ReturnType<typeof setTimeout>;
}

/**
 * Requests to one service that always come to an end, once: an answer, a refusal, or too long a silence. Who made the
 * handler for them ends both with `destroy`; who has borrowed it ends them with `cancel`.
 */
export class CTRequests {
  /** Nothing was sent, or no answer came back. */
  static readonly ERROR_SILENCE = -1;

  private readonly m_open = new Set<TOpen>();

  constructor(readonly m_handler: CNHandler) {}

  destroy(): void {
    this.cancel();
    this.m_handler.destroy();
  }

  /** A request that cannot be sent ends before this returns. */
  send(method: string, request: CTNode, onEnd: TOutcome, options: TRequestOptions = {}): void {
    const { onLate, topic = '', kind = CNHandler.TYPE_SEND_SOCKET, adress = '', time = TIME_ANSWER } = options;
    if (topic) this.cancel(topic);
    const onSilence = (): void => {
      if (this.end(open)) onEnd(CTRequests.ERROR_SILENCE, null);
    };
    const onAnswer = (event: CTEvent<CNCommandPack>): void => {
      const error = event.error === CNErrors.ERROR_NET_IO ? CTRequests.ERROR_SILENCE : event.error;
      if (this.end(open)) onEnd(error, event.context.response);
      else if (!event.error) onLate?.(event.context.response);
    };
    const open = { topic, timer: setTimeout(onSilence, time) };
    this.m_open.add(open);
    if (this.m_handler.send(method, request, onAnswer, kind, adress) <= 0) onSilence();
  }

  /** Whose answer does not matter. */
  tell(method: string, request: CTNode): void {
    this.m_handler.sockSend(method, request);
  }

  /** A request of that topic, or any, has not ended yet. */
  isWaiting(topic = ''): boolean {
    return this.find(topic).length > 0;
  }

  /** Nobody waits for the requests of that topic, or for any: they have no outcome, and their answers are late. */
  cancel(topic = ''): void {
    for (const open of this.find(topic)) this.end(open);
  }

  private find(topic: string): TOpen[] {
    return [...this.m_open].filter((open) => !topic || open.topic === topic);
  }

  private end(open: TOpen): boolean {
    clearTimeout(open.timer);
    return this.m_open.delete(open);
  }
}
