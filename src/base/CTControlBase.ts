/*
 * Runs the start-up as a chain of callbacks: a handler receives its file, uses the text and asks
 * for the next file, and a failure breaks the chain through fatalError. Most handlers go through
 * runStep, which checks the event, draws the progress and catches what the step throws. After the
 * news the lobby is shown and the session opened, once the remembered sign-in has settled. From
 * there m_state decides whether networkConnect may open a session, and the listeners on the
 * session are exchanged when it opens, so that a disconnect counts first as a failed attempt and
 * later as a loss.
 */
import type { TLoginData } from '../mlobby/account/TLoginData';
import { CTLobby } from '../mlobby/CTLobby';
import { CVLobby } from '../mlobby/CVLobby';
import { CTEvent, type TListener } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CNConnect } from '../overall/network/CNConnect';
import { CNetwork } from '../overall/network/CNetwork';
import { CTObject } from '../overall/object/CTObject';
import type { CNMLQuery } from '../overall/social/CNMLQuery';
import type { CNOKQuery } from '../overall/social/CNOKQuery';
import type { CNVKQuery } from '../overall/social/CNVKQuery';
import { CTSession } from '../overall/struct/CTSession';
import { CTSharedData } from '../overall/struct/store/CTSharedData';
import type { CTUser } from '../overall/struct/user/CTUser';
import { CVObject } from '../visuals/CVObject';
import { CBase } from './CBase';
import { CTBaseConst } from './CTBaseConst';
import { showFailureBox } from './failureBox';
import { readLobbyPage } from './readLobbyPage';
import { readNetConfig, readReferral, type TReferral } from './readNetConfig';
import { askForStartFiles, startFiles } from './startFiles';
import { startSocialQueries, type TSocialQueries } from './startSocialQueries';
import { guard, readTree } from './startStep';

/** The support address of error reports while the server has configured none. */
const SUPPORT = 'support@velmora.example';

/**
 * The root of all objects, made once by the loader. It runs the start-up, file by file, shows the lobby and opens the
 * session; after a loss it restarts the session inside the page or reloads the page.
 */
export class CTControlBase extends CTObject {
  /**
   * networkConnect goes on only in STATE_CONNECT. That state is set before the first opening and
   * before a restart, and it stays through failed attempts until an opening succeeds.
   */
  static readonly STATE_NONE = 0;
  static readonly STATE_CONNECT = 1;
  static readonly STATE_DISCONNECT = 2;
  static readonly STATE_RUN = 3;

  static readonly PATH_LOBBY_HTML = startFiles.PATH_LOBBY_HTML;
  static readonly PATH_LANGUAGE = startFiles.PATH_LANGUAGE;
  static readonly PATH_HANDLERS = startFiles.PATH_HANDLERS;
  static readonly PATH_NETWORK = startFiles.PATH_NETWORK;
  static readonly PATH_COUNTRIES = startFiles.PATH_COUNTRIES;
  static readonly PATH_LICENSE = startFiles.PATH_LICENSE;
  static readonly PATH_NEWS = startFiles.PATH_NEWS;

  private static readonly ERROR_LOAD = 1;

  private readonly m_core = new CBase();
  private readonly m_shared = new CTSharedData();
  /**
   * Fields are set from top to bottom and createLobby reads m_core, so this line must stay below
   * it.
   */
  private readonly m_lobby = this.createLobby();
  private m_session: CTSession | null = null;
  private m_network: CNetwork | null = null;
  /**
   * Empty until prepareSocial succeeds; vkquery, mlquery and okquery answer null until then.
   */
  private m_social: TSocialQueries = {};
  private m_social_ready: Promise<void> | null = null;
  private m_state: number = CTControlBase.STATE_NONE;
  /** Codes of the languages whose rules are still to be loaded. */
  private m_temp_arr: string[] = [];
  /** Settles when the remembered sign-in can be read. */
  private m_shared_ready: Promise<void> = Promise.resolve();

  core(): CBase {
    return this.m_core;
  }

  base(): CBase {
    return this.m_core;
  }

  network(): CNetwork | null {
    return this.m_network;
  }

  vkquery(): CNVKQuery | null {
    return this.m_social.vk ?? null;
  }

