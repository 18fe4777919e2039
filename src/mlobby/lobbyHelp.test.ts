import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { configure, serveFiles } from '../base/serveFiles.fixture';
import { TestLobby } from '../base/TestLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { texts } from './messages/messages.fixture';

let club: TestLobby;
let settings: Record<string, string>;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  CELanguageConst.setCurLanguage('en');
  settings = { HELP_FRAME_LIST: 'help/active/base,1,2,finish' };
  configure(settings);
});

afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  CTBaseConst.MOBILE_VERTICAL = false;
  CTBaseConst.FLASH_OLD_VER_URL = '';
});

const press = (selector: string) => club.find(selector)?.click();
const key = (name: string) => document.dispatchEvent(new KeyboardEvent('keydown', { key: name, cancelable: true }));

function holdPhone(): void {
  vi.spyOn(CTBaseConst, 'isMobilDevice').mockReturnValue(true);
  vi.spyOn(CTBaseConst, 'isReSizeRem').mockReturnValue(true);
  CTBaseConst.MOBILE_VERTICAL = true;
}

describe('the help window', () => {
  const version = (language: string, title: string): string =>
    `<div data-language="${language}"><h2 class="eo_titel">${title}</h2><div class="eo_page">On ${title}
     <img class="eo_delete_slesh" src="a.svg" data-src="/favicon.svg"><script>document.title = 'run'</script></div></div>`;
  const topic = (...versions: string[]): string => `<div class="eo_help_item">${versions.join('')}</div>`;
  const FILES = {
    'help/help.html': topic(version('en', 'Start'), version('ru', 'Начало')) + topic(),
    'help/more.html': topic(version('en', 'Coins'), version('ru', 'Монеты')),
  };
  const topics = () => texts('.eo_list_all_helps .eo_text');

  test('F1 lists the topics of the pages that load, in their order; the chosen one follows the language', async () => {
    settings.HELP_LIST_URLS = 'help.html,,lost.html,more.html';
    const asked = serveFiles(club.lobby.core, FILES);
    key('F1');
    await expect.poll(topics).toEqual(['Start', '', 'Coins']);
    expect(club.find('.eo_text_help img')?.getAttribute('src')).toBe('/favicon.svg');
    expect(document.title).not.toBe('run');
    press('.eo_list_all_helps > :last-child');
    CELanguageConst.setCurLanguage('ru');
    expect([topics(), texts('.eo_help_name')]).toEqual([['Начало', '', 'Монеты'], ['Монеты']]);
    expect(texts('.eo_text_help')[0]).toMatch(/^On Монеты/);
    key('Escape');
    expect(topics()).toEqual([]);
    key('F1');
    expect([texts('.eo_help_name'), asked.length]).toEqual([['Монеты'], 3]);
  });

  test('it floats over the games on a desk, and Escape closes its guide first', async () => {
    serveFiles(club.lobby.core, FILES);
    club.view.setActiveHelp();
    await expect.poll(topics).toEqual(['Start', '']);
    expect(club.view.m_cur_navigator?.getPid()).toBe('games');
    press('#VM_layer_dopoln .vm_eo_open_help_frame');
    await expect.poll(() => club.find('.vmcl_guide')).not.toBeNull();
    key('Escape');
    expect([club.find('.vmcl_guide'), topics().length]).toEqual([null, 2]);
  });

  test('on a phone it fills its tab; without slides it offers no guide', async () => {
    holdPhone();
    settings.HELP_FRAME_LIST = '';
    serveFiles(club.lobby.core, FILES);
    club.view.setActiveHelp();
    await expect.poll(topics).toHaveLength(2);
    const hidden = ['.vm_eo_open_help_frame', '.eo_new_header'].map((part) => club.find(part)?.style.display);
    expect([club.view.m_cur_navigator?.getPid(), hidden]).toEqual(['help', ['none', 'none']]);
  });
});

