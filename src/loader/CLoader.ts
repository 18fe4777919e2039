import type { CBase } from '../base/CBase';
import { CTBaseConst } from '../base/CTBaseConst';
import { CTControlBase } from '../base/CTControlBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CNHttpFileLoader } from '../overall/network/CNHttpFileLoader';
import { parseIntDef } from '../overall/object/parseIntDef';
import { CVConsole } from '../visuals/CVConsole';
import { CVConsoleRelis } from '../visuals/CVConsoleRelis';
import { CVObject } from '../visuals/CVObject';
import { hearKeys } from '../visuals/pressByKey';
import { refuseDrops } from '../visuals/refuseDrops';
import { hearRestingFingers, holdPictures } from '../visuals/unsteadyPress';
import { configAddress, versionsAddress } from './fileAddresses';
import { fitScreen, fixToScreen } from './fitScreen';
import { LaunchParameters } from './LaunchParameters';
import { applyOldSocialNames, chooseLanguage, collectParameters, setDefault, viewLanguage } from './launchSources';
import { pageFolder } from './pageQuery';
import { choosePlatform, startBridge } from './startPlatform';

type TControl = Pick<
  CTControlBase,
  'core' | 'viewCreate' | 'onProgressText' | 'onProgressReDraw' | 'runCTLobby' | 'viewGlobalError'
>;

/**
 * Starts the client once for each page: collects the launch parameters, fits the page to the screen, reads the
 * configuration and the versions of all files, and hands over to the application controller.
 */
export class CLoader {
  static readonly ERROR_CONFIG_LOAD = 'Файл конфигурации не загружен (configuration not loaded)';
  static readonly ERROR_VERSIONS_LOAD = 'Файл версий не загружен (versions not loaded)';
  static readonly ROOTDIV_ID = 'rootdiv_id';
  static readonly CFGPATH_DEFAULT_PATH = 'config/';
  static readonly VERPATH_DEFAULT = 'versions/versions.ini';
  static readonly URL_PARTNERS_DEFAULT = 'https://partners.velmora.example/';

  private readonly m_loader = new CNHttpFileLoader(false);

  constructor(private readonly m_control: TControl = new CTControlBase()) {}

  start(): number {
    this.Main();
    return 0;
  }

  Main(): void {
    const core = this.m_control.core();
    collectParameters(core);
    const forced = parseIntDef(core.paramGet(LaunchParameters.TYPE_SET_MOBILE)) > 0;
    CTEvent.initMOUSE_CLICK(CTBaseConst.initIsMobilDevice(forced));
    chooseLanguage(core); // the progress bar speaks already; the configuration may choose another language
    const root = document.getElementById(CLoader.ROOTDIV_ID);
    if (root) this.buildView(root, core);
    else this.fatalError(`Error root div id: ${CLoader.ROOTDIV_ID}`);
  }

  private buildView(root: HTMLElement, core: CBase): void {
    CTBaseConst.installConsole(new CVConsole(), new CVConsoleRelis());
    this.m_control.viewCreate(root);
    CTEvent.logDEB = CTBaseConst.logDEB;
    fitScreen();
    this.addLogText([...core.paramList()].map(([name, value]) => `${name} = ${value}`).join('\n'));
    this.findConfig(core);
    applyOldSocialNames(core);
    holdPictures(document);
    refuseDrops(document);
    hearRestingFingers(document);
    if (CTBaseConst.isMobilDevice()) {
      hearKeys(document);
      for (const link of document.querySelectorAll('link[id$="_hover"]')) CVObject.removeChildLUL(link);
    }
    this.load(core.paramGet(LaunchParameters.CFGPATH_ID) ?? '', this.onConfigLoad);
  }

  onConfigLoad(event: CTEvent): void {
    this.runStep(event, 1, this.onConfigLoad, CLoader.ERROR_CONFIG_LOAD, (text) => {
      const core = this.m_control.core();
      for (const { key, value } of CNHttpFileLoader.parserConfig(text)) setDefault(core, key, value);
      setDefault(core, LaunchParameters.TYPE_SINGLE_GAME, '0');
      setDefault(core, LaunchParameters.TYPE_SOCIAL_GAME, '0');
      if (parseIntDef(core.paramGet(LaunchParameters.TYPE_DEBUG_GAME)) <= 0) {
        CTBaseConst.setRelease();
        CTEvent.FSET_TRY_CATCH = true;
      }
      choosePlatform(core);
      const bridge = startBridge(core);
      if (!bridge) return this.loadVersions();
      bridge.then(() => this.loadVersions()).catch((error: unknown) => this.failStep(error, CLoader.ERROR_CONFIG_LOAD));
    });
  }

