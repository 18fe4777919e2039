import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin, ViteDevServer } from 'vite';
import { assembleSite } from './site/assembleSite.ts';
import { checkSources } from './site/checkSources.ts';
import { contentType } from './site/contentType.ts';
import { readSources } from './site/readSources.ts';
import type { SiteFiles } from './site/SiteFiles.ts';
import { contentVersion } from './site/versionsFile.ts';

/** Scripts of pages that stand without the client: served path → source. */
const SCRIPTS = new Map([
  ['sketch/preview.js', 'src/sketch/preview.ts'],
  ['help/help.js', 'src/help/help.ts'],
  ['help/help_base.js', 'src/help/help_base.ts'],
]);

/** Serves the assembled site beside the code, and writes it with the build. */
export function sitePlugin(): Plugin {
  let root = '.';
  let isBuild = false;
  let files: SiteFiles | null = null;
  const getFiles = (): SiteFiles => {
    files ??= assembleSite(root);
    return files;
  };

  /** What else the server gives out, code above all, does not wait for the site. */
  const isSitePath = (path: string): boolean =>
    [...readdirSync(join(root, 'site')), 'versions'].includes(path.split('/')[0]);

  function watchSources(server: ViteDevServer): void {
    const sources = ['site', 'build'].map((folder) => join(root, folder));
    server.watcher.add(sources);
    server.watcher.on('all', (_event, path) => {
      if (sources.some((folder) => path.startsWith(folder))) files = null;
    });
  }

  return {
    name: 'velmora-site',
    configResolved(config) {
      root = config.root;
      isBuild = config.command === 'build';
    },
    configureServer(server) {
      watchSources(server);
      server.middlewares.use((request, response, next) => {
        const path = decodeURIComponent(new URL(request.url ?? '/', 'http://local').pathname).slice(1);
        if (SCRIPTS.has(path)) request.url = `/${SCRIPTS.get(path)}`;
        if (SCRIPTS.has(path) || !isSitePath(path)) return next();
        const content = getFiles().get(path);
        // for a missing file the server itself would answer with the start page
        response.statusCode = content === undefined ? 404 : 200;
        response.setHeader('Content-Type', contentType(path));
        response.setHeader('Cache-Control', 'no-cache');
        response.end(content);
      });
    },
    /** Files named by a start page get their version at once: start-up then finds them at the address that it expects. */
    transformIndexHtml(html) {
      return html.replace(/( (?:href|src)=")(?:\.?\/)?([\w/]+\.\w+)"/g, (attribute, start: string, path: string) => {
        const content = isSitePath(path) ? getFiles().get(path) : undefined;
        return content === undefined ? attribute : `${start}${path}?ver=${contentVersion(content)}"`;
      });
    },
    buildStart() {
      if (!isBuild) return;
      const entry = ['index.html', 'index_en.html'].map((page) => readFileSync(join(root, page), 'utf8')).join('\n');
      const faults = checkSources(getFiles(), readSources(root), entry);
      if (faults.length) this.error(`The site is not complete:\n${faults.join('\n')}`);
      for (const [fileName, id] of SCRIPTS) this.emitFile({ type: 'chunk', id, fileName, preserveSignature: 'strict' });
    },
    generateBundle() {
      for (const [fileName, source] of getFiles()) this.emitFile({ type: 'asset', fileName, source });
    },
  };
}
