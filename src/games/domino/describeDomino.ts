import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import type { CEDominoPlace } from './CEDominoPlace';
import type { CEDominoTable } from './CEDominoTable';
import type { CTDieLayout } from './CTDieLayout';
import type { CTDieObject } from './CTDieObject';
import { CTDomino } from './CTDomino';

/** A domino table in words: the ends by their numbers, the laid tiles, the own ones, and how many the others hold. */
export function describeDomino(table: CEDominoTable, seats: readonly CEDominoPlace[]): string[] {
  const layout = table.m_board.copyLayout();
  const own = seats.filter((seat) => seat.logicPlace().isSelfUID());
  const stock = table.m_basar.getCount();
  return [
    writeLine('GAMES_WORDS_ENDS', listEnds(layout)),
    writeLine('GAMES_WORDS_TRICK', listTiles(layout)),
    ...own.map((seat) => describeOwnTiles(seat, seat.m_hand.getObjs())),
    ...seats.map((seat) => describeSeat(seat, own.includes(seat))),
    stock > 0 ? writeCount('GAMES_WORDS_STOCK', stock) : '',
  ];
}

/** Empty for any other seat. */
export function describeOwnTiles(seat: CEDominoPlace, tiles: readonly number[]): string {
  return seat.logicPlace().isSelfUID() ? writeLine('GAMES_WORDS_TILES_OWN', tiles.map(CTDomino.getSign)) : '';
}

/** How a round has ended: what each player is left with, and the scores. */
export function describeRoundEnd(seats: readonly CEDominoPlace[]): string {
  const left = seats.map((seat) => describeSeat(seat, false)).join('. ');
  return CELanguageConst.getLanguageStr('GAMES_WORDS_ROUND_END').replace('{value}', () => left);
}

function listEnds({ m_cross, m_vectors, m_fv4 }: CTDieLayout): string[] {
  const ends = m_vectors.filter(({ m_num, m_end, m_lock }) => (m_num <= 2 || m_fv4) && m_end >= 0 && !m_lock);
  return m_cross ? ends.map(({ m_num, m_end }) => `${nameEnd(m_num)} ${m_end}`) : [];
}

/** "first": a number would be taken for that of the dots. */
function nameEnd(end: number): string {
  return CELanguageConst.getLanguageStr(`GAMES_WORDS_END_${end}`);
}

/** A tile and the end at which it is laid. */
export function nameMove(tile: string, end: number): string {
  return CELanguageConst.getLanguageStr('GAMES_WORDS_LAID').replace('{value}', tile).replace('{end}', nameEnd(end));
}

/** From the first end to the second, then the two other branches. */
function listTiles({ m_cross, m_vectors }: CTDieLayout): string[] {
  if (!m_cross) return [];
  const [first, second, ...sides] = m_vectors.map(({ m_vector }) => m_vector);
  const chain = turnTiles([...[...first].reverse(), m_cross, ...second], m_vectors[0].m_end);
  return [...chain, ...sides.flatMap((side) => turnTiles(side, CTDomino.getMinHalf(m_cross.m_id)))];
}

/** As they lie in a row that begins with this half. */
function turnTiles(tiles: readonly CTDieObject[], begin: number): string[] {
  let half = begin;
  return tiles.map(({ m_id }) => {
    const [low, high] = [CTDomino.getMinHalf(m_id), CTDomino.getMaxHalf(m_id)];
    const touching = half;
    half = touching === low ? high : low;
    return `${touching}:${half}`;
  });
}

function describeSeat(seat: CEDominoPlace, isOwn: boolean): string {
  const tiles = seat.m_hand.getObjs();
  const isOpen = tiles.length > 0 && !tiles.includes(CTDomino.CidNone);
  const hand = isOpen ? tiles.map(CTDomino.getSign).join(', ') : writeCount('GAMES_WORDS_TILES', tiles.length);
  const things = [...(isOwn ? [] : [hand]), ...seat.getNotes()];
  return things.length > 0 ? `${nameSeat(seat)}: ${things.join(', ')}` : '';
}
