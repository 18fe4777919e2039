import type { NetCommand, NetNotice } from '../../workers/net/netMessages';
import type { ISocketLink, ISocketOwner } from './ISocketLink';

/** The WebSocket in a worker of its own. */
export class CNWorkerLink implements ISocketLink {
  private readonly m_worker = new Worker(new URL('../../workers/net/startWorker.ts', import.meta.url), {
    type: 'module',
  });
  private m_owner: ISocketOwner | null;

  constructor(url: string, owner: ISocketOwner) {
    this.m_owner = owner;
    this.m_worker.addEventListener('message', ({ data }: MessageEvent<NetNotice>) => this.onWorkerData(data));
    this.m_worker.addEventListener('error', () => this.m_owner?.onWorkerError());
    this.post(['connect', url]);
  }

  send(frame: string): void {
    this.post(['send', frame]);
  }

  /** Messages that were already on their way when the worker ended are not heard either. */
  close(): void {
    this.m_owner = null;
    this.m_worker.terminate();
  }

  private onWorkerData({ command, data }: NetNotice): void {
    if (command === 'socket_connect') this.m_owner?.onSocketConnect();
    else if (command === 'socket_data') this.m_owner?.onSocketData(data);
    else if (command === 'socket_close') this.m_owner?.onSocketClose();
    else if (command === 'socket_error') this.m_owner?.onSocketError();
  }

  private post(command: NetCommand): void {
    this.m_worker.postMessage(command);
  }
}
