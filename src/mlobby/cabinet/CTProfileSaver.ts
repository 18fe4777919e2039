import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinPassChange } from '../../overall/elements/account/CEWinPassChange';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { readFields, readTyped, type TTypedFields, typeFields } from '../../overall/elements/windows/typedFields';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTUserSelfInfo } from '../../overall/struct/CTUserSelfInfo';
import { CTUser } from '../../overall/struct/user/CTUser';
import { showBox } from '../lobbyWindows';
import { SAVE_ERRORS, showCabinetError } from './cabinetErrors';
import { TAB } from './cabinetTab';
import type { ICabinet } from './ICabinet';

/** What the player has changed and not saved. */
export interface TTypedProfile {
  /** Of the two pages that can be edited. */
  readonly fields: readonly TTypedFields[];
  readonly avatar: number;
  /** The tab in view. */
  readonly tab: string;
  /** What stands in the window for a new password; null: nothing. */
  readonly password: TTypedFields | null;
}

/** Saves what the player has changed in the own cabinet. After a refusal all that was typed is still there. */
export class CTProfileSaver extends CTObject {
  /** What follows the save that is under way. */
  private m_on_saved: (() => void) | null = null;
  private m_password_win: CEWinPassChange | null = null;

  constructor(
    private readonly m_win: ICabinet,
    private readonly m_user: CTUser,
  ) {
    super();
    this.listenTo(m_user, CTUser.EVENT_PROFILE_SAVE, this.onProfileSave);
  }

  isChange(): boolean {
    const { m_tab1_info, m_tab2_profile } = this.m_win.m_tabs;
    return m_tab1_info.isChange() || m_tab2_profile.isChange();
  }

  /** What is being filled in: the profile, or the window over it. */
  getForm(): Element | null {
    return this.m_password_win?.display() ?? this.m_win.display();
  }

  /** Null: all is saved. */
  getTyped(): TTypedProfile | null {
    const { m_tab1_info, m_tab2_profile, m_cur_tab } = this.m_win.m_tabs;
    const fields = [m_tab1_info, m_tab2_profile].map((form) => readFields(form.display()));
    const password = readTyped(this.m_password_win?.display() ?? null);
    return password || this.isChange() ? { fields, avatar: m_tab1_info.avatar, tab: m_cur_tab, password } : null;
  }

  /** Changes the profile once more as the player had done before. */
  type({ fields, avatar, tab, password }: TTypedProfile): void {
    const { m_tab1_info, m_tab2_profile, m_cur_tab } = this.m_win.m_tabs;
    for (const [index, form] of [m_tab1_info, m_tab2_profile].entries()) typeFields(form.display(), fields[index]);
    m_tab1_info.avatar = avatar;
    if (m_cur_tab === TAB.INFO) this.m_win.setTab(tab); // else the player came for another one
    if (password) this.onClickPassword(password);
  }

  /** Points out the first fault, that of the shown tab before the other's. */
  check(): boolean {
    const { m_tab1_info, m_tab2_profile, m_cur_tab } = this.m_win.m_tabs;
    const forms = [[TAB.INFO, m_tab1_info] as const, [TAB.INFO_DOP, m_tab2_profile] as const];
    if (m_cur_tab === TAB.INFO_DOP) forms.reverse();
    const [tab, form] = forms.find(([, one]) => !one.isAvalibleData(false)) ?? [];
    if (!tab || !form) return true;
    this.m_win.setTab(tab);
    form.isAvalibleData();
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR_SWIM);
    return false;
  }

  /** The remember box is a matter of this device; the server never hears of it. */
  applyRemember(): void {
    const info = this.m_win.m_tabs.m_tab1_info;
    if (CTBaseConst.isSocials() || !info.isNoSendChange()) return;
    const lobby = this.m_win.m_lobby.lobby();
    lobby.saveLogin(info.getSave());
    info.setSave(lobby.getShared().fsave);
    this.m_win.updateCommit();
  }

  saveTabs(onSaved: () => void): void {
    const { m_tab1_info, m_tab2_profile } = this.m_win.m_tabs;
    const data = this.m_user.getUserInfo();
    m_tab1_info.setData(data);
    m_tab2_profile.setData(data);
    this.send(data, onSaved);
  }

  /** Asks for a new one. `typed` stood in the window before. */
  onClickPassword(typed: TTypedFields = []): void {
    const view = this.m_win.m_lobby;
    const win = new CEWinPassChange(view.load(CEWinPassChange.DEF_ID_WINDOW_CHANGE_PASS));
    win.initWinPass(this.m_user.password);
    this.listenTo(win, CElementsConst.EVENT_OK, this.onPasswordChange);
    typeFields(win.display(), typed);
    view.m_windows.open(win);
    this.m_password_win = win;
  }

  private onPasswordChange({ context }: CTEvent<string>): void {
    if (this.m_win.isWaiting()) return;
    const data = Object.assign(this.m_user.getUserInfo(), { m_password: context });
    this.send(data, () => this.onPasswordSaved());
  }

  private onPasswordSaved(): void {
    const view = this.m_win.m_lobby;
    if (view.lobby().getShared().fsave) view.lobby().saveLogin(true);
    showBox(view, { text: CELanguageConst.getLanguageStr('WIN_CHANGE_PASS_DONE') });
  }

  private send(data: CTUserSelfInfo, onSaved: () => void): void {
    this.m_user.setUserInfo(data);
    if (!this.m_user.doProfileSave()) return;
    this.m_on_saved = onSaved;
    this.m_win.setWaiting(true);
  }

  private onProfileSave({ error }: CTEvent): void {
    const onSaved = this.m_on_saved;
    if (!onSaved) return;
    this.m_on_saved = null;
    this.m_win.setWaiting(false);
    if (error) showCabinetError(this.m_win.m_lobby, error, SAVE_ERRORS);
    else onSaved();
  }
}
