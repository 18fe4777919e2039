import type { PieceSymbol } from 'chess.js';
import { BLACK, type Color, WHITE } from '../board/cells';

/** A piece is ten times its colour and one of these kinds. */
export const [PAWN, KNIGHT, BISHOP, ROOK, QUEEN, KING] = [1, 2, 3, 4, 5, 6];

export const colorOf = (side: 'w' | 'b'): Color => (side === 'w' ? WHITE : BLACK);
export const codeOf = (side: 'w' | 'b', piece: PieceSymbol): number => 10 * colorOf(side) + ' pnbrqk'.indexOf(piece);

/** What stands on each cell of a position in FEN; 0 is nothing. */
export function readPieces(fen: string): number[] {
  return [...fen.split(' ')[0].replaceAll('/', '')].flatMap((sign) => {
    if (Number(sign)) return Array<number>(Number(sign)).fill(0);
    return codeOf(sign < 'a' ? 'w' : 'b', sign.toLowerCase() as PieceSymbol);
  });
}

/** What makes two positions the same: a FEN without its counts of moves. */
export const keyOf = (fen: string): string => fen.split(' ').slice(0, 4).join(' ');
