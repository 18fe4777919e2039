const SVG = 'http://www.w3.org/2000/svg';

/** A drawing on the page, unscaled and at its corner, with the given markup. */
export function openDrawing(markup = ''): SVGSVGElement {
  const drawing = document.createElementNS(SVG, 'svg');
  drawing.setAttribute('width', '1000');
  drawing.setAttribute('height', '668');
  drawing.style.cssText = 'position:fixed;left:0;top:0';
  drawing.innerHTML = markup;
  document.body.append(drawing);
  return drawing;
}

/** The first part of the drawing with that class. */
export function partOf(drawing: Element, name: string): SVGGElement {
  return drawing.querySelector(`.${name}`) as SVGGElement;
}
