/** What is written on each picture that proves a person at registration, by the picture's name. */
export const pictureCodes: ReadonlyMap<string, string> = new Map([
  ['lamp', 'K7RM4'],
  ['boat', 'T3WX9'],
  ['tree', 'H6PA2'],
]);

export function isPictureCode(name: string, code: string): boolean {
  return pictureCodes.get(name) === code;
}

/** The code with its letters set askew, behind two lines. */
export function drawPicture(code: string): string {
  const letters = [...code].map((letter, place) => {
    const [x, tilt] = [22 + place * 27, ((letter.charCodeAt(0) * 7) % 25) - 12];
    return `<text x="${x}" y="${34 + (place % 2) * 4}" transform="rotate(${tilt} ${x} 28)">${letter}</text>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 150 50">
  <rect width="150" height="50" fill="#f3efe4"/>
  <path d="M0 34C30 14 60 44 92 22S130 20 150 32M0 16C40 36 80 4 150 14" fill="none" stroke="#9aa3ad" stroke-width="1.6"/>
  <g font-family="Georgia,serif" font-size="28" font-weight="700" text-anchor="middle" fill="#2b3a4d">${letters.join('')}</g>
</svg>`;
}
