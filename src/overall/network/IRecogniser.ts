import type { TReceiverStat } from './TReceiverStat';

/** The tests of one kind of packet, over the buffered text and what is known of the packet at its front. */
export interface IRecogniser {
  /** Longest chunk that can be part of such a packet, in characters. */
  readonly m_packetMaxSize: number;
  /** One of the `stat_` codes of `TReceiver`. */
  isRecognize(data: string, stat: TReceiverStat): number;
  isCompleteHeader(data: string, stat: TReceiverStat): boolean;
  isValidHeader(data: string, stat: TReceiverStat): boolean;
  isCompleteBody(data: string, stat: TReceiverStat): boolean;
  isValidBody(data: string, stat: TReceiverStat): boolean;
  isCompleteFooter(data: string, stat: TReceiverStat): boolean;
  isValidFooter(data: string, stat: TReceiverStat): boolean;
}
