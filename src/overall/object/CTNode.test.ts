/*
 * Runs CTNode against small XML strings and compares return values, attributes and printed trees.
 * A lookup fills a second handle, usually called `out`, and this handle shares the element with
 * the tree, so later checks on either one show whether a node was referenced, copied or moved.
 * Many expectations sit in one array whose calls run from left to right, and some depend on the
 * change made just before them.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CTNode } from './CTNode';

afterEach(() => {
  vi.restoreAllMocks();
});

/**
 * The first branch is empty and the third also has a proxy, so the result 1, 2 shows that a dead
 * end is passed over and later branches are not merged in.
 */
const NET = `<?xml version="1.0"?>
<net>
  <proxies/>
  <proxies><proxy id="1"/><note/><proxy id="2"/></proxies>
  <proxies><proxy id="3"/></proxies>
</net>`;

function ids(list: CTNode[] | null): string[] | undefined {
  return list?.map((node) => node.getAttr('id'));
}

test('a path takes the first branch that leads on, and of it all ends', () => {
  const net = new CTNode(NET);
  const out = new CTNode();
  expect(ids(net.getNodes('proxies.proxy'))).toEqual(['1', '2']);
  expect(ids(net.getNodes('net/proxies/proxy', true, '/'))).toEqual(['1', '2']);
  expect(net.getNodes('net', true)?.[0].getName()).toBe('net');
  expect(net.getNode('proxies.proxy', out) && out.getAttr(0)).toBe('1');
  // Names in a path are case-sensitive, and an empty step matches nothing.
  for (const path of ['', 'proxies..proxy', 'proxies.', 'Proxies', 'proxies.none']) {
    expect(net.isNode(path), path).toBe(false);
    expect(net.getNode(path, out), path).toBe(false);
  }
  // The failed lookups above left `out` on proxy 1.
  expect(out.getAttr('id')).toBe('1');
});

test('an index counts elements only', () => {
  const net = new CTNode(NET);
  const out = new CTNode();
  // The line breaks between the branches are text nodes and do not count, so the valid indexes are
  // 0 to 2.
  expect([net.getNodeCount(), net.getNodeName(2), net.getNodeName(3), net.getNodeName(-1)]).toEqual([
    3,
    'proxies',
    null,
    null,
  ]);
  expect(net.getNode(1, out) && out.getNodeCount()).toBe(3);
  // A node without child elements gives null, not an empty array.
  expect(net.getNode(0, out) && out.getChildren()).toBe(null);
});

test('a request is built and printed compactly', () => {
  const user = new CTNode('<user/>');
  const item = new CTNode();
  expect(user.addAttr('sid', 'a"&<b')).toBe(true);
  expect(user.addAttr('key', 12)).toBe(true);
  expect(user.addAttr('sid', 'x')).toBe(false);
  // `item` now refers to the appended element itself, so the attribute added next appears in the
  // output of `user`.
  expect(user.addNode('item', null, item)).toBe(true);
  item.addAttr('n', null);
  // The data is parsed as markup: `&amp;` is text already escaped and `<b>` becomes an element,
  // whereas attribute values are escaped on printing.
  expect(user.addNode('text', 'x &amp; <b>y</b>')).toBe(true);
  expect(user.toString()).toBe(
    '<user sid="a&quot;&amp;&lt;b" key="12"><item n=""/><text>x &amp; <b>y</b></text></user>',
  );
  expect(user.getLength()).toBe(user.toString().length);
});

test('attributes are read, written and taken out by name and by position', () => {
  const node = new CTNode('<a x="Yes" y="2"/>');
  // Values compare without regard to case, but a missing attribute does not equal an empty string.
  expect([node.isAttrValue('x', 'yES'), node.isAttrValue('z', ''), node.isAttr('z')]).toEqual([true, false, false]);
  expect([node.getAttr(1), node.getAttr(2), node.getAttr(''), node.getAttrName(0)]).toEqual(['2', '', '', 'x']);
  expect([node.setAttr('x', 'no'), node.setAttr(1, 3), node.setAttr(9, 3), node.setAttr('x', null)]).toEqual([
    true,
    true,
    true,
    false,
  ]);
  expect(node.setAttr('a b', 1)).toBe(false);
  // Once x is cut, y moves from position 1 to 0, which is why delAttr(0) succeeds and nothing
  // remains.
  expect([node.cutAttr('x'), node.cutAttr('x'), node.delAttr(0), node.getAttrCount()]).toEqual(['no', null, true, 0]);
});

