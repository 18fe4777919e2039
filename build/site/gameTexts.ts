import type { ListedGame } from './readGames.ts';

/**
 * What other places call the games: the ranking of each, and the page's title and description on a site that offers one
 * game only.
 */
export function gameTexts(games: readonly ListedGame[]): string {
  const rankings = games.map(({ id, ru, en }) => text(`${id}_prefix_tops_name`, ru, en));
  const pages = games
    .filter(({ id }) => id !== '1')
    .flatMap(({ id, ru, en }) => [
      text(`BASE_TITLE_PORTAL_${id}`, `${ru} · Velmora`, `${en} · Velmora`),
      text(`BASE_DESCRIPTION_PORTAL_${id}`, `${ru} с живыми соперниками.`, `${en} with real people.`),
    ]);
  return `<texts>${[...rankings, ...pages].join('')}</texts>`;
}

function text(key: string, ru: string, en: string): string {
  return `<text id="${key}"><ru>${ru}</ru><en>${en}</en></text>`;
}
