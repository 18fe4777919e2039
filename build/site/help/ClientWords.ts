import type { SiteFiles } from '../SiteFiles.ts';
import type { Language } from './Topic.ts';

/** What the client itself calls its buttons and the conditions of some games' tables, so that the help says the same. */
export class ClientWords {
  private readonly m_texts: string;
  private readonly m_handlers: string;

  constructor(
    files: SiteFiles,
    games: readonly string[],
    private readonly m_language: Language,
  ) {
    const read = (path: string): string => files.get(path)?.toString() ?? '';
    const own = games.map((game) => read(`sketch/games/${game}/${game}_l.xml`));
    this.m_texts = [...own, read('config/lang/language.xml')].join('');
    this.m_handlers = games.map((game) => element(read('config/handlers.xml'), 'handler', game)).join('');
  }

  /** Markup, as it stands in the file of texts. */
  text(key: string): string {
    const language = this.m_language;
    const [, text] = new RegExp(`<${language}>(.*?)</${language}>`, 's').exec(element(this.m_texts, 'text', key)) ?? [];
    if (!text) throw new Error(`The help names the text ${key}, which does not exist`);
    return text;
  }

  /** The name of a condition and of its values, in the first of the games that has it. */
  condition(id: string): { name: string; values: string[] } {
    const keys = [...element(this.m_handlers, 'param', id).matchAll(/ name="(\w+)"/g)];
    const [name, ...values] = keys.map(([, key]) => (/^\d+$/.test(key) ? key : this.text(key)));
    if (!name) throw new Error(`The help names the condition ${id}, which does not exist`);
    return { name, values };
  }
}

/** The first element with this id; empty without one. */
function element(xml: string, tag: string, id: string): string {
  const start = xml.indexOf(`<${tag} id="${id}"`);
  return start < 0 ? '' : xml.slice(start, xml.indexOf(`</${tag}>`, start));
}
