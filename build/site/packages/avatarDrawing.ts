/*
 * Turns a seed and a background colour into SVG text by DiceBear's Lorelei style; the same seed
 * gives the same face again.
 */
import { createAvatar } from '@dicebear/core';
import * as lorelei from '@dicebear/lorelei';

export interface AvatarSource {
  seed: string;
  backgroundColor: string;
}

/** One of the built-in faces. */
export function avatarDrawing({ seed, backgroundColor }: AvatarSource): string {
  const options = { seed, backgroundColor: [backgroundColor], hairColor: ['1c2431'], scale: 110, translateY: 4 };
  return createAvatar(lorelei, options).toString();
}
