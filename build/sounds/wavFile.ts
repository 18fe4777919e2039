/*
 * Puts a 44-byte WAV header for 16-bit mono sound before the samples; its sizes count bytes, so
 * 100 samples give 200 and 236.
 */
import { RATE } from './synth';

/** The samples as a file with one channel. */
export function wavFile(samples: Int16Array): Buffer {
  const head = Buffer.alloc(44);
  const size = samples.length * 2;
  head.write('RIFF', 0);
  head.writeUInt32LE(36 + size, 4);
  head.write('WAVEfmt ', 8);
  head.writeUInt32LE(16, 16);
  head.writeUInt16LE(1, 20);
  head.writeUInt16LE(1, 22);
  head.writeUInt32LE(RATE, 24);
  head.writeUInt32LE(RATE * 2, 28);
  head.writeUInt16LE(2, 32);
  head.writeUInt16LE(16, 34);
  head.write('data', 36);
  head.writeUInt32LE(size, 40);
  // This takes the whole buffer under the array, so the samples must not be a view of a part.
  return Buffer.concat([head, Buffer.from(samples.buffer)]);
}
