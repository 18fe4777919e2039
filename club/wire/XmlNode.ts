import { DOMParser, type Element } from '@xmldom/xmldom';
import { WireError } from './WireError';

type Values = Record<string, string | number>;

const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** The one element whose children hold a text: a name in each language. */
const NAMES = 'namelang';

/** One element of a message. Messages hold all else they say in attributes, so there is no text between the elements. */
export class XmlNode {
  constructor(
    readonly name: string,
    readonly attributes: Values = {},
    readonly children: readonly XmlNode[] = [],
    readonly text = '',
  ) {}

  /** Reads one element; throws when the text is not well-formed or says something between the elements. */
  static parse(text: string): XmlNode {
    return XmlNode.read(parseDocument(text));
  }

  private static read(element: Element): XmlNode {
    const children: XmlNode[] = [];
    if (element.parentNode?.nodeName === NAMES) return new XmlNode(element.nodeName, {}, [], element.textContent ?? '');
    for (const child of element.childNodes) {
      if (child.nodeType === child.ELEMENT_NODE) children.push(XmlNode.read(child as Element));
      else if (child.nodeValue?.trim()) throw new WireError(`text inside <${element.nodeName}>`);
    }
    const attributes = [...element.attributes].map((one) => [one.name, one.value]);
    return new XmlNode(element.nodeName, Object.fromEntries(attributes), children);
  }

  /** The attribute's text, empty when it is missing. */
  get(name: string): string {
    return String(this.attributes[name] ?? '');
  }

  /** The attribute as a whole number, 0 when it is missing or none. */
  int(name: string): number {
    return Number.parseInt(this.get(name), 10) || 0;
  }

  has(name: string): boolean {
    return this.attributes[name] !== undefined;
  }

  child(name: string): XmlNode | undefined {
    return this.children.find((child) => child.name === name);
  }

  toString(): string {
    let text = `<${this.name}`;
    for (const [name, value] of Object.entries(this.attributes)) text += ` ${name}="${escapeValue(String(value))}"`;
    const content = escapeValue(this.text) + this.children.join('');
    return content ? `${text}>${content}</${this.name}>` : `${text}/>`;
  }
}

function parseDocument(text: string): Element {
  const stop = (): never => {
    throw new Error();
  };
  try {
    const root = new DOMParser({ onError: stop }).parseFromString(text, 'text/xml').documentElement;
    return root ?? stop();
  } catch {
    throw new WireError('not well-formed'); // the parser's own words can quote a secret
  }
}

/** Everything beyond printable ASCII becomes a reference, so that a pack has as many bytes as characters. */
function escapeValue(value: string): string {
  return value.replace(/[^ !#-%'-;=?-~]/gu, (sign) => ESCAPES[sign] ?? `&#${sign.codePointAt(0)};`);
}

/** Writes an element: `el('room', { id: 1 }, el('table'))`. */
export function el(name: string, attributes: Values = {}, ...children: XmlNode[]): XmlNode {
  return new XmlNode(name, attributes, children);
}
