import type { NetCommand, NetNotice } from './netMessages';

/** Owns the WebSocket in a thread of its own and relays its notices. The channel makes a new one for each attempt. */
export class CNWorker {
  private m_socket: WebSocket | null = null;

  constructor(private readonly m_post: (notice: NetNotice) => void) {}

  receive([command, argument]: NetCommand): void {
    if (command === 'connect') this.connect(argument);
    else if (command === 'send') this.m_socket?.send(argument);
  }

  private connect(url: string): void {
    try {
      this.m_socket = new WebSocket(url);
    } catch {
      // A malformed host. The channel takes it for a failed attempt.
      this.tell('socket_error');
      return;
    }
    this.m_socket.addEventListener('open', () => this.tell('socket_connect'));
    this.m_socket.addEventListener('close', () => this.tell('socket_close'));
    this.m_socket.addEventListener('error', () => this.tell('socket_error'));
    this.m_socket.addEventListener('message', ({ data }) => {
      if (typeof data === 'string') this.tell('socket_data', data);
    });
  }

  private tell(command: NetNotice['command'], data = ''): void {
    this.m_post({ command, data });
  }
}
