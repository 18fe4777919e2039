import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CELKUserInfo } from '../../overall/elements/lk/CELKUserInfo';
import { CELKUserThings } from '../../overall/elements/lk/CELKUserThings';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import { CNHandler } from '../../overall/network/CNHandler';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTRequests } from '../../overall/struct/CTRequests';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CTUserItem } from '../../overall/struct/CTUserItem';
import type { CTUserSelfInfo } from '../../overall/struct/CTUserSelfInfo';
import { requestNode } from '../../overall/struct/requestNode';
import { CTUser } from '../../overall/struct/user/CTUser';
import { CVLobbyConst } from '../CVLobbyConst';
import { showBox } from '../lobbyWindows';
import { CTAvatarUpload } from './CTAvatarUpload';
import { CTProfileSaver, type TTypedProfile } from './CTProfileSaver';
import { DELETE_ERRORS, showCabinetError, UPLOAD_ERRORS } from './cabinetErrors';
import { TAB } from './cabinetTab';
import type { ICabinet, IProfile } from './ICabinet';

const FORM = 'profile';

/** The signed-in player's own profile in a cabinet. */
export class CTOwnProfile extends CTObject implements IProfile {
  m_data: CTUserSelfInfo;
  readonly actions = new Map<string, () => void>([
    [CELKUserInfo.EID_PASWORD_CHANGE, () => this.m_saver.onClickPassword()],
    [CELKUserInfo.EID_STATUS_CHANGE, () => this.getPayStatus()],
    [CELKUserInfo.EID_CONVERT_FREG, () => this.convertFReg()],
    [CELKUserThings.EID_DEL_THING, () => this.askDeleteThing()],
  ]);
  readonly m_saver: CTProfileSaver;
  private readonly m_upload = new CTAvatarUpload();
  /** The tabs that have asked for their statistics. */
  private readonly m_asked = new Set<string>();

  constructor(
    private readonly m_win: ICabinet,
    private readonly m_user: CTUser,
    private readonly m_handler_thing: CTRequests | null,
  ) {
    super();
    const { m_tab1_info, m_tab3_stat, m_tab4_stat_tur } = m_win.m_tabs;
    this.m_saver = new CTProfileSaver(m_win, m_user);
    this.m_data = this.showAccount();
    if (!CTBaseConst.isSocials()) m_tab1_info.setSave(m_win.m_lobby.lobby().getShared().fsave);
    m_tab3_stat.updateData(this.m_data, true, true);
    m_tab4_stat_tur.updateData(this.m_data);
    this.showThings(this.m_data);
    this.listenTo(m_tab1_info, CElementsConst.EVENT_LOAD_AVATAR, this.onLoadAvatar);
    this.listenTo(m_user, CTUser.EVENT_GAME_STAT_GET, this.onStatGame);
    this.listenTo(m_user, CTUser.EVENT_GAME_STAT_TUR_GET, this.onStatGameTur);
    this.listenTo(m_user, CTUser.EVENT_PROFILE_LOAD, this.onProfileLoad);
    m_win.m_lobby.m_forms.watch(this, {
      id: FORM,
      getTyped: () => {
        // who closes the profile gives the nick up: saved along with the rest, it stays for a month
        if (this.isDestroy()) m_tab1_info.dropNick();
        return this.m_saver.getTyped();
      },
      reopen: m_win.m_lobby.onShowLK,
      getRoot: () => this.m_saver.getForm(),
    });
  }

  override onDestroy(): void {
    this.m_upload.abandon();
    this.m_saver.destroy();
    super.onDestroy();
  }

  /** All is saved, or given up. */
  dropTyped(): void {
    this.m_win.m_lobby.m_forms.drop(this);
  }

  /** The player goes on with what was not saved when the connection was lost, or the window closed. */
  restore(): void {
    const typed = this.m_user.isProfile() && this.m_win.m_lobby.m_forms.take<TTypedProfile>(FORM);
    if (typed) this.m_saver.type(typed);
  }

  /** Known statistics show at once; they are asked for once more, since games may have been played since. */
  load(tab: string): void {
    const { m_tab3_stat, m_tab4_stat_tur } = this.m_win.m_tabs;
    const isAsked = this.m_asked.has(tab);
    this.m_asked.add(tab);
    if (tab === TAB.STAT) m_tab3_stat.updateData(this.m_user, false, true);
    if (tab === TAB.STAT && !(isAsked && m_tab3_stat.isStateGame())) this.m_user.doStatGame();
    if (tab === TAB.STAT_TUR && !(isAsked && m_tab4_stat_tur.isStateGame())) this.m_user.doStatGameTur();
  }

  getThingsOwner(): CTUserInfo {
    return this.m_user.getUserInfo();
  }

  showThings(owner: CTUserInfo): void {
    this.m_win.m_tabs.m_tab5_thing.updateData(owner, true);
    this.m_win.m_tabs.m_tab1_info.setThings(owner.m_things);
  }

