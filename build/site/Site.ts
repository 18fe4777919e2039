import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { assembleSite } from './assembleSite.ts';
import type { SiteFiles } from './SiteFiles.ts';

/** The site of a project, assembled when it is first asked for. */
export class Site {
  readonly root: string;
  private m_files: SiteFiles | null = null;

  constructor(root: string) {
    this.root = root;
  }

  get files(): SiteFiles {
    this.m_files ??= assembleSite(this.root);
    return this.m_files;
  }

  /** Known without assembling: what else the server gives out, code above all, does not wait for the site. */
  owns(path: string): boolean {
    return [...readdirSync(join(this.root, 'site')), 'versions'].includes(path.split('/')[0]);
  }

  /** A source has changed. */
  forget(): void {
    this.m_files = null;
  }
}
