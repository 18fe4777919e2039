import { CTChatFlood } from '../overall/elements/chat/CTChatFlood';
import { CTWheelScroll } from '../overall/elements/lists/CTWheelScroll';

// The player's interface settings that several screens read. The lobby restores them, the settings window changes
// them. Offered by `CTBaseConst`.

export const TYPE_WORK_CHAT_ENABLED = 0;
export const TYPE_WORK_CHAT_PRIVATE = 1;
export const TYPE_WORK_CHAT_DISABLE = 2;

export const TYPE_WORK_COLORS_DUSK = 0;
export const TYPE_WORK_COLORS_WHITE = 1;
export const TYPE_WORK_COLORS_GREEN = 2;
export const TYPE_WORK_COLORS_BROWN = 3;
export const TYPE_WORK_COLORS_BLACK = 4;
export const TYPE_WORK_COLORS_MULTI = 5;

let chatType = TYPE_WORK_CHAT_ENABLED;
let chatOnlyMy = false;
let colorsType = TYPE_WORK_COLORS_DUSK;
let okSizeAuto = 0;
let okSizeCur = 0;
let playByOneClick = false;
let resizeHand = false;
let scrollOnlyApp = true;
const chatFlood = new CTChatFlood();
const wheelScroll = new CTWheelScroll();

export function getChatTypeWork(): number {
  return chatType;
}

export function setChatTypeWork(type: number): void {
  chatType = type;
}

export function isDisableChat(): boolean {
  return chatType === TYPE_WORK_CHAT_DISABLE;
}

/** Whether private messages are accepted from friends only. */
export function isChatAnyContact(): boolean {
  return chatType === TYPE_WORK_CHAT_PRIVATE;
}

export function getChatMesOnlyMy(): boolean {
  return chatOnlyMy;
}

export function setChatMesOnlyMy(only: boolean): void {
  chatOnlyMy = only;
}

export function getColorsTypeWork(): number {
  return colorsType;
}

export function setColorsTypeWork(type: number): void {
  colorsType = type;
}

/** Height of the application's window inside OK, in pixels: as measured, and as in use. */
export function getOKSizeAuto(): number {
  return okSizeAuto;
}

export function setOKSizeAuto(height: number): void {
  okSizeAuto = height;
}

export function getOKSizeCur(): number {
  return okSizeCur;
}

export function setOKSizeCur(height: number): void {
  okSizeCur = height;
}

export function getSettingsGameOneClick(): boolean {
  return playByOneClick;
}

export function setSettingsGameOneClick(oneClick: boolean): void {
  playByOneClick = oneClick;
}

export function getSettingsGameResizeHand(): boolean {
  return resizeHand;
}

export function setSettingsGameResizeHand(resize: boolean): void {
  resizeHand = resize;
}

/** Asked before each chat message: false when the player writes too fast. */
export function sendChatMess(): boolean {
  return chatFlood.sendChatMess();
}

/** Seconds until the next chat message may be sent. */
export function getChatLockSeconds(): number {
  return chatFlood.getLockSeconds();
}

/** Whether the wheel scrolls inside the client only, not the social network's page around it. */
export function getSocialScrollOnlyApp(): boolean {
  return scrollOnlyApp;
}

export function setSocialScrollOnlyApp(only: boolean): void {
  scrollOnlyApp = only;
  wheelScroll.disableScroll(only);
}
