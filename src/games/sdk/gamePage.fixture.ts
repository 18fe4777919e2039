import { expandIncludes } from '../../../build/site/expandIncludes';

const PARTS = import.meta.glob<string>('/site/sketch/games/parts/*.html', {
  query: '?raw',
  import: 'default',
  eager: true,
});

const PAGE = `
<div id="vm_game_container"><!-- include card_table_2 kind="" --><!-- include card_table_3 kind="" --><!-- include card_table_4 kind="" --></div>
<div id="vm_game_html_temlates"><svg id="vmid_game_svg_temlates">
  <g id="vmid_game_avatar_svg_template"><!-- include avatar --></g>
</svg></div>`;

/** The page of a card game as the site puts it together; `pieces` are the game's own. */
export function gamePage(pieces: Partial<Record<string, string>> = {}): Document {
  const own: Partial<Record<string, string>> = { middle: '', actions: '', ...pieces };
  const find = (name: string): string | undefined => own[name] ?? PARTS[`/site/sketch/games/parts/${name}.html`];
  return new DOMParser().parseFromString(expandIncludes(PAGE, find, 'test'), 'text/html');
}