  onVersionsLoad(event: CTEvent): void {
    this.runStep(event, 2, this.onVersionsLoad, CLoader.ERROR_VERSIONS_LOAD, (text) => {
      for (const { key, value } of CNHttpFileLoader.parserConfigVersion(text))
        this.m_control.core().pathSet(key, value);
      this.m_control.runCTLobby();
    });
  }

  setProgress(text: string, step: number): void {
    if (text) this.m_control.onProgressText(text);
    this.m_control.onProgressReDraw(step);
  }

  fatalError(text: string): void {
    console.error(text);
    this.m_control.viewGlobalError();
  }

  addLogText(text: string): void {
    CTBaseConst.logDebInfoAll('', text)();
  }

  /** Decides from where the client takes its files, and where its configuration lies. */
  private findConfig(core: CBase): void {
    const page = window.location.href;
    const base = core.paramGet(LaunchParameters.BASEURL_ID) ?? pageFolder(page);
    CTBaseConst.setBaseUrl(base);
    this.addLogText(page);
    core.urlSet(page);
    const config = core.paramGet(LaunchParameters.CFGPATH_ID) ?? `${base}${CLoader.CFGPATH_DEFAULT_PATH}CLoader.ini`;
    core.paramSet(LaunchParameters.CFGPATH_ID, configAddress(config));
    this.addLogText(core.paramGet(LaunchParameters.CFGPATH_ID) ?? '');
  }

  private loadVersions(): void {
    const core = this.m_control.core();
    if (!CTBaseConst.isSocials()) fixToScreen();
    setDefault(core, LaunchParameters.LANGUAGE_ID, viewLanguage());
    chooseLanguage(core);
    setDefault(core, LaunchParameters.BASE_DIR_ID, '');
    setDefault(core, CTBaseConst.BASE_URL_PARTNERS, CLoader.URL_PARTNERS_DEFAULT);
    if (CTBaseConst.isPlatformAndroidApp() || CTBaseConst.isPlatformYandexApp()) {
      CTBaseConst.setConnectUrl(core.paramGet(LaunchParameters.BASE_CONNECT_ID));
    }
    CTBaseConst.FLASH_OLD_VER_URL = core.paramGet(LaunchParameters.URL_FLASH) ?? '';
    CTBaseConst.setBaseDir(core.paramGet(LaunchParameters.BASE_DIR_ID));
    setDefault(core, LaunchParameters.VERSION_ID, '');
    const path = core.paramGet(LaunchParameters.VERPATH_ID) ?? CLoader.VERPATH_DEFAULT;
    const address = versionsAddress(path, core.paramGet(LaunchParameters.VERSION_ID) ?? '');
    core.paramSet(LaunchParameters.VERPATH_ID, address);
    this.addLogText(
      [CTBaseConst.FLASH_OLD_VER_URL, core.paramGet(LaunchParameters.BASE_DIR_ID), address].join('\n').trim(),
    );
    this.load(address, this.onVersionsLoad);
  }

  private load(address: string, onLoad: (event: CTEvent) => void): void {
    this.m_loader.clear();
    this.m_loader.addEventListener(CNHttpFileLoader.EVENT_DATA, CTEvent.CBind(this, onLoad));
    this.m_loader.load(address);
  }

  /** Goes on with the text of a file; without one, or when its step fails, the start-up ends. */
  private runStep(
    event: CTEvent,
    progress: number,
    handler: (event: CTEvent) => void,
    fatalText: string,
    step: (text: string) => void,
  ): void {
    this.setProgress('', progress);
    this.m_loader.removeEventListener(CNHttpFileLoader.EVENT_DATA, CTEvent.CBind(this, handler));
    if (event.error) CTBaseConst.logDEB(`Load config error = ${event.error}`)();
    try {
      const text = event.error ? null : this.m_loader.read();
      if (text === null) throw new Error('no data');
      step(text);
    } catch (error) {
      this.failStep(error, fatalText);
    }
  }

  private failStep(error: unknown, fatalText: string): void {
    CTEvent.logFailure('CLoader', error);
    this.fatalError(fatalText);
  }
}
