/** The client's styles and font, for a test that measures. The styles go with the part that they are put into. */
export async function loadStyles(into: Element = document.head, ...more: string[]): Promise<void> {
  for (const name of ['varcolors', 'kit', 'base', ...more]) {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: `/css/${name}.css` });
    await new Promise((onload) => into.append(Object.assign(link, { onload })));
  }
  document.documentElement.style.fontFamily = 'var(--vm_font)';
  await Promise.all([...document.fonts].map((font) => font.load()));
}
