import { CTBaseConst } from '../../base/CTBaseConst';
import type { CVLobby } from '../../mlobby/CVLobby';
import { CTYandexStore } from './CTYandexStore';
import { textAt } from './outside';
import type { TYandexProduct, YandexGames, YandexPlayer, YandexSDK } from './yandexSDK';

type Page = typeof globalThis & { YaGames?: YandexGames };
type TOnPlayer = (player: YandexPlayer | null) => void;

const VIDEO_EVENTS = {
  onOpen: 'Video ad open.',
  onRewarded: 'Rewarded!',
  onClose: 'Video ad closed.',
  onError: 'Error while open video ad:',
};

/** The Yandex Games page around the client: its player, its videos, and its store. */
export class CTYandexAPI {
  static readonly URL_PAY_YANDEX_APP = CTYandexStore.URL_PAY_YANDEX_APP;
  static readonly m_object = new CTYandexStore();

  private static m_ysdk_api: YandexSDK | null = null;
  private static m_starting = false;
  /** The last one who came with a signature. */
  private static m_player: YandexPlayer | null = null;
  private static m_ret_fun_player: TOnPlayer | null = null;
  /** A player without a signature is asked to sign in to Yandex. */
  private static m_opendialog = false;
  private static m_asking = false;

  static isInit(): boolean {
    return CTYandexAPI.m_ysdk_api !== null;
  }

  /** The platform's own sign-in dialog is open. */
  static isAsking(): boolean {
    return CTYandexAPI.m_asking;
  }

  /** Starts the page's interface; false until it has answered. */
  static init(): boolean {
    log('init()');
    if (!CTYandexAPI.isInit() && !CTYandexAPI.m_starting) CTYandexAPI.start();
    return CTYandexAPI.isInit();
  }

  /** The callback takes the place of one that still waits. It gets null when the platform vouches for nobody. */
  static getPlayer(dialog = false, onPlayer: TOnPlayer | null = null): void {
    log('getPlayer()');
    CTYandexAPI.m_ret_fun_player = onPlayer ?? CTYandexAPI.m_ret_fun_player;
    CTYandexAPI.m_opendialog = dialog;
    if (!CTYandexAPI.isInit()) CTYandexAPI.init();
    else if (CTYandexAPI.m_player) CTYandexAPI.retFunPlayer();
    else CTYandexAPI.readPlayer();
  }

  /** A start that has not answered is given up as well, so that the next try makes a new one. */
  static cacnleGetPlayer(): void {
    log('cacnleGetPlayer()');
    CTYandexAPI.m_ret_fun_player = null;
    CTYandexAPI.m_starting = CTYandexAPI.m_opendialog = CTYandexAPI.m_asking = false;
  }

  /** The callback comes at each turn of the video: opened, rewarded, closed, failed. */
  static showRewardedVideo(onEvent: () => void): void {
    log('showRewardedVideo()');
    const hear = (line: string) => () => {
      CTBaseConst.logDEB(line)();
      onEvent();
    };
    const callbacks = Object.fromEntries(Object.entries(VIDEO_EVENTS).map(([name, line]) => [name, hear(line)]));
    if (CTYandexAPI.m_ysdk_api) CTYandexAPI.m_ysdk_api.adv.showRewardedVideo({ callbacks });
    else callbacks.onError();
  }

  /** After a sign-in: opens the store, and has the club confirm what was bought earlier. */
  static initPayments(lobby: CVLobby): void {
    log('initPayments()');
    CTYandexAPI.m_object.initPayments(CTYandexAPI.m_ysdk_api, lobby);
  }

  /** False while the store is not open; nothing is called then. */
  static getItemsMarket(onList: (products: readonly TYandexProduct[]) => void, onRefused: () => void): boolean {
    log('getItemsMarket()');
    return CTYandexAPI.m_object.getItemsMarket(onList, onRefused);
  }

  static getPayItemId(price: number): string {
    return `yandex_pay_${price}`;
  }

  static getProduct(id: string): TYandexProduct | null {
    return CTYandexAPI.m_object.m_arr_products.find((product) => product.id === id) ?? null;
  }

  static getIsProduct(product: TYandexProduct | null): boolean {
    return !!product?.id;
  }

  static isActiveProduct(price: number): boolean {
    return CTYandexAPI.getIsProduct(CTYandexAPI.getProduct(CTYandexAPI.getPayItemId(price)));
  }

  static getPriceValueProduct<T>(product: TYandexProduct | null, usual: T): string | T {
    return product?.priceValue || usual;
  }

  static getPriceCurrencyCode(product: TYandexProduct | null, usual: string): string {
    return product?.priceCurrencyCode || usual;
  }

  /** `onResult` gets 0 when the club has credited the purchase. */
  static sendPay(product: string, payload: string, onResult: (code: number) => void): void {
    log('sendPay()');
    CTYandexAPI.m_object.sendPay(product, payload, onResult);
  }

  static cancelSendPay(): void {
    log('cancelSendPay()');
    CTYandexAPI.m_object.cancelSendPay();
  }

  static updatePurchaseUser(): void {
    log('updatePurchaseUser()');
    CTYandexAPI.m_object.updatePurchaseUser();
  }

  private static async start(): Promise<void> {
    const onAdvClose = () => CTBaseConst.logDEB('adv closed!')();
    CTYandexAPI.m_starting = true;
    try {
      const sdk = await (globalThis as Page).YaGames?.init({ adv: { onAdvClose } });
      CTYandexAPI.m_ysdk_api ??= sdk ?? null;
    } catch (error) {
      log('init() refused', String(error));
    }
    CTYandexAPI.m_starting = false;
    if (!CTYandexAPI.isInit()) CTYandexAPI.retFunPlayer();
    else if (CTYandexAPI.m_ret_fun_player) CTYandexAPI.readPlayer();
  }

  private static async readPlayer(): Promise<void> {
    const player = await CTYandexAPI.ask('getPlayer', (sdk) => sdk.getPlayer({ signed: true, scopes: false }));
    const isSigned = textAt(player, 'signature') !== '';
    if (isSigned) CTYandexAPI.m_player = player;
    if (!isSigned && CTYandexAPI.m_opendialog) CTYandexAPI.openDialog();
    else CTYandexAPI.retFunPlayer();
  }

  private static async openDialog(): Promise<void> {
    CTYandexAPI.m_opendialog = false;
    CTYandexAPI.m_asking = true;
    const isDone = await CTYandexAPI.ask('openAuthDialog', (sdk) => sdk.auth.openAuthDialog().then(() => true));
    CTYandexAPI.m_asking = false;
    if (isDone) CTYandexAPI.readPlayer();
    else CTYandexAPI.retFunPlayer();
  }

  /** Null for a refusal. */
  private static async ask<T>(step: string, call: (sdk: YandexSDK) => Promise<T>): Promise<T | null> {
    try {
      return CTYandexAPI.m_ysdk_api && (await call(CTYandexAPI.m_ysdk_api));
    } catch (error) {
      log(`${step}() refused`, String(error));
      return null;
    }
  }

  private static retFunPlayer(): void {
    const onPlayer = CTYandexAPI.m_ret_fun_player;
    CTYandexAPI.m_ret_fun_player = null;
    onPlayer?.(CTYandexAPI.m_player);
  }
}

function log(step: string, detail = ''): void {
  CTBaseConst.logDEB(`CTYandexAPI.${step}`, detail)();
}
