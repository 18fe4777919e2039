import { CTBaseConst } from '../../base/CTBaseConst';

interface YandexSDK {
  getPlayer(options: object): Promise<unknown>;
}

type Page = typeof globalThis & { YaGames?: { init(options: object): Promise<YandexSDK> } };

/** The Yandex Games page around the client. */
export class CTYandexAPI {
  private static m_ysdk_api: YandexSDK | null = null;

  static isInit(): boolean {
    return CTYandexAPI.m_ysdk_api !== null;
  }

  /** Starts the page's interface; false until it has answered. */
  static init(): boolean {
    CTBaseConst.logDEB('CTYandexAPI.init()')();
    const games = (globalThis as Page).YaGames;
    if (!CTYandexAPI.isInit() && games) {
      const onAdvClose = () => CTBaseConst.logDEB('adv closed!')();
      games.init({ adv: { onAdvClose } }).then(
        (sdk) => {
          CTYandexAPI.m_ysdk_api = sdk;
        },
        (error: unknown) => CTBaseConst.logDEB('CTYandexAPI.init() refused', String(error))(),
      );
    }
    return CTYandexAPI.isInit();
  }
}