  mlquery(): CNMLQuery | null {
    return this.m_social.ml ?? null;
  }

  okquery(): CNOKQuery | null {
    return this.m_social.ok ?? null;
  }

  session(): CTSession | null {
    return this.m_session;
  }

  user(): CTUser | null {
    return this.m_session?.user ?? null;
  }

  lobby(): CTLobby {
    return this.m_lobby;
  }

  getShared(): CTSharedData {
    return this.m_shared;
  }

  viewCreate(root: Element): void {
    this.m_core.windowSet(root);
    this.m_lobby.viewCreate(root);
  }

  onProgressText(text: string): void {
    this.m_lobby.onProgressText(text);
  }

  /** `total` 0 stands for the steps of the whole start-up. */
  onProgressReDraw(step: number, total = 0): void {
    this.m_lobby.onProgressReDraw(step, total || CTBaseConst.TOTAL_LOAD_PROGRESS);
  }

  /** Starts the chain: every step asks for its file and names the handler that goes on with it. */
  runCTLobby(): void {
    // Not awaited here: the files load while the sign-in is being read, and networkStart waits for
    // the promise.
    this.m_shared_ready = this.m_shared.initShare();
    // The session object exists from the start but is not opened before networkStart.
    this.m_session = this.createSession();
    askForStartFiles(CELanguageConst.getLangArr().map((language) => language.m_code));
    this.loadFile(startFiles.PATH_LOBBY_HTML, this.onLoadLobby);
  }

  onLoadLobby(event: CTEvent): void {
    this.runStep(event, startFiles.PATH_LOBBY_HTML, 3, (text) => {
      readLobbyPage(text);
      this.m_core.loadSvgLib(CTLobby.PATH_SKETCH_LOBBY, CTEvent.CBind(this, this.onLoadSketchLobby));
    });
  }

  /**
   * The sketch does not come through loadFile and has no text to read back, so this step checks
   * the error and guards itself instead of using runStep.
   */
  onLoadSketchLobby(event: CTEvent): void {
    const start = () => {
      if (event.error) throw new Error(`error ${event.error}`);
      this.m_lobby.setLoadView();
      this.onProgressReDraw(4);
      this.loadLanguage();
    };
    guard(start, () => this.failLoad(CTLobby.PATH_SKETCH_LOBBY));
  }

  loadLanguage(): void {
    this.loadFile(startFiles.PATH_LANGUAGE, this.onLanguages);
  }

  onLanguages(event: CTEvent): void {
    this.runStep(event, startFiles.PATH_LANGUAGE, 5, (text) => {
      CELanguageConst.parsingLanguage(readTree(text));
      CELanguageConst.labelParts(document); // the lobby's frame came before its texts
      this.loadFile(startFiles.PATH_HANDLERS, this.onHandlers);
    });
  }

  onHandlers(event: CTEvent): void {
    const path = startFiles.PATH_HANDLERS;
    const setHandlers = (text: string) => {
      if (this.m_core.paramGet('senderror') === 'test') throw new Error('asked for by the launch parameter senderror');
      // A false answer ends the start-up here without a mail; an exception goes to `fail`, which
      // mails it too.
      if (this.m_lobby.setHandlers(text)) this.loadFile(startFiles.PATH_NETWORK, this.onLoadNetwork);
      else this.fatalError(CTControlBase.ERROR_LOAD, `No parse Handlers ${path}`);
    };
    const fail = () => {
      this.fatalError(CTControlBase.ERROR_LOAD, `ERROR set handlers ${path}`);
      this.sendMessageErrorToSupport('ERROR set handlers 86%');
    };
    // The inner guard gives errors of the games their own message. The default failure of runStep
    // is left for a file that did not come.
    this.runStep(event, path, 6, (text) => guard(() => setHandlers(text), fail));
  }

