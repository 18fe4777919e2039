import { maskSecrets } from './maskSecrets';

const LOGGED = 1024;

let workshop: XMLDocument | undefined;

/** The first node of the text; null, with a line on the browser's console, when it is not well-formed. */
export function parseXML(text: string): Node | null {
  const xml = readXML(text);
  const fault = xml.getElementsByTagName('parsererror')[0];
  if (!fault) return xml.firstChild;
  console.error(`Parse Error: ${maskSecrets(fault.textContent ?? '').slice(0, LOGGED)}`);
  console.error(`Node Error string: ${maskSecrets(text).slice(0, LOGGED)}`);
  return null;
}

/** An empty element, made without the parser, which costs a document each time. */
export function createElement(name: string): Element | null {
  try {
    workshop ??= document.implementation.createDocument(null, null);
    return workshop.createElementNS(null, name);
  } catch {
    return null; // not a name
  }
}

export function isWellFormed(text: string): boolean {
  return !readXML(text).getElementsByTagName('parsererror')[0];
}

/** Compact, as packs need it; without an XML declaration. */
export function printXML(node: Node): string {
  const serializer = new XMLSerializer();
  if (node.nodeType !== Node.DOCUMENT_NODE) return serializer.serializeToString(node);
  return [...node.childNodes].map((child) => serializer.serializeToString(child)).join('');
}

/** Indented and not escaped, for people. */
export function printIndented(node: Node): string {
  const out: string[] = [];
  printNode(node, '\n', out);
  const text = out.join('');
  return text.startsWith('\n') && node.nodeType !== Node.TEXT_NODE ? text.slice(1) : text;
}

function readXML(text: string): Document {
  return new DOMParser().parseFromString(text, 'application/xml');
}

/** `line` is a line break with the indentation of the node's level. */
function printNode(node: Node, line: string, out: string[]): void {
  if (node.nodeType === Node.TEXT_NODE) out.push(node.nodeValue ?? '');
  else if (node.nodeType === Node.COMMENT_NODE) out.push(line, '<!--', node.nodeValue ?? '', '-->');
  else if (node.nodeType === Node.CDATA_SECTION_NODE) out.push(line, '<![CDATA[', node.nodeValue ?? '', ']]>');
  else if (node.nodeType !== Node.PROCESSING_INSTRUCTION_NODE) printElement(node, line, out);
}

function printElement(node: Node, line: string, out: string[]): void {
  out.push(line, '<', node.nodeName);
  if (node instanceof Element) {
    for (const { name, value } of node.attributes) out.push(' ', name, '="', value, '"');
  }
  if (!node.lastChild) {
    out.push('/>');
    return;
  }
  out.push('>');
  for (let child = node.firstChild; child; child = child.nextSibling) printNode(child, `${line}  `, out);
  out.push(endsOnOwnLine(node.lastChild) ? line : '', '</', node.nodeName, '>');
}

function endsOnOwnLine(last: Node): boolean {
  const { TEXT_NODE, CDATA_SECTION_NODE, PROCESSING_INSTRUCTION_NODE } = Node;
  return ![TEXT_NODE, CDATA_SECTION_NODE, PROCESSING_INSTRUCTION_NODE].some((kind) => kind === last.nodeType);
}
