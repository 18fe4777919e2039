import { CTConvParam } from '../../overall/convention/CTConvParam';
import { CTConvValParam } from '../../overall/convention/CTConvValParam';
import { CTNode } from '../../overall/object/CTNode';
import { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { CTRoomData } from '../../overall/struct/games/CTRoomData';
import { CTTitle } from '../../overall/struct/navigator/CTTitle';
import { readInt } from '../../overall/struct/requestNode';

/** What the games file tells: which games there are, how the menu groups and orders them, what their tables offer. */
export interface THandlersFile {
  readonly titles: CTTitle[];
  readonly handlers: Map<string, CTHandlerData>;
  /** Id → title ids. */
  readonly sorts: Map<string, string[]>;
  readonly filtrs: Map<string, string[]>;
}

/** Throws a `SyntaxError` that names the element when something else stands where a game is expected. */
export function readHandlers(text: string, getSavedRoom: (handler: string) => unknown): THandlersFile {
  const root = new CTNode(text);
  const file: THandlersFile = {
    titles: [],
    handlers: new Map(),
    sorts: readLists(root, 'sorts', 'sort'),
    filtrs: readLists(root, 'filtrs', 'filtr'),
  };
  const list = root.getNodes('handlers')?.[0] ?? refuse(root);
  for (const node of childrenOf(list)) {
    const title = parsingTitle(node, node.isName('title') ? CTTitle.TYPE_GROUP : CTTitle.TYPE_HANDLER);
    const games = title.m_type === CTTitle.TYPE_GROUP ? childrenOf(node) : [node];
    for (const game of games) title.addHandler(addHandler(file, game));
    if (title.m_handler) title.m_cur_room_id = toRoomTab(getSavedRoom(title.m_handler.m_name));
    file.titles.push(title);
  }
  return file;
}

export function parsingTitle(node: CTNode, type: number = CTTitle.TYPE_HANDLER): CTTitle {
  return new CTTitle(node.getAttr('id'), type, null, node.getAttr('filtrs'));
}

export function parsingHandler(node: CTNode): CTHandlerData {
  const handler = new CTHandlerData(node.getAttr('id'));
  handler.m_fseetables = readInt(node, 'seetabs') > 0;
  handler.m_convention.push(...(node.getNodes('convention.param') ?? []).map(parsingParam));
  if (node.isNode('rooms')) readRooms(handler, node);
  return handler;
}

function addHandler(file: THandlersFile, node: CTNode): CTHandlerData {
  const handler = parsingHandler(node.isName('handler') ? node : refuse(node));
  file.handlers.set(handler.m_name, handler);
  return handler;
}

function refuse(node: CTNode): never {
  throw new SyntaxError(`EROR PARSING handlers node = ${node}`);
}

function childrenOf(node: CTNode): CTNode[] {
  const children = node.getChildren();
  if (!children) throw new Error(`nothing in ${node}`);
  return children;
}

function readLists(root: CTNode, group: string, name: string): Map<string, string[]> {
  const lists = root.getNodes(group)?.[0]?.getNodes(name) ?? [];
  return new Map(
    lists.filter((node) => node.getAttr('id')).map((node) => [node.getAttr('id'), node.getAttr('arr').split(',')]),
  );
}

function parsingParam(node: CTNode): CTConvParam {
  const param = new CTConvParam();
  param.m_id = node.getAttr('id');
  param.m_name = node.getAttr('name');
  param.m_mask = node.getAttr('mask');
  param.m_formul = node.getAttr('formul');
  param.m_default = readInt(node, 'default');
  param.m_values.push(...(node.getChildren() ?? []).map(parsingValue));
  return param;
}

function parsingValue(node: CTNode): CTConvValParam {
  const value = new CTConvValParam();
  value.m_set = node.getAttr('set');
  value.m_name = node.getAttr('name');
  value.m_mask = node.getAttr('mask');
  value.m_set_mask = node.getAttr('set_mask');
  value.m_add_mask = node.getAttr('add_mask');
  return value;
}

/** Rooms that are known before the server names them. */
function readRooms(handler: CTHandlerData, node: CTNode): void {
  const rooms = node.getNodes('rooms.room');
  if (!rooms) throw new Error(`no room in ${node}`);
  for (const item of rooms) {
    const id = readInt(item, 'id');
    const known = handler.findRoom(id);
    const room = known ?? new CTRoomData();
    room.m_id = id;
    room.m_handle = handler;
    room.m_maska = item.getAttr('maska');
    if (!known) handler.m_rooms.push(room);
  }
}

/** The rooms that have a tab; anything else is the first. */
function toRoomTab(saved: unknown): number {
  const room = Number(saved);
  return room >= 1 && room <= 4 ? room : 1;
}
