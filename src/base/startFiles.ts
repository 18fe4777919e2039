import { CTBaseConst } from './CTBaseConst';

/** The files of start-up, in the order in which the steps need them. */
export const startFiles = {
  PATH_LOBBY_HTML: 'sketch/lobby.html',
  PATH_SKETCH_LOBBY: 'sketch/lobby.svg',
  PATH_LANGUAGE: 'config/lang/language.xml',
  PATH_HANDLERS: 'config/handlers.xml',
  PATH_NETWORK: 'config/net.xml',
  PATH_COUNTRIES: 'config/lang/language_country.xml',
  /** Followed by the code of the language and ".txt". */
  PATH_LICENSE: 'config/lang/licen_rules_',
  PATH_NEWS: 'config/news_text.xml',
} as const;

/** Has the browser fetch all of them at once; the steps, one after another, then find them there. */
export function askForStartFiles(languages: readonly string[]): void {
  const { PATH_LICENSE, PATH_NEWS, ...paths } = startFiles;
  const rules = languages.map((code) => `${PATH_LICENSE}${code}.txt`);
  const addresses = [...Object.values(paths), ...rules].map((path) => CTBaseConst.pathGet(path));
  for (const href of [...addresses, CTBaseConst.pathGetNet(PATH_NEWS)]) {
    const link = Object.assign(document.createElement('link'), { rel: 'preload', as: 'fetch', href });
    link.crossOrigin = 'anonymous'; // the mode in which the file loader asks, else the file would be fetched twice
    document.head.append(link);
  }
}
