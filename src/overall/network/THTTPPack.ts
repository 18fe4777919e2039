import { parseIntDef } from '../object/parseIntDef';
import type { IRecogniser } from './IRecogniser';
import { TReceiver } from './TReceiver';
import type { TReceiverStat } from './TReceiverStat';

const HEADER_END = '\r\n\r\n';
const LENGTH_NAME = 'Content-Length:';

/** Recognises a plain HTTP message by the word that it begins with. */
export class THTTPPack implements IRecogniser {
  readonly m_packetMaxSize = 65536;

  constructor(private readonly m_begin: RegExp) {}

  isRecognize(data: string): number {
    if (data.startsWith('<')) return TReceiver.stat_failed;
    if (data.length <= 4) return TReceiver.stat_continue;
    return this.m_begin.test(data) ? TReceiver.stat_ok : TReceiver.stat_failed;
  }

  isCompleteHeader(data: string, stat: TReceiverStat): boolean {
    if (stat.m_completeHeader) return true;
    const end = data.indexOf(HEADER_END);
    if (end <= 0) {
      stat.m_currentReceive = data.length;
      return false;
    }
    stat.m_sizeHeader = end + HEADER_END.length;
    stat.m_sizeBody = readLength(data.slice(0, stat.m_sizeHeader));
    stat.m_completeHeader = true;
    return true;
  }

  isValidHeader(): boolean {
    return true;
  }

  isCompleteBody(data: string, stat: TReceiverStat): boolean {
    stat.m_completeBody = data.length >= stat.m_sizeHeader + stat.m_sizeBody;
    return stat.m_completeBody;
  }

  isValidBody(): boolean {
    return true;
  }

  isCompleteFooter(_data: string, stat: TReceiverStat): boolean {
    stat.m_completeFooter = true;
    return true;
  }

  isValidFooter(): boolean {
    return true;
  }
}

function readLength(header: string): number {
  const at = header.indexOf(LENGTH_NAME);
  return at < 0 ? 0 : Math.max(0, parseIntDef(header.slice(at + LENGTH_NAME.length)));
}
