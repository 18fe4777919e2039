import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { TestLobby } from '../base/TestLobby';
import type { CVNavigatorBase } from '../overall/elements/bars/CVNavigatorBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { loadStyles } from '../visuals/loadStyles.fixture';

const TABS = 'news chempions tops cash lkuser privmes sendsp frends blacks help'.split(' ');
const OPTIONAL = '.eo_turnir, .eo_pay_win, .eo_help_act, .eo_settings, .eo_pay_fullscreen';

const CALLS = {
  en: 'Your next tournament game is about to start. Opponent: AlexandraVictoria',
  ru: 'Скоро ваша игра в турнире. Соперник: АлександраВиктория',
};

let club: TestLobby;
let bar: CVNavigatorBase;

beforeAll(() => loadStyles());

/** Everything that the bar can hold, with long numbers; the tab shown is the last of ten. */
beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  const root = Object.assign(document.createElement('div'), { id: 'VM_root_layer' });
  root.append(club.view.layerCommon());
  document.body.replaceChildren(root);
  bar = club.view.m_navigator_tabs as CVNavigatorBase;
  bar.setUserMode(true);
  bar.setBalance('48\u00a0250');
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

/** Near both edges; on a touch screen the avatar takes the last pixels of its neighbour. */
function isReached(part: Element): boolean {
  const { left, right, top, height } = part.getBoundingClientRect();
  return [left + 7, right - 7].every((x) => part.contains(document.elementFromPoint(x, top + height / 2)));
}

function isWithin(part: Element, whole: Element | null): boolean {
  const [inner, outer] = [part.getBoundingClientRect(), whole?.getBoundingClientRect()];
  return !!outer && inner.top >= outer.top && inner.bottom <= outer.bottom;
}

/** What is shown and cannot be pressed or read. Avatar and tab shown must always be there. */
function findLost(width: number): Element[] {
  const buttons = [...document.querySelectorAll('#VM_panel_controls :is(button, select):not(.vmcl_dtab *)')];
  const [avatar, tab, coins] = ['.eo_avatar', '.vmcl_dtab .cl_active', '.eo_coins .eo_text'].map(
    (part) => club.find(`#VM_panel_controls ${part}`) as Element,
  );
  const lost = [avatar, tab, ...buttons.filter((button) => button.checkVisibility())].filter(
    (part) => !isReached(part),
  );
  const call = club.find('.vmcl_call');
  if (call && (call.scrollHeight > call.clientHeight || !isWithin(call, club.find('#VM_panel_controls'))))
    lost.push(call);
  return width >= 360 && coins.scrollWidth > coins.clientWidth ? [...lost, coins] : lost;
}

test.each([
  ['desktop', 700, [640, 700, 800, 899, 900, 999, 1000, 1199, 1200]],
  ['tablet', 900, [600, 640, 768, 800, 820, 1024, 1180]],
  ['phone', 740, [320, 360, 375, 390, 430]],
  ['phone', 375, [568, 667, 844, 932]],
])(
  'a %s, %i high, has room for everything at every width',
  async (kind, height, widths) => {
    club.find('#VM_root_layer')?.classList.toggle('vmcl_var_set_to_mobile', kind !== 'desktop');
    document.documentElement.style.fontSize = kind === 'phone' ? '10px' : '';
    for (const width of widths) {
      await page.viewport(width, height);
      await document.fonts.ready;
      for (const language of ['en', 'ru'] as const) {
        CELanguageConst.setCurLanguage(language);
        for (const call of ['', CALLS[language]]) {
          if (call)
            bar.m_call.show(
              () => call,
              () => undefined,
            );
          else bar.m_call.end();
          expect(
            findLost(width).map((part) => part.className),
            `${width} ${language} ${call}`,
          ).toEqual([]);
        }
      }
    }
  },
  60_000,
);

/** The selector that the runner makes up for a bare element may fit others that come later. */
function locate(element: Element, id: string): ReturnType<typeof page.getByTestId> {
  element.setAttribute('data-testid', id);
  return page.getByTestId(id);
}

test('under the pointer the middle of a tab’s button opens it, and only the cross closes', async () => {
  await page.viewport(1280, 700);
  const tab = bar.getTabElement('tops') as HTMLElement;
  await userEvent.hover(locate(tab, 'tab'));
  await userEvent.click(locate(tab.querySelector('.cl_actions') as Element, 'middle'));
  const cross = tab.querySelector('.eo_close') as Element;
  await expect.poll(() => isReached(cross)).toBe(true);
  expect([isReached(tab.querySelector('.cl_actions') as Element), tab.isConnected]).toEqual([true, true]);
  await userEvent.click(locate(cross, 'cross'));
  expect(tab.isConnected).toBe(false);
});
