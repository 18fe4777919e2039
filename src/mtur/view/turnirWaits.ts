import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { turText } from '../turText';
import type { CTTurnirPlayer } from './CTTurnirPlayer';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';
import { CVTurnirConst } from './CVTurnirConst';
import { getNameStep } from './getNameStep';

/** Seconds by which the next game is asked for before the server stops waiting. */
const TIME_AHEAD = 10;

/** The server seats the own player. */
export function onJoin(view: CVNavigatorTurnir, message: CTNode): void {
  const table = childNode(message, 'table');
  if (!table) return;
  const own = view.m_players.getSelfPlayer();
  if (own) {
    // before the old table is left, which would bring up what has waited for that
    view.m_messages.clear();
    own.m_wait = 0;
    setAwaited(view, own, null);
    view.m_buttons.updateSysButtons();
  }
  view.m_play.join(table);
}

/** The own next table is full. */
export function onWaitTime(view: CVNavigatorTurnir, message: CTNode): void {
  const own = view.m_players.getSelfPlayer();
  const node = childNode(message, 'wait');
  if (own && node) startWait(view, own, readInt(node, 'time'));
}

/** `seconds`: how long the server waits for the player. */
export function startWait(view: CVNavigatorTurnir, own: CTTurnirPlayer, seconds: number): void {
  own.m_wait = Math.max(seconds - TIME_AHEAD, 1);
  own.m_dop_tur = false;
  view.m_messages.endWait();
  view.m_buttons.startTimerButton(CVTurnirConst.NAME_BUTTON_NEXT_TUR, own.m_wait);
  view.m_buttons.updateSysButtons();
  view.m_standing.redraw();
  view.m_play.tellCall('TUR_NOTICE_GAME_SOON', () => view.m_standing.describeOpponents(own));
}

/** The own player goes on, and the opponents are still playing. */
export function onWaitGame(view: CVNavigatorTurnir, message: CTNode): void {
  const own = view.m_players.getSelfPlayer();
  const node = childNode(message, 'wait');
  if (!own || !node) return;
  own.m_wait = 0;
  setAwaited(view, own, CTFunStat.setMas(node.getAttr('plrs'), CTFunStat.SET_MAS_STRING));
  view.m_messages.tellWait(describeWait(node), readInt(node, 'dtur') > 0);
  view.m_buttons.updateSysButtons();
}

/** The own player has lost in qualifying, and may be among the best who did. */
export function onWaitQualifying(view: CVNavigatorTurnir): void {
  const own = view.m_players.getSelfPlayer();
  if (!own) return;
  own.m_dop_tur = true;
  view.m_standing.redraw();
  view.m_messages.tellWait(turText(CELanguageTurnir.TUR_TEXT_WAIT_DOP_TUR));
}

/** Marks whom the own player waits for, in the list and at their tables. */
export function setAwaited(view: CVNavigatorTurnir, own: CTTurnirPlayer, uids: string[] | null): void {
  own.m_wait_users = uids;
  own.m_dop_tur = false;
  view.m_players.m_list_pl_control.updateRamka(uids);
  view.m_tables.updateMarks();
}

function describeWait(node: CTNode): string {
  const step = readInt(node, 'tur');
  if (readInt(node, 'dtur') > 0) return turText(CELanguageTurnir.TUR_TEXT_WAIT_OPPONENT_DOP_TUR);
  if (step <= 0) return turText(CELanguageTurnir.TUR_TEXT_WAIT_OPPONENT);
  return turText(CELanguageTurnir.TUR_TEXT_WAIT_NEXT_TUR, { tur: getNameStep(step) });
}
