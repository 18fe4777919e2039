import { join } from 'node:path';
import { expandIncludes } from './expandIncludes.ts';
import { LANGUAGES, type Language, readTopic, type Topic } from './help/Topic.ts';
import { escapeText } from './help/writeText.ts';
import { drawFigures, inLanguage, writeTopic } from './help/writeTopic.ts';
import { readTexts } from './readTexts.ts';
import type { SiteFiles } from './SiteFiles.ts';

const SHEETS = ['varcolors', 'kit', 'base_hover', 'base'].map((name) => `../css/${name}.css`);

/** This page takes nothing through the loader's functions. */
const LINKED = 'thousand';

interface Listed {
  readonly page: string;
  readonly topic: Topic;
}

/** The topics of all pages, in the order of reading: `NN_PAGE/NN_TOPIC.txt`. */
export function readTopics(site: string): Listed[] {
  const sources = readTexts(join(site, 'help/pages'), '.txt');
  return [...sources].flatMap(([path, source]) => {
    const [, page, name] = /^\d+_(\w+)\/(?:\d+_)?(\w+)$/.exec(path) ?? [];
    if (!page) return [];
    const whole = expandIncludes(source, (part) => sources.get(`parts/${part}`)?.trim(), path);
    return [{ page, topic: readTopic(name, whole) }];
  });
}

/** The help and rules pages with their diagrams. `files` are the rest of the site. */
export function helpPages(site: string, files: SiteFiles): SiteFiles {
  const all = readTopics(site);
  const frames = readTexts(join(site, 'help/pages'), '.html');
  const made: SiteFiles = new Map(all.flatMap(({ topic }) => [...drawFigures(topic)]));
  const known: SiteFiles = new Map([...files, ...made]);
  for (const page of new Set(all.map((listed) => listed.page))) {
    const topics = all.filter((listed) => listed.page === page).map(({ topic }) => topic);
    const parts = new Map([
      ...frames,
      ['title', LANGUAGES.map((language) => escapeText(topics[0].versions[language].title)).join(' · ')],
      ['contents', LANGUAGES.map((language) => writeContents(all, page, language)).join('\n')],
      ['topics', topics.map((topic) => writeTopic(topic, known)).join('\n')],
      ['sheets', page === LINKED ? SHEETS.map((sheet) => `<link rel="stylesheet" href="${sheet}">`).join('\n') : ''],
      ['loading', page === LINKED ? '' : writeLoading()],
    ]);
    made.set(
      `help/${page}.html`,
      expandIncludes('<!-- include page -->', (name) => parts.get(name), page),
    );
  }
  return made.set('help/help.css', styleSheet(site));
}

/** The topics' styles stand here too, so that a page looks right before the client's sheets have come. */
function styleSheet(site: string): string {
  const frame = readTexts(join(site, 'help/pages'), '.css').get('frame');
  return [frame, readTexts(join(site, 'css/base'), '.css').get('45_topics')].join('\n');
}

function writeLoading(): string {
  const calls = [...SHEETS.map((sheet) => `loadCSS('${sheet}');`), "loadSVG('../sketch/lobby.svg', false);"];
  return `<script type="module">\nimport { loadCSS, loadSVG } from '../sketch/preview.js';\n${calls.join('\n')}\n</script>`;
}

/** Links to all topics. They carry the language, since a page knows it only from its address. */
function writeContents(all: readonly Listed[], current: string, language: Language): string {
  const links = all.map(({ page, topic }) => {
    const isFirst = all.find((listed) => listed.page === page)?.topic === topic;
    const address = `${page}.html?lang=${language}${isFirst ? '' : `#${topic.name}`}`;
    const mark = page === current ? ' aria-current="page"' : '';
    return `<li><a href="${address}"${mark}>${escapeText(topic.versions[language].title)}</a></li>`;
  });
  return `<ul ${inLanguage(language)}>${links.join('')}</ul>`;
}
