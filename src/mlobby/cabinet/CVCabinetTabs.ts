import { CTBaseConst } from '../../base/CTBaseConst';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CELKUserInfo } from '../../overall/elements/lk/CELKUserInfo';
import { CELKUserInfoSee } from '../../overall/elements/lk/CELKUserInfoSee';
import { CELKUserInfoSeeSocial } from '../../overall/elements/lk/CELKUserInfoSeeSocial';
import { CELKUserInfoSocial } from '../../overall/elements/lk/CELKUserInfoSocial';
import { CELKUserProfile } from '../../overall/elements/lk/CELKUserProfile';
import { CELKUserProfileSocial } from '../../overall/elements/lk/CELKUserProfileSocial';
import { CELKUserStatistic } from '../../overall/elements/lk/CELKUserStatistic';
import { CELKUserStatisticTur } from '../../overall/elements/lk/CELKUserStatisticTur';
import { CELKUserThings } from '../../overall/elements/lk/CELKUserThings';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { TAB } from './cabinetTab';

const BUTTONS = [
  [TAB.INFO, 'eo_btab_binfo'],
  [TAB.INFO_DOP, 'eo_btab_dopinfo'],
  [TAB.STAT, 'eo_btab_stat'],
  [TAB.STAT_TUR, 'eo_btab_stat_tur'],
  [TAB.THINGS, 'eo_btab_things'],
];
const ON_SITE = { Info: CELKUserInfo, InfoSee: CELKUserInfoSee, Profile: CELKUserProfile };
const IN_NETWORK = { Info: CELKUserInfoSocial, InfoSee: CELKUserInfoSeeSocial, Profile: CELKUserProfileSocial };

/** The pages of a cabinet and the buttons above them. Raises "click" with the id of the tab that was pressed. */
export class CVCabinetTabs extends CVObject {
  readonly m_tab1_info: CELKUserInfo;
  readonly m_tab1_info_see: CELKUserInfoSee;
  readonly m_tab2_profile: CELKUserProfile;
  readonly m_tab3_stat: CELKUserStatistic;
  readonly m_tab4_stat_tur: CELKUserStatisticTur;
  readonly m_tab5_thing: CELKUserThings;
  m_cur_tab = '';
  private readonly m_buttons: CHIconLabel[];
  private readonly m_pages: Map<string, CVObject>;

  constructor(root: Element | null) {
    super();
    this.create(root);
    const { Info, InfoSee, Profile } = CTBaseConst.isSocials() ? IN_NETWORK : ON_SITE;
    this.m_tab1_info = new Info(this.requirePart('eo_profil_base_info'));
    this.m_tab1_info_see = new InfoSee(this.requirePart('eo_profil_base_see'));
    this.m_tab2_profile = new Profile(this.requirePart('eo_profil_dop_info'));
    this.m_tab3_stat = new CELKUserStatistic(this.requirePart('eo_stat_div'));
    this.m_tab4_stat_tur = new CELKUserStatisticTur(this.requirePart('eo_stat_tur_div'));
    this.m_tab5_thing = new CELKUserThings(this.requirePart('eo_things_div'));
    this.m_pages = new Map<string, CVObject>([
      [TAB.INFO, this.m_tab1_info],
      [TAB.INFO_DOP, this.m_tab2_profile],
      [TAB.STAT, this.m_tab3_stat],
      [TAB.STAT_TUR, this.m_tab4_stat_tur],
      [TAB.THINGS, this.m_tab5_thing],
    ]);
    this.m_buttons = BUTTONS.map(([eid, className]) => new CHIconLabel(this.requirePart(className), eid));
    for (const button of this.m_buttons) this.listenTo(button, CTEvent.EVENT_CLICK, this.dispatchEvent);
    this.m_tab1_info_see.visible_d = false;
    this.select(TAB.INFO);
  }

  override onDestroy(): void {
    for (const part of [...this.m_buttons, ...this.getTabs()]) part.destroy();
    super.onDestroy();
  }

  /** Of the two first pages one leaves for good. */
  setEdit(edit: boolean): void {
    this.m_pages.set(TAB.INFO, edit ? this.m_tab1_info : this.m_tab1_info_see);
    (edit ? this.m_tab1_info_see : this.m_tab1_info).removeParentChild();
    this.m_display?.classList.toggle('vmcl_lk_see', !edit);
    this.select(TAB.INFO);
  }

  select(tab: string): void {
    if (tab !== this.m_cur_tab) this.requirePart('eo_tabs').scrollTop = 0;
    this.m_cur_tab = tab;
    for (const form of [this.m_tab1_info, this.m_tab2_profile]) form.hideFault();
    for (const [id, page] of this.m_pages) page.visible_d = id === tab;
    for (const button of this.m_buttons) {
      if (button.isEid(tab)) button.setSelect();
      else button.unSelect();
      button.getElement().setAttribute('aria-pressed', String(button.isEid(tab)));
    }
  }

  updateLanguage(): void {
    for (const tab of this.getTabs()) tab.updateLanguage();
  }

  private getTabs() {
    const { m_tab1_info, m_tab1_info_see, m_tab2_profile, m_tab3_stat, m_tab4_stat_tur, m_tab5_thing } = this;
    return [m_tab1_info, m_tab1_info_see, m_tab2_profile, m_tab3_stat, m_tab4_stat_tur, m_tab5_thing];
  }
}
