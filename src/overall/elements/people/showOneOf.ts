import { CVObject } from '../../../visuals/CVObject';

type TPart = CVObject | undefined;

/** Of the buttons that put a player on a list and take them off. The focus passes to the one that takes the other's place. */
export function showOneOf(add: TPart, remove: TPart, isListed: boolean): void {
  const [shown, hidden] = isListed ? [remove, add] : [add, remove];
  const hadFocus = hidden?.display() === document.activeElement;
  CVObject.setVisibleD(shown?.display(), true);
  CVObject.setVisibleD(hidden?.display(), false);
  if (hadFocus) shown?.displayHTML()?.focus();
}
