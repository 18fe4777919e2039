import type { CTNode } from '../object/CTNode';
import { maskSecrets } from '../object/maskSecrets';

/**
 * What an answer or a server command brings to its listeners. `R` is the kind of response: a tree for everything
 * of the protocol, a text for requests to plain URLs.
 */
export class CNCommandPack<R = CTNode> {
  constructor(
    /** Method of the answered request or of the command; for a URL request its URL. */
    readonly method: string,
    /** The request as the sender gave it, none for a command. */
    readonly request: unknown = null,
    /** None when the request failed before the server could answer. */
    readonly response: R | null = null,
    /** Number of the session object, not the server's sid. */
    readonly sessionID = -1,
    readonly handlerID = -1,
    /** One of the `TYPE_SEND_` kinds of `CNHandler`. */
    readonly typeNet = -1,
    /** Id that the send gave back; 0 for a command. */
    readonly commandID = 0,
  ) {
    if (!method) throw new Error('No method provided.');
  }

  toString(): string {
    return maskSecrets(
      `[CNCommandPack method:${this.method}, request:${this.request}, response:${this.response}, ` +
        `session:${this.sessionID}, handler:${this.handlerID}, commandId:${this.commandID}]`,
    );
  }
}
