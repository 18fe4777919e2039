import { DC_H, DC_W } from './CEDieBoardConst';
import type { CTDieObject } from './CTDieObject';
import { CTDieVector } from './CTDieVector';
import { CTDomino } from './CTDomino';
import { bestOf, cellsOf, getKach, getName, newPlace, placesAfter, START_DIRECTIONS, type TCells } from './dieGrid';
import { isTangled, untangle } from './untangle';

/** The place of a tile at each of the four ends. */
export type TPlaces = readonly (CTDieObject | null)[];

/** A tile in a place with this score makes the board lay itself anew. */
const BAD_PLACE = 90;
/** From so many tiles on, the centre gives way to the longer branches, by these shares of half the grid. */
const CROWD = 14;
const GIVE_X = 0.7;
const GIVE_Y = 0.5;
/** A notice at the upper or lower edge touches tiles in so many rows. */
const EDGE_ROWS = 7;

/** Where the tiles of a board lie: a centre, and branches that grow from it over a grid. It draws nothing. */
export class CTDieLayout {
  m_cross: CTDieObject | null = null;
  m_vectors = [1, 2, 3, 4].map((num) => new CTDieVector(num));
  /** The cells under laid tiles. */
  private m_dc = new Set<number>();

  /** With `m_fv4` a double in the centre has four branches. */
  constructor(readonly m_fv4: boolean) {}

  /** The same tiles in the same places, without their drawings. */
  clone(): CTDieLayout {
    const copy = new CTDieLayout(this.m_fv4);
    copy.m_cross = this.m_cross?.clone() ?? null;
    copy.m_vectors = this.m_vectors.map((vector) => vector.clone());
    copy.m_dc = new Set(this.m_dc);
    return copy;
  }

  getTiles(): CTDieObject[] {
    return this.m_cross ? [this.m_cross, ...this.m_vectors.flatMap((vector) => vector.m_vector)] : [];
  }

  isNoCross(): boolean {
    return !this.m_cross || !CTDomino.isDoubleId(this.m_cross.m_id);
  }

  /** No tile that is not on the board fits any more. */
  isBlocked(): boolean {
    const laid = this.getTiles().map((tile) => tile.m_id);
    const fits = (id: number): boolean => id > 0 && !laid.includes(id) && this.getPositions(id).some(Boolean);
    return ![...CTDomino.m_id_to_die_norm.keys()].some(fits);
  }

  /** The upper edge of the grid has no more tiles near it than the lower one. */
  isTopClear(): boolean {
    const rows = this.getTiles().map((tile) => tile.m_y);
    return rows.filter((row) => row <= EDGE_ROWS).length <= rows.filter((row) => row >= DC_H - EDGE_ROWS).length;
  }

  /** The best place at each end that takes the tile. The places keep clear of each other where they can. */
  getPositions(id: number): TPlaces {
    if (!this.m_cross) return [this.firstPlace(id), null, null, null];
    const pending = new Set<number>();
    return this.m_vectors.map((vector) => {
      if (vector.m_lock || !CTDomino.isHalfId(id, vector.m_end)) return null;
      const place = bestOf(this.getPositionsV(id, vector, pending));
      if (!place) return null;
      place.m_isCross = this.isNoCross() && CTDomino.isDoubleId(id);
      setDC(pending, place);
      return place;
    });
  }

  /** Takes the tile for good, at the place that it has for this end. All tiles may then lie elsewhere. */
  add(num: number, tile: CTDieObject, lock = false): void {
    const vector = this.m_vectors[num - 1];
    const isDouble = CTDomino.isDoubleId(tile.m_id);
    if (!this.m_cross) this.begin(tile);
    else if (this.isNoCross() && isDouble && !lock) this.moveCentre(this.m_cross, tile, vector);
    else {
      vector.push(tile);
      vector.m_lock = lock && isDouble;
    }
    setDC(this.m_dc, tile);
    if (tile.m_kach >= BAD_PLACE) this.resetViewBoard();
    if (isTangled(this.getTiles())) this.untangle();
  }

  /** Lays all branches anew around a double in the centre, tile by tile in turn, the longest first. */
  resetViewBoard(): void {
    const centre = this.m_cross;
    if (!centre || this.isNoCross()) return;
    centre.copyLogic(newPlace(centre.m_id, START_DIRECTIONS[0], this.findMiddle(), centre.m_end));
    this.m_dc = setDC(new Set(), centre);
    const branches = this.m_vectors.map((vector) => ({ vector, tiles: vector.m_vector }));
    branches.sort((a, b) => b.tiles.length - a.tiles.length);
    for (const vector of this.m_vectors) vector.restart(centre.m_end);
    for (const i of branches[0].tiles.keys()) {
      for (const { vector, tiles } of branches) if (tiles[i]) this.layAgain(tiles[i], vector);
    }
  }

  private layAgain(tile: CTDieObject, vector: CTDieVector): void {
    tile.copyLogic(bestOf(this.getPositionsV(tile.m_id, vector)) ?? tile);
    vector.push(tile);
    setDC(this.m_dc, tile);
  }

  private untangle(): void {
    if (!this.m_cross || !untangle(this.m_cross, this.m_vectors, this.findMiddle(), this.m_fv4)) return;
    this.m_dc = this.getTiles().reduce(setDC, new Set<number>());
  }

  private findMiddle(): [column: number, row: number] {
    const [left, right, up, down] = this.m_vectors.map((vector) => vector.m_vector.length);
    const isCrowd = left + right + up + down >= CROWD;
    const shift = (half: number, share: number, a: number, b: number): number =>
      half + (isCrowd && a + b > 0 ? Math.trunc((half * share * (a - b)) / (a + b)) : 0);
    return [shift(DC_W / 2, GIVE_X, left, right), shift(DC_H / 2, GIVE_Y, up, down)];
  }

  private firstPlace(id: number): CTDieObject {
    const place = newPlace(id, START_DIRECTIONS[0], [DC_W / 2, DC_H / 2], CTDomino.getMinHalf(id));
    place.m_isCross = CTDomino.isDoubleId(id);
    return place;
  }

  /** All places of a tile at one end, with their scores. */
  private getPositionsV(id: number, vector: CTDieVector, pending: TCells | null = null): CTDieObject[] {
    const before = vector.m_vector.at(-1) ?? this.m_cross;
    if (!before || (vector.m_num > 2 && !this.m_fv4)) return [];
    const places = placesAfter(before, vector, id);
    for (const place of places) place.m_kach = getKach(place, vector, this.m_dc, pending);
    return places;
  }

  private begin(tile: CTDieObject): void {
    this.m_cross = tile;
    this.m_vectors[0].m_end = CTDomino.getMinHalf(tile.m_id);
    this.m_vectors[1].m_end = CTDomino.getMaxHalf(tile.m_id);
    if (CTDomino.isDoubleId(tile.m_id)) this.openSides(tile);
  }

  /** The first double becomes the centre: its own branch begins there again, and all that lies belongs to the other. */
  private moveCentre(old: CTDieObject, double: CTDieObject, own: CTDieVector): void {
    const other = this.m_vectors[2 - own.m_num];
    other.m_vector = [...own.m_vector.reverse(), old, ...other.m_vector];
    own.m_vector = [];
    own.follow(double);
    this.m_cross = double;
    this.openSides(double);
  }

  private openSides({ m_end }: CTDieObject): void {
    for (const vector of this.m_vectors.slice(2)) vector.m_end = m_end;
  }
}

function setDC(cells: Set<number>, tile: CTDieObject): Set<number> {
  for (const cell of cellsOf(tile)) cells.add(getName(cell));
  return cells;
}
