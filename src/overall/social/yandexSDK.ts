// The page interface of Yandex Games, as far as the client uses it.

export interface YandexGames {
  init(options: object): Promise<YandexSDK>;
}

export interface YandexSDK {
  getPlayer(options: object): Promise<YandexPlayer | null>;
  getPayments(options: object): Promise<YandexPayments>;
  auth: { openAuthDialog(): Promise<unknown> };
  adv: { showRewardedVideo(options: object): void };
}

export interface YandexPlayer {
  signature?: unknown;
  getUniqueID(): unknown;
  getName(): unknown;
  getPhoto(size: string): unknown;
}

export interface YandexPayments {
  getCatalog(): Promise<unknown>;
  purchase(options: { id: string; developerPayload: string }): Promise<unknown>;
  getPurchases(): Promise<unknown>;
  consumePurchase(token: string): unknown;
}

/** An entry of the catalogue, as the client has read it. */
export interface TYandexProduct {
  readonly id: string;
  readonly priceValue: string;
  readonly priceCurrencyCode: string;
}
