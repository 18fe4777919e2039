/*
 * Passes the events of one browser WebSocket to its owner as plain calls, and the owner's frames
 * and close to the socket.
 */
import type { ISocketLink, ISocketOwner } from './ISocketLink';

/** The WebSocket in this thread. Making one throws when the address is malformed. */
export class CNDirectLink implements ISocketLink {
  private readonly m_socket: WebSocket;
  /**
   * Kept because removeEventListener needs the very same functions that were added.
   */
  private readonly m_calls: ReadonlyMap<string, (event: Event) => void>;

  constructor(url: string, owner: ISocketOwner) {
    this.m_socket = new WebSocket(url);
    this.m_calls = new Map<string, (event: Event) => void>([
      ['open', () => owner.onSocketConnect()],
      ['close', () => owner.onSocketClose()],
      ['error', () => owner.onSocketError()],
      ['message', (event) => readFrame(event as MessageEvent, owner)],
    ]);
    for (const [name, call] of this.m_calls) this.m_socket.addEventListener(name, call);
  }

  send(frame: string): void {
    // Throws while the socket is still connecting; once it is closing, the frame is dropped
    // silently.
    this.m_socket.send(frame);
  }

  close(): void {
    // Unhooked first, so the owner hears nothing more, not even onSocketClose for this close.
    for (const [name, call] of this.m_calls) this.m_socket.removeEventListener(name, call);
    this.m_socket.close();
  }
}

/** The protocol is text; binary frames are ignored. */
function readFrame({ data }: MessageEvent, owner: ISocketOwner): void {
  if (typeof data === 'string') owner.onSocketData(data);
}
