import { maskSecrets } from '../object/maskSecrets';

/** A request that waits to leave. */
export class TOutgoing {
  constructor(
    /** `HANDLER_EVENT_CMD_SEND` or `HANDLER_EVENT_HTTP_SEND` of `CNConst`. */
    readonly type: string,
    /** 0 when nobody waits for an answer. */
    readonly handlerID: number,
    /** The id that the sender knows the request by. */
    readonly commandID: number,
    readonly pathMethod: string,
    readonly request: string,
    readonly adress: string,
  ) {}

  toString(): string {
    return maskSecrets(
      `[TOutgoing type:${this.type}, handler:${this.handlerID}, command:${this.commandID}, ` +
        `path:${this.pathMethod}, request:${this.request}, adress:${this.adress}]`,
    );
  }
}
