import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CVObject } from '../../visuals/CVObject';
import type { CTTurnir } from '../CTTurnir';
import { CETurResultElement } from '../windows/CETurResultElement';

/** The podium of a tournament that is over. */
export class CVTurWinners extends CVObject {
  private readonly m_win_pl1 = newBadge();
  private readonly m_win_pl2 = newBadge();
  private readonly m_win_pl3 = newBadge();
  private readonly m_badges = [this.m_win_pl1, this.m_win_pl2, this.m_win_pl3];

  constructor(display: HTMLElement) {
    super();
    this.create(display);
    this.m_win_pl1.setPlace1();
    this.m_win_pl2.setPlace2();
    this.m_win_pl3.setPlace3();
    this.m_win_pl2.setMarginTop_1rem();
    this.m_win_pl3.setMarginTop_1rem();
  }

  override onDestroy(): void {
    for (const badge of this.m_badges) badge.destroy();
    super.onDestroy();
  }

  setWinsPlayers(tur: CTTurnir): void {
    const list = this.requirePart('eo_list_wins');
    const title = CELanguageTurnir.getLanguageStr(CELanguageTurnir.TUR_TITLE_RESULT_TURNIR);
    this.requirePart('eo_text_wins').textContent = title;
    CVObject.removeAllChildren(list);
    this.m_badges.forEach((badge, index) => {
      const user = tur.m_results?.get(index + 1);
      const element = badge.displayHTML();
      if (!user || !element) return;
      badge.setWinner(user);
      badge.setWins(tur.m_wins.get(index + 1) ?? [], tur.getBanck());
      CVObject.appendChildLUL(list, element);
    });
  }
}

function newBadge(): CETurResultElement {
  const badge = new CETurResultElement(CTBaseConst.getTemplateHTMLs(CETurResultElement.ID_TEMPLATE));
  badge.visibleWins(true);
  return badge;
}