  /** OK: `close` runs when nothing is left unsaved. */
  saveAndClose(close: () => void): void {
    if (this.m_saver.isChange() && !this.m_saver.check()) return;
    this.m_saver.applyRemember();
    const end = (): void => {
      this.dropTyped();
      close();
    };
    if (this.m_saver.isChange()) this.m_saver.saveTabs(end);
    else {
      CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
      end();
    }
  }

  /** Saves and stays. */
  commit(): void {
    if (!this.m_saver.check()) return;
    this.m_saver.applyRemember();
    if (!this.m_saver.isChange()) return;
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_saver.saveTabs(() => {
      this.m_data = this.showAccount();
      this.m_win.updateCommit();
    });
  }

  private showAccount(): CTUserSelfInfo {
    const data = this.m_user.getUserInfo();
    this.m_win.m_tabs.m_tab1_info.init(data, true);
    this.m_win.m_tabs.m_tab2_profile.init(data, true);
    return data;
  }

  /** The window may be opened before profile and things have come. */
  private onProfileLoad(): void {
    if (!this.m_saver.isChange()) this.m_data = this.showAccount();
    if (!this.m_win.m_tabs.m_tab5_thing.getCurItem()) this.showThings(this.m_user);
    this.restore();
  }

  private onStatGame(): void {
    this.m_win.m_lobby.lobby().cacheUsers.addStatGame(this.m_user.m_id, this.m_user.m_gamestat);
    this.m_win.m_tabs.m_tab3_stat.updateData(this.m_user, true, false);
  }

  private onStatGameTur(): void {
    this.m_win.m_lobby.lobby().cacheUsers.addStatGameTur(this.m_user.m_id, this.m_user.m_gamestat_tur);
    this.m_win.m_tabs.m_tab4_stat_tur.updateData(this.m_user);
  }

  private onLoadAvatar({ context: file }: CTEvent<File | null>): void {
    if (CTBaseConst.isSocialsOK()) {
      this.m_win.m_tabs.m_tab1_info.hidenLoadLabel();
      this.m_user.setUpdateNewLoadAvatar();
    } else if (file) {
      this.m_win.setWaiting(true);
      this.m_upload.send(file, this.m_win.m_session.key ?? '', (error) => this.onUpload(error));
    }
  }

  private onUpload(error: number): void {
    const info = this.m_win.m_tabs.m_tab1_info;
    this.m_win.setWaiting(false);
    if (error) {
      info.clearInputAvatar();
      showCabinetError(this.m_win.m_lobby, error, UPLOAD_ERRORS);
    } else {
      info.setNewAvatar();
      this.m_win.eventCast(CElementsConst.EVENT_LOAD_IMAGE);
    }
  }

  private getPayStatus(): void {
    const view = this.m_win.m_lobby;
    const goToCash = (): void => {
      this.m_win.onCancel(); // first: a tab that closes brings back the one before it
      view.setActiveCash();
    };
    if (CTBaseConst.isSocials()) view.onShowBalancePay();
    else this.confirm(CELanguageConst.LOBBY_NAME_WINDOW_MESSAGE, CELanguageConst.WIN_LK_GOTO_CASH_PAY_STATUS, goToCash);
  }

  private convertFReg(): void {
    if (!CTBaseConst.isFastReg(this.m_user.login)) return;
    this.m_win.onCancel();
    CElementsConst.funSocialUserLogin(CVLobbyConst.FASTREG_CONVERT);
  }

  /** The thing is the one asked about, also when a gift has cleared the choice meanwhile. */
  private askDeleteThing(): void {
    const item = this.m_win.m_tabs.m_tab5_thing.getCurItem();
    const { LOBBY_NAME_WINDOW_WARNING: title, THINGS_WIN_LK_MESS_DELETE: question } = CELanguageConst;
    if (item) this.confirm(title, question, () => this.sendDeleteThing(item));
  }

  private sendDeleteThing(item: CTUserItem): void {
    if (!this.m_handler_thing) return;
    const request = requestNode('item', { id: item.m_id_item, user: this.m_user.m_id });
    const onEnd = (error: number): void => {
      this.m_win.setWaiting(false);
      if (error) showCabinetError(this.m_win.m_lobby, error, DELETE_ERRORS);
      else this.onThingDeleted(item);
    };
    this.m_win.setWaiting(true);
    const options = { kind: CNHandler.TYPE_SEND_HTTP, onLate: () => this.onThingDeleted(item) };
    this.m_handler_thing.send(CNConst.METHOD_USER_ITEM_DEL, request, onEnd, options);
  }

  private onThingDeleted({ m_id_item }: CTUserItem): void {
    const user = this.m_user;
    user.setItems(user.m_itemsAll?.filter((item) => item.m_id_item !== m_id_item) ?? []);
    this.showThings(user);
    this.m_win.m_lobby.onUpdateAvatar();
  }

  private confirm(name: string, question: string, onYes: () => void): void {
    const { LOBBY_WINDOW_BUTTON_YES: ok, LOBBY_WINDOW_BUTTON_NO: cancel } = CELanguageConst;
    const text = CELanguageConst.getLanguageStr(question);
    showBox(this.m_win.m_lobby, { name, text, ok, cancel, onOk: () => this.isDestroy() || onYes() });
  }
}
