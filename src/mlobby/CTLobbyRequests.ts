import type { CTEvent } from '../overall/events/CTEvent';
import type { CNCommandPack } from '../overall/network/CNCommandPack';
import type { CNHandler } from '../overall/network/CNHandler';
import type { CTNode } from '../overall/object/CTNode';

/** Milliseconds. */
const TIME_ANSWER = 15_000;

/** The outcome of a request: 0 and the answer, or an error. */
export type TOutcome = (error: number, answer: CTNode | null) => void;

/** Requests to the lobby's service that always come to an end: an answer, a refusal, or too long a silence. */
export class CTLobbyRequests {
  /** Nothing was sent, or nobody answered in time. */
  static readonly ERROR_SILENCE = -1;

  private readonly m_timers = new Set<ReturnType<typeof setTimeout>>();

  constructor(private readonly m_handler: CNHandler) {}

  destroy(): void {
    for (const timer of this.m_timers) clearTimeout(timer);
    this.m_timers.clear();
    this.m_handler.destroy();
  }

  /** `onLate` gets a good answer that nobody waits for any more. */
  send(
    method: string,
    request: CTNode,
    onEnd: TOutcome,
    onLate: ((answer: CTNode | null) => void) | null = null,
  ): void {
    const timer = setTimeout(() => this.end(timer) && onEnd(CTLobbyRequests.ERROR_SILENCE, null), TIME_ANSWER);
    this.m_timers.add(timer);
    const onAnswer = (event: CTEvent<CNCommandPack>): void => {
      if (this.end(timer)) onEnd(event.error, event.context.response);
      else if (!event.error) onLate?.(event.context.response);
    };
    const isSent = this.m_handler.sockSend(method, request, '', onAnswer) > 0;
    if (!isSent && this.end(timer)) onEnd(CTLobbyRequests.ERROR_SILENCE, null);
  }

  /** Whose answer does not matter. */
  tell(method: string, request: CTNode): void {
    this.m_handler.sockSend(method, request);
  }

  private end(timer: ReturnType<typeof setTimeout>): boolean {
    clearTimeout(timer);
    return this.m_timers.delete(timer);
  }
}