test('a text that is no XML leaves the node empty and no secret on the console', () => {
  // The spy silences the console and keeps its calls for the checks below.
  const line = vi.spyOn(console, 'error').mockReturnValue();
  const node = new CTNode('<a/>');
  expect(node.fromXML(`<a password="hush">${'x'.repeat(5000)}`)).toBe(false);
  expect(node.isInit()).toBe(false);
  const [report, text] = line.mock.calls.map(([entry]) => String(entry));
  expect(report).toMatch(/^Parse Error: ./);
  expect(text).toMatch(/^Node Error string: <a password="/);
  expect(text).not.toContain('hush');
  expect(text.length).toBeLessThanOrEqual('Node Error string: '.length + 1024);
  expect([CTNode.isParseXML('<a>'), CTNode.isParseXML(''), CTNode.isParseXML(5), CTNode.isParseXML('<a/>')]).toEqual([
    false,
    false,
    false,
    true,
  ]);
  // Still two calls, both from fromXML: isParseXML reports nothing for bad input.
  expect(line).toHaveBeenCalledTimes(2);
});

test('an empty node answers everything and changes nothing', () => {
  const node = new CTNode();
  // A new handle stands for an empty document and so counts as initialised; only clear() makes it
  // null.
  expect([node.isInit(), node.getAttrCount(), node.getNodeCount(), node.addAttr('a', 1)]).toEqual([true, 0, 0, false]);
  node.clear();
  node.setData('x');
  node.setName('b');
  expect([node.isInit(), node.getName(), node.getData(), node.toString(), node.toPrint()]).toEqual([
    false,
    null,
    '',
    '',
    '',
  ]);
  expect([node.addNode('a'), node.getNode(0, node), node.isName('a'), node.getNodes('a')]).toEqual([
    false,
    false,
    false,
    null,
  ]);
});

test('a lookup gives a reference, a copy stands alone', () => {
  const root = new CTNode('<a><b/></a>');
  const out = new CTNode();
  root.copyNode('b', out);
  out.setAttr('x', 1);
  expect(root.toString()).toBe('<a><b/></a>');
  // Unlike the copy above, this handle points into the tree, so the same setAttr call now shows in
  // `root`.
  root.getNode('b', out);
  out.setAttr('x', 1);
  expect(root.toString()).toBe('<a><b x="1"/></a>');
});

test('nodes move from tree to tree', () => {
  const from = new CTNode('<a><b><c/></b><d/></a>');
  const to = new CTNode('<z/>');
  const out = new CTNode();
  // Only direct children can be cut, and c lies one level deeper.
  expect(from.cutNode('b.c', out)).toBe(false);
  expect(from.movNode('b', to)).toBe(true);
  expect(from.getNode('d', out) && to.addNode(out)).toBe(true);
  expect([from.toString(), to.toString()]).toEqual(['<a/>', '<z><b><c/></b><d/></z>']);
  expect([to.cutNode(1, out), out.getName(), to.delNode('b'), to.delNode('b')]).toEqual([true, 'd', true, false]);
});

test('a node that cannot be taken in stays where it is', () => {
  const from = new CTNode('<a><b><c/></b></a>');
  const full = new CTNode();
  const below = new CTNode();
  // A document accepts a single root element, so `full` has no room for b.
  full.addNode('root');
  from.getNode('b.c', below);
  // The other two refusals would put a node below its own descendant; appendChild throws before it
  // detaches anything, and the tree stays whole.
  expect([from.movNode('b', full), from.movNode('b', below), below.addNode(from)]).toEqual([false, false, false]);
  expect(from.toString()).toBe('<a><b><c/></b></a>');
});

test('new text replaces the old behind the children', () => {
  const node = new CTNode('<a>x<b>in</b><![CDATA[raw]]>y</a>');
  expect([node.getData(), node.getTextContent(), node.isData('XY')]).toEqual(['xy', 'xinrawy', true]);
  // Only plain text nodes are removed: the CDATA section has another node type and survives.
  node.setData('new <');
  expect(node.toString()).toBe('<a><b>in</b><![CDATA[raw]]>new &lt;</a>');
});

test('a renamed node takes the child elements along', () => {
  const root = new CTNode('<mpc><ok id="1">text<hands/></ok></mpc>');
  const node = new CTNode();
  root.getNode('ok', node);
  // The new element is not put in the old one's place: `root` keeps ok with its id and text but
  // loses hands, which has moved.
  node.setName('csc');
  expect([node.toString(), root.toString()]).toEqual(['<csc><hands/></csc>', '<mpc><ok id="1">text</ok></mpc>']);
});

// An element that holds only text stays on one line, and attribute values appear unescaped, so the
// result is for reading, not for parsing again.
test.each([
  ['<a><b/><c>x</c></a>', '<a>\n  <b/>\n  <c>x</c>\n</a>'],
  ['<a>t</a>', '<a>t</a>'],
  ['<a q="1&amp;2"><!--n--></a>', '<a q="1&2">\n  <!--n-->\n</a>'],
  ['<a><b/><![CDATA[d]]><?p i?></a>', '<a>\n  <b/>\n  <![CDATA[d]]></a>'],
])('%s is printed for the log', (xml, text) => {
  expect(new CTNode(xml).toPrint()).toBe(text);
});
