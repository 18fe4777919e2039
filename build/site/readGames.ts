const GAME_NAME = /<text id="(\w+)_prefix_game_name">\s*<ru>(.*?)<\/ru>\s*<en>(.*?)<\/en>/g;

/** An entry of the games menu: "1", which stands for all of them, or a game. */
export interface ListedGame {
  readonly id: string;
  readonly ru: string;
  readonly en: string;
}

/** The club's games, as `config/lang/names.xml` lists them; "1" is the first. */
export function readGames(names: string): ListedGame[] {
  return [...names.matchAll(GAME_NAME)].map(([, id, ru, en]) => ({ id, ru, en }));
}
