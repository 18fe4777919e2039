import { childElementAt, childElements, filtrNodes, getNodeXML, isTypeElementNode } from './xmlFind';
import { createElement, isWellFormed, parseXML, printIndented, printXML } from './xmlText';

export type TXmlSource = string | CTNode | Node | null | undefined;
type TNameOrIndex = string | number | null | undefined;

/** Such a child needs no parser. */
const PLAIN_NAME = /^[A-Za-z_][\w.-]*$/;

/**
 * A handle on one node of an XML tree: configuration files and protocol packs are read and built with it.
 * Handles share their tree. Nothing here throws: a failure gives false, "", 0 or null.
 */
export class CTNode {
  /** Null when empty; undefined stands for an empty document that nobody has needed yet. */
  private m_node: Node | null | undefined = null;

  constructor(source: TXmlSource = null) {
    this.init(source);
  }

  static isParseXML(value: unknown): boolean {
    return typeof value === 'string' && isWellFormed(value);
  }

  static isTypeElementNode(kind: number): boolean {
    return isTypeElementNode(kind);
  }

  static convertNodeList(nodes: ArrayLike<Node>): Node[] {
    return Array.from(nodes);
  }

  static findNodes(list: readonly Node[] | null | undefined, name: string | null | undefined): Node[] | null {
    return list && name ? list.filter((node) => node.nodeName === name) : null;
  }

  static filtrNodes(list: readonly Node[] | null | undefined): Node | null {
    return filtrNodes(list);
  }

  /** The nodes that a path such as "proxies.proxy" reaches. */
  static getNodeXML(node: Node | null | undefined, path: string, froot = false, sep = '.'): Node[] | null {
    return getNodeXML(node, path, froot, sep);
  }

  /** Kind 0 gives the parser's nodes, any other kind `CTNode`s. */
  static getNodesXML(node: Node | null, path: string, kind?: 0, froot?: boolean, sep?: string): Node[] | null;
  static getNodesXML(node: Node | null, path: string, kind: number, froot?: boolean, sep?: string): CTNode[] | null;
  static getNodesXML(node: Node | null, path: string, kind = 0, froot = false, sep = '.'): (Node | CTNode)[] | null {
    return asKind(getNodeXML(node, path, froot, sep), kind);
  }

  static getChildrenXML(node: Node | null, kind?: 0): Node[] | null;
  static getChildrenXML(node: Node | null, kind: number): CTNode[] | null;
  static getChildrenXML(node: Node | null, kind = 0): (Node | CTNode)[] | null {
    return asKind(childElements(node), kind);
  }

  static getNodeNumber_Ex(node: Node | null, index: number): Node | null {
    return childElementAt(node, index);
  }

  static getData_ex(node: Node | null | undefined): string {
    let text = '';
    for (let child = node?.firstChild; child; child = child.nextSibling) {
      if (child.nodeType === Node.TEXT_NODE) text += child.nodeValue;
    }
    return text;
  }

  /** Takes out a direct child only. */
  static cutNode_Ex(node: Node | null, nameOrIndex: TNameOrIndex): Node | null {
    const child = findChild(node, nameOrIndex);
    if (!node || child?.parentNode !== node) return null;
    return node.removeChild(child);
  }

  static getAttr_Ex(node: Node | null, nameOrIndex: TNameOrIndex): Attr | null {
    const attribute = findAttribute(node, nameOrIndex);
    return attribute?.ownerElement?.removeAttributeNode(attribute) ?? null;
  }

  isCTNode(): boolean {
    return true;
  }

  /** Without a source it becomes an empty document, a holder for the result of a lookup. */
  init(source: TXmlSource = null): boolean {
    this.m_node = null;
    if (source === null || source === undefined) this.m_node = undefined;
    else if (typeof source === 'string') this.m_node = parseXML(source);
    else if (source instanceof CTNode) this.m_node = source.getXMLNode();
    else if (source instanceof Node) this.m_node = source;
    return this.isInit();
  }

  fromXML(text: string | null | undefined): boolean {
    return text === null || text === undefined ? false : this.init(text);
  }

  clear(): void {
    this.m_node = null;
  }

  delRoot(): void {
    this.clear();
  }

  isInit(): boolean {
    return this.m_node !== null;
  }

