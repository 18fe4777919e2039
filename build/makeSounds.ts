/*
 * Turns a table of scores into sound files, one for each entry. synthesise renders the notes and
 * brushes, wavFile packs the result, and the ending of the name decides whether it is written as
 * it is or piped through lame. A rerun overwrites the files from the table alone.
 */
import { execFileSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { type Brush, type Note, synthesise } from './sounds/synth';
import { wavFile } from './sounds/wavFile';

// Makes the sounds in site/sounds. Run it after a change here: npx tsx build/makeSounds.ts (needs "lame" for mp3).

interface Score {
  length: number;
  notes?: Note[];
  brushes?: Brush[];
}

/**
 * Hertz, in equal temperament from A4 = 440: C5 lies three semitones up, 440 × 2^(3/12) ≈ 523.3.
 */
const [C4, E4, A4, C5, E5, G5, A5] = [261.6, 329.6, 440, 523.3, 659.3, 784, 880];

const SOUNDS: Record<string, Score> = {
  's_type_button.wav': { length: 0.05, notes: [{ pitch: A5, ring: 0.012, loud: 0.3 }] },
  's_type_game_list.wav': { length: 0.07, notes: [{ pitch: E5, ring: 0.018, loud: 0.35 }] },
  's_type_message.mp3': {
    length: 0.35,
    notes: [
      { pitch: E5, loud: 0.35 },
      { pitch: A5, at: 0.09, loud: 0.35 },
    ],
  },
  's_type_win_message.mp3': {
    length: 0.5,
    notes: [
      { pitch: C5, loud: 0.35 },
      { pitch: E5, at: 0.08, loud: 0.35 },
      { pitch: G5, at: 0.16, ring: 0.15, loud: 0.35 },
    ],
  },
  's_type_warning.mp3': { length: 0.35, notes: [{ pitch: A4 }, { pitch: A4, at: 0.12 }] },
  's_type_error.mp3': { length: 0.45, notes: [{ pitch: E4 }, { pitch: C4, at: 0.13, ring: 0.13 }] },
  's_type_error_swim.mp3': { length: 0.2, notes: [{ pitch: C4, ring: 0.05 }] },
  'lib_card_go.mp3': { length: 0.14, brushes: [{ pitch: 3200, length: 0.13, loud: 0.28 }] },
  'lib_card_table.mp3': {
    length: 0.12,
    notes: [{ pitch: 170, ring: 0.02, loud: 0.4 }],
    brushes: [{ pitch: 2400, length: 0.06, loud: 0.4 }],
  },
  'lib_card_bets.mp3': {
    length: 0.2,
    notes: [
      { pitch: 2900, ring: 0.02, loud: 0.25 },
      { pitch: 3400, at: 0.06, ring: 0.025, loud: 0.25 },
    ],
  },
  'lib_card_go_deck.mp3': {
    length: 0.3,
    brushes: [0, 0.08, 0.16].map((at) => ({ pitch: 2800, at, length: 0.11, loud: 0.26 })),
  },
  'lib_fishka_step.mp3': {
    length: 0.12,
    notes: [
      { pitch: 420, ring: 0.02, loud: 0.6 },
      { pitch: 230, ring: 0.03, loud: 0.3 },
    ],
  },
};

// A score may leave out notes or brushes; the missing list then counts as empty.
for (const [name, { length, notes = [], brushes = [] }] of Object.entries(SOUNDS)) {
  const wav = wavFile(synthesise(length, notes, brushes));
  const path = `site/sounds/${name}`;
  // lame reads the WAV from standard input, the "-", and writes mono at 48 kbit/s. If it is not
  // installed or fails, execFileSync throws, and the sounds later in the table are not made.
  if (name.endsWith('.wav')) writeFileSync(path, wav);
  else execFileSync('lame', ['--quiet', '-m', 'm', '-b', '48', '-', path], { input: wav });
}
