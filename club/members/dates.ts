/** YYYY-MM-DD in local time. */
export function writeDay(date: Date): string {
  const month = String(date.getMonth() + 1).padStart(2, '0');
  return `${date.getFullYear()}-${month}-${String(date.getDate()).padStart(2, '0')}`;
}

/** YYYY-MM-DD hh:mm:ss in local time. */
export function writeDate(date: Date): string {
  return `${writeDay(date)} ${date.toTimeString().slice(0, 8)}`;
}

/** YYYY-MM-DD hh:mm in Moscow, which is three hours ahead of UTC all year. */
export function writeMoscowTime(date: Date): string {
  return new Date(date.getTime() + 3 * 3_600_000).toISOString().slice(0, 16).replace('T', ' ');
}
