/** Coins with their thousands apart and, if there are any, two digits of hundredths; a text stays as it is. */
export function formatBalance(value: unknown): string {
  if (typeof value === 'string') return value;
  if (typeof value !== 'number' || !Number.isFinite(value)) return '';
  // 1.15 * 100 falls just short of 115
  const hundredths = Math.trunc(Number((Math.abs(value) * 100).toFixed(4)));
  const whole = String(Math.trunc(hundredths / 100)).replace(/\B(?=(\d{3})+$)/g, '\u00a0');
  const rest = hundredths % 100;
  const sign = value < 0 && hundredths > 0 ? '-' : '';
  return `${sign}${whole}${rest ? `,${String(rest).padStart(2, '0')}` : ''}`;
}
