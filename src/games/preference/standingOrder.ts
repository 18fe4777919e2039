/*
 * Works out from the stored state what to show as a seat's last word, when the bid or answer
 * itself was not heard.
 */
import type { CTPreferencePlace } from './CTPreferencePlace';
import { CTPreferenceConst as Pref } from './elements/CTPreferenceConst';

const MISERES = [Pref.GAME_ORDER_MIZER, Pref.GAME_ORDER_MIZER_NO_PRI];

/** A seat's last word as a whole state tells it; 0 for none. */
export function standingOrder(seat: CTPreferencePlace): number {
  const table = seat.logicTable();
  const { m_gstate: state, m_valueorder: contract } = table;
  if (state < Pref.GAME_STAT_HAGGLE || state > Pref.GAME_STAT_MY_GAME) return 0;
  if (state === Pref.GAME_STAT_HAGGLE) return seat.m_oldanswer;
  if (seat.m_type === Pref.GAME_TYPE_PLAY_ORDER) return contract;
  // Must follow the declarer's test, or the declarer of a misère would be shown as passing too.
  if (state < Pref.GAME_STAT_WHIST || (table.isPlaying() && MISERES.includes(contract))) return Pref.GAME_ORDER_PASS;
  if (seat.m_type === Pref.GAME_TYPE_PLAY_NONE) return seat.m_oldanswer;
  return seat.m_type === Pref.GAME_TYPE_PLAY_VIST ? Pref.GAME_ORDER_VIST : Pref.GAME_ORDER_PASS;
}
