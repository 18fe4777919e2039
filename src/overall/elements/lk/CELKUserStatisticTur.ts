/*
 * Lays out tournament prizes per game, with the title first and then one cell for each place. New
 * data replaces the old text and updateLanguage follows at once. Header and rows are built by the
 * same helper, so their columns cannot drift apart.
 */
import { CELanguageConst } from '../../language/CELanguageConst';
import type { CTNode } from '../../object/CTNode';
import type { CTUserInfo } from '../../struct/CTUserInfo';
import { readInt } from '../../struct/requestNode';
import { CELKStatTable, type TCell } from './CELKStatTable';

const PLACES = ['1', '2', '3'];

/** First, second and third places in tournaments; a game without any is left out. */
export class CELKUserStatisticTur extends CELKStatTable {
  constructor(table: Element) {
    super(table);
    this.updateLanguage();
  }

  updateData(data: CTUserInfo): void {
    this.m_data = data.m_gamestat_tur ?? '';
    this.updateLanguage();
  }

  protected getEmptyKey(): string {
    return 'WIN_LK_NO_PRIZES';
  }

  protected getHeader(): TCell[] {
    const column = CELanguageConst.getLanguageStr(CELanguageConst.WIN_LK_COUNT_TUR_WIN);
    const title = CELanguageConst.getLanguageStr(CELanguageConst.WIN_LK_NAME_GAME_TUR);
    // One translated pattern serves all three headings, with "1", "2" or "3" put in for the mark.
    return toCells(title, (place) => column.replace('{place}', place));
  }

  protected getRow(game: CTNode, title: string): TCell[] | null {
    // Counts of 2, 0 and 1 add up to 3 and keep the row; a sum of 0 gives null.
    const prizes = PLACES.reduce((sum, place) => sum + readInt(game, `win${place}`), 0);
    return prizes === 0 ? null : toCells(title, (place) => game.getAttr(`win${place}`));
  }
}

function toCells(title: string, getText: (place: string) => string): TCell[] {
  const places = PLACES.map((place): TCell => [getText(place), `vmcl_lk_stat_tur_th_win${place}`]);
  return [[title, 'vmcl_lk_stat_tur_th_name'], ...places];
}
