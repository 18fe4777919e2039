/**
 * All that the client reads from the element `urls` of the club's "config/net.xml". For whoever runs a club,
 * hosting/README.md tells what each is for, and hosting/net.xml shows its form.
 */
export const CLUB_SETTINGS = [
  // accounts
  'URL_SCRIPT_REGISTRATION',
  'URL_SCRIPT_CODE',
  'URL_PATH_CODE',
  'URL_SCRIPT_FORGOTPASS',
  'CONST_ADMIN_NICK',
  // pictures
  'URL_SCRIPT_AVATAR',
  'URL_PATH_AVATAR',
  'URL_LOAD_AVATAR_VK',
  'MAX_COUNT_AVATARS',
  // letters
  'URL_SCRIPT_SENDMAIL',
  'EMAIL_SEND_ERROR_MES',
  'EMAIL_SEND_OFFER_MES',
  'EMAIL_SEND_FROM',
  'URL_SEND_USER_MES',
  // payments
  'SYSTEMS_PAY_CASH',
  'URL_PAY_FOR_RBK',
  'URL_PAY_FOR_YANDEX',
  'RBK_ESHOP_ID',
  // rankings and help
  'URL_TOP_USERS',
  'HELP_LIST_URLS',
  'HELP_FRAME_LIST',
  // the club's names
  'URL_WEBSITE_GAME',
  'ADMINS_UID_LIST',
  'ROBOTS_UID_LIST',
  'ID_TYPE_GAME',
  'ID_TYPE_CLIENT',
  // signing in with a network on the web site
  'SYSTEMS_REG_SOCIALS',
  'VK_LOGIN_APP_ID',
  'URL_SCRIPT_VK_LOGIN',
  'MAIL_LOGIN_APP_ID',
  'PRIVATE_MAIL_LOGIN_KEY',
  'FB_LOGIN_APP_ID',
  'URL_SCRIPT_SIGNFB',
  // inside the networks
  'URL_API_VK',
  'URL_SITE_VK',
  'VK_GROUP_URL',
  'PRIVATE_MAIL_KEY',
  'DEFAULT_MAIL_KEY',
  'URL_API_OK',
  'OK_GROUP_URL',
  'URL_PICTURES_FB',
  'URL_SITE_FB',
  // the applications
  'URL_PAY_YANDEX_APP',
  'URL_PAY_FOR_GOOGLE',
  'URL_SEND_FREG_CONVERT',
  'URL_SEND_SET_CONVERT',
] as const;

export type TSetting = (typeof CLUB_SETTINGS)[number];
