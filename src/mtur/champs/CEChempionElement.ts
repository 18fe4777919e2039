/*
 * Fills a row element from a championship record. The record is kept as the row's list data, and
 * both the texts and the badges read it back from there, so a row can be given another record at
 * any time. The texts can be rewritten alone when the language changes, while the badges are set
 * when data comes in. A row without a record has blank texts and no badges.
 */
import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import type { TEid } from '../../overall/elements/lists/CEListElement';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTChempion } from '../CTChempion';
import { PRIZE_PLACES } from '../CTTurnirConst';
import { newPlaces } from '../newPlaces';
import { gameName, turText } from '../turText';

/** A row of the list of championships: game, first day, whether it is over, and the three leaders. */
export class CEChempionElement extends CHIconLabel {
  private readonly m_name = this.requirePart('eo_tur_name');
  private readonly m_state = this.requirePart('eo_champ_state');
  private readonly m_places = newPlaces(this.requirePart('eo_tur_params'));

  constructor(element: Element) {
    super(element);
    for (const badge of this.m_places) badge.visibleNum(false);
    this.m_places[0].addStyle('cl_chempions_list_pl1');
    this.m_places[1].addStyle('cl_chempions_list_pl2');
  }

  override onDestroy(): void {
    for (const badge of this.m_places) badge.destroy();
    super.onDestroy();
  }

  getChempion(): CTChempion | null {
    const chemp = this.getData();
    return chemp instanceof CTChempion ? chemp : null;
  }

  /**
   * The base class must store the data first, since everything below reads it through
   * `getChempion`.
   */
  override initData(eid: TEid, data: unknown = null): boolean {
    super.initData(eid, data);
    this.updateLanguageEl();
    for (const place of PRIZE_PLACES) this.showLeader(place);
    return true;
  }

  override clearAll(): void {
    super.clearAll();
    // Data falls back to null here, which blanks the texts and hides the badges of the former
    // record.
    this.initData('');
  }

  override updateLanguageEl(): void {
    const chemp = this.getChempion();
    const values = chemp && { game: gameName(chemp.m_hand_game), data: chemp.getStartStr() };
    this.m_name.textContent = values ? turText(CELanguageTurnir.TUR_CHEMPIONS_TITLE_TUR, values) : '';
    this.m_state.textContent = chemp ? describeState(chemp) : '';
    this.m_display?.classList.toggle('cl_champ_over', !!chemp?.isOver());
  }

  private showLeader(place: (typeof PRIZE_PLACES)[number]): void {
    // Places count from 1, badges from 0. A uid of 0 means that nobody holds the place, so its
    // badge is hidden even if a nick came along.
    const badge = this.m_places[place - 1];
    const { uid = 0, nick = '', avatar = 0 } = this.getChempion()?.getLeader(place) ?? {};
    badge.visible_d = uid > 0;
    if (uid > 0)
      badge.setAvatar(CTBaseConst.convertHtmlText(nick), CElementsConst.getUrlAvatar(avatar, uid), String(uid));
  }
}

function describeState(chemp: CTChempion): string {
  // The end is tested first, or a finished championship that has a leader would read as running.
  if (chemp.isOver()) return turText(CELanguageTurnir.TUR_NAME_STATE_END);
  return turText(chemp.m_uid1 > 0 ? 'TUR_CHEMPIONS_RUN' : 'TUR_CHEMPIONS_NO_LEADERS');
}
