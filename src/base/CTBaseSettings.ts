import { CTChatFlood } from '../overall/elements/chat/CTChatFlood';
import { CTWheelScroll } from '../overall/elements/lists/CTWheelScroll';
import { CTBaseFiles } from './CTBaseFiles';

/** The player's interface settings that several screens read. The lobby restores them, the settings window changes them. */
export class CTBaseSettings extends CTBaseFiles {
  static readonly TYPE_WORK_CHAT_ENABLED = 0;
  static readonly TYPE_WORK_CHAT_PRIVATE = 1;
  static readonly TYPE_WORK_CHAT_DISABLE = 2;

  static readonly TYPE_WORK_COLORS_DUSK = 0;
  static readonly TYPE_WORK_COLORS_WHITE = 1;
  static readonly TYPE_WORK_COLORS_GREEN = 2;
  static readonly TYPE_WORK_COLORS_BROWN = 3;
  static readonly TYPE_WORK_COLORS_BLACK = 4;
  static readonly TYPE_WORK_COLORS_MULTI = 5;

  private static m_chat_type = CTBaseSettings.TYPE_WORK_CHAT_ENABLED as number;
  private static m_chat_only_my = false;
  private static m_colors_type = CTBaseSettings.TYPE_WORK_COLORS_DUSK as number;
  private static m_ok_size_auto = 0;
  private static m_ok_size_cur = 0;
  private static m_one_click = false;
  private static m_resize_hand = false;
  private static m_scroll_only_app = true;
  private static readonly m_chat_flood = new CTChatFlood();
  private static readonly m_wheel_scroll = new CTWheelScroll();

  static getChatTypeWork(): number {
    return CTBaseSettings.m_chat_type;
  }

  static setChatTypeWork(type: number): void {
    CTBaseSettings.m_chat_type = type;
  }

  static isDisableChat(): boolean {
    return CTBaseSettings.m_chat_type === CTBaseSettings.TYPE_WORK_CHAT_DISABLE;
  }

  /** Whether private messages are accepted from friends only. */
  static isChatAnyContact(): boolean {
    return CTBaseSettings.m_chat_type === CTBaseSettings.TYPE_WORK_CHAT_PRIVATE;
  }

  static getChatMesOnlyMy(): boolean {
    return CTBaseSettings.m_chat_only_my;
  }

  static setChatMesOnlyMy(only: boolean): void {
    CTBaseSettings.m_chat_only_my = only;
  }

  static getColorsTypeWork(): number {
    return CTBaseSettings.m_colors_type;
  }

  static setColorsTypeWork(type: number): void {
    CTBaseSettings.m_colors_type = type;
  }

  /** Height of the application's window inside OK, in pixels: as measured, and as in use. */
  static getOKSizeAuto(): number {
    return CTBaseSettings.m_ok_size_auto;
  }

  static setOKSizeAuto(height: number): void {
    CTBaseSettings.m_ok_size_auto = height;
  }

  static getOKSizeCur(): number {
    return CTBaseSettings.m_ok_size_cur;
  }

  static setOKSizeCur(height: number): void {
    CTBaseSettings.m_ok_size_cur = height;
  }

  static getSettingsGameOneClick(): boolean {
    return CTBaseSettings.m_one_click;
  }

  static setSettingsGameOneClick(oneClick: boolean): void {
    CTBaseSettings.m_one_click = oneClick;
  }

  static getSettingsGameResizeHand(): boolean {
    return CTBaseSettings.m_resize_hand;
  }

  static setSettingsGameResizeHand(resize: boolean): void {
    CTBaseSettings.m_resize_hand = resize;
  }

  /** Asked before each chat message: false when the player writes too fast. */
  static sendChatMess(): boolean {
    return CTBaseSettings.m_chat_flood.sendChatMess();
  }

  /** Whether the wheel scrolls inside the client only, not the social network's page around it. */
  static getSocialScrollOnlyApp(): boolean {
    return CTBaseSettings.m_scroll_only_app;
  }

  static setSocialScrollOnlyApp(only: boolean): void {
    CTBaseSettings.m_scroll_only_app = only;
    CTBaseSettings.m_wheel_scroll.disableScroll(only);
  }
}
