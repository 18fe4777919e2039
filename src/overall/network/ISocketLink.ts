/** A WebSocket on its way to one address, in this thread or in a worker. */
export interface ISocketLink {
  send(frame: string): void;
  /** Nothing is heard of the link afterwards. */
  close(): void;
}

/** Who hears of a link. */
export interface ISocketOwner {
  onSocketConnect(): void;
  onSocketClose(): void;
  onSocketError(): void;
  onSocketData(frame: string): void;
  /** The worker's script did not load, may not run, or has failed. */
  onWorkerError(): void;
}
