import { CVObject } from '../../visuals/CVObject';

const answer = await fetch('/sketch/lobby.html');
const page = new DOMParser().parseFromString(await answer.text(), 'text/html');

/** Every window of the lobby. */
export const windowIds = [...page.querySelectorAll('[role=dialog]')].map(({ id }) => id);

/** A copy of a template as the site serves it, for tests with real windows. */
export function copyTemplate(id: string): HTMLElement {
  const copy = CVObject.getElementByIdClone(id, page);
  if (!(copy instanceof HTMLElement)) throw new Error(`No template ${id}`);
  return document.adoptNode(copy);
}
