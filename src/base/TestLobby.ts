import type { TLoginData } from '../mlobby/account/TLoginData';
import { CTLobby } from '../mlobby/CTLobby';
import type { CVLobby } from '../mlobby/CVLobby';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CNHandler } from '../overall/network/CNHandler';
import { CTNode } from '../overall/object/CTNode';
import { CTSharedData } from '../overall/struct/store/CTSharedData';
import { TestAccount } from '../overall/struct/user/TestAccount';
import { CBase } from './CBase';
import type { CTControlBase } from './CTControlBase';
import { readLobbyPage } from './readLobbyPage';

const [page, texts, games] = await Promise.all(
  ['/sketch/lobby.html', '/config/lang/language.xml', '/config/handlers.xml'].map(async (path) => {
    const answer = await fetch(path);
    return answer.text();
  }),
);
const LAYERS = ['common', 'anim', 'dopoln', 'swim_tools', 'menu', 'modal', 'error', 'swim_mess', 'console'];

/** For tests: the real lobby with the site's own page, texts and games, while the test plays the server. */
export class TestLobby {
  account = new TestAccount();
  /** What the controller was asked for: "reload" arms the recovery, "clear" cuts the connection, "page" reloads. */
  readonly asked: string[] = [];
  readonly shared = new CTSharedData();
  readonly lobby: CTLobby;
  private m_lobbyIO = this.openLobbyIO();

  constructor() {
    document.body.innerHTML = LAYERS.map((name) => `<div id="VM_layer_${name}"></div>`).join('');
    const control = {
      network: () => ({ clear: () => this.asked.push('clear') }),
      session: () => this.session,
      user: () => this.account.user,
      getShared: () => this.shared,
      addEventReload: () => this.asked.push('reload'),
      allReloadClient: () => this.asked.push('page'),
      prepareSocial: () => Promise.resolve(),
      vkquery: () => null,
      mlquery: () => null,
      okquery: () => null,
    };
    this.lobby = new CTLobby(new CBase(), control as unknown as CTControlBase);
  }

  /** As a player sees it once the session is open. */
  static opened(): TestLobby {
    const test = new TestLobby();
    test.load();
    test.connect();
    return test;
  }

  get view(): CVLobby {
    return this.lobby.view;
  }

  /** Runs the start-up as far as the lobby takes part in it. */
  load(): void {
    CELanguageConst.parsingLanguage(new CTNode(texts));
    this.lobby.viewCreate(document.body);
    readLobbyPage(page);
    this.lobby.setLoadView();
    this.lobby.setHandlers(games);
    this.lobby.lobbyLoad();
  }

  connect(): void {
    this.lobby.networkConnect();
    this.lobby.setNetworkConnect(true);
  }

  /** Signs in a member with the id 5, whose profile has not come yet. */
  signIn(): void {
    this.account.signIn();
    this.view.showUser();
  }

  /** Restarts the session inside the page; the data is what it has known its player by. */
  restart(data: TLoginData = { login: '', pass: '' }): void {
    this.lobby.allReloadLocal();
    this.view.clearView(data);
    this.account.user.destroy();
    this.account = new TestAccount();
    this.m_lobbyIO = this.openLobbyIO();
    this.connect();
  }

  /** The part of the page with that class or id. */
  find(selector: string): HTMLElement | null {
    return document.querySelector<HTMLElement>(selector);
  }

  destroy(): void {
    this.view.destroy();
    this.account.user.destroy();
    document.body.replaceChildren();
    localStorage.clear();
    sessionStorage.clear();
  }

  private get session(): object {
    const { user } = this.account;
    return {
      m_lobbyIO: this.m_lobbyIO,
      user,
      handler: (path: string) => user.session.handler(path),
      id: 'sid',
      key: '',
    };
  }

  private openLobbyIO(): CNHandler | null {
    return this.account.user.session.handler('/lobby/');
  }
}
