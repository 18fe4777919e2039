/** Collects text, in spite of its name: protocol packs are put together in it. */
export class ByteArray {
  data = '';

  /** In characters. */
  get length(): number {
    return this.data.length;
  }

  writeBytes(x: unknown): void {
    this.data += x instanceof ByteArray ? x.data : String(x);
  }

  writeUTFBytes(text: string): void {
    this.data += text;
  }
}
