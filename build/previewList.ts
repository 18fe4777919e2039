import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { SiteFiles } from './site/SiteFiles.ts';

/** Pages that show a part of the client by itself: drawings, templates, the games' tables. */
const PREVIEWS = /_views_svg\.html$|^sketch\/lobby_test\.html$|^sketch\/games\/(\w+)\/\1\.html$/;

/** The page that the dev server opens with. The client itself needs a club around it. */
export function previewList(root: string, files: SiteFiles): string {
  const live = readdirSync(join(root, 'src/sketch')).filter((name) => name.endsWith('.dev.html'));
  const paths = [
    ...live.map((name) => `src/sketch/${name}`),
    ...[...files.keys()].filter((path) => PREVIEWS.test(path)),
  ];
  return `<!DOCTYPE html>
<html lang="en">
<head><meta charset="utf-8"><title>Velmora: previews</title></head>
<body>
<p>Parts of the client by themselves. To play, run <code>npm start</code>.</p>
<ul>
${paths.map((path) => `<li><a href="/${path}">${path}</a></li>`).join('\n')}
</ul>
</body>
</html>
`;
}
