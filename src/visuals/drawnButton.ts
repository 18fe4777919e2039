/**
 * Makes a drawn part a button that has a name and takes the focus, or without a name a mere drawing again. Enter and
 * the space bar press it as the pointer does.
 */
export function setDrawnButton(part: Element, name: string | null): void {
  if (name === null) {
    for (const attribute of ['role', 'tabindex', 'aria-label']) part.removeAttribute(attribute);
    part.removeEventListener('keydown', onKeyDown);
  } else {
    for (const [attribute, value] of Object.entries({ role: 'button', tabindex: '0', 'aria-label': name })) {
      if (part.getAttribute(attribute) !== value) part.setAttribute(attribute, value);
    }
    part.addEventListener('keydown', onKeyDown);
  }
}

function onKeyDown(event: Event): void {
  const { key, repeat, currentTarget, defaultPrevented } = event as KeyboardEvent;
  if (key !== 'Enter' && key !== ' ') return;
  event.preventDefault();
  if (repeat || defaultPrevented) return;
  for (const press of ['mousedown', 'mouseup', 'click']) {
    currentTarget?.dispatchEvent(new MouseEvent(press, { bubbles: true, cancelable: true }));
  }
}
