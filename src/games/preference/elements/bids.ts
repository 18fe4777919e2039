import { CTPreferenceConst as Pref } from './CTPreferenceConst';

/** A bid that names a number of tricks. */
export interface TBid {
  readonly level: number;
  /** 1 hearts, 2 diamonds, 3 clubs, 4 spades, 0 none. */
  readonly icon: number;
  readonly hasTalon: boolean;
}

/** From six to ten; the other suits and no trump follow each of these. */
const SPADES = [
  Pref.GAME_ORDER_6_PIK,
  Pref.GAME_ORDER_7_PIK,
  Pref.GAME_ORDER_8_PIK,
  Pref.GAME_ORDER_9_PIK,
  Pref.GAME_ORDER_10_PIK,
];

/** By code. */
export const BIDS: ReadonlyMap<number, TBid> = new Map([
  ...SPADES.flatMap((code, row) =>
    [4, 3, 2, 1, 0].map((icon, i): [number, TBid] => [code + i, { level: 6 + row, icon, hasTalon: true }]),
  ),
  [Pref.GAME_ORDER_9_NO_PRI, { level: 9, icon: 0, hasTalon: false }],
  [Pref.GAME_ORDER_10_NO_PRI, { level: 10, icon: 0, hasTalon: false }],
]);

/** The suit of `CTCard` for an icon; they count in opposite directions. */
export function suitOfIcon(icon: number): number {
  return icon >= 1 && icon <= 4 ? 5 - icon : 0;
}

/** What stands on a bid beside its icon. `bk` and `bp` are the words for no trump and for without talon. */
export function writeBid({ level, icon, hasTalon }: TBid, bk: string, bp: string): string {
  if (icon === 0) return `${level} ${hasTalon ? bk : bp}`;
  return level < 10 ? `  ${level}` : String(level);
}
