import { CVObject } from '../../../visuals/CVObject';
import { CEPanelButton } from './CEPanelButton';

/** Symbol and view box of each tab's icon; windows without one of their own share the last. */
const ICONS = new Map<string, readonly [symbol: string, width: number]>([
  ['news', ['news', 576]],
  ['chempions', ['chempions', 576]],
  ['tops', ['medal', 512]],
  ['cash', ['wallet', 576]],
  ['lkuser', ['profile', 576]],
  ['privmes', ['chat_user', 576]],
  ['sendsp', ['envelope', 512]],
  ['frends', ['book_heart', 448]],
  ['blacks', ['book_black', 448]],
  ['sfrends', ['user_friends', 640]],
  ['messthings', ['gift', 512]],
  ['help', ['help', 384]],
]);
const ICON_WINDOW = ['win_max', 512] as const;

/** Takes the master of the tab buttons out of the strip, which stays empty. */
export function takeTemplate(strip: Element | null): Element | null {
  const template = CVObject.getHtmlObj(strip, 'eo_template_tab');
  CVObject.removeAllChildren(strip);
  return template;
}

export function createTab(template: Element, pid: string): CEPanelButton {
  const tab = new CEPanelButton(template.cloneNode(true) as Element, pid);
  const [symbol, width] = ICONS.get(pid) ?? ICON_WINDOW;
  tab.createIcon(`#vm_lobby_icon_${symbol}`, `0 0 ${width} 512`);
  return tab;
}
