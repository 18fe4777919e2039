/*
 * Checks the lock rules, tree helpers and view properties of CVObject on a small page that is
 * rebuilt before each test. A lock is an id in an attribute, set on an element and on what stands
 * inside it; several ids can stand side by side, and the element is usable again when the last one
 * goes. Nodes that are moved adapt their locks to the new place. The later tests cover callbacks
 * bound to a view, its visible state and the search for elements.
 */
import { beforeEach, expect, test } from 'vitest';
import { CVObject } from './CVObject';

class Clock extends CVObject {
  clicks = 0;

  onClick(): void {
    this.clicks++;
  }
}

let root: HTMLElement;

beforeEach(() => {
  document.body.innerHTML = '<main><p><button>ok</button></p></main>';
  root = document.querySelector('main') as HTMLElement;
});

function open(element: Element): Clock {
  const view = new Clock();
  view.create(element);
  return view;
}

test('a view refuses a missing element', () => {
  const view = new CVObject();
  expect(view.create(null)).toBe(false);
  expect(view.display()).toBeNull();
});

test('locks of two owners overlap, and the last one gives the element back as it was', () => {
  const button = root.querySelector('button') as HTMLButtonElement;
  button.style.pointerEvents = 'auto';
  CVObject.lock(root, ':reg,');
  CVObject.lock(root, ':aut,');
  // Locking twice with the same id does not count up: the single unlock below removes it, and only
  // :aut, remains.
  CVObject.lock(root, ':reg,');
  CVObject.unlock(root, ':reg,');
  expect(button.getAttribute(CVObject.NAME_ATRIBUTE_LOCK)).toBe(':aut,');
  expect(button.style.pointerEvents).toBe('none');
  expect(button.inert).toBe(true);
  CVObject.unlock(root, ':aut,');
  // Comparing the whole markup shows that no lock attribute, inert flag or changed style is left,
  // and that the element's own pointer-events value is back.
  expect(button.outerHTML).toBe('<button style="pointer-events: auto;">ok</button>');
});

test.each(['<button></button>', '<svg><g tabindex="0"><rect width="9" height="9"/></g></svg>'])(
  'no key reaches what is locked: %s',
  (markup) => {
    root.innerHTML = markup;
    const control = root.querySelector('button, g') as HTMLElement;
    CVObject.lock(control, ':d1,');
    control.focus();
    // Blocking the pointer alone would not pass here, because focus from the keyboard or from a
    // script has to be refused too. The SVG group is included since it takes focus by its
    // tabindex.
    expect(document.activeElement).not.toBe(control);
    CVObject.unlock(control, ':d1,');
    control.focus();
    expect(document.activeElement).toBe(control);
  },
);

test('an element that was inert before its lock stays so', () => {
  root.inert = true;
  CVObject.lock(root, ':d1,');
  CVObject.unlock(root, ':d1,');
  expect(root.inert).toBe(true);
});

// An id needs both its leading colon and its closing comma. Anything else is ignored without an
// error and locks nothing.
test.each(['', 'reg,', ':reg'])('%j is no lock id', (id) => {
  CVObject.lock(root, id);
  expect(CVObject.islock(root)).toBe(false);
});

test('the lock of the first layer is not found in that of the tenth', () => {
  CVObject.lock(root, ':v1,');
  CVObject.lock(root, ':v10,');
  // A plain text search for v1 would also hit v10; the closing comma keeps the two apart.
  CVObject.unlock(root, ':v1,');
  expect(CVObject.getlockId(root)).toBe(':v10,');
});

test('a node put into a locked place takes on the locks it lacks, each once', () => {
  const node = document.createElement('div');
  node.innerHTML = '<b></b>';
  CVObject.lock(root, ':v1,');
  CVObject.lock(root, ':reg,');
  CVObject.lock(node, ':reg,');
  CVObject.appendChildLUL(root, node);
  // The node keeps its own :reg, and gains only :v1,. A second :reg, would outlast the single
  // unlock that follows.
  expect(CVObject.getlockId(node.firstChild)).toBe(':reg,:v1,');
  CVObject.unlock(root, ':reg,');
  CVObject.unlock(root, ':v1,');
  expect(CVObject.islock(node)).toBe(false);
});

