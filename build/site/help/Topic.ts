export const LANGUAGES = ['ru', 'en'] as const;
export type Language = (typeof LANGUAGES)[number];

/** One topic of the help, as its source file gives it. */
export interface Topic {
  readonly name: string;
  /** The games that it explains. Their texts and conditions can be named in it. */
  readonly games: readonly string[];
  /** Name → the line that describes the figure. */
  readonly figures: ReadonlyMap<string, string>;
  readonly versions: Record<Language, { readonly title: string; readonly text: string }>;
}

/** Reads lines of `name = value`, then for each language `@ru Title` and its text. */
export function readTopic(name: string, source: string): Topic {
  const [head, ...parts] = source.split(/^@/m);
  const figures = new Map([...head.matchAll(/^(\w+) = (.+)$/gm)].map(([, key, value]) => [key, value]));
  const games = figures.get('games')?.split(' ') ?? [];
  figures.delete('games');
  const version = (language: Language): Topic['versions'][Language] => {
    const [first, ...lines] = parts.find((part) => part.startsWith(`${language} `))?.split('\n') ?? [];
    if (!first) throw new Error(`The help topic ${name} has no ${language} text`);
    return { title: first.slice(language.length + 1), text: lines.join('\n').trim() };
  };
  return { name, games, figures, versions: { ru: version('ru'), en: version('en') } };
}
