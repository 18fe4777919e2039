import type { CTBaseGame } from '../sdk/CTBaseGame';

/** The id of each template, and the class of the places that get a copy of it. */
export type TTemplates = Readonly<Record<string, string>>;

/** For the games in which a seat's tricks are counted. */
export const TRICKS: TTemplates = { vmid_game_vzyatka_svg_template: 'eo_container_game_vzyatka_svg' };

/**
 * Puts templates into the page of a card game: those that such games share, then the game's own; `styles` stand before
 * the shared ones. One may hold the places of a later one. What a page lacks is skipped: it has these parts already.
 */
export function insertCardTemplates(game: CTBaseGame, own: TTemplates, styles: TTemplates = {}): true {
  const templates: TTemplates = {
    vmid_game_svg_element: 'eo_container_game_svg_element',
    ...styles,
    vmid_game_styles: 'eo_container_game_svg_element',
    vmid_game_suit_window: 'eo_container_game_suit_window',
    vmid_game_avatar_svg_template: 'eo_container_game_avatar_svg',
    vmid_game_suit_svg: 'eo_container_game_suit_svg',
    ...own,
  };
  for (const [id, place] of Object.entries(templates)) game.insertTemplateObj(id, place);
  return true;
}
