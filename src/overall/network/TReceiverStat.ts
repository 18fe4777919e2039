/** How far the packet at the front of the buffer has been read. Sizes in characters. */
export class TReceiverStat {
  m_completeHeader = false;
  m_completeBody = false;
  m_completeFooter = false;
  m_sizeHeader = 0;
  m_sizeBody = 0;
  m_sizeFooter = 0;
  /** How much of the buffer has been examined already. */
  m_currentReceive = 0;

  get size(): number {
    return this.m_sizeHeader + this.m_sizeBody + this.m_sizeFooter;
  }

  /** Makes room for the next packet. */
  clearPack(): void {
    this.m_completeHeader = this.m_completeBody = this.m_completeFooter = false;
    this.m_sizeHeader = this.m_sizeBody = this.m_sizeFooter = 0;
  }

  close(): void {
    this.clearPack();
    this.m_currentReceive = 0;
  }
}
