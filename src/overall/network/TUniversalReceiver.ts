import type { IRecogniser } from './IRecogniser';
import {
  THTTPRequestPack,
  THTTPResponsePack,
  TXMLClient2Pack,
  TXMLClientPack,
  TXMLServerPack,
  TXMLServerPack2,
} from './recognisers';
import { TReceiver } from './TReceiver';

/** Finds out by itself which of six kinds of packet a stream carries. */
export class TUniversalReceiver extends TReceiver {
  static readonly type_http_request = 1;
  static readonly type_http_response = 2;
  static readonly type_client1 = 4;
  static readonly type_client2 = 8;
  static readonly type_server1 = 16;
  static readonly type_server2 = 32;

  /** In the order in which they are asked. */
  private static readonly m_kinds: ReadonlyMap<number, IRecogniser> = new Map<number, IRecogniser>([
    [TUniversalReceiver.type_http_request, THTTPRequestPack],
    [TUniversalReceiver.type_http_response, THTTPResponsePack],
    [TUniversalReceiver.type_server1, TXMLServerPack],
    [TUniversalReceiver.type_client1, TXMLClientPack],
    [TUniversalReceiver.type_server2, TXMLServerPack2],
    [TUniversalReceiver.type_client2, TXMLClient2Pack],
  ]);

  private m_type = 0;
  /** Kinds that the packet in progress can't be, one bit each. */
  private m_mask_failed = 0;

  /** Kind of the packet in progress, 0 while unknown. */
  getType(): number {
    return this.m_type;
  }

  override close(): void {
    this.clearPack();
    super.close();
  }

  override clearPack(): void {
    this.m_type = 0;
    this.m_mask_failed = 0;
    super.clearPack();
  }

  protected override onReceive(length: number): boolean {
    for (const [type, kind] of TUniversalReceiver.m_kinds) {
      if (length > kind.m_packetMaxSize) this.m_mask_failed |= type;
    }
    return this.mayMatch();
  }

  protected override isRecognize(): number {
    if (this.m_type) return TReceiver.stat_ok;
    for (const [type, kind] of TUniversalReceiver.m_kinds) {
      if (this.m_mask_failed & type) continue;
      const stat = kind.isRecognize(this.m_data, this.m_stat);
      if (stat === TReceiver.stat_ok) {
        this.m_type = type;
        return stat;
      }
      if (stat === TReceiver.stat_failed) this.m_mask_failed |= type;
    }
    return this.mayMatch() ? TReceiver.stat_continue : TReceiver.stat_failed;
  }

  protected override isCompleteHeader(): boolean {
    return !!this.kind?.isCompleteHeader(this.m_data, this.m_stat);
  }

  protected override isValidHeader(): boolean {
    return !!this.kind?.isValidHeader(this.m_data, this.m_stat);
  }

  protected override isCompleteBody(): boolean {
    return !!this.kind?.isCompleteBody(this.m_data, this.m_stat);
  }

  protected override isValidBody(): boolean {
    return !!this.kind?.isValidBody(this.m_data, this.m_stat);
  }

  protected override isCompleteFooter(): boolean {
    return !!this.kind?.isCompleteFooter(this.m_data, this.m_stat);
  }

  protected override isValidFooter(): boolean {
    return !!this.kind?.isValidFooter(this.m_data, this.m_stat);
  }

  private get kind(): IRecogniser | undefined {
    return TUniversalReceiver.m_kinds.get(this.m_type);
  }

  private mayMatch(): boolean {
    return [...TUniversalReceiver.m_kinds.keys()].some((type) => !(this.m_mask_failed & type));
  }
}
