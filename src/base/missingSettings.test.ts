/*
 * Checks which absent settings are reported for a given project, and that reading the network
 * configuration logs them in one call. Each test starts from a record in which every known setting
 * has a value; the table rows blank or replace some of them and compare the result, including its
 * order. The project number is shared static state, so it is put back to 1 after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from './CTBaseConst';
import { CLUB_SETTINGS } from './clubSettings';
import { findMissingSettings } from './missingSettings';
import { readNetConfig } from './readNetConfig';
import { configure } from './serveFiles.fixture';

/**
 * The value "set" contains none of the names looked for in the lists, so the lists ask for nothing
 * until a row changes them.
 */
const ALL: Record<string, string> = Object.fromEntries(CLUB_SETTINGS.map((id) => [id, 'set']));
let settings: Record<string, string>;

beforeEach(() => {
  settings = { ...ALL };
  configure(settings);
});
afterEach(() => {
  vi.restoreAllMocks();
  CTBaseConst.ID_PROJECT = 1;
});

test.each<[string, number, Record<string, string>, string[]]>([
  ['the registration, on the web site', 1, { URL_SCRIPT_REGISTRATION: '' }, ['URL_SCRIPT_REGISTRATION']],
  ['the registration, in VK', 3, { URL_SCRIPT_REGISTRATION: '' }, []],
  ['what clubs may do without', 1, { ID_TYPE_CLIENT: '', CONST_ADMIN_NICK: '', SYSTEMS_REG_SOCIALS: '' }, []],
  ['a shop’s number, without payments', 1, { RBK_ESHOP_ID: '', URL_PAY_FOR_RBK: '' }, []],
  [
    'a shop’s number, for two systems',
    1,
    { RBK_ESHOP_ID: '', URL_PAY_FOR_RBK: '', SYSTEMS_PAY_CASH: 'pay_sys_rbk,pay_sys_yandex,' },
    ['URL_PAY_FOR_RBK', 'RBK_ESHOP_ID'],
  ],
  ['one of two keys', 4, { PRIVATE_MAIL_KEY: '' }, []],
  ['both keys', 4, { PRIVATE_MAIL_KEY: '', DEFAULT_MAIL_KEY: '' }, ['PRIVATE_MAIL_KEY']],
])('without %s (project %i)', (_name, project, changes, missing) => {
  CTBaseConst.ID_PROJECT = project;
  // Changes the very record that the mocked getParametrStr reads at call time, so it works
  // although configure ran earlier.
  Object.assign(settings, changes);
  expect(findMissingSettings()).toEqual(missing);
});

test('the log names them once', () => {
  settings.URL_TOP_USERS = settings.HELP_FRAME_LIST = '';
  const log = vi.spyOn(CTBaseConst, 'logDEB');
  // This text has no urls element, so nothing is parsed and the mocked settings alone decide what
  // is missing.
  readNetConfig('<net><proxies/></net>');
  expect(log.mock.calls).toEqual([['config/net.xml lacks', 'URL_TOP_USERS\nHELP_FRAME_LIST']]);
});
