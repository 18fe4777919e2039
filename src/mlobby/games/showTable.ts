import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CVListTables } from '../../overall/elements/tables/CVListTables';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { parseIntDef } from '../../overall/object/parseIntDef';
import type { CTTableData } from '../../overall/struct/games/CTTableData';

type TIsRobot = (uid: number) => boolean;

/** Shows a table of a room in a list. */
export function showTable(list: CVListTables, table: CTTableData, isRobot: TIsRobot): void {
  const people = table.m_players.map((uid, index) => ({ uid: parseIntDef(uid), grate: table.m_grates[index] }));
  const players = people.filter(({ uid }) => !isRobot(uid));
  const { friend, social } = findFriends(table);
  list.setEl(
    table.m_id,
    table.m_placeCount,
    players.length,
    players.map(({ grate }) => grate),
    table.m_exiters.length,
    people.length - players.length,
    table.m_hasSpectators ? table.m_spectators.length > 0 : null,
    table.m_bet,
    table.m_private,
    table.m_closed,
    friend,
    social,
    describeTimes(table),
  );
}

/** Those who watch count only where no friend plays. */
export function findFriends(table: CTTableData): { friend: boolean; social: boolean } {
  const among = (uids: readonly string[], vids: readonly string[]) => ({
    friend: uids.some((uid) => CElementsConst.isFriend(uid)),
    social: uids.some((uid, index) => !!vids[index] && CElementsConst.isFriendsSoc(vids[index], uid)),
  });
  const players = among(table.m_players, table.m_players_v);
  if (players.friend) return players;
  const watchers = among(table.m_spectators, table.m_spectators_v);
  return { friend: watchers.friend, social: players.social || watchers.social };
}

/** Where a turn has no time of its own, the other clock begins anew with each turn, and is no reserve. */
function describeTimes(table: CTTableData): string {
  if (table.m_timeTurn <= 0) return '';
  const turn = describeTime('TABLE_LIST_TURN_TIME', table.m_timeTurn);
  const game = describeTime('TABLE_LIST_GAME_TIME', table.m_timeRound);
  return [turn, game].filter(Boolean).join(' · ');
}

/** Non-breaking spaces hold a value together with its unit. */
function describeTime(key: string, seconds: number): string {
  if (seconds <= 0) return '';
  const isMinutes = seconds >= 60 && seconds % 60 === 0;
  const unit = isMinutes ? 'TABLE_LIST_MINUTES' : 'TABLE_LIST_SECONDS';
  const count = String(isMinutes ? seconds / 60 : seconds);
  const time = CELanguageConst.getLanguageStr(unit).replace('{count}', count);
  return CELanguageConst.getLanguageStr(key).replace('{time}', time).replaceAll(' ', '\u00a0');
}
