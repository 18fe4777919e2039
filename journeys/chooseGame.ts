import type { IVisitor } from './IVisitor';

/** Picks a game in the side menu, which a phone opens first, and which folds the rarer games away. */
export async function chooseGame(visitor: IVisitor, game: string): Promise<void> {
  const entry = `.eo_cvpanel_el[data-sid=${game}]`;
  if (!(await visitor.isSeen('#vm_panel_navigator'))) await visitor.press('.vmcl_lobby_icon_menu');
  if (!(await visitor.isSeen(entry))) await visitor.press('.eo_cvpanel_el_open');
  await visitor.press(entry);
}
