import { parseIntDef } from '../object/parseIntDef';
import type { IRecogniser } from './IRecogniser';
import { TReceiver } from './TReceiver';
import type { TReceiverStat } from './TReceiverStat';

const PACK_BEGIN = '<pack len=';
const LENGTH_OFFSET = 11;
const FOOTER = '\0';
/** Asked by old browser plug-ins before they connect. */
const CROSS_SIGN = '<policy-file-request/>';

/** Recognises an XML pack by the width of its header, in which its length stands. The end is a NUL. */
export class TXMLPack implements IRecogniser {
  readonly m_packetMaxSize = 287200;

  constructor(
    readonly m_packetHdrSize: number,
    readonly m_packetLenSize: number,
    private readonly m_cross = false,
  ) {}

  isRecognize(data: string, stat: TReceiverStat): number {
    const size = this.m_packetHdrSize;
    if (this.mayCross(data, stat) && data[0] === '<' && data[CROSS_SIGN.length - 1] === '>') {
      return isCross(data) ? TReceiver.stat_ok : TReceiver.stat_failed;
    }
    if (data.length < size) return TReceiver.stat_continue;
    const begin = data.slice(0, PACK_BEGIN.length).toLowerCase();
    return begin === PACK_BEGIN && data[size - 1] === '>' ? TReceiver.stat_ok : TReceiver.stat_failed;
  }

  isCompleteHeader(data: string, stat: TReceiverStat): boolean {
    if (stat.m_completeHeader) return true;
    const cross = this.mayCross(data, stat) && isCross(data);
    if (this.mayCross(data, stat)) stat.m_currentReceive = CROSS_SIGN.length;
    if (!cross && data.length < this.m_packetHdrSize) return false;
    stat.m_sizeHeader = cross ? CROSS_SIGN.length : this.m_packetHdrSize;
    stat.m_sizeBody = cross ? 0 : this.readLength(data) - this.m_packetHdrSize;
    stat.m_completeHeader = true;
    stat.m_completeBody = cross;
    return true;
  }

  isValidHeader(data: string, stat: TReceiverStat): boolean {
    return data[0] === '<' && data[stat.m_sizeHeader - 1] === '>';
  }

  isCompleteBody(data: string, stat: TReceiverStat): boolean {
    stat.m_completeBody = data.length >= stat.m_sizeHeader + stat.m_sizeBody;
    return stat.m_completeBody;
  }

  isValidBody(): boolean {
    return true;
  }

  isCompleteFooter(data: string, stat: TReceiverStat): boolean {
    if (data.length <= stat.m_sizeHeader + stat.m_sizeBody) return false;
    stat.m_sizeFooter = FOOTER.length;
    // A packet with another end stays incomplete, so that it can never be cut out.
    stat.m_completeFooter = this.isValidFooter(data, stat);
    return true;
  }

  isValidFooter(data: string, stat: TReceiverStat): boolean {
    return data[stat.m_sizeHeader + stat.m_sizeBody] === FOOTER;
  }

  private mayCross(data: string, stat: TReceiverStat): boolean {
    return this.m_cross && data.length >= CROSS_SIGN.length && stat.m_currentReceive < CROSS_SIGN.length;
  }

  private readLength(data: string): number {
    return parseIntDef(data.slice(LENGTH_OFFSET, LENGTH_OFFSET + this.m_packetLenSize));
  }
}

function isCross(data: string): boolean {
  return data.slice(0, CROSS_SIGN.length).toLowerCase() === CROSS_SIGN;
}
