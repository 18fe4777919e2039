/** An amount as it fits on a chip: 12.3K, 2M. */
export function chipText(amount: number): string {
  if (amount >= 10_000_000) return `${Math.floor(amount / 1_000_000)}M`;
  if (amount >= 1_000_000) return `${Math.floor(amount / 100_000) / 10}M`;
  if (amount >= 100_000) return `${Math.floor(amount / 1000)}K`;
  if (amount >= 10_000) return `${Math.floor(amount / 100) / 10}K`;
  return String(amount >= 100 ? Math.floor(amount) : amount);
}
