import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import type { CETableGame } from './CETableGame';

/** Puts the layers of a table into the game's window, from below: the table, things in flight, notices, windows. */
export function createLayers(parent: Element) {
  const table = addLayer(parent, 'vm_cl_layer_common');
  table.setAttribute('role', 'group'); // else all that lies there is read aloud when the focus rests on it
  const common = new CVLayer(table);
  const anim = EBase.createSvg(parent.ownerDocument);
  anim.setAttribute('class', 'vm_cl_layer_game_anim');
  CVObject.appendChildLUL(parent, anim);
  const swim = new CVLayer(addLayer(parent, 'vm_cl_layer_swim'));
  const dialog = new CEDialogs(addLayer(parent, 'vm_cl_layer_modal'));
  return { common, anim, swim, dialog };
}

/** Tells the styles whether a question that leaves the table in view is the only window over it. */
export function markAside(view: CETableGame): void {
  // a window may get its look only after it was opened
  queueMicrotask(() => {
    const [window, other] = view.m_layer_dialog.getLayer().children;
    view.mark('vmcl_asked_aside', !other && !!window?.classList.contains('vmcl_aside'));
  });
}

function addLayer(parent: Element, className: string): HTMLElement {
  const layer = parent.ownerDocument.createElement('div');
  layer.className = className;
  CVObject.appendChildLUL(parent, layer);
  return layer;
}
