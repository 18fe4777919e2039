import { CNHandler } from '../network/CNHandler';
import { CTNode } from '../object/CTNode';

/** For tests: a service that the test plays itself. */
export class TestHandler extends CNHandler {
  /** Methods and requests that nobody has answered. */
  readonly sent: { id: number; method: string; request: string }[];

  constructor(path = '/lobby/') {
    const sent: TestHandler['sent'] = [];
    let last = 0;
    super(path, {
      id: 1,
      isSocket: true,
      isHTTP: true,
      send: (_handler, method, _adress, request) => {
        sent.push({ id: ++last, method: method.slice(path.length), request });
        return last;
      },
      urlSend: () => -1,
    });
    this.sent = sent;
  }

  /** Answers the oldest open request of a method. */
  answer(method: string, xml: string, error = 0): void {
    const at = this.sent.findIndex((one) => one.method === method);
    if (at < 0) throw new Error(`nobody asked for ${method}`);
    this.receiveAnswer(this.sent.splice(at, 1)[0].id, new CTNode(xml), error);
  }

  push(method: string, xml: string): void {
    this.cmdReceive(method, new CTNode(xml));
  }
}
