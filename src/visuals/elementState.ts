type Maybe<N> = N | null | undefined;
type Styled = Element & ElementCSSInlineStyle;

function getStyle(node: Maybe<Node>): CSSStyleDeclaration | null {
  return node instanceof Element && 'style' in node ? (node as Styled).style : null;
}

export function setVisible(element: Maybe<Node>, visible: boolean): void {
  const style = getStyle(element);
  if (style) style.visibility = visible ? 'visible' : 'hidden';
}

export function getVisible(element: Maybe<Node>): boolean {
  const style = getStyle(element);
  return !!style && style.visibility !== 'hidden';
}

function setDisplay(element: Maybe<Node>, display: string): void {
  const style = getStyle(element);
  if (style) style.display = display;
}

export function setVisibleD(element: Maybe<Node>, visible: boolean): void {
  setDisplay(element, visible ? '' : 'none');
}

export function getVisibleD(element: Maybe<Node>): boolean {
  const style = getStyle(element);
  return !!style && style.display !== 'none';
}

export function setDisplayNone(element: Maybe<Node>): void {
  setDisplay(element, 'none');
}

export function setDisplayFlex(element: Maybe<Node>): void {
  setDisplay(element, 'flex');
}

export function setDisplayEmpty(element: Maybe<Node>): void {
  setDisplay(element, '');
}

/** Writes the text of the first label that belongs to a form control. */
export function setLabel(input: HTMLInputElement, text: string): void {
  const label = input.labels?.[0];
  if (label) label.textContent = text;
}
