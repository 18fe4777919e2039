/**
 * How many chips of each value make up the units, as few as possible. The values ascend; the answer begins with the
 * largest.
 */
export function splitChips(units: number, values: readonly number[]): number[] {
  let left = units;
  return [...values].reverse().map((value) => {
    const count = value > 0 ? Math.max(Math.floor(left / value), 0) : 0;
    left -= count * value;
    return count;
  });
}
