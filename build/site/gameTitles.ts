const GAME_NAME = /<text id="([a-z]\w*)_prefix_game_name"><ru>(.*?)<\/ru><en>(.*?)<\/en>/g;

/** Page title and description for a site that offers one game only, for every game that `names` has a name for. */
export function gameTitles(names: string): string {
  const texts = [...names.matchAll(GAME_NAME)].flatMap(([, game, ru, en]) => [
    text(`BASE_TITLE_PORTAL_${game}`, `${ru} · Velmora`, `${en} · Velmora`),
    text(`BASE_DESCRIPTION_PORTAL_${game}`, `${ru} с живыми соперниками.`, `${en} with real people.`),
  ]);
  return `<texts>${texts.join('')}</texts>`;
}

function text(key: string, ru: string, en: string): string {
  return `<text id="${key}"><ru>${ru}</ru><en>${en}</en></text>`;
}
