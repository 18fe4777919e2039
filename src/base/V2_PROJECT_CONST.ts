/** The channels through which the client is offered, as the server numbers them. */
export const V2_PROJECT_CONST = {
  VELMORA_WEB_1: 1,
  RAMBLER_2: 2,
  VKONTAKTE_3: 3,
  MAILRU_4: 4,
  FACEBOOK_5: 5,
  ODNOKLASSNIKI_6: 6,
  NO_USE_7: 7,
  LIVEINTERNET_8: 8,
  LUDOPORTAL_9: 9,
  ANDROID_10: 10,
  IOS_11: 11,
  PLAYMARKET_12: 12,
  APPSTORE_13: 13,
  YANDEX_APP_14: 14,
} as const;
