/** A picture of the help folder. The help window shows it on the client's page, from where the way to it is longer. */
export function image(path: string, alt: string, more = ''): string {
  return `<img class="eo_delete_slesh" src="${path}" data-src="help/${path}" alt="${alt}"${more}>`;
}

/** A drawing as a file of its own. */
export function drawing(width: number, height: number, parts: readonly string[]): string {
  const size = `width="${width}" height="${height}" viewBox="0 0 ${width} ${height}"`;
  const font = 'font-family="Arial,sans-serif" font-size="12" text-anchor="middle"';
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size} ${font}>${parts.join('')}</svg>\n`;
}

export type Point = readonly [x: number, y: number];

export const MARK = '#12703f';

/** A line through the points, with a head at the last one. */
export function arrow(points: readonly Point[], color = MARK): string {
  const [[fromX, fromY], [x, y]] = points.slice(-2);
  const angle = Math.round((Math.atan2(y - fromY, x - fromX) * 180) / Math.PI);
  const line = `<polyline points="${points.join(' ')}" fill="none" stroke="${color}" stroke-width="3.5" stroke-linejoin="round" stroke-linecap="round"/>`;
  return `${line}<path d="M6 0L-8 -7V7Z" fill="${color}" transform="translate(${x} ${y}) rotate(${angle})"/>`;
}

/** A round piece of draughts, corners or backgammon. */
export function chip([x, y]: Point, radius: number, isWhite: boolean): string {
  const [fill, line] = isWhite ? ['#fffaf0', '#6b5237'] : ['#2a211c', '#c9b69c'];
  const circle = (size: number): string => `<circle cx="${x}" cy="${y}" r="${size}" fill="${fill}" stroke="${line}"/>`;
  return circle(radius) + circle(Math.round(radius * 0.6));
}
