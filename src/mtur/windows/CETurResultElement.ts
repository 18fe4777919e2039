import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEAvatar } from '../../overall/elements/people/CEAvatar';
import { parseIntDef } from '../../overall/object/parseIntDef';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CVObject } from '../../visuals/CVObject';

const CLASS_MARGIN = 'cl_margtop_1rem';

/** What a badge needs of a prize. */
export interface TPrize {
  getNameLang(bank: number): string;
}

/** A player on a prize place: avatar, cup, the place's number and the first two prizes. Its owner may fill it anew. */
export class CETurResultElement extends CVObject {
  static readonly ID_TEMPLATE = 'vm_lib_template_el_win_place';

  private readonly m_avatar: CEAvatar;
  private readonly m_cubok_div: HTMLElement;
  private readonly m_num_div: HTMLElement | null;
  private readonly m_txt_wins_div: HTMLElement | null;
  private readonly m_txt_win1: HTMLElement | null;
  private readonly m_txt_win2: HTMLElement | null;

  constructor(display: Element | null) {
    super();
    this.create(display);
    const [avatar, cup] = [this.getHtmlObject('eo_avatar'), this.getHtmlObject('eo_tur_pl_cub')];
    if (!avatar || !cup) throw new Error('The badge of a prize place has no eo_avatar or no eo_tur_pl_cub');
    this.m_avatar = new CEAvatar(avatar);
    this.m_cubok_div = cup;
    this.m_num_div = this.getHtmlObject('eo_tur_pl_num');
    this.m_txt_wins_div = this.getHtmlObject('eo_place_wins');
    this.m_txt_win1 = this.getHtmlObject('eo_tur_win_1');
    this.m_txt_win2 = this.getHtmlObject('eo_tur_win_2');
    this.setWins([]);
  }

  override onDestroy(): void {
    this.m_avatar.destroy();
    super.onDestroy();
  }

  /** `bank`: the coins of which a prize may be a share. */
  setWins(wins: readonly TPrize[], bank = 0): void {
    [this.m_txt_win1, this.m_txt_win2].forEach((line, index) => {
      const text = wins[index]?.getNameLang(bank) ?? '';
      if (line) line.textContent = text && `+${text}`;
    });
  }

  /** Only the first three places have a look; any other changes nothing. */
  setPlace(place: number): void {
    if (![1, 2, 3].includes(place)) return;
    if (this.m_num_div) this.m_num_div.className = `cl_tur_place_${place}`;
    this.m_cubok_div.className = `cl_tur_cobok_${place}`;
  }

  setPlace1(): void {
    this.setPlace(1);
  }

  setPlace2(): void {
    this.setPlace(2);
  }

  setPlace3(): void {
    this.setPlace(3);
  }

  setMarginTop_1rem(): void {
    this.m_display?.classList.add(CLASS_MARGIN);
  }

  unMarginTop_1rem(): void {
    this.m_display?.classList.remove(CLASS_MARGIN);
  }

  visibleWins(visible: boolean): void {
    CVObject.setVisibleD(this.m_txt_wins_div, visible);
  }

  visibleNum(visible: boolean): void {
    CVObject.setVisibleD(this.m_num_div, visible);
  }

  /** With the nick in the colour of the status, and the photo fetched anew. */
  setWinner(user: CTUserInfo): void {
    const url = CElementsConst.getUrlAvatar(user.m_avatar, parseIntDef(user.m_id), false);
    this.setAvatar(user.getHtmlNick(), url, user.m_id);
  }

  /** `name` is markup, with the player's text in it escaped. */
  setAvatar(name: string, url: string, uid = '', things = ''): void {
    this.m_avatar.setName(name);
    this.m_avatar.setImage(url, uid, things);
  }
}
