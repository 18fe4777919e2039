import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import type { TEid } from '../../overall/elements/lists/CEListElement';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';

const NO_PICTURE = 'img/svg/avatars/none.svg';
const LAST_PRIZE = 3;

/** A place of a top and who holds it. */
export interface TTopPlace {
  readonly m_place: number;
  readonly m_user: CTUserInfo;
  /** Whose picture and nick are shown: the signed-in player's may be newer than the file's. */
  readonly m_face: Pick<CTUserInfo, 'm_avatar' | 'getHtmlNick'>;
}

/** A row of a rating top. Its data is a `TTopPlace`. */
export class CEUserTopElement extends CHIconLabel {
  override initData(eid: TEid, data: unknown = null): boolean {
    const isDrawn = data === this.getData();
    super.initData(eid, data);
    if (data && !isDrawn) this.draw(data as TTopPlace);
    return true;
  }

  updatAva(address: string): void {
    this.setIcon(address, NO_PICTURE);
  }

  updatNick(markup: string): void {
    this.requirePart('eo_nickname').innerHTML = markup;
  }

  private draw({ m_place, m_user, m_face }: TTopPlace): void {
    this.requirePart('eo_place').textContent = String(m_place);
    this.requirePart('eo_value').textContent = String(m_user.m_rating);
    this.m_display?.classList.toggle('cl_top_prize', m_place <= LAST_PRIZE);
    this.updatAva(CElementsConst.getUrlAvatar(m_face.m_avatar, m_user.m_id));
    this.updatNick(m_face.getHtmlNick());
    this.drawChange(m_user.m_rating_real);
  }

  private drawChange(change: number): void {
    const part = this.requirePart('eo_change');
    part.textContent = change > 0 ? `+${change}` : String(change || '');
    part.classList.toggle('cl_top_change_plus', change > 0);
    part.classList.toggle('cl_top_change_min', change < 0);
  }
}
