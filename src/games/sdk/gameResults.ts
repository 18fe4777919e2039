import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt, readText } from '../../overall/struct/requestNode';
import { RateUser } from './RateUser';
import { ResultUserGame } from './ResultUserGame';

/** User id → what the game changed. */
export type TRateMap = Map<string, RateUser>;

/** The changes of ratings that the end of a game reports. */
export function readRates(data: CTNode): TRateMap {
  const rates: TRateMap = new Map();
  for (const node of data.getNodes('rtgs.rtg') ?? []) {
    if (!node.isAttr('user')) continue;
    const rate = new RateUser();
    rate.m_urch = readInt(node, 'urch');
    rate.m_grch = readInt(node, 'grch');
    rate.m_urv = readInt(node, 'urv');
    rate.m_grv = readInt(node, 'grv');
    rates.set(node.getAttr('user'), rate);
  }
  return rates;
}

/** The rows of a game: one for each seat that a player held. */
export function readGameRows(data: CTNode, rates: TRateMap, turnir: boolean): ResultUserGame[] {
  return (data.getNodes('users.user') ?? []).flatMap((user) =>
    (user.getNodes('place') ?? []).map((place) => {
      const row = newRow(user, rates);
      const result = childNode(place, 'result');
      if (!result) return row;
      row.m_cash = result.getAttr('cash');
      row.m_result = result.getAttr('result');
      row.m_reason = result.getAttr('reason');
      if (turnir) row.m_gscore = result.getAttr('gscore');
      return row;
    }),
  );
}

/** The rows of a tournament match. */
export function readSparingRows(data: CTNode, rates: TRateMap): ResultUserGame[] {
  return (data.getNodes('plrs.user') ?? []).map((user) => {
    const row = newRow(user, rates);
    row.m_gscore = user.getAttr('cntw');
    row.m_rategam = user.getAttr('rtgam');
    row.m_result = readInt(user, 'win') > 0 ? 'win' : 'lose';
    if (readInt(user, 'reason') > 0) row.m_result = 'leave';
    return row;
  });
}

/** Whether another game of the match follows. Servers write it at the list of players or at the command itself. */
export function isNextGame(data: CTNode): boolean {
  const users = childNode(data, 'users');
  return readInt(users?.isAttr('next') ? users : data, 'next') > 0;
}

function newRow(user: CTNode, rates: TRateMap): ResultUserGame {
  const row = new ResultUserGame();
  row.m_id = user.getAttr('uid');
  row.m_name = readText(user, 'nick');
  row.m_rate = rates.get(row.m_id) ?? row.m_rate;
  return row;
}
