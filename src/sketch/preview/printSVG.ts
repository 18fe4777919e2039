import { settings } from './settings';

const SYMBOL_SIZE = 100;
const GRADIENT_SIZE = 50;
const MARGIN = 5;
const SVG = 'http://www.w3.org/2000/svg';

const seen = new Set<string>();

function create(tag: string, attributes: Record<string, string | number>): SVGElement {
  const element = document.createElementNS(SVG, tag);
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, String(value));
  return element;
}

function checkId(element: Element): void {
  if (seen.has(element.id)) {
    const text = `Dublicate id = '${element.id}'`;
    alert(text);
    console.error(text, element);
  }
  seen.add(element.id);
}

/** The drawing itself: a use of symbol or group, a square filled with the gradient. */
function createBox(element: Element, kind: string): SVGElement {
  const isGradient = kind.endsWith('gradient');
  const size = isGradient ? GRADIENT_SIZE : SYMBOL_SIZE;
  const full = size + 2 * MARGIN;
  const box = create('svg', { class: 'cl_svg_container', version: '1.1', width: full, height: full });
  box.setAttribute('preserveAspectRatio', 'none');
  const place = { x: MARGIN, y: MARGIN, width: size, height: size };
  const fill = { fill: `url(#${element.id})`, stroke: 'none' };
  if (kind === 'radialgradient') box.append(create('rect', { x: 0, y: 0, width: full, height: full, ...fill }));
  else if (isGradient) box.append(create('rect', { ...place, ...fill }));
  else box.append(create('use', { ...place, href: `#${element.id}` }));
  return box;
}

function createCaption(id: string, kind: string): Node[] {
  if (kind === 'symbol') return [Object.assign(document.createElement('h5'), { textContent: id })];
  const mark = Object.assign(document.createElement('small'), { textContent: '‹g›' });
  return [...(kind === 'g' ? [mark] : []), document.createTextNode(id), document.createElement('br')];
}

function createCard(element: Element, kind: string): HTMLElement {
  const card = Object.assign(document.createElement('div'), { className: 'div_inner_svg_element' });
  const notes = [...element.children].filter((child) => child.nodeName.toLowerCase() === 'desc');
  const texts = notes.map(({ textContent }) =>
    Object.assign(document.createElement('div'), { className: 'cl_desc', textContent }),
  );
  card.append(...createCaption(element.id, kind), ...texts, createBox(element, kind));
  const viewBox = element.getAttribute('viewBox');
  if (kind === 'symbol' && viewBox !== null) card.append(`viewBox="${viewBox}"`);
  return card;
}

function isShown(kind: string): boolean {
  return ['symbol', 'lineargradient', 'radialgradient'].includes(kind) || (kind === 'g' && settings.fg_visible);
}

/** Shows a card for every symbol, gradient and group below a node, nested like these, and warns of ids used twice. */
export function printSVG(node: Node, container: Element, indent = 0): void {
  if (!(node instanceof Element)) return;
  if (node.id) checkId(node);
  const kind = node.nodeName.toLowerCase();
  const hasCard = node instanceof SVGElement && node.id !== '' && isShown(kind);
  const inner = hasCard ? container.appendChild(createCard(node, kind)) : container;
  for (const child of node.childNodes) printSVG(child, inner, indent + 40);
}
