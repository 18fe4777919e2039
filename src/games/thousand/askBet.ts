import type { TTurnValues } from '../sdk/CTPlaceGame';
import type { CESelectWindow } from './CESelectWindow';
import type { TWords } from './CETextLine';
import * as Const from './CTThousandConst';
import type { CTThousandPlace } from './CTThousandPlace';

const REASONS = new Map([
  [Const.TORG_REASON_SETMAX, 'GAMES_TORG_REASON_SETMAX'],
  [Const.TORG_REASON_MARRIAGE, 'GAMES_TORG_REASON_MARRIAGE'],
  [Const.TORG_REASON_NOSCORE, 'GAMES_TORG_REASON_NOSCORE'],
]);

/** Puts the seat's offer into the window. False for an offer that is answered with cards. */
export function askBet(win: CESelectWindow, seat: CTThousandPlace): boolean {
  const { m_gstate: state, m_write } = seat.logicTable();
  const { m_minorder: min, m_maxorder: max, m_steporder: step } = seat;
  const above: TWords = ['GAMES_TORG_ORDER', min - step];
  if (state === Const.GAMES_STATE_TORG) {
    const reason = REASONS.get(seat.m_reasonorder);
    win.setTexts(reason ? [reason] : above, 'GAMES_TH_S_ORDER', 'GAMES_TH_PASS');
    win.setData(min, max, step, !reason, true, !reason);
  } else if (state === Const.GAMES_STATE_SETBET) {
    win.setTexts(above, 'GAMES_TH_S_ORDER', 'GAMES_TH_SET_WRITE');
    win.setData(min, max, step, true, m_write);
  } else if (state === Const.GAMES_STATE_REDEAL) {
    win.setTexts(['GAMES_TH_ISSET_REDEAL'], 'GAMES_TH_SET_REDEAL', 'LOBBY_WINDOW_BUTTON_NO');
    win.setData(1, 1, 1, true, true, false);
  } else return false;
  return true;
}

/** What the window has reported, in the server's words. */
export function writeAnswer(state: string, value: number): TTurnValues[number] {
  if (state === Const.GAMES_STATE_REDEAL) return ['set', value];
  if (value > 0) return ['bet', value];
  return [state === Const.GAMES_STATE_TORG ? 'pass' : 'write', 1];
}