  getXMLNode(): Node | null {
    if (this.m_node === undefined) this.m_node = document.implementation.createDocument(null, null);
    return this.m_node;
  }

  getName(): string | null {
    return this.getXMLNode()?.nodeName ?? null;
  }

  isName(name: string | null | undefined): boolean {
    return isSameText(this.getName(), name);
  }

  /** Builds a new element with the child elements of the old one; attributes and text stay behind. */
  setName(name: string): void {
    const node = this.getXMLNode();
    if (!node || !name || node.nodeName === name) return;
    const renamed = createElement(name);
    if (!renamed) return;
    renamed.append(...childElements(node).filter((child) => child instanceof Element));
    this.m_node = renamed;
  }

  /** The node's own text, without that of its children. */
  getData(): string {
    return CTNode.getData_ex(this.getXMLNode());
  }

  getTextContent(): string {
    return this.getXMLNode()?.textContent ?? '';
  }

  isData(text: string | null | undefined): boolean {
    return isSameText(this.getData(), text);
  }

  /** Replaces the node's own text; the new one stands behind the child elements. */
  setData(text: unknown): boolean {
    const node = this.getXMLNode();
    if (!(node instanceof Element)) return true;
    node.normalize();
    for (const child of [...node.childNodes]) if (child.nodeType === Node.TEXT_NODE) child.remove();
    if (text !== null && text !== undefined) node.append(String(text));
    return true;
  }

  toString(): string {
    return this.m_node ? printXML(this.m_node) : '';
  }

  getLength(): number {
    return this.toString().length;
  }

  /** Indented, for the log; what goes to a log is masked there. */
  toPrint(): string {
    const node = this.getXMLNode();
    return node ? printIndented(node) : '';
  }

  /** The data may hold markup. */
  addRoot(name: string | CTNode | null | undefined, data: string | null = null): boolean {
    if (!name) return false;
    return this.init(typeof name === 'string' ? elementText(name, data) : name);
  }

  movRoot(out: CTNode): boolean {
    const node = this.getXMLNode();
    this.clear();
    out.m_node = node;
    return true;
  }

  getRoot(out: CTNode): boolean {
    return this.isInit() && point(out, this.getXMLNode());
  }

  /** Appends a child; a node of another tree moves here. `out` gets the new child. */
  addNode(
    child: string | CTNode | Node | readonly Node[] | null,
    data: string | null = null,
    out: CTNode | null = null,
  ): boolean {
    const node = this.getXMLNode();
    if (!node || !child) return false;
    const list = Array.isArray(child) ? (child as readonly Node[]) : [toNode(child as string | CTNode | Node, data)];
    if (!list.every((item) => append(node, item))) return false;
    if (out) point(out, Array.isArray(child) ? node : list[0]);
    return true;
  }

  /** The first element at the end of a path, or the child element with that index. */
  getNode(nameOrIndex: TNameOrIndex, out: CTNode | null): boolean {
    return point(out, findChild(this.getXMLNode(), nameOrIndex));
  }

  getNodeByPath(path: string, out: CTNode | null): boolean {
    return this.getNode(path, out);
  }

  isNode(path: string): boolean {
    return Boolean(getNodeXML(this.getXMLNode(), path)?.length);
  }

  copyNode(nameOrIndex: TNameOrIndex, out: CTNode | null): boolean {
    return point(out, findChild(this.getXMLNode(), nameOrIndex)?.cloneNode(true));
  }

  cutNode(nameOrIndex: TNameOrIndex, out: CTNode | null): boolean {
    return point(out, out && CTNode.cutNode_Ex(this.getXMLNode(), nameOrIndex));
  }

  delNode(nameOrIndex: TNameOrIndex): boolean {
    return CTNode.cutNode_Ex(this.getXMLNode(), nameOrIndex) !== null;
  }

  /** Moves a direct child to the end of another node; it stays when the other can't take it. */
  movNode(nameOrIndex: TNameOrIndex, out: CTNode | null): boolean {
    const node = this.getXMLNode();
    const child = findChild(node, nameOrIndex);
    const target = out?.getXMLNode();
    return Boolean(target && child && child.parentNode === node && append(target, child));
  }

  getNodes(path: string, froot = false, sep = '.'): CTNode[] | null {
    return CTNode.getNodesXML(this.getXMLNode(), path, 1, froot, sep);
  }

