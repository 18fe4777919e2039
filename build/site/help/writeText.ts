import type { ClientWords } from './ClientWords.ts';
import type { Language } from './Topic.ts';

/** What a text refers to. */
export interface TextSetting {
  readonly language: Language;
  readonly words: ClientWords;
  /** The markup of a figure, by its name. */
  figure(name: string, caption: string): string;
}

const QUOTES = { ru: ['«', '»'], en: ['“', '”'] };

export function escapeText(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('"', '&quot;');
}

/** Turns a topic's text into markup; `site/help/pages/README.txt` tells the notation. */
export function writeText(text: string, setting: TextSetting): string {
  const blocks = text.replace(/^## .*$/gm, '\n$&\n').split(/\n{2,}/);
  return blocks.flatMap((block) => (block.trim() ? [writeBlock(block.trim(), setting)] : [])).join('\n');
}

function writeBlock(block: string, setting: TextSetting): string {
  const lines = block.split('\n');
  const write = (text: string): string => writeLine(text, setting);
  const items = (): string => lines.map((line) => `<li>${write(line.replace(/^\S+ /, ''))}</li>`).join('');
  if (block.startsWith('## ')) return `<h3>${write(block.slice(3))}</h3>`;
  if (block.startsWith('- ')) return `<ul>${items()}</ul>`;
  if (block.startsWith('1. ')) return `<ol>${items()}</ol>`;
  if (block.startsWith('> ')) return `<p class="vmcl_topic_note">${write(block.slice(2))}</p>`;
  if (block.startsWith('|')) return writeTable(lines, write);
  if (!block.startsWith('!')) return `<p>${write(block)}</p>`;
  return `<div class="vmcl_topic_figures">${lines.map((line) => writeFigure(line, setting)).join('')}</div>`;
}

function writeTable(lines: readonly string[], write: (text: string) => string): string {
  const rows = lines.map((line, index) => {
    const tag = index === 0 ? 'th' : 'td';
    const cells = line.split('|').slice(1);
    return `<tr>${cells.map((cell) => `<${tag}>${write(cell.trim())}</${tag}>`).join('')}</tr>`;
  });
  return `<table>${rows.join('')}</table>`;
}

function writeFigure(line: string, setting: TextSetting): string {
  const [name, ...words] = line.slice(1).split(' ');
  const caption = writeLine(words.join(' '), setting);
  const picture = setting.figure(name, caption.replace(/<[^>]*>/g, ''));
  return `<figure>${picture}<figcaption>${caption}</figcaption></figure>`;
}

const keepWhole = (text: string): string => `<span class="vmcl_topic_whole">${text}</span>`;

function writeLine(text: string, { words, language }: TextSetting): string {
  const [open, close] = QUOTES[language];
  const quote = (name: string): string => `<span class="vmcl_topic_name">${open}${name}${close}</span>`;
  const condition = (id: string): string => {
    const { name, values } = words.condition(id);
    return `${quote(name)} (${values.map(keepWhole).join('&nbsp;/ ')})`;
  };
  return escapeText(text)
    .replaceAll(' —', '&nbsp;—')
    .replace(/\*\*(.+?)\*\*/g, '<b>$1</b>')
    .replace(/\d+–\d+/g, keepWhole)
    .replace(/[♦♥]/g, '<span class="vmcl_topic_red">$&</span>')
    .replace(/\[\?(\w+)\]/g, (_all, id: string) => condition(id))
    .replace(/\[(\w+)\]/g, (_all, key: string) => quote(words.text(key)));
}
