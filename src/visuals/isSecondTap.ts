/** Pixels between two taps at the same place. */
const FINGER = 48;

export type TTap = Pick<MouseEvent, 'timeStamp' | 'clientX' | 'clientY'>;

/** Whether a press came so soon after the first one, in milliseconds, and so near it that it was meant for the same thing. */
export function isSecondTap(press: TTap, first: TTap, soon: number): boolean {
  const distance = Math.hypot(press.clientX - first.clientX, press.clientY - first.clientY);
  return press.timeStamp - first.timeStamp <= soon && distance <= FINGER;
}