test('a value written into a locked element comes back at its end', () => {
  CVObject.lock(root, ':v1,');
  // The value arrives between two locks. The second lock sets none again but remembers fill as the
  // value to give back, in place of the older one.
  root.style.pointerEvents = 'fill';
  CVObject.lock(root, ':reg,');
  expect(root.style.pointerEvents).toBe('none');
  CVObject.unlockAll(root);
  expect(root.style.pointerEvents).toBe('fill');
});

test('a node taken out of the tree drops its locks, one that moves drops them too', () => {
  const [free, moved] = [document.createElement('div'), root.querySelector('p') as HTMLElement];
  CVObject.lock(root, ':v1,');
  // The target has no locks, so the moved node and its child lose :v1, on arrival.
  CVObject.appendChildLUL(free, moved);
  expect(CVObject.islock(moved.firstChild)).toBe(false);
  // The paragraph now belongs to the other element, so removing it from root finds nothing and
  // gives null. The next call takes it from its actual parent, and the one after that gives null
  // because no parent is left.
  expect(CVObject.removeChildPLUL(root, moved)).toBeNull();
  expect(CVObject.removeChildLUL(moved)).toBe(moved);
  expect(CVObject.removeChildLUL(moved)).toBeNull();
});

test('nodes and texts are attached in the given order', () => {
  const list = root.querySelector('p') as HTMLElement;
  const [a, b, c] = ['a', 'b', 'c'].map((name) => document.createElement(name));
  CVObject.appendLUL(list, a, ' x');
  CVObject.prependLUL(list, 'y ', b);
  // The c element goes directly before a, and so after the button that stood in the list from the
  // start.
  CVObject.beforeLUL(a, c);
  expect(list.innerHTML).toBe('y <b></b><button>ok</button><c></c><a></a> x');
  CVObject.removeAllChildren(list);
  expect(list.childNodes).toHaveLength(0);
});

test('a method gives the same callback every time, until the view is destroyed', () => {
  const view = open(root);
  // Asking for a callback does not create one; only createBind does.
  expect(view.getBEvent(view.onClick)).toBeNull();
  root.addEventListener('click', view.createBind(view.onClick));
  // The DOM ignores a listener that is added twice, but only if it is the same function. A new
  // function from each createBind would make the click count 2.
  root.addEventListener('click', view.createBind(view.onClick));
  root.click();
  expect(view.clicks).toBe(1);
  view.destroy();
  expect(view.getBEvent(view.onClick)).toBeNull();
  expect(view.display()).toBeNull();
});

test('visibility, display and opacity are read from what was written', () => {
  const view = open(root);
  expect([view.visible, view.visible_d, view.alpha]).toEqual([true, true, 1]);
  view.visible = false;
  view.visible_d = false;
  view.alpha = 0.5;
  expect([view.visible, view.visible_d, view.alpha]).toEqual([false, false, 0.5]);
  // A view without an element reports itself as neither visible nor displayed, and reading it does
  // not throw.
  expect([new CVObject().visible, new CVObject().visible_d]).toEqual([false, false]);
});

test('only form controls can be disabled', () => {
  const [text, button] = [open(root), open(root.querySelector('button') as Element)];
  // A main element has no disabled state, so the write has no effect and enabled still reads true.
  text.enabled = false;
  button.enabled = false;
  expect([text.enabled, button.enabled]).toEqual([true, false]);
});

test('elements are found inside their view only', () => {
  document.body.insertAdjacentHTML('beforeend', '<i id="outside"></i>');
  root.innerHTML = '<p><b id="deep" class="eo_time"></b></p>';
  const view = open(root);
  expect(view.getResInObject('outside')).toBeNull();
  expect(view.getResInObject('deep')).toBe(view.getElObject('eo_time'));
  // The element is a grandchild of root: getResInObject searches the whole depth,
  // getChildElementById only the direct children.
  expect(view.getChildElementById('deep')).toBeNull();
  // The result is the ancestor standing directly below the given root, here the paragraph; for the
  // root itself there is none.
  expect(CVObject.isTreeParendNode(view.getElObject('eo_time'), root)).toBe(root.firstChild);
  expect(CVObject.isTreeParendNode(root, root)).toBeNull();
  // The copy loses its id, so putting it into the page does not create a duplicate.
  expect(CVObject.getElementByIdClone('deep', document)?.id).toBe('');
  expect(CVObject.isTreeDocument(root)).toBe(true);
  expect(CVObject.isTreeDocument(document.createElement('p'))).toBe(false);
});
