export const RATE = 22050;

/** A note like that of a small marimba: pitch in Hz, start and ring in seconds. */
export interface Note {
  pitch: number;
  at?: number;
  ring?: number;
  loud?: number;
}

/** A brush of noise, such as a card on felt: the pitch is where it is brightest. */
export interface Brush {
  pitch: number;
  at?: number;
  length: number;
  loud?: number;
}

function addNote(samples: Float32Array, { pitch, at = 0, ring = 0.1, loud = 0.5 }: Note): void {
  for (let i = Math.floor(at * RATE); i < samples.length; i++) {
    const time = i / RATE - at;
    const attack = Math.min(1, time / 0.004);
    const body = Math.sin(2 * Math.PI * pitch * time) * Math.exp(-time / ring);
    const strike = Math.sin(2 * Math.PI * pitch * 3.93 * time) * Math.exp((-time / ring) * 5);
    samples[i] += loud * attack * (0.8 * body + 0.2 * strike);
  }
}

/** The same noise every time, so that the files change only when their score does. */
function* noise(): Generator<number> {
  for (let seed = 1; ; seed = (seed * 16807) % 2147483647) yield (seed / 2147483647) * 2 - 1;
}

function addBrush(samples: Float32Array, { pitch, at = 0, length, loud = 0.5 }: Brush): void {
  const source = noise();
  const tune = 2 * Math.sin((Math.PI * pitch) / RATE);
  let low = 0;
  let band = 0;
  for (let i = Math.floor(at * RATE); i < Math.min(samples.length, (at + length) * RATE); i++) {
    low += tune * band;
    band += tune * (source.next().value - low - 0.7 * band);
    samples[i] += loud * band * Math.sin((Math.PI * (i / RATE - at)) / length) ** 2;
  }
}

/** A sound of the given length in seconds as 16-bit samples. */
export function synthesise(length: number, notes: Note[], brushes: Brush[] = []): Int16Array {
  const samples = new Float32Array(Math.ceil(length * RATE));
  for (const note of notes) addNote(samples, note);
  for (const brush of brushes) addBrush(samples, brush);
  const fade = 0.01 * RATE;
  return Int16Array.from(samples, (sample, i) => {
    const end = Math.min(1, (samples.length - i) / fade);
    return Math.round(Math.max(-1, Math.min(1, sample)) * end * 32000);
  });
}
