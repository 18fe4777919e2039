/** Names of the launch parameters that the loader itself uses. */
export const LaunchParameters = {
  VERSION_ID: 'version',
  LANGUAGE_ID: 'language',
  CFGPATH_ID: 'config',
  BASEURL_ID: 'baseurl_id',
  BASE_DIR_ID: 'basedir',
  BASE_CONNECT_ID: 'baseconnect',
  VERPATH_ID: 'versions',
  TYPE_SINGLE_GAME: 'singlegame',
  TYPE_SOCIAL_GAME_NEW: 'socgame',
  TYPE_SOCIAL_GAME: 'socialgame',
  TYPE_DEBUG_GAME: 'debug',
  TYPE_SET_MOBILE: 'smobile',
  TYPE_PLATFORM: 'platform',
  URL_FLASH: 'urlflash',
} as const;
