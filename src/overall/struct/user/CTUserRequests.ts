import type { CNHandler } from '../../network/CNHandler';
import type { CTNode } from '../../object/CTNode';
import { CTRequests } from '../CTRequests';

export interface TAsking {
  readonly adress?: string;
  /** How often the request goes out in all while nobody answers. */
  readonly tries?: number;
  /** Runs when the last of them has met with silence. */
  readonly onSilence?: () => void;
}

/** The player knows nothing of what the client reads by itself, so nobody else would ask again. */
const TRIES = 3;

/**
 * Watches over the user's requests on the socket, which unlike HTTP has no time limit. Their answers, late ones too, go
 * the usual way through the user.
 */
export class CTUserRequests {
  private readonly m_requests = new Map<CNHandler, CTRequests>();

  /** False: the connection is lost. */
  send(handler: CNHandler, method: string, request: CTNode, asking: TAsking = {}): boolean {
    if (!handler.available) return false;
    const { adress, tries = TRIES, onSilence } = asking;
    const requests = this.m_requests.get(handler) ?? new CTRequests(handler);
    this.m_requests.set(handler, requests);
    const onEnd = (error: number): void => {
      // of a lost connection the lobby tells
      if (error !== CTRequests.ERROR_SILENCE || !handler.available) return;
      if (tries > 1) this.send(handler, method, request, { ...asking, tries: tries - 1 });
      else onSilence?.();
    };
    requests.send(method, request, onEnd, { adress });
    return true;
  }

  /** What was asked for an account ends with it. */
  cancel(): void {
    for (const requests of this.m_requests.values()) requests.cancel();
  }
}
