import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { CTTitle } from '../../overall/struct/navigator/CTTitle';
import { CTTurnir } from '../CTTurnir';

/** An entry of a filter box: the key of its label, and which tournaments it lets pass. */
export interface TFiltrData {
  readonly m_id_lang: string;
  readonly admits: (tur: CTTurnir) => boolean;
}

export const NO_FILTR: TFiltrData = { m_id_lang: '', admits: () => true };

/** The kinds of games, then every game that is played now, by its name. */
export function gameFiltrs(titles: readonly CTTitle[]): TFiltrData[] {
  const ofKind = (word: string): CTTitle[] => titles.filter((title) => title.m_filtrs.split(',').includes(word));
  const games = titles.filter((title) => title.m_active).map((title) => byTitles(nameKey(title), [title]));
  return [
    NO_FILTR,
    byTitles(CELanguageConst.TURNIR_FILTR_NAME_GAME_BOARD, ofKind('table')),
    byTitles(CELanguageConst.TURNIR_FILTR_NAME_GAME_CARDS, ofKind('cards')),
    ...games.sort(sortCompareGame),
  ];
}

export const DAY_FILTRS: readonly TFiltrData[] = [
  NO_FILTR,
  byDay(CELanguageTurnir.TUR_FILTER_NAME_TODAY, 0),
  byDay(CELanguageTurnir.TUR_FILTER_NAME_TOMORROW, 1),
  byDay(CELanguageTurnir.TUR_FILTER_NAME_YESTERDAY, -1),
];

export const STATE_FILTRS: readonly TFiltrData[] = [
  NO_FILTR,
  byState(CELanguageTurnir.TUR_FILTER_NAME_CURRENT, (state) => !CTTurnir.isEnde(state)),
  byState(CELanguageTurnir.TUR_FILTER_NAME_COMPLETED, isCompleted),
  byState(CELanguageTurnir.TUR_FILTER_NAME_PENDING, CTTurnir.isSleep),
  byState(CELanguageTurnir.TUR_FILTER_NAME_OPEN, CTTurnir.isRunTur),
];

function byTitles(key: string, titles: readonly CTTitle[]): TFiltrData {
  const games = new Set(titles.flatMap((title) => title.getHandlers().map((handler) => handler.m_name)));
  return { m_id_lang: key, admits: (tur) => games.has(tur.m_hand_game) };
}

function byDay(key: string, offset: number): TFiltrData {
  const day = (): string => CTFunStat.getSumDayData(new Date(), offset).toDateString();
  return { m_id_lang: key, admits: (tur) => tur.m_dataS?.toDateString() === day() };
}

function byState(key: string, test: (state: number) => boolean): TFiltrData {
  return { m_id_lang: key, admits: (tur) => test(tur.m_state) };
}

function isCompleted(state: number): boolean {
  return state === CTTurnir.TURNIR_STATUS_END || state === CTTurnir.TURNIR_STATUS_CLOSE;
}

function nameKey({ m_name, m_type }: CTTitle): string {
  return (
    m_name + (m_type === CTTitle.TYPE_GROUP ? CELanguageConst.PREFIX_TITLE_NAME : CELanguageConst.PREFIX_GAMES_NAME)
  );
}

function sortCompareGame(a: TFiltrData, b: TFiltrData): number {
  return CELanguageConst.getLanguageStr(a.m_id_lang).localeCompare(CELanguageConst.getLanguageStr(b.m_id_lang));
}