  onLoadNetwork(event: CTEvent): void {
    const path = startFiles.PATH_NETWORK;
    const setNetwork = (text: string) => {
      const proxies = readNetConfig(text);
      // A readable file without a server is as useless as a missing one, so it takes the same way
      // out, with the message, the code ERROR_RESOURCE_FAIL and the mail.
      if (proxies.length === 0) throw new Error('no server is named');
      CELanguageConst.updateTitleAndDesc();
      this.m_network = this.createNetwork(proxies, readReferral(this.m_core));
      this.loadFile(startFiles.PATH_COUNTRIES, this.onCountries);
    };
    this.runStep(event, path, 7, setNetwork, () => {
      this.fatalError(CBase.ERROR_RESOURCE_FAIL, `No LOAD ${path}`);
      this.sendMessageErrorToSupport(`ERROR No LOAD ${path}`);
    });
  }

  onCountries(event: CTEvent): void {
    // Drawn before the error is looked at, so the bar reaches 8 even when the file is missing;
    // runStep draws 8 again on success.
    this.showArrival(event, 8);
    this.runStep(event, startFiles.PATH_COUNTRIES, 8, (text) => {
      CELanguageConst.parsingCountries(readTree(text));
      // map makes a new array, so taking codes off it later leaves the language list itself
      // untouched.
      this.m_temp_arr = CELanguageConst.getLangArr().map((language) => language.m_code);
      this.loadOneLicense();
    });
  }

  /**
   * Loads the rules one language at a time. With the codes ru and en it asks for the ru file,
   * onLoadOneLicense removes ru and calls back here, en follows, and the empty list leads on to
   * the news.
   */
  loadOneLicense(): void {
    if (this.m_temp_arr.length > 0) this.loadFile(this.licensePath, this.onLoadOneLicense);
    else this.loadNews();
  }

  onLoadOneLicense(event: CTEvent): void {
    this.showArrival(event, 9);
    this.runStep(event, this.licensePath, 9, (text) => {
      // The code is removed only now, after its file was read: licensePath is built from the first
      // code, so an earlier shift would look up the wrong file.
      CELanguageConst.addLicenseStr(this.m_temp_arr.shift() ?? '', text);
      this.loadOneLicense();
    });
  }

  onLoadNewsXml(event: CTEvent): void {
    if (event.type !== CBase.EVENT_RESOURCE_LOAD) return;
    // An error is logged and the start goes on, because the lobby works without news. The guard
    // below is for exceptions thrown while the lobby is being shown.
    if (event.error) CTBaseConst.logDEB('Error load news')();
    guard(
      () => this.networkStart(),
      () => this.failLoad(startFiles.PATH_NEWS),
    );
  }

  /** Shows the lobby and opens the first session. */
  networkStart(): void {
    this.m_lobby.lobbyLoad();
    // Must be set before networkConnect runs, which otherwise returns without opening anything.
    this.m_state = CTControlBase.STATE_CONNECT;
    const connect = () =>
      guard(
        () => this.networkConnect(),
        () => this.fatalError(CTControlBase.ERROR_LOAD, 'ERROR open session'),
      );
    // finally also runs when the sign-in could not be read, so that failure does not keep the
    // session from opening.
    this.m_shared_ready.finally(connect);
    // Runs beside the opening of the session, which does not wait for it.
    void this.prepareSocial();
  }

  /** Settles when the signed queries of the network around the client are there; after a failure it starts anew. */
  prepareSocial(): Promise<void> {
    if (!this.m_network) return Promise.resolve();
    // Callers share one promise, so the queries are not started twice at the same time. The
    // promise is fulfilled after a failure as well; a caller has to check whether vkquery, mlquery
    // or okquery is null.
    this.m_social_ready ??= startSocialQueries(this.m_core, this.m_network).then(
      (queries) => {
        this.m_social = queries;
      },
      (error: unknown) => {
        CTBaseConst.logDEB('prepareSocial', String(error))();
        this.m_social_ready = null;
      },
    );
    return this.m_social_ready;
  }

  networkConnect(_event: CTEvent | null = null): void {
    // One click is worth one attempt; a further failure adds the listener again. The removal
    // passes a new CBind result, so it relies on bindings of the same object and method being
    // treated as equal.
    this.m_lobby.view.removeEventListener(CVLobby.EVENT_CLICK_RECONNECT, CTEvent.CBind(this, this.networkConnect));
    if (this.m_state !== CTControlBase.STATE_CONNECT) return;
    const opened = CTEvent.CBind(this, this.onNetworkConnect);
    this.m_session?.addEventListener(CTSession.EVENT_OPEN, opened);
    // a line that breaks before the session is open is a failed attempt, too
    this.m_session?.addEventListener(CTSession.EVENT_DISCONNECT, opened);
    // The listeners are added first, so an answer that comes within this call is not lost.
    this.m_session?.doOpen();
    this.m_lobby.networkConnect();
  }

