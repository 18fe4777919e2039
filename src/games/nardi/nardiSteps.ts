import { CTFunStat } from '../../overall/object/CTFunStat';
import { BAR, isPosition } from './nardiPoints';

/** One checker's way from a position to another. */
export interface TStep {
  readonly from: number;
  readonly to: number;
  /** It sends a checker of the other colour to the bar. */
  readonly hit: boolean;
}

const readList = (text: string, separator: string): string[] =>
  CTFunStat.setMas(text, CTFunStat.SET_MAS_STRING, separator);
const readPair = (text: string): number[] => CTFunStat.setMas(text, CTFunStat.SET_MAS_NUMBER, ':');

/** "24:2,13:5" as the number of checkers at every position. */
export function readCounts(text = ''): number[] {
  const counts = new Array<number>(BAR + 1).fill(0);
  for (const entry of readList(text, ',').map(readPair)) {
    if (entry.length === 2 && isPosition(entry[0])) counts[entry[0]] = entry[1];
  }
  return counts;
}

/** "25,3:1,5;6,0" as sources, each followed by its targets; a target that hits is negative. */
export function readOffer(text: string): number[][] {
  return readList(text, ';').map((entry) => {
    const [source, ...targets] = readList(entry, ',').map(readPair);
    const known = targets.filter((target) => target.length > 0);
    return [source?.[0] ?? 0, ...known.map(([target, hit]) => (hit > 0 ? -target : target))];
  });
}

/**
 * Where the steps of a turn begin that a board lacks: with the first that was offered there and that leaves its checkers
 * enough to go on. `counts` are those of the colour.
 */
export function findLacking(
  steps: readonly TStep[],
  offer: readonly (readonly number[])[],
  counts: readonly number[],
): number {
  if (offer.length === 0) return steps.length;
  const isOffered = ({ from, to }: TStep): boolean =>
    offer.some(([source, ...targets]) => source === from && targets.some((target) => Math.abs(target) === to));
  return Math.max(
    0,
    steps.findIndex((step, i) => isOffered(step) && arePossible(steps.slice(i), counts)),
  );
}

function arePossible(steps: readonly TStep[], counts: readonly number[]): boolean {
  const left = [...counts];
  return steps.every(({ from, to }) => {
    left[to]++;
    return left[from]-- > 0;
  });
}

/** "8,5;6,5" as the steps of a turn. Each of the `hits` belongs to the first step that ends there. */
export function readSteps(text: string, hits: readonly number[]): TStep[] {
  const left = [...hits];
  const pairs = readList(text, ';').map((entry) => CTFunStat.setMas(entry));
  return pairs
    .filter((pair) => pair.length === 2 && pair.every(isPosition))
    .map(([from, to]) => {
      const hit = left.includes(to);
      if (hit) left.splice(left.indexOf(to), 1);
      return { from, to, hit };
    });
}
