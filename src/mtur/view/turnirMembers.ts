import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTNode } from '../../overall/object/CTNode';
import { parseIntDef } from '../../overall/object/parseIntDef';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTTurnir } from '../CTTurnir';
import type { TPrize } from './CTTurMessages';
import type { CTTurnirPlayer } from './CTTurnirPlayer';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';
import { setAwaited } from './turnirWaits';

/** Somebody has entered the tournament or left it. Of watchers the chat room tells. */
export function onMemberUpdate(view: CVNavigatorTurnir, message: CTNode): void {
  const gone = childNode(message, 'usr_del');
  const change = gone ?? childNode(message, 'usr_add');
  const node = change && childNode(change, 'user');
  const user = view.m_players.readUser(node);
  if (!node || !user || change?.getAttr('w') === '1') return;
  if (gone) dropPlayer(view, user.m_id);
  else view.m_players.addNewPlayer(user, node);
  view.updateCountPlayers();
}

/** Somebody else has begun to take part, or only watches now. The own change comes as an answer. */
export function onRoleChange(view: CVNavigatorTurnir, message: CTNode, plays: boolean): void {
  const node = childNode(message, 'user');
  if (node && node.getAttr('uid') !== view.m_people.getSelfId()) setRole(view, node, plays);
}

export function setRole(view: CVNavigatorTurnir, node: CTNode, plays: boolean): void {
  const user = view.m_players.readUser(node);
  if (!user) return;
  if (plays) {
    view.m_watchers.del(user.m_id);
    view.m_players.addNewPlayer(user, node);
  } else {
    view.m_players.delPlayer(user.m_id);
    view.m_watchers.set(user);
  }
  view.updateCountPlayers();
}

/** A player has a final place. */
export function onFinish(view: CVNavigatorTurnir, message: CTNode): void {
  const node = childNode(message, 'user');
  const user = view.m_players.readUser(node);
  if (!node || !user) return;
  const player = view.m_players.get(user.m_id);
  CElementsConst.delBlockChat(user.m_id);
  if (player) {
    player.parseUser(node);
    const prize = award(view.m_tur, user, player.m_finish);
    const isNews = finish(view, player, user, readInt(node, 'leave') > 0);
    if (isNews && player.m_self) view.m_messages.tellResult(prize);
    else if (isNews && prize) view.m_messages.tellOthersPrize(prize);
  }
  view.m_buttons.updateSysButtons();
}

/** Qualifying is over for all these. An entry is an id, and behind a colon whether the player has left. */
export function onQualifyingFinish(view: CVNavigatorTurnir, message: CTNode): void {
  const entries = (message.getNodes('users.usr') ?? []).flatMap((node) => node.getAttr('ids').split(','));
  for (const [uid, leave] of entries.map((entry) => entry.split(':'))) {
    const player = view.m_players.get(uid);
    if (!player) continue;
    CElementsConst.delBlockChat(uid);
    player.m_finish = CTTurnir.TUR_STEP_OTBOR;
    const isNews = finish(view, player, view.m_people.cache.isInfoGame(uid) ?? player, parseIntDef(leave) > 0);
    if (isNews && player.m_self) view.m_messages.tellResult(null, true);
  }
  view.m_buttons.updateSysButtons();
}

/** Once bets are taken, who leaves stays on the list. */
function dropPlayer(view: CVNavigatorTurnir, uid: string): void {
  const state = view.m_tur?.m_state;
  CElementsConst.delBlockChat(uid);
  if (state === CTTurnir.TURNIR_STATUS_RUN || state === CTTurnir.TURNIR_STATUS_TOTE) {
    view.m_players.change(uid, { m_out: true });
  } else view.m_players.delPlayer(uid);
}

/** Puts the user among the results where the place has prizes. */
function award(tur: CTTurnir | null, user: CTUserInfo, place: number): TPrize | null {
  const wins = place > 0 ? tur?.m_wins.get(place) : null;
  if (!tur || !wins) return null;
  tur.m_results ??= new Map();
  tur.m_results.set(place, user.clone());
  return { user, place, wins: [...wins] };
}

/** The player watches from now on, or has left. False for one who was watching already. */
function finish(view: CVNavigatorTurnir, player: CTTurnirPlayer, user: CTUserInfo, hasLeft: boolean): boolean {
  const isNews = !view.m_watchers.has(player.m_id);
  view.m_players.change(player.m_id, { m_ntable: 0, m_wait_users: null });
  if (!isNews || !hasLeft) view.m_watchers.set(user);
  if (player.m_self) {
    view.m_players.m_self_players = false;
    CElementsConst.setDisableBlockChat();
    setAwaited(view, player, null);
  }
  return isNews;
}
