import type { ListedGame } from './readGames.ts';

/** Pieces of the lobby's page with a line for every game: the menu's items, and the icons for all places that name a game. */
export function gameMenu(games: readonly ListedGame[]): Map<string, string> {
  const repeat = (piece: string): string => games.map(({ id }) => `<!-- include ${piece} id=${id} -->`).join('\n');
  return new Map([
    ['menu_games', repeat('menu_game')],
    ['game_icons', repeat('game_icon')],
  ]);
}

/** `config/tops_title.xml`: a ranking for all games together, and one for each. */
export function rankings(games: readonly ListedGame[]): string {
  const tops = games.map(({ id }) => `  <top id="${id}" enabled="1"/>`);
  return `<?xml version="1.0" encoding="utf-8"?>\n<config>\n<tops>\n${tops.join('\n')}\n</tops>\n</config>\n`;
}
