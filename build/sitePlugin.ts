import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Connect, Plugin, ViteDevServer } from 'vite';
import { previewList } from './previewList.ts';
import { checkSources } from './site/checkSources.ts';
import { contentType } from './site/contentType.ts';
import { readSources } from './site/readSources.ts';
import { Site } from './site/Site.ts';
import { contentVersion } from './site/versionsFile.ts';

/** Scripts of pages that stand without the client: served path → source. */
const SCRIPTS = new Map([
  ['sketch/preview.js', 'src/sketch/preview.ts'],
  ['help/help.js', 'src/help/help.ts'],
  ['help/help_base.js', 'src/help/help_base.ts'],
]);

/** By this mark browsers read a page as UTF-8, whatever charset the web server names. */
const UTF_8 = '\uFEFF';

/** Serves the assembled site beside the code, and writes it with the build. */
export function sitePlugin(): Plugin {
  let site = new Site('.');
  let isBuild = false;
  return {
    name: 'velmora-site',
    configResolved(config) {
      site = new Site(config.root);
      isBuild = config.command === 'build';
    },
    configureServer(server) {
      watchSources(server, site);
      server.middlewares.use(serve(site));
    },
    transformIndexHtml: { order: 'post', handler: (html) => UTF_8 + addVersions(html, site) },
    buildStart() {
      if (!isBuild) return;
      const pages = ['index.html', 'index_en.html'].map((page) => readFileSync(join(site.root, page), 'utf8'));
      const faults = checkSources(site.files, readSources(site.root), pages.join('\n'));
      if (faults.length) this.error(`The site is not complete:\n${faults.join('\n')}`);
      for (const [fileName, id] of SCRIPTS) this.emitFile({ type: 'chunk', id, fileName, preserveSignature: 'strict' });
    },
    generateBundle() {
      for (const [fileName, source] of site.files) {
        const mark = fileName.endsWith('.html') ? UTF_8 : '';
        this.emitFile({ type: 'asset', fileName, source: typeof source === 'string' ? mark + source : source });
      }
    },
  };
}

function watchSources(server: ViteDevServer, site: Site): void {
  const sources = ['site', 'build'].map((folder) => join(site.root, folder));
  server.watcher.add(sources);
  server.watcher.on('all', (_event, path) => {
    if (sources.some((folder) => path.startsWith(folder))) site.forget();
  });
}

function serve(site: Site): Connect.NextHandleFunction {
  return (request, response, next) => {
    const path = decodeURIComponent(new URL(request.url ?? '/', 'http://local').pathname).slice(1);
    if (request.url === '/') {
      response.setHeader('Content-Type', contentType('.html'));
      return response.end(previewList(site.root, site.files));
    }
    if (SCRIPTS.has(path)) request.url = `/${SCRIPTS.get(path)}`;
    if (SCRIPTS.has(path) || !site.owns(path)) return next();
    const content = site.files.get(path);
    // for a missing file the server itself would answer with the start page
    response.statusCode = content === undefined ? 404 : 200;
    response.setHeader('Content-Type', contentType(path));
    response.setHeader('Cache-Control', 'no-cache');
    response.end(content);
  };
}

/** Files named by a start page get their version at once: start-up then finds them at the address that it expects. */
function addVersions(html: string, site: Site): string {
  return html.replace(/( (?:href|src)=")(?:\.?\/)?([\w/]+\.\w+)"/g, (attribute, start: string, path: string) => {
    const content = site.owns(path) ? site.files.get(path) : undefined;
    return content === undefined ? attribute : `${start}${path}?ver=${contentVersion(content)}"`;
  });
}
