import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEGameResultWin } from '../../overall/elements/tables/CEGameResultWin';
import { CEWinGameScore } from '../../overall/elements/tables/CEWinGameScore';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CETableGame } from './CETableGame';
import { copyWindow } from './CETableWindows';
import type { CTBaseGame, TGamePost } from './CTBaseGame';
import type { ResultUserGame } from './ResultUserGame';
import { resultTable, tellResult } from './resultTable';

/** The result of a game or a tournament match, filled but not open yet. Those who listen hear it at once. */
export function resultWindow(view: CETableGame, rows: readonly ResultUserGame[], sparing: number): CEGameResultWin {
  const base = view.getCore();
  const turnir = base.isTurnir();
  const getText = (key: string): string => base.getLanguageStr(key);
  const [name, text] = turnir ? matchTexts(sparing) : ['GAMES_WIN_GAME_END_NAME', 'GAMES_WIN_GAME_END_TEXT'];
  const bank = view.m_table.getConvention().getBet() * view.m_table.getPlaceCount();
  const table = { turnir, kind: sparing, single: CTBaseConst.isSingleGame(), bank, getText };
  const lines = resultTable(view.getDocument(), rows, table);
  const post = turnir ? null : offerPost(base, rows);
  const win = new CEGameResultWin(copyWindow(base, CElementsConst.VM_LIB_WIN_GAME_RESULT));
  const ok = getText('LOBBY_WINDOW_BUTTON_OK');
  win.m_words = tellResult(rows, table);
  view.m_words.say(win.m_words);
  win.initResult(getText(name), getText(text), ok, lines, post?.m_fun, post?.m_name, post?.m_data);
  return win;
}

/** The score of the running game, filled but not open yet. */
export function scoreWindow(view: CETableGame): CEWinGameScore {
  const base = view.getCore();
  const rows = view.m_places_v.filter((seat) => seat.isGame()).map((seat) => seat.getObjDataScore());
  const win = new CEWinGameScore(copyWindow(base, CElementsConst.VM_LIB_WIN_GAME_RESULT));
  const [name, ok] = ['GAMES_TEXT_SCORE_GAME', 'LOBBY_WINDOW_BUTTON_OK'].map((key) => base.getLanguageStr(key));
  win.initScore(name, ok, view.createColumsScoreGame(), rows);
  return win;
}

function matchTexts(sparing: number): [name: string, text: string] {
  if (sparing === 0) return ['GAMES_WIN_GAME_END_NAME', 'GAMES_WIN_SPARING_NEXT_TEXT'];
  if (sparing === 1 || sparing === 2) return ['GAMES_WIN_SPARING_END_NAME', 'GAMES_WIN_SPARING_END_TEXT'];
  return ['GAMES_WIN_GAME_END_NAME', 'GAMES_WIN_GAME_END_TEXT'];
}

/** A good win may be told to others, when the host knows a way. */
function offerPost(base: CTBaseGame, rows: readonly ResultUserGame[]): TGamePost | null {
  const own = rows.find((row) => CTFunStat.parseIntDef(row.m_id) === base.getUID());
  const isWin = !!own && own.m_reason === 'win' && CTFunStat.parseIntDef(own.m_cash) > 0 && own.m_rate.m_grch > 0;
  CTBaseConst.logDEB(`fpost = ${isWin}`)();
  return isWin ? base.getIsPostGame() : null;
}
