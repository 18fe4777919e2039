import { WireError } from './wire/WireError';
/** Watches that a client numbers its packs without gaps and its commands upwards. */
export class Order {
  private m_pack = 0;
  private readonly m_commands = { socket: 0, http: 0 };

  pack(number: number): void {
    if (number !== this.m_pack + 1) throw new WireError(`pack ${number} after pack ${this.m_pack}`);
    this.m_pack = number;
  }

  command(channel: 'socket' | 'http', id: number): void {
    const last = this.m_commands[channel];
    if (id <= last) throw new WireError(`command ${id} by ${channel} after command ${last}`);
    this.m_commands[channel] = id;
  }
}
