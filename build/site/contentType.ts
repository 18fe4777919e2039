const TYPES: Record<string, string> = {
  css: 'text/css',
  html: 'text/html',
  ini: 'text/plain',
  js: 'text/javascript',
  mp3: 'audio/mpeg',
  png: 'image/png',
  svg: 'image/svg+xml',
  txt: 'text/plain',
  wav: 'audio/wav',
  webp: 'image/webp',
  woff2: 'font/woff2',
  xml: 'text/xml',
};

/** The content type of a served file, by its ending. */
export function contentType(path: string): string {
  const type = TYPES[path.slice(path.lastIndexOf('.') + 1)] ?? 'application/octet-stream';
  return /^text|xml/.test(type) ? `${type}; charset=utf-8` : type;
}
