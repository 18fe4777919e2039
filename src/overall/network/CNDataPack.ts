import { maskSecrets } from '../object/maskSecrets';

/** One item that leaves: a pack of WebSocket commands, or one HTTP command. */
export class CNDataPack {
  constructor(
    /** Number of the session object. */
    readonly id: number,
    readonly sid: string,
    readonly hash: string,
    readonly key: string,
    /** Number of the pack; of an HTTP command its command id. */
    readonly sequence: number,
    readonly type: string,
    readonly data: string,
    readonly command: number,
    readonly method: string | null,
    readonly adress: string,
  ) {}

  toString(): string {
    return maskSecrets(
      `[CNDataPack id:${this.id}, sid:${this.sid}, hash:${this.hash}, key:***, sequence:${this.sequence}, ` +
        `type:${this.type}, data:${this.data}, command:${this.command}, method:${this.method}, adress:${this.adress}]`,
    );
  }
}
