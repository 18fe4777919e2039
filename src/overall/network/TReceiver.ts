import { TReceiverStat } from './TReceiverStat';

/** In characters; far above the longest list of a club. A larger body would swallow all that follows its header. */
const MAX_BODY = 4_000_000;

/**
 * Buffers a stream of text chunks and cuts whole packets off its front. What a packet looks like is up to the
 * subclass.
 */
export abstract class TReceiver {
  /** The kind of the packet is known. */
  static readonly stat_ok = 0;
  /** More data is needed to tell. */
  static readonly stat_continue = 1;
  static readonly stat_failed = 2;

  protected m_data = '';
  protected readonly m_stat = new TReceiverStat();

  /** False when the chunk can't be part of any packet; then nothing is added. */
  receive(chunk: string, length: number): boolean {
    if (!this.onReceive(length)) return false;
    this.m_data += chunk.slice(0, length);
    return true;
  }

  /** False: the buffer is no packet. True: `out.val` tells whether a whole one is there. */
  isComplete(out: { val: boolean }): boolean {
    out.val = false;
    const stat = this.m_stat;
    if (!stat.m_completeHeader) {
      const kind = this.isRecognize();
      if (kind !== TReceiver.stat_ok) return kind === TReceiver.stat_continue;
      if (!this.isCompleteHeader()) return true;
      if (!this.isValidHeader() || stat.m_sizeBody > MAX_BODY) return false;
    }
    if (!stat.m_completeBody) {
      if (!this.isCompleteBody()) return true;
      if (!this.isValidBody()) return false;
    }
    if (!stat.m_completeFooter) {
      if (!this.isCompleteFooter()) return true;
      if (!this.isValidFooter()) return false;
    }
    out.val = true;
    return true;
  }

  close(): void {
    this.m_data = '';
    this.m_stat.close();
  }

  getData(): string {
    return this.m_data;
  }

  getHeader(): string {
    return this.m_data.slice(0, this.m_stat.m_sizeHeader);
  }

  getBody(): string {
    const { m_sizeHeader, m_sizeBody } = this.m_stat;
    return this.m_data.slice(m_sizeHeader, m_sizeHeader + m_sizeBody);
  }

  getFooter(): string {
    const { m_sizeHeader, m_sizeBody, size } = this.m_stat;
    return this.m_data.slice(m_sizeHeader + m_sizeBody, size);
  }

  getPacket(): string {
    return this.m_data.slice(0, this.m_stat.size);
  }

  /** Removes the packet from the buffer; false unless it is whole. */
  cutPacket(): boolean {
    const stat = this.m_stat;
    if (!stat.m_completeHeader || !stat.m_completeBody || !stat.m_completeFooter) return false;
    this.m_data = this.m_data.slice(stat.size);
    stat.m_currentReceive = Math.max(0, stat.m_currentReceive - stat.size);
    this.clearPack();
    return true;
  }

  clearPack(): void {
    this.m_stat.clearPack();
  }

  protected abstract onReceive(length: number): boolean;
  protected abstract isRecognize(): number;
  protected abstract isCompleteHeader(): boolean;
  protected abstract isValidHeader(): boolean;
  protected abstract isCompleteBody(): boolean;
  protected abstract isValidBody(): boolean;
  protected abstract isCompleteFooter(): boolean;
  protected abstract isValidFooter(): boolean;
}
