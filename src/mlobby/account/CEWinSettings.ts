import { CTAndroidAPI } from '../../android/CTAndroidAPI';
import { CTBaseConst } from '../../base/CTBaseConst';
import type { Button } from '../../overall/elements/controls/Button';
import { ComboBox } from '../../overall/elements/controls/ComboBox';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { saveFields } from '../../overall/struct/store/gameFields';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CESettingsSize, type TSize } from './CESettingsSize';
import { canChooseOldClient, chooseOldClient } from './oldClient';
import { setFontSize, setFrameHeight } from './settingsSizes';

const CHAT_MODES = 3;
const THEMES = 6;

const FRAME_HEIGHT: TSize = {
  ...{ field: 'm_social_ok_size_app', min: 600, max: 2000, step: 50 },
  ...{ getAuto: CTBaseConst.getOKSizeAuto, get: CTBaseConst.getOKSizeCur, set: setFrameHeight },
};
const FONT_SIZE: TSize = {
  ...{ field: 'm_mobile_size_rem_app', min: 8, max: 12, step: 1 },
  ...{ getAuto: CTBaseConst.getSizeRemAuto, get: CTBaseConst.getSizeRemCur, set: setFontSize },
};

/** What the player sets for this browser or device. Every change counts, and is stored, at once. */
export class CEWinSettings extends CEDialogWinBase {
  static readonly DEF_ID_WINDOW_SETTINGS = 'vm_dialog_win_setings';
  // The template names the other texts.
  static readonly prf_navigator_panel_all_config = 'prf_navigator_panel_all_config';
  static readonly LOBBY_SETTINGS_OLD_VER_ACTIVE = 'LOBBY_SETTINGS_OLD_VER_ACTIVE';
  static readonly LOBBY_SETTINGS_OLD_VER_ERROR = 'LOBBY_SETTINGS_OLD_VER_ERROR';

  private readonly m_language = ComboBox.newComboBox(this.getHtmlObject<HTMLSelectElement>('vm_eo_box'));
  /** What a change of each radio button and check box does. */
  private readonly m_changes = new Map<unknown, () => void>();
  private readonly m_sizes: CESettingsSize[] = [];
  private m_old_ver: Button | null = null;
  private m_lobby: CVLobby | null = null;
  private m_fun_update: () => void = () => undefined;

