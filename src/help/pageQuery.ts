// What the scripts of the help pages read from their page's address.

/** The parameters of the page's query, as they are written: nothing is decoded. */
export function readParams(): Map<string, string> {
  const pieces = location.search.slice(1).split('&');
  const pairs = pieces.map((piece) => piece.split('=')).filter((parts) => parts.length > 1);
  return new Map(pairs.map(([name, value]) => [name, value]));
}

export function parseIntDef(text: string, def: number, radix = 10): number {
  const value = Number.parseInt(text, radix);
  return Number.isNaN(value) ? def : value;
}

export function retData(params: ReadonlyMap<string, string>, name: string): string {
  return params.get(name) ?? '';
}