  getChildren(): CTNode[] | null {
    return CTNode.getChildrenXML(this.getXMLNode(), 1);
  }

  getNodeCount(): number {
    return childElements(this.m_node).length;
  }

  getNodeName(index: number): string | null {
    return childElementAt(this.m_node, index)?.nodeName ?? null;
  }

  getNodeData(index: number): string | null {
    const child = childElementAt(this.m_node, index);
    return child && CTNode.getData_ex(child);
  }

  getNodeName_Ex(path: string): Node | null {
    return filtrNodes(getNodeXML(this.getXMLNode(), path));
  }

  getAttr(nameOrIndex: TNameOrIndex): string {
    return findAttribute(this.m_node, nameOrIndex)?.value ?? '';
  }

  /** False when the attribute is there already: its value stays. */
  addAttr(name: string | null | undefined, value: unknown): boolean {
    const node = this.m_node;
    if (!name || !(node instanceof Element) || node.hasAttribute(name)) return false;
    return writeAttribute(node, name, String(value ?? ''));
  }

  setAttr(nameOrIndex: TNameOrIndex, value: unknown): boolean {
    const node = this.m_node;
    if (!(node instanceof Element) || value === null || value === undefined) return false;
    if (typeof nameOrIndex !== 'number') return Boolean(nameOrIndex) && writeAttribute(node, nameOrIndex, value);
    const attribute = findAttribute(node, nameOrIndex);
    if (attribute) attribute.value = String(value);
    return true;
  }

  isAttr(name: string): boolean {
    return findAttribute(this.m_node, name) !== null;
  }

  isAttrValue(name: string, value: string | null | undefined): boolean {
    return isSameText(findAttribute(this.m_node, name)?.value, value);
  }

  cutAttr(nameOrIndex: TNameOrIndex): string | null {
    return CTNode.getAttr_Ex(this.getXMLNode(), nameOrIndex)?.value ?? null;
  }

  delAttr(nameOrIndex: TNameOrIndex): boolean {
    return this.cutAttr(nameOrIndex) !== null;
  }

  getAttrCount(): number {
    return this.m_node instanceof Element ? this.m_node.attributes.length : 0;
  }

  getAttrName(index: number): string | null {
    return findAttribute(this.m_node, index)?.name ?? null;
  }
}

function asKind(list: Node[] | null, kind: number): (Node | CTNode)[] | null {
  if (!list?.length) return null;
  return kind === 0 ? list : list.map((node) => new CTNode(node));
}

/** Leaves `out` as it was when there is nothing to point at. */
function point(out: CTNode | null, node: Node | null | undefined): boolean {
  return Boolean(out && node && out.init(node));
}

function findChild(node: Node | null, nameOrIndex: TNameOrIndex): Node | null {
  if (typeof nameOrIndex === 'number') return childElementAt(node, nameOrIndex);
  return filtrNodes(getNodeXML(node, nameOrIndex));
}

function findAttribute(node: Node | null | undefined, nameOrIndex: TNameOrIndex): Attr | null {
  if (!(node instanceof Element)) return null;
  if (typeof nameOrIndex === 'number') return nameOrIndex < 0 ? null : node.attributes.item(nameOrIndex);
  return nameOrIndex ? node.getAttributeNode(nameOrIndex) : null;
}

function writeAttribute(element: Element, name: string | null | undefined, value: unknown): boolean {
  try {
    element.setAttribute(String(name), String(value));
    return true;
  } catch {
    return false; // not a name
  }
}

function elementText(name: string, data: string | null): string {
  return `<${name}>${data ?? ''}</${name}>`;
}

function toNode(child: string | CTNode | Node, data: string | null): Node | null {
  if (child instanceof CTNode) return child.getXMLNode();
  if (typeof child !== 'string') return child;
  if (!data && PLAIN_NAME.test(child)) return createElement(child);
  return parseXML(elementText(child, data));
}

function append(parent: Node, child: Node | null): boolean {
  if (!(child instanceof Node)) return false;
  try {
    parent.appendChild(child);
    return true;
  } catch {
    return false; // the tree does not allow it, such as a node below itself
  }
}

function isSameText(a: string | null | undefined, b: string | null | undefined): boolean {
  return typeof a === 'string' && typeof b === 'string' && a.toLowerCase() === b.toLowerCase();
}
