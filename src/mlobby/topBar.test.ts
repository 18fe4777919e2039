import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { TestLobby } from '../base/TestLobby';
import type { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';

const TABS = 'news chempions tops cash lkuser privmes sendsp frends blacks help'.split(' ');
const OPTIONAL = '.eo_turnir, .eo_pay_win, .eo_help_act, .eo_settings, .eo_pay_fullscreen';

let club: TestLobby;
let bar: CVNavigatorBase;

beforeAll(async () => {
  const load = (name: string) =>
    new Promise((onload) => {
      document.head.append(
        Object.assign(document.createElement('link'), { rel: 'stylesheet', href: `/css/${name}.css`, onload }),
      );
    });
  await Promise.all(['varcolors', 'kit', 'base'].map(load));
});

/** Everything that the bar can hold, with long numbers; the tab shown is the last of ten. */
beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  const root = Object.assign(document.createElement('div'), { id: 'VM_root_layer' });
  root.style.cssText = 'min-width: 0; min-height: 0';
  root.append(club.view.layerCommon());
  document.body.replaceChildren(root);
  bar = club.view.m_navigator_tabs as CVNavigatorBase;
  bar.setUserMode(true);
  bar.setBalance('148\u00a0250');
  bar.setRating('1684');
  bar.startTimer(760);
  for (const pid of TABS) bar.addMarker(pid, true);
  bar.setActiveTabs(TABS[0], true);
  for (const part of root.querySelectorAll<HTMLElement>(OPTIONAL)) part.style.display = '';
});

afterEach(() => {
  CELanguageConst.setCurLanguage('ru');
  club.destroy();
  document.documentElement.style.fontSize = '';
});

function isReached(part: Element): boolean {
  const { left, right, top, height } = part.getBoundingClientRect();
  return [left + 4, right - 4].every((x) => part.contains(document.elementFromPoint(x, top + height / 2)));
}

test.each([
  ...[800, 899, 900, 999, 1000, 1199, 1200, 1920].map((width) => ['desktop', width, 700] as const),
  ...[600, 768, 800, 820, 1024, 1180].map((width) => ['tablet', width, 900] as const),
  ...[320, 360, 375, 390, 430].map((width) => ['phone', width, 740] as const),
  ...[568, 667, 844, 932].map((width) => ['phone', width, 375] as const),
])(
  'on a %s of %i x %i every button shown can be pressed, with them avatar and tab shown',
  async (kind, width, height) => {
    await page.viewport(width, height);
    club.find('#VM_root_layer')?.classList.toggle('vmcl_var_set_to_mobile', kind !== 'desktop');
    document.documentElement.style.fontSize = kind === 'phone' ? '10px' : '';
    await document.fonts.ready;
    for (const language of ['ru', 'en']) {
      CELanguageConst.setCurLanguage(language);
      const buttons = [...document.querySelectorAll('#VM_panel_controls :is(button, select):not(.vmcl_dtab *)')];
      const needed = ['#VM_panel_controls .eo_avatar', '.vmcl_dtab .cl_active'].map((one) => club.find(one) as Element);
      const lost = [...needed, ...buttons.filter((button) => button.checkVisibility())].filter(
        (part) => !isReached(part),
      );
      expect(lost.map((part) => `${language} ${part.className}`)).toEqual([]);
      const coins = club.find('#VM_panel_controls .eo_coins .eo_text') as Element;
      if (width >= 360) expect(coins.scrollWidth, 'coins').toBeLessThanOrEqual(coins.clientWidth);
    }
  },
);

test('under the pointer the middle of a tab’s button opens it, and only the cross closes', async () => {
  await page.viewport(1280, 700);
  const tab = bar.getTabElement('tops') as HTMLElement;
  await userEvent.hover(tab);
  await userEvent.click(tab.querySelector('.cl_actions') as Element);
  const cross = tab.querySelector('.eo_close') as Element;
  await expect.poll(() => isReached(cross)).toBe(true);
  expect([isReached(tab.querySelector('.cl_actions') as Element), tab.isConnected]).toEqual([true, true]);
  await userEvent.click(cross);
  expect(tab.isConnected).toBe(false);
});