  onNetworkConnect(event: CTEvent): void {
    CTBaseConst.logDEB(`onNetworkConnect err = ${event.error}`)();
    this.m_lobby.setNetworkConnect(event.error === 0);
    if (event.error) {
      CTBaseConst.logDEB('Error connect. Wait reconnect Event')();
      // The state remains STATE_CONNECT, so the click passes the check in networkConnect and opens
      // the same session object again.
      this.m_lobby.view.addEventListener(CVLobby.EVENT_CLICK_RECONNECT, CTEvent.CBind(this, this.networkConnect));
      return;
    }
    this.m_state = CTControlBase.STATE_RUN;
    // Both bindings of the attempt go before onNetworkError is added. If the disconnect binding
    // stayed, a later loss would also be handled as a failed attempt and offer the wrong kind of
    // reconnect.
    for (const type of [CTSession.EVENT_OPEN, CTSession.EVENT_DISCONNECT]) {
      this.m_session?.removeEventListener(type, CTEvent.CBind(this, this.onNetworkConnect));
    }
    this.m_session?.addEventListener(CTSession.EVENT_DISCONNECT, CTEvent.CBind(this, this.onNetworkError));
    CVObject.setVisibleD(document.getElementById('vmid_old_ver_brauser_div'), false);
    // The news was loaded before the session opened and is read back here by its address. It is
    // null when that load failed, which is not fatal.
    const news = this.m_core.resourceGet(this.m_core.resourceCreate(this.newsAddress));
    if (news === null) CTBaseConst.logDEB('Error load news - data == null')();
    else this.m_lobby.setLoadNewsXml(news);
  }

  onNetworkError(_event: CTEvent): void {
    this.addEventReload();
    this.m_lobby.networkError();
  }

  /** From now on the lobby's error boxes can reload the page or restart the session. */
  addEventReload(): void {
    this.m_lobby.view.addEventListeners(...this.reloadListeners);
  }

  allReloadClient(_event: CTEvent | null = null): void {
    window.onbeforeunload = null; // a box has told the player
    window.location.reload();
  }

  /** Starts a new session inside the page; the view keeps the sign-in to repeat it by itself. */
  allReloadLocal(_event: CTEvent | null = null): void {
    const view = this.m_lobby.view;
    if (!view) return;
    // Taken off first, so a second click cannot start another restart; the next loss adds them
    // again.
    view.removeEventListeners(...this.reloadListeners);
    this.m_lobby.allReloadLocal();
    // The sign-in is read from the current session's user, so this must come before that session
    // is destroyed and replaced.
    view.clearView(this.loginData);
    this.m_session?.destroy();
    this.m_network?.clearAll();
    this.m_session = this.createSession();
    // The state was STATE_RUN since the last successful opening, and networkConnect would refuse
    // it.
    this.m_state = CTControlBase.STATE_CONNECT;
    this.networkConnect();
  }

  /** Mails the log to support; works before the network is configured, too. */
  sendMessageErrorToSupport(text: string): void {
    // A failure before net.xml finds no network, so one without proxies is made just for the mail.
    // An existing network is used as it is.
    this.m_network ??= this.createNetwork([], readReferral(this.m_core));
    const support = CTBaseConst.getParametrStr('EMAIL_SEND_OFFER_MES') || SUPPORT;
    const subject = 'Control Error sendMessageErrorToSupport ';
    this.m_lobby.mailSend(support, SUPPORT, CTBaseConst.readLog(), 'name', subject, text);
  }

  viewGlobalError(text = ''): void {
    showFailureBox(text);
  }

  /** Ends the start-up. */
  fatalError(error: number, add = ''): void {
    // Nothing is thrown here: the start-up ends because the caller asks for no further file. The
    // box is shown in addition to the lobby's own message, as the lobby may not be on the page
    // yet.
    this.m_lobby.fatalError(error, add);
    this.viewGlobalError();
  }

