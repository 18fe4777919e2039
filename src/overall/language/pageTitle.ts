/** The first element of the head that fits, or a new one at its end. */
function headPart(head: HTMLHeadElement, selector: string, create: () => HTMLElement): Element {
  return head.querySelector(selector) ?? head.appendChild(create());
}

/** Writes title and description of the page; an empty text leaves what is there. */
export function setPageTitle(title: string, description: string): void {
  const head = document.head;
  if (!head) return;
  if (title) headPart(head, 'title', () => document.createElement('title')).textContent = title;
  if (!description) return;
  const createMeta = (): HTMLElement => Object.assign(document.createElement('meta'), { name: 'description' });
  headPart(head, 'meta[name="description"]', createMeta).setAttribute('content', description);
}
