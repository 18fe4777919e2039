import { EBase } from '../../visuals/EBase';

const HALVES = [0, 1, 2, 3, 4, 5, 6];
const SPRITE = '#vm_lib_domino_';

/**
 * The tiles of a double-six set and their drawings. An id from 1 to 28 counts them by the smaller half, then by the
 * larger one; 0 is a tile that lies face down. The server writes a tile as a pair of digits.
 */
export class CTDomino {
  static readonly CidNone = 0;
  static readonly CEDOMINO_NAME = `${SPRITE}die_`;
  static readonly DEF_HEIGHT = 72;
  /** Height by width. */
  static readonly DEF_SIZE_K = 1.8947368421;
  /** A tile with the lock button below it. */
  static readonly DEF_LOCK_HEIGHT = 104;
  static readonly DEF_LOCK_K = 2.7368421;

  /** The pairs by id: the smaller half first, and the larger one first. */
  static readonly m_id_to_die_norm: readonly string[] = [
    '0',
    ...HALVES.flatMap((low) => HALVES.slice(low).map((high) => `${low}${high}`)),
  ];
  static readonly m_id_to_die_obr: readonly string[] = CTDomino.m_id_to_die_norm.map((pair) =>
    [...pair].reverse().join(''),
  );

  /** What is no pair gives the hidden tile. */
  static convertDieToID(pair: string): number {
    return Math.max(CTDomino.m_id_to_die_norm.indexOf(pair), CTDomino.m_id_to_die_obr.indexOf(pair), 0);
  }

  static convertIDToDie(id: number, norm = true): string {
    return (norm ? CTDomino.m_id_to_die_norm : CTDomino.m_id_to_die_obr)[id] ?? '';
  }

  static arrDiesToIds(pairs: readonly string[]): number[] {
    return pairs.map(CTDomino.convertDieToID);
  }

  static isDoubleId(id: number): boolean {
    const pair = CTDomino.convertIDToDie(id);
    return pair.length === 2 && pair[0] === pair[1];
  }

  static getMinHalf(id: number): number {
    return Number(CTDomino.convertIDToDie(id)[0] ?? 0);
  }

  static getMaxHalf(id: number): number {
    return Number(CTDomino.convertIDToDie(id)[1] ?? 0);
  }

  static isHalfId(id: number, half: number): boolean {
    return CTDomino.getMinHalf(id) === half || CTDomino.getMaxHalf(id) === half;
  }

  /** As players write it: "2:5". */
  static getSign(id: number): string {
    return `${CTDomino.getMinHalf(id)}:${CTDomino.getMaxHalf(id)}`;
  }

  static getWidthDomino(height = CTDomino.DEF_HEIGHT): number {
    return Math.round(height / CTDomino.DEF_SIZE_K);
  }

  static getWidthLock(height = CTDomino.DEF_LOCK_HEIGHT): number {
    return Math.round(height / CTDomino.DEF_LOCK_K);
  }

  /** A drawing in the shape of a tile. Here and below, a height of 0 is the usual one. */
  static getObjDomino(page: Document, sprite: string, height = 0): SVGElement {
    const size = height > 0 ? height : CTDomino.DEF_HEIGHT;
    return EBase.createUseSvg(page, sprite, 0, 0, CTDomino.getWidthDomino(size), size);
  }

  static getDominoObj(page: Document, id: number, height = 0): SVGElement {
    return CTDomino.getObjDomino(page, CTDomino.CEDOMINO_NAME + id, height);
  }

  static getDominoBlack(page: Document, height = 0): SVGElement {
    return CTDomino.getObjDomino(page, `${SPRITE}black`, height);
  }

  static getDominoButton(page: Document, height = 0): SVGElement {
    return CTDomino.getObjDomino(page, `${SPRITE}button`, height);
  }

  static getDominoSover(page: Document, height = 0): SVGElement {
    return CTDomino.getObjDomino(page, `${SPRITE}sover`, height);
  }

  static getDominoSClick(page: Document, height = 0): SVGElement {
    return CTDomino.getObjDomino(page, `${SPRITE}sclick`, height);
  }

  static getDominoCross(page: Document, height = 0): SVGElement {
    return CTDomino.getObjDomino(page, `${SPRITE}cross`, height);
  }

  static getDominoLock(page: Document, height = 0): SVGElement {
    return CTDomino.getObjDomino(page, `${SPRITE}lock`, height);
  }

  static getDominoSelectLock(page: Document, height = 0): SVGElement {
    return newLockPart(page, 'select_lock', height);
  }

  static getDominoButtonLock(page: Document, height = 0): SVGElement {
    return newLockPart(page, 'button_lock', height);
  }

  static getDominoSelectLockOver(page: Document, height = 0): SVGElement {
    return newLockPart(page, 'select_lock_over', height);
  }

  static getDominoSelectLockClick(page: Document, height = 0): SVGElement {
    return newLockPart(page, 'select_lock_sclik', height);
  }
}

function newLockPart(page: Document, name: string, height: number): SVGElement {
  const size = height > 0 ? height : CTDomino.DEF_LOCK_HEIGHT;
  return EBase.createUseSvg(page, SPRITE + name, 0, 0, CTDomino.getWidthLock(size), size);
}