  /**
   * Called while the fields of this class are being set, so an override cannot use fields of its
   * own class yet.
   */
  protected createLobby(): CTLobby {
    return new CTLobby(this.m_core, this);
  }

  protected createSession(): CTSession {
    return new CTSession(this);
  }

  protected createNetwork(proxies: CNConnect[], referral: TReferral): CNetwork {
    return new CNetwork(proxies, null, referral.referrer, referral.friend, referral.refcode);
  }

  /**
   * Valid only while m_temp_arr has an entry, which loadOneLicense checks before it asks for a
   * file.
   */
  private get licensePath(): string {
    return `${startFiles.PATH_LICENSE}${this.m_temp_arr[0]}.txt`;
  }

  /**
   * Loading and reading back must use the same address, as the core finds the resource by it. News
   * goes through pathGetNet, the other files through pathGet.
   */
  private get newsAddress(): string {
    return CTBaseConst.pathGetNet(startFiles.PATH_NEWS);
  }

  /**
   * Event types and their listeners alternate in one flat list. Adding and removing both use this
   * getter, so the two calls cannot drift apart.
   */
  private get reloadListeners(): (string | TListener)[] {
    const { EVENT_CLICK_ALLRELOAD, EVENT_CLICK_ALLRECONNECT } = CVLobby;
    const bind = (method: () => void) => CTEvent.CBind(this, method);
    return [EVENT_CLICK_ALLRELOAD, bind(this.allReloadClient), EVENT_CLICK_ALLRECONNECT, bind(this.allReloadLocal)];
  }

  private get loginData(): TLoginData {
    // For a social client the sign-in is built from SOCIAL_CLIENT, and the session's user is not
    // looked at.
    if (CTBaseConst.isSocialsLogin()) return { login: CTBaseConst.SOCIAL_CLIENT, pass: '1', social_login: '1' };
    const user = this.user();
    return { login: user?.login ?? '', pass: user?.password ?? '' };
  }

  private loadNews(): void {
    this.onProgressReDraw(10);
    const address = this.newsAddress;
    // News the core already has is not loaded again; a plain load event moves the chain on in its
    // place.
    if (this.m_core.isResource(address)) this.onLoadNewsXml(new CTEvent(CBase.EVENT_RESOURCE_LOAD));
    else this.loadAddress(address, this.onLoadNewsXml);
  }

  private loadFile(path: string, handler: (event: CTEvent) => void): void {
    this.loadAddress(CTBaseConst.pathGet(path), handler);
  }

  private loadAddress(address: string, handler: (event: CTEvent) => void): void {
    // Handlers are passed as bare methods such as this.onLanguages, so `call` has to give them
    // back their object.
    this.m_core.resourceLoad(this.m_core.resourceCreate(address), (event) => handler.call(this, event));
  }

  /** These steps count when their file has come, whatever it brought. */
  private showArrival(event: CTEvent, progress: number): void {
    if (event.type === CBase.EVENT_RESOURCE_LOAD) this.onProgressReDraw(progress);
  }

  /** Runs a step with the text of its file. A step that throws ends the start-up as if its file were missing. */
  private runStep(
    event: CTEvent,
    path: string,
    progress: number,
    step: (text: string) => void,
    fail: () => void = () => this.failLoad(path),
  ): void {
    // Events of another type neither move the bar nor count as a failure.
    if (event.type !== CBase.EVENT_RESOURCE_LOAD) return;
    const run = () => {
      if (event.error) throw new Error(`error ${event.error}`);
      // Drawn after the error check but before the text is examined, so an unusable file still
      // moves the bar while a missing one leaves it.
      this.onProgressReDraw(progress);
      const text = this.m_core.resourceGet(this.m_core.resourceCreate(CTBaseConst.pathGet(path)));
      // Only null counts as missing here. Empty text is passed on, and the step itself has to
      // reject it.
      if (text === null) throw new Error('no data');
      step(text);
    };
    // If the core answers within the call, the later steps run nested inside this one. Each has
    // its own guard, so a failure is reported under the path of the step where it happened.
    guard(run, fail);
  }

  private failLoad(path: string): void {
    this.fatalError(CTControlBase.ERROR_LOAD, `No LOAD ${path}`);
  }
}
