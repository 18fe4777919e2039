import type { SiteFiles } from '../SiteFiles.ts';
import { ClientWords } from './ClientWords.ts';
import { cardRow } from './cardRow.ts';
import { drawBoard } from './drawBoard.ts';
import { drawDomino } from './drawDomino.ts';
import { drawNardi } from './drawNardi.ts';
import { image } from './pictures.ts';
import { LANGUAGES, type Language, type Topic } from './Topic.ts';
import { escapeText, writeText } from './writeText.ts';

const DRAWERS = new Map([
  ['board', drawBoard],
  ['nardi', drawNardi],
  ['domino', drawDomino],
]);

function splitFigure(line: string): [kind: string, notation: string] {
  const [kind, ...words] = line.split(' ');
  return [kind, words.join(' ')];
}

const pathOf = (topic: Topic, figure: string): string => `img/${topic.name}/${figure}.svg`;

/** The diagrams of a topic, as files of the site. */
export function drawFigures(topic: Topic): SiteFiles {
  const drawn: SiteFiles = new Map();
  for (const [name, line] of topic.figures) {
    const [kind, notation] = splitFigure(line);
    const draw = DRAWERS.get(kind);
    if (draw) drawn.set(`help/${pathOf(topic, name)}`, draw(notation));
  }
  return drawn;
}

/** The attributes of a block in one language. A page is Russian until its script has read the address. */
export function inLanguage(language: Language): string {
  return `class="eo_content_lang_${language}" lang="${language}"${language === 'ru' ? '' : ' style="display:none"'}`;
}

/** A topic in the form in which the help window finds it. `files` hold the client's texts and the topic's diagrams. */
export function writeTopic(topic: Topic, files: SiteFiles): string {
  const figure = (name: string, caption: string): string => writeFigure(topic, files, name, caption);
  const versions = LANGUAGES.map((language) => {
    const { title, text } = topic.versions[language];
    const page = writeText(text, { language, words: new ClientWords(files, topic.games, language), figure });
    return `<div data-language="${language}" ${inLanguage(language)}>
<h2 class="eo_titel">${escapeText(title)}</h2>
<div class="eo_page vmcl_topic" lang="${language}">\n${page}\n</div>
</div>`;
  });
  return `<section class="eo_help_item" id="${topic.name}">\n${versions.join('\n')}\n</section>`;
}

function writeFigure(topic: Topic, files: SiteFiles, name: string, caption: string): string {
  const [kind, notation] = splitFigure(topic.figures.get(name) ?? '');
  if (kind === 'cards') return cardRow(notation);
  const path = pathOf(topic, name);
  const [size] = / width="\d+" height="\d+"/.exec(files.get(`help/${path}`)?.toString() ?? '') ?? [];
  if (!size) throw new Error(`The help topic ${topic.name} has no figure "${name}"`);
  return image(path, caption, size);
}
