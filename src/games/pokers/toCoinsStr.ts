const MILLIONS_FROM = 10_000_000;

/** An amount as buttons show it, short and exact: 999, 1.05K, 25.5M. */
export function toCoinsStr(amount: number): string {
  const size = Math.abs(amount);
  if (size < 1000) return String(amount);
  const [digits, suffix] = size < MILLIONS_FROM ? [3, 'K'] : [6, 'M'];
  return `${Number((amount / 10 ** digits).toFixed(digits))}${suffix}`;
}
