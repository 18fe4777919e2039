import type { TextEntry } from '../overall/language/TextTable';
import { CTFunStat } from '../overall/object/CTFunStat';
import type { CTNode } from '../overall/object/CTNode';
import { parseIntDef } from '../overall/object/parseIntDef';
import { CTUserInfo } from '../overall/struct/CTUserInfo';
import { childNode, readInt } from '../overall/struct/requestNode';
import { CTBetData } from './CTBetData';
import { CTWinData, type TWins } from './CTWinData';

/** The composed values in a tournament's node. */

function cut(text: string, separator: string): string[] {
  return CTFunStat.setMas(text, CTFunStat.SET_MAS_STRING, separator);
}

/** "any:500;club:300;bilet:7", or bare coins. */
export function readFees(text: string): CTBetData[] {
  return cut(text, ';')
    .map((piece) => cut(piece, ':'))
    .filter((parts) => parts.length > 0)
    .map((parts) =>
      parts.length > 1 ? new CTBetData(parts[0], parts[1]) : new CTBetData(CTBetData.TYPE_BET_ANY, parts[0]),
    );
}

/** The fee that the bank is reckoned with: the general one sets it, that of a status can only raise it. */
export function referenceFee(fees: readonly CTBetData[]): number {
  let coins = 0;
  for (const { m_type, m_value } of fees) {
    if (m_type === CTBetData.TYPE_BET_ANY) coins = parseIntDef(m_value);
    else if (m_type !== CTBetData.TYPE_BET_BILET) coins = Math.max(coins, parseIntDef(m_value));
  }
  return coins;
}

export function readStatusMask(node: CTNode): number {
  const names = cut(node.getAttr('stat_in'), ',');
  return names.reduce((mask, name) => mask | CTUserInfo.getStatusByName(name), readInt(node, 'mstat'));
}

export function readNames(node: CTNode): TextEntry | null {
  const names = childNode(node, 'namelang');
  if (!names) return null;
  const languages = names.getChildren() ?? [];
  return new Map(languages.map((name) => [name.getName() ?? '', CTFunStat.decodeURL_COI_1251(name.getData())]));
}

/** Prizes come as elements or, failing that, in one attribute. */
export function readPrizes(node: CTNode): TWins {
  const wins = node.getNodes('wins.win');
  if (!wins) return readPrizeText(node.getAttr('wins'));
  return byPlace(wins.map((win) => new CTWinData(readInt(win, 'pl'), win.getAttr('tp'), readInt(win, 'vl'))));
}

/** "1:coins:1000;1:club:30;2:proc:10". */
export function readPrizeText(text: string): TWins {
  const prizes = cut(text, ';')
    .map((piece) => cut(piece, ':'))
    .filter((parts) => parts.length >= 3);
  return byPlace(prizes.map(([place, type, value]) => new CTWinData(parseIntDef(place), type, parseIntDef(value))));
}

function byPlace(prizes: readonly CTWinData[]): TWins {
  const wins = new Map<number, CTWinData[]>();
  for (const prize of prizes) wins.set(prize.m_place, [...(wins.get(prize.m_place) ?? []), prize]);
  return wins;
}

export function readResults(node: CTNode): Map<number, CTUserInfo> | null {
  const users = node.getNodes('results.usr');
  if (!users) return null;
  const rows = users.map((user) => cut(user.getAttr('vs'), ',')).filter((parts) => parts.length >= 2);
  return new Map(rows.map(([place, ...user]) => [parseIntDef(place), readWinner(user)]));
}

function readWinner([id, nick, avatar, status]: readonly string[]): CTUserInfo {
  const user = new CTUserInfo();
  user.m_id = id;
  if (nick !== undefined) user.m_nick = CTFunStat.decodeURL_COI_1251(nick);
  if (avatar !== undefined) user.m_avatar = parseIntDef(avatar);
  if (status !== undefined) user.m_status = status;
  return user;
}
