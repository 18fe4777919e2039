import type { CVLobby } from '../CVLobby';

/** Tells the lobby's styles whether a table is in view: notices keep off it then. */
export function markTable(view: CVLobby): void {
  const page = view.layerCommon();
  page.classList.toggle('vmcl_at_table', !!page.querySelector('.vm_cl_layer_game_window'));
}
