import type { CVLobby } from '../../mlobby/CVLobby';
import { showBox } from '../../mlobby/lobbyWindows';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import type { CTNode } from '../../overall/object/CTNode';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTLocationTurnir } from '../../overall/struct/CTLocationTurnir';
import { CTRequests } from '../../overall/struct/CTRequests';
import { childNode } from '../../overall/struct/requestNode';
import { CVObject } from '../../visuals/CVObject';
import type { CTTurnir } from '../CTTurnir';
import { openService } from '../openService';
import { turText } from '../turText';
import { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';
import type { ITurnirsHost } from '../view/ITurnirsHost';
import { CTTurnirsFeed } from './CTTurnirsFeed';
import { CTTurnirsWay, turRequest } from './CTTurnirsWay';
import { CVTurnirsConst } from './CVTurnirsConst';
import { CVTurnirsPage, type TTurWish } from './CVTurnirsPage';
import { newConventionWindow } from './turConvention';

/**
 * The content of the tournaments tab: either the list or the tournament that the player has entered, and the windows of
 * both. It raises "event_selects_tab" when the player should come here; the context gives the words of a call, or is
 * null for a mark.
 */
export class CVTurnirs extends CVTurnirsConst implements ITurnirsHost {
  readonly m_requests: CTRequests;
  readonly m_feed: CTTurnirsFeed;
  readonly m_way: CTTurnirsWay = new CTTurnirsWay(this);
  readonly m_navigator_tur = new CVNavigatorTurnir();
  private readonly m_page: CVTurnirsPage;
  private readonly m_layer_to_turnir = document.createElement('div');

  constructor(readonly m_lobby: CVLobby) {
    super();
    this.m_requests = new CTRequests(openService(m_lobby, '/turnirs/'));
    this.m_feed = new CTTurnirsFeed(this, openService(m_lobby, '/broadcast/'));
    this.m_page = new CVTurnirsPage(m_lobby.lobby());
  }

  /** `place`: where the server still holds the player. */
  init(root: HTMLElement, place: CTLocationTurnir | null): void {
    this.create(root, true);
    root.append(this.layerCommon(), this.layerModal().getLayer());
    this.m_layer_to_turnir.className = 'vm_cl_layer_common';
    this.m_navigator_tur.init(this.m_layer_to_turnir, this, this.m_lobby);
    this.listenTo(this.m_navigator_tur, CElementsConst.EVENT_EXIT, this.onExitTurnir);
    this.listenTo(this.m_page, CTEvent.EVENT_ACTION, this.onWish);
    const user = this.m_lobby.lobby().user;
    if (user) this.listenTo(user.dispatcher, CElementsConst.EVENT_BILETS_CHANGE, this.updateFees);
    this.showListPage();
    if (place) this.loadReplace(place);
    else this.m_feed.inLobbyTurnirs();
    this.m_feed.historyTurnirs();
  }

  override onDestroy(): void {
    for (const part of [this.m_feed, this.m_requests, this.m_navigator_tur, this.m_page]) part.destroy();
    super.onDestroy();
  }

  onActiveWindow(): void {
    this.m_feed.askAgain();
    this.setUpdateViewTurnirs(); // "today" may be another day by now
    this.m_navigator_tur.onActiveWindow();
  }

  updateLanguage(): void {
    this.m_navigator_tur.updateLanguage();
    this.m_page.updateLanguage();
  }

  /** A ticket or the own status has changed, and with it what taking part costs. */
  updateFees(): void {
    this.setUpdateViewTurnirs();
    this.m_navigator_tur.m_buttons.updateLanguage();
  }

  updateMobileVertical(vertical: boolean): void {
    this.m_page.updateMobileVertical(vertical);
  }

  loadReplace(place: CTLocationTurnir): void {
    this.m_way.loadReplace(place);
  }

  isLocationTurnirTable(): boolean {
    return this.m_way.isLocationTurnirTable();
  }

  /** Behind an entered tournament or another tab the list rests; it is drawn again when it returns. */
  setUpdateViewTurnirs(): void {
    if (!this.m_page.display()?.isConnected) return;
    const { m_store, m_list_error } = this.m_feed;
    this.m_page.show({ turnirs: m_store.list(), error: m_list_error, busy: this.m_way.isEntering() });
  }

  showListPage(): void {
    this.swapPage(this.m_layer_to_turnir, this.m_page.display());
    this.setUpdateViewTurnirs();
    this.m_page.keepFocus();
  }

  showTurnirPage(): void {
    this.swapPage(this.m_page.display(), this.m_layer_to_turnir);
    this.m_navigator_tur.m_buttons.keepFocus();
  }

  sendGameEvents(event: CTEvent): void {
    this.eventCast(CElementsConst.EVENT_SELECTS_TAB, 0, event.context);
  }

  showConvention(tur: CTTurnir | null): void {
    const topic = CVTurnirs.METHOD_TURNIR_CONVENTION;
    if (!tur || this.m_requests.isWaiting(topic)) return;
    const onEnd = (error: number, answer: CTNode | null): void => {
      const conv = error || !answer ? null : childNode(answer, 'conv');
      if (conv) this.openConvention(tur.m_hand_game, conv);
    };
    this.m_requests.send(topic, turRequest(tur), onEnd, { topic });
  }

  onClickInfo(uid: string): void {
    if (uid) this.m_lobby.showProfile(uid, this.layerModal());
  }

  showErrorMes(text: string): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
    showBox(this.m_lobby, { name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, text });
  }

  showNoMany(): void {
    this.showErrorMes(turText(CELanguageTurnir.TUR_NO_MANY_TO_IN_TURNIR));
  }

  showNoStatus(): void {
    this.showErrorMes(turText(CELanguageTurnir.TUR_NO_STATUS_TO_IN_TURNIR));
  }

  showNoUpMaxPl(): void {
    this.showErrorMes(turText(CELanguageTurnir.TUR_NO_UP_MAX_PLAYERS_TURNIR));
  }

  private swapPage(old: Element | null, page: Element | null): void {
    CVObject.removeChildLUL(old);
    if (!page?.parentNode) CVObject.appendChildLUL(this.layerCommon(), page);
  }

  private openConvention(game: string, conv: CTNode): void {
    const handler = this.m_lobby.lobby().handlers.get(game);
    const root = this.m_lobby.getConventionWin(game);
    if (!handler || !root) return;
    this.m_lobby.m_windows.keep(newConventionWindow(root, handler.m_convention, conv));
    this.layerModal().addChild(root);
  }

  private onWish({ context: { action, tur } }: CTEvent<TTurWish>): void {
    if (action !== 'info') this.m_way.sitToTurnir(tur, action === 'view');
    else if (this.m_way.isOnList()) this.showConvention(tur);
  }

  private onExitTurnir(event: CTEvent): void {
    this.m_way.onExitTurnir(event.context === 1);
  }
}
