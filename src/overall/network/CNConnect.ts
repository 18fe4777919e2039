/** One server endpoint: a WebSocket, an HTTP address for commands, or both. */
export class CNConnect {
  constructor(
    readonly host: string | null = null,
    readonly port = -1,
    readonly url: string | null = null,
  ) {}

  hasSocket(): boolean {
    return !!this.host && this.port > 0;
  }

  hasHTTP(): boolean {
    return !!this.url;
  }

  /** Lower is better: 0 offers both ways, 3 none. */
  get priority(): number {
    return 3 - (this.hasSocket() ? 1 : 0) - (this.hasHTTP() ? 2 : 0);
  }

  compare(other: CNConnect): boolean {
    return this.host === other.host && this.port === other.port && this.url === other.url;
  }

  toString(): string {
    return `[CNConnect host:${this.host}, port:${this.port}, url:${this.url}]`;
  }
}
