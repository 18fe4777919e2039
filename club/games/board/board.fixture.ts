import type { Round } from '../../tables/Game';
import { XmlNode } from '../../wire/XmlNode';

/** The seat that is asked. */
export const askedSeat = (round: Round): number => (round.ask(0) ? 0 : 1);

/** The robot's move for the seat that is asked: the last that it finds, or the one after so many. */
export function robotMove(round: Round, most = Number.POSITIVE_INFINITY): XmlNode {
  const thinking = round.think(askedSeat(round));
  if (thinking instanceof XmlNode) return thinking;
  const found: XmlNode[] = [];
  for (const move of thinking ?? []) if (move && found.push(move) >= most) break;
  return found[found.length - 1];
}

/** Makes a move for the seat that is asked, and gives its report as text. */
export function make(round: Round, turn: XmlNode): string {
  const report = round.play(askedSeat(round), turn, false);
  return 'turn' in report ? String(report.turn) : '';
}

/** "win,lose mate" and the like: the outcomes by seat, and the reason; empty while the game goes on. */
export const endOf = (round: Round): string =>
  round.isOver ? `${round.result?.outcomes} ${round.result?.reason ?? ''}`.trim() : '';
