import { CTSoundConst } from '../../sound/CTSoundConst';

/** Milliseconds in which further lines are not heard: each start of a sound costs as much as drawing a line. */
const PAUSE = 300;

let last = -PAUSE;

/** Tells that a line has come into a chat that the player sees. */
export function playMessageSound(): void {
  const now = performance.now();
  if (now - last < PAUSE) return;
  last = now;
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_MESSAGE);
}
