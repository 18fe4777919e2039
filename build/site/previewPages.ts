/*
 * Builds small HTML pages that load the site's sheets and sprites through `sketch/preview.js`.
 * Each sprite library among `files` gets a page of its own; the lobby and `temp` pages are made in
 * any case. `page` supplies the common frame, and the callers pass script lines and, for the
 * templates, a body.
 */
import type { SiteFiles } from './SiteFiles.ts';

const STYLES = `
  html { font: 14px/1.4 "Onest Variable", sans-serif; }
  body { padding: 16px; }
  .div_inner_svg_element { display: inline-block; margin: 4px; padding: 8px; border: 1px solid var(--vm_line); vertical-align: top; font-size: 11px; }
  .div_inner_svg_element h5 { margin: 0 0 4px; font-size: 11px; }
  .cl_svg_container { display: block; background: var(--vm_felt_1); }
  #my_content_svg_1234321112 { position: absolute; width: 0; height: 0; overflow: hidden; }`;

/** A page below the site's root that shows drawings; `lines` call the functions of the preview script. */
function page(depth: number, title: string, lines: string, body = ''): string {
  // The base leads back to the site's root, so paths in `lines` and `body` are written from there.
  // A page in `sketch/libs/` has depth 2 and gets `../../`.
  return `<!DOCTYPE html>
<html lang="ru">
<head>
<meta charset="utf-8">
<base href="${'../'.repeat(depth)}">
<title>${title}</title>
<link rel="stylesheet" href="css/varcolors.css">
<style>${STYLES}
</style>
</head>
<body class="vmcl_body_set_all_vars_dusk">
<div id="my_content_svg_1234321112"></div>
<div id="my_view_content_svg_4324321124"></div>
${body}<script type="module">
import { loadCSS, loadSVG, settings } from './sketch/preview.js';
${lines}
</script>
</body>
</html>
`;
}

/**
 * The sheet lifts the templates out of their usual places and stacks them, each headed by its own
 * id.
 */
const TEMPLATES = `<style>
  #VM_id_css_style_list { display: none; }
  #vm_window_sketch > * { position: relative; display: block; min-height: 40px; margin: 24px 0; overflow: auto; }
  #vm_window_sketch > ::before { content: attr(id); color: var(--vm_text_3); }
</style>
`;

/** Pages to look at the sprite libraries and at the lobby's templates without starting the client. */
export function previewPages(files: SiteFiles): SiteFiles {
  const pages: SiteFiles = new Map();
  for (const [path] of files) {
    const [, name] = /^sketch\/libs\/(\w+)_sprite\.svg$/.exec(path) ?? [];
    if (!name) continue;
    // The setting stands before the call, since the lines run in this order.
    pages.set(`sketch/libs/${name}_views_svg.html`, page(2, name, `settings.fg_visible = false;\nloadSVG('${path}');`));
  }
  const lobby = files.get('sketch/lobby.html')?.toString() ?? '';
  // 6 is the length of `<body>`, so the cut begins right behind the tag. Without a lobby file the
  // text is empty and so is the cut.
  const templates = lobby.slice(lobby.indexOf('<body>') + 6, lobby.indexOf('</body>'));
  const sheets = ['css/kit.css', 'css/base_hover.css', 'css/base.css'].map((sheet) => `loadCSS('${sheet}');`);
  pages.set('sketch/lobby_views_svg.html', page(1, 'lobby', "loadSVG('sketch/lobby.svg');"));
  pages.set('sketch/temp.html', page(1, 'temp', "loadSVG('sketch/temp.svg');"));
  const lines = `${sheets.join('\n')}\nloadSVG('sketch/lobby.svg', false);`;
  return pages.set('sketch/lobby_test.html', page(1, 'lobby templates', lines, TEMPLATES + templates));
}