describe('the guide', () => {
  const frames = () =>
    [...document.querySelectorAll('iframe')].map((frame) => frame.src.replace(/.*base\/|\.html/g, ''));
  const shown = () => texts('.vmcl_guide button:enabled:not([style*=none])');

  test('it turns one page at a time, and starts from the first again', async () => {
    club.view.openHelpNavigator();
    await expect.poll(shown).toEqual(['Close', 'Next']);
    press('.eo_button_next');
    press('.eo_button_next');
    expect([frames(), shown()]).toEqual([['en/1?frame=1', 'en/2?frame=1'], ['Close']]);
    await expect.poll(shown).toEqual(['Close', 'Back', 'Next']);
    press('.eo_button_next');
    expect(frames()).toEqual(['en/2?frame=1', 'en/finish?frame=1']);
    await expect.poll(shown).toEqual(['Close', 'Back']);
    expect(club.find('.vmcl_guide')?.parentElement?.ariaLabel).toBe('Club tour');
    expect(texts('.eo_page_said')[0]).not.toBe('');
    expect(club.find('.vmcl_guided')).not.toBeNull();
    press('.eo_button_close');
    expect(club.find('.vmcl_guided')).toBeNull();
    holdPhone();
    club.view.openHelpNavigator();
    expect(frames()).toEqual(['en/1?frame=1&mobile=1']);
    club.restart();
    expect(frames()).toEqual([]);
  });
});

test('a club without slides opens no guide', () => {
  settings.HELP_FRAME_LIST = '';
  const open = vi.spyOn(club.view, 'openScreen');
  club.view.openHelpNavigator();
  expect(open).not.toHaveBeenCalled();
});

describe('greetings', () => {
  const greetings = () => texts('.vmcl_greeting .vm_eo_text_view').map((text) => text.split('.')[0]);

  function greet(version = ''): void {
    vi.spyOn(club.lobby.core, 'paramGet').mockReturnValue(version);
    club.view.openWinNewVersion();
    if (club.shared.isEmpty()) club.view.openHelloHelpNavigator();
  }

  test.each([
    ['a newcomer at a desk', false, true, '', ['Hello']],
    ['a newcomer at a desk after an update', false, true, '2', ['The club has been updated']],
    ['a newcomer with a phone', true, true, '2', ['Welcome to the club']],
    ['a member with an upright phone', true, false, '', []],
    ['the same after an update', true, false, '1', ['The club has been updated']],
  ])('%s', (_who, isPhone, isNew, version, want) => {
    if (isPhone) holdPhone();
    vi.spyOn(club.shared, 'isEmpty').mockReturnValue(isNew);
    greet(version);
    expect(greetings()).toEqual(want);
  });

  test('the welcome comes anew in another language, and leads to the guide', async () => {
    greet();
    CELanguageConst.setCurLanguage('ru');
    expect(greetings()).toEqual(['Здравствуйте']);
    const icons = [...(club.find('.vmcl_greeting .vm_eo_text_view')?.querySelectorAll('[role=img]') ?? [])];
    expect(icons.map((icon) => icon.ariaLabel)).toEqual(['Меню', 'Настройки']);
    press('.vmcl_greeting .vm_eo_ok_view');
    await expect.poll(() => club.find('.vmcl_guide')).not.toBeNull();
    CELanguageConst.setCurLanguage('en');
    expect(greetings()).toEqual([]);
  });

  test('the address of the web site is no markup', () => {
    holdPhone();
    vi.spyOn(CTBaseConst, 'isGooglePlay').mockReturnValue(true);
    settings.URL_WEBSITE_GAME = 'a.example/"><img src=x>$&';
    greet();
    expect([texts('.vmcl_greeting a'), club.find('.vmcl_greeting img')]).toEqual([[settings.URL_WEBSITE_GAME], null]);
  });

  test('inside a network the way to the previous client is a cookie for a week', () => {
    const setcookie = vi.fn();
    vi.stubGlobal('setcookie', setcookie);
    vi.spyOn(CTBaseConst, 'isSocials').mockReturnValue(true);
    CTBaseConst.FLASH_OLD_VER_URL = '1';
    greet('1');
    press('.vmcl_greeting button.vmcl_left');
    expect(setcookie.mock.calls).toEqual([['load_flash_old_version', 'flash', 604_800_000]]);
    expect(texts('.vm_eo_text_view').at(-1)).toMatch(/will open next time/);
  });
});
