import { CVObject } from '../../../visuals/CVObject';

/** Leaves exactly these elements in the parent, in this order, and touches only those that stand elsewhere. */
export function showChildren(parent: Element, children: readonly (Element | null)[]): void {
  const shown = children.filter((child) => child !== null);
  for (const child of [...parent.children]) if (!shown.includes(child)) CVObject.removeChildLUL(child);
  shown.forEach((child, i) => {
    const next = parent.children[i];
    if (!next) CVObject.appendChildLUL(parent, child);
    else if (next !== child) CVObject.beforeLUL(next, child);
  });
}
