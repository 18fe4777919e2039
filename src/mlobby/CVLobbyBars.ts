import { CTBaseConst } from '../base/CTBaseConst';
import { CEToolsUser } from '../overall/elements/bars/CEToolsUser';
import { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import { CVPanelNavigator } from '../overall/elements/bars/CVPanelNavigator';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent, type TListener } from '../overall/events/CTEvent';
import { CVObject } from '../visuals/CVObject';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import type { ILobbyPart } from './ILobbyPart';

/** The side menu, the top bar, and the player's tools that join them. The lobby owns it; they outlive its sessions. */
export class CVLobbyBars implements ILobbyPart {
  private m_panel: CVPanelNavigator | null = null;
  private m_tabs: CVNavigatorBase | null = null;
  private m_tools: CEToolsUser | null = null;

  constructor(private readonly m_view: CVLobby) {}

  get panel(): CVPanelNavigator | null {
    return this.m_panel;
  }

  get tabs(): CVNavigatorBase | null {
    return this.m_tabs;
  }

  get tools(): CEToolsUser | null {
    return this.m_tools;
  }

  begin(): void {
    const page = this.m_view.document();
    const menu = page.getElementById('vm_panel_navigator');
    const bar = page.getElementById(CVLobbyConst.VM_panel_controls);
    const layer = page.getElementById('VM_layer_menu');
    const dropDown = this.m_view.load('vm_panel_navigator_dop');
    if (!menu || !bar || !layer || !dropDown) throw new Error('The lobby page lacks its menus');
    this.m_panel = newPanel(menu);
    this.m_tabs = new CVNavigatorBase(bar);
    this.m_tools = new CEToolsUser(this.m_panel, dropDown, this.m_tabs, layer, this.m_view.layerModal());
    this.m_tools.updateLanguage();
    this.m_tools.addEventListeners(...toolListeners(this.m_view));
  }

  /** As they are for somebody who is not signed in. */
  showSignedOut(): void {
    this.m_tools?.setOutGame();
    this.m_tools?.unSetABS();
    this.m_tools?.setOutUser();
  }

  endSession(): void {
    this.m_panel?.getPanel(CVLobbyConst.PID_TAB_GAMES)?.clearPanel();
    this.m_tabs?.closeTabs();
    this.showSignedOut();
    this.m_tools?.stopTimer();
  }

  destroy(): void {
    this.m_tools = CVObject.destroyCVObject(this.m_tools);
    this.m_panel = CVObject.destroyCVObject(this.m_panel);
    this.m_tabs = CVObject.destroyCVObject(this.m_tabs);
  }
}

/** Every group of the menu's template starts whole; the games come with the session. */
function newPanel(menu: HTMLElement): CVPanelNavigator {
  const panel = new CVPanelNavigator(menu);
  const games = panel.getPanel(CVLobbyConst.PID_TAB_GAMES);
  panel.initPanels();
  if (CTBaseConst.isSingleGame()) games?.removeParentChild();
  else {
    panel.getPanel(CVLobbyConst.PID_TAB_GAME)?.clearPanel();
    games?.clearPanel();
    games?.initSetUnSet(true);
  }
  return panel;
}

function toolListeners(view: CVLobby): (string | TListener)[] {
  const listeners: [string, (event: CTEvent<never>) => void][] = [
    [CEToolsUser.EVENT_LOGIN, view.onLoginTab],
    [CElementsConst.EVENT_LOGIN_CREATE, CTBaseConst.isSocials() ? view.onLoginTab : view.onShowRegistration],
    [CTEvent.EVENT_CLICK, view.onSetNewTab],
    [CTEvent.EVENT_CLOSE, view.onCloseTab],
    [CElementsConst.EVENT_CLICK_INFO, view.onShowLK],
    [CElementsConst.EVENT_CLICK_BALANCE, view.onShowBalancePay],
    [CElementsConst.EVENT_CLICK_SUPPORT, view.onSendSupport],
    [CEToolsUser.EVENT_LOGOUT, view.onClickLogOut],
    [CTEvent.EVENT_RESIZE, view.onResizeMenu],
    [CElementsConst.EVENT_SHOW_FRIENDS_LIST, view.onOpenFrndList],
    [CElementsConst.EVENT_SHOW_SOCIAL_FRNDS, view.onOpenSocialFrnds],
    [CElementsConst.EVENT_SHOW_BLACK_LIST, view.onOpenBlckList],
    [CElementsConst.EVENT_CLICK_SCRIN, view.onClickScrin],
    [CElementsConst.EVENT_SEND_PRIVAT_MESSAGE, view.onShowPravatMess],
    [CElementsConst.EVENT_CLICK_SETTINGS, view.onClickSettings],
  ];
  return listeners.flatMap(([type, method]) => [type, CTEvent.CBind(view, method)]);
}
