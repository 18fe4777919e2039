import { afterEach, expect, test, vi } from 'vitest';
import { initActiveHelp } from './help';

const address = location.href;
const BACKDROP = "<div id='vm_svg_dynamic_load_containers'></div><div id='VM_root_layer'></div>";

afterEach(() => {
  history.replaceState(null, '', address);
  document.documentElement.style.fontSize = '';
  vi.unstubAllGlobals();
});

/** Gives the backdrop's page once it has loaded. */
async function openSlide(query: string): Promise<Document | null | undefined> {
  history.replaceState(null, '', `?${query}`);
  document.body.innerHTML = `<div id="VM_root_layer"><iframe id="VM_active_help_iframe_skin" srcdoc="${BACKDROP}"></iframe>
    <nav id="VM_layer_help_nav" style="display: none"></nav></div>`;
  initActiveHelp();
  const frame = document.querySelector('iframe');
  await new Promise((resolve) => frame?.addEventListener('load', resolve));
  return frame?.contentDocument;
}

test.each([
  ['frame=1', 'none'],
  ['frame=1x', 'none'],
  ['frame=0', ''],
  ['frame=yes', ''],
])('with "%s" the display of the navigation is "%s"', async (query, display) => {
  await openSlide(query);
  expect(document.querySelector('nav')?.style.display).toBe(display);
});

test('the sprites of the backdrop are borrowed once', async () => {
  await openSlide('');
  initActiveHelp();
  expect([...document.body.children].map(({ id }) => id)).toEqual(['vm_svg_dynamic_load_containers', 'VM_root_layer']);
});

test.each([
  ['mobile=1', 700, 550, '9px'],
  ['mobile=1', 390, 844, '9px'],
  ['mobile=1', 800, 550, ''],
  ['', 700, 550, ''],
])(
  'with "%s" on a screen of %i by %i slide and backdrop get the font size "%s"',
  async (query, width, height, size) => {
    vi.stubGlobal('screen', { width, height });
    const pages = [await openSlide(query), document];
    expect(pages.map((page) => page?.documentElement.style.fontSize)).toEqual([size, size]);
  },
);

test('a slide is ready before its backdrop is', async () => {
  vi.stubGlobal('screen', { width: 390, height: 844 });
  const backdrop = await openSlide('mobile=1');
  backdrop?.documentElement.remove();
  expect(initActiveHelp).not.toThrow();
});
