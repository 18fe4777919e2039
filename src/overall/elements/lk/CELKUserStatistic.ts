/*
 * Turns one game node into one row of results, with a rating joined in from a separate map.
 * Results and ratings can arrive in different calls to updateData; each call keeps the part it was
 * not asked to take and then runs updateLanguage. Header and rows both follow the same column
 * list.
 */
import { CELanguageConst } from '../../language/CELanguageConst';
import type { CTNode } from '../../object/CTNode';
import type { CTUserInfo } from '../../struct/CTUserInfo';
import { CELKStatTable, type TCell } from './CELKStatTable';

/**
 * The order is binding: getRow pairs its texts with these entries by index.
 */
const COLUMNS = [
  ['name', CELanguageConst.WIN_LK_NAME_GAME],
  ['win', CELanguageConst.WIN_LK_COUNT_WIN],
  ['draw', CELanguageConst.WIN_LK_COUNT_DRAW],
  ['lose', CELanguageConst.WIN_LK_COUNT_LOSE],
  ['rate', CELanguageConst.WIN_LK_COUNT_RATING],
];

/** Games won, drawn and lost, with the rating in each game. */
export class CELKUserStatistic extends CELKStatTable {
  private m_rating: Map<string, number> | null = null;

  constructor(table: Element) {
    super(table);
    this.updateLanguage();
  }

  override clearData(): void {
    super.clearData();
    this.m_rating = null;
  }

  /** Results and ratings come apart; `state` and `rating` say which of them to take. */
  updateData(data: CTUserInfo, state = true, rating = false): void {
    if (state) this.m_data = data.m_gamestat ?? '';
    if (rating && data.m_rating_game) this.m_rating = new Map(data.m_rating_game);
    this.updateLanguage();
  }

  isRatingGame(): boolean {
    // An empty map counts as well; only null means that no ratings were taken.
    return this.m_rating !== null;
  }

  protected getEmptyKey(): string {
    return 'WIN_LK_NO_GAMES';
  }

  protected getHeader(): TCell[] {
    return COLUMNS.map(([column, key]) => [CELanguageConst.getLanguageStr(key), `vmcl_lk_statistic_th_${column}`]);
  }

  protected getRow(game: CTNode, title: string): TCell[] {
    // The game "x" is looked up as "f_x"; one without a rating shows 0.
    const rating = this.m_rating?.get(`f_${game.getAttr('name')}`) ?? 0;
    const texts = [title, game.getAttr('win'), game.getAttr('draw'), game.getAttr('lose'), String(rating)];
    return COLUMNS.map(([column], index) => [texts[index], `vmcl_lk_statistic_td_${column}`]);
  }
}