  /** `fun_update` brings the lobby in line with the settings. */
  initSetings(lobby: CVLobby, fun_update: () => void): void {
    this.m_lobby = lobby;
    this.m_fun_update = fun_update;
    const update = CTEvent.CBind(lobby, fun_update);
    this.initBase('', '', true, '', '', 0, 0, true, update, update);
    this.listenElement(this.m_display, CTEvent.EVENT_CHANGE, this.onChange);
    this.initLanguages();
    this.initChoice('eo_setings_chat_', CHAT_MODES, CTBaseConst.getChatTypeWork(), this.onChangeChat);
    this.initCheck('eo_setings_chat_one_my', CTBaseConst.getChatMesOnlyMy(), this.onChangeChatMes);
    this.initChoice('eo_setings_colors_', THEMES, CTBaseConst.getColorsTypeWork(), this.onChangeColors);
    this.initChoice('eo_setings_speek_', 2, CTSoundConst.isEnabled() ? 0 : 1, this.onChangeDynamic);
    this.initDevice();
    this.initFrame();
    this.initOldClient();
    this.updateLanguage();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.EVENT_CHANGE, this.onChange);
    for (const part of [this.m_language, this.m_old_ver, ...this.m_sizes]) part?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage(
      CELanguageConst.getLanguageStr(CEWinSettings.prf_navigator_panel_all_config),
      CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_WINDOW_BUTTON_OK),
    );
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    this.updateLang();
  }

  updateLang(): void {
    this.m_language?.setSelectedItem(CELanguageConst.getCurLanguage());
  }

  /** Host and path of the club's group in the network around the client; empty: none. */
  getGroupUrl(): string {
    if (CTBaseConst.isSocialsVK()) return CTBaseConst.getParametrStr('VK_GROUP_URL');
    return CTBaseConst.isSocialsOK() ? CTBaseConst.getParametrStr('OK_GROUP_URL') : '';
  }

  private initLanguages(): void {
    if (!this.m_language) return;
    this.m_language.initComboBox();
    for (const { m_name, m_code } of CELanguageConst.getLangArr()) this.m_language.addItem(m_name, m_code, m_name);
    this.listenTo(this.m_language, CTEvent.EVENT_CHANGE, this.onChangeLanguage);
  }

  /** The groups of phones and tablets. */
  private initDevice(): void {
    const isMobile = CTBaseConst.isMobilDevice();
    const setFont = (size: number): void => {
      setFontSize(size);
      this.m_lobby?.onResizeWindow();
    };
    this.initSize('eo_size_mobil_rem', isMobile && CTBaseConst.isReSizeRem(), { ...FONT_SIZE, set: setFont });
    this.showGroup('eo_settings_game', isMobile);
    this.initCheck('eo_setings_game_hand_one_click', CTBaseConst.getSettingsGameOneClick(), this.onChangeGameOneClick);
    this.initCheck('eo_setings_game_hand_resize', CTBaseConst.getSettingsGameResizeHand(), this.onChangeGameHandResize);
    if (!this.showGroup('eo_rotations_mobil', CTBaseConst.isPlatformAndroidApp())) return;
    this.initCheck('eo_setings_rotations_mobil', CTAndroidAPI.settings_getOrientations(), this.onChangeRotationsMobil);
  }

  /** The groups of a social network's frame. */
  private initFrame(): void {
    const isDesk = !CTBaseConst.isMobilDevice();
    this.showGroup('eo_scroll_social', CTBaseConst.isSocials() && isDesk);
    this.initCheck('eo_setings_social_scroll_app', CTBaseConst.getSocialScrollOnlyApp(), this.onChangeScroll);
    this.initSize('eo_size_social_ok', CTBaseConst.isSocialsOK() && isDesk, FRAME_HEIGHT);
    const group = this.getGroupUrl();
    if (!this.showGroup('eo_social_group_goto', CTBaseConst.isSocials() && group !== '')) return;
    const scheme = CTBaseConst.isPlatformVKNative() ? 'vk' : 'https';
    this.getHtmlObject('eo_button_social_group')?.setAttribute('href', `${scheme}://${group}`);
  }

  /** A network's page chooses the previous client by a cookie; the site has an address for it. */
  private initOldClient(): void {
    const byCookie = canChooseOldClient();
    const byLink = !CTBaseConst.isSocials() && !CTBaseConst.isMobilDevice();
    this.showGroup('eo_old_flash_ver', byCookie || byLink);
    this.showGroup('eo_button_load_old_url', byLink);
    if (!this.showGroup('eo_button_load_old', byCookie)) return;
    this.m_old_ver = this.newPart(null, this.m_display, 'eo_button_load_old');
    this.listenPress(this.m_old_ver, this.onClickOldVer);
  }

  private showGroup(className: string, isShown: boolean): boolean {
    CVObject.setVisibleD(this.getHtmlObject(className), isShown);
    return isShown;
  }

  /** Radio buttons whose classes end in their values; the first stands for a value that has none. */
  private initChoice(prefix: string, count: number, value: number, change: (value: number) => void): void {
    const radios = Array.from({ length: count }, (_, index) => this.getHtmlObject<HTMLInputElement>(prefix + index));
    const chosen = radios[value] ?? radios[0];
    if (chosen) chosen.checked = true;
    for (const [index, radio] of radios.entries()) this.m_changes.set(radio, () => change.call(this, index));
  }

  private initCheck(className: string, value: boolean, change: (value: boolean) => void): void {
    const box = this.getHtmlObject<HTMLInputElement>(className);
    if (!box) return;
    box.checked = value;
    this.m_changes.set(box, () => change.call(this, box.checked));
  }

  private initSize(className: string, isShown: boolean, size: TSize): void {
    const block = this.getHtmlObject(className);
    if (!this.showGroup(className, isShown) || !block) return;
    this.m_sizes.push(new CESettingsSize(block, size, (field, value) => this.store(field, value)));
  }

  private store(field: string, value: number | string | boolean): void {
    if (this.m_lobby) saveFields(this.m_lobby.lobby().getShared(), CVLobbyConst.NAME_LOBBY, { [field]: value });
  }

  private onChange(event: Event): void {
    this.m_changes.get(event.target)?.();
  }

  private onChangeChat(mode: number): void {
    CTBaseConst.setChatTypeWork(mode);
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_GAME_LIST);
    this.store('m_workchat', mode);
    this.m_fun_update();
  }

  private onChangeChatMes(only: boolean): void {
    CTBaseConst.setChatMesOnlyMy(only);
    this.store('m_my_mess', only);
    this.m_fun_update();
  }

  /** The click comes after the switch: it is heard when sounds go on, not when they go off. */
  private onChangeDynamic(choice: number): void {
    CTSoundConst.setSound(choice === 0);
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_GAME_LIST);
    this.store('m_dynamic', choice === 0);
    this.m_fun_update();
  }

  private onChangeColors(theme: number): void {
    CTBaseConst.setColorsTypeWork(theme);
    this.store('m_indfon', theme);
    this.m_fun_update();
  }

  private onChangeScroll(only: boolean): void {
    CTBaseConst.setSocialScrollOnlyApp(only);
    this.store('m_social_scroll_only_app', only);
  }

  private onChangeGameOneClick(oneClick: boolean): void {
    CTBaseConst.setSettingsGameOneClick(oneClick);
    this.store('m_settings_game_one_click_app', oneClick);
  }

  private onChangeGameHandResize(resize: boolean): void {
    CTBaseConst.setSettingsGameResizeHand(resize);
    this.store('m_settings_game_resize_hand_app', resize);
  }

  private onChangeRotationsMobil(isAllowed: boolean): void {
    if (isAllowed) CTAndroidAPI.settings_enableOrientations();
    else CTAndroidAPI.settings_disableOrientations();
  }

  /** The lobby hears of the new language and stores it. */
  private onChangeLanguage(): void {
    const code = String(this.m_language?.selectedItemData ?? '');
    if (!code || code === CELanguageConst.getCurLanguage()) return;
    CELanguageConst.setCurLanguage(code);
    this.updateLanguage();
  }

  private onClickOldVer(): void {
    const { LOBBY_SETTINGS_OLD_VER_ACTIVE, LOBBY_SETTINGS_OLD_VER_ERROR } = CEWinSettings;
    const key = chooseOldClient() ? LOBBY_SETTINGS_OLD_VER_ACTIVE : LOBBY_SETTINGS_OLD_VER_ERROR;
    this.getHtmlObject('eo_old_flash_ver')?.setAttribute('data-vm-text', key);
    this.updateLanguage();
  }
}
