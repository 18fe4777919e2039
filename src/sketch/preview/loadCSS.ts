/** Adds a style sheet, always fresh from the server. */
export function loadCSS(path: string): void {
  const link = document.createElement('link');
  const href = `${path}?${Date.now()}${Math.floor(Math.random() * 1000)}`;
  document.head.append(Object.assign(link, { rel: 'stylesheet', type: 'text/css', media: 'all', href }));
}
