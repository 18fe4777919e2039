import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import type { CTPanelEventData } from './CTPanelEventData';
import type { CVPanel } from './CVPanel';
import { CVPanelNavigator } from './CVPanelNavigator';

const item = (sid: string): string =>
  `<button class="eo_cvpanel_el" data-sid="${sid}"><b class="eo_el_text"></b></button>`;

let menu: CVPanelNavigator;
let games: CVPanel;
let asked: CTPanelEventData[];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  vi.spyOn(CELanguageConst, 'getLanguageStr').mockImplementation((key) => `<${key}>`);
  document.body.innerHTML = `<nav>
    <div class="eo_cvpanel" data-pid="games"><i class="eo_cvpanel_name"></i>${['1', 'a', 'b', 'c'].map(item).join('')}
      <button class="eo_cvpanel_el_open"></button><button class="eo_cvpanel_el_close"></button></div>
    <div class="eo_cvpanel" data-pid="chat">${item('1')}</div>
    <div class="eo_cvpanel" data-pid="user">${item('in')}${item('out')}</div></nav>`;
  menu = new CVPanelNavigator(document.querySelector('nav') as Element);
  games = menu.getPanel('games') as CVPanel;
  asked = [];
  menu.addEventListener(
    CTEvent.EVENT_CLICK,
    CTEvent.CBind(null, (event: CTEvent<CTPanelEventData>) => asked.push({ ...event.context })),
  );
  for (const pid of ['chat', 'user']) menu.getPanel(pid)?.initPanel();
});

afterEach(() => {
  menu.destroy();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

const all = (selector: string): HTMLElement[] => [...document.querySelectorAll<HTMLElement>(selector)];
const shown = (): (string | undefined)[] =>
  all('[data-pid=games] > button').flatMap((one) =>
    one.style.display === 'none' ? [] : (one.dataset.sid ?? one.className),
  );
const marked = (name: string): string[] =>
  all(`.${name}`).map((one) => `${one.parentElement?.dataset.pid} ${one.dataset.sid}`);

function fill(...sids: string[]): void {
  for (const [id, sid] of sids.entries()) games.addItem(sid, id);
}

test('a group shows nothing until it is told to, and then in the order of the calls', () => {
  expect(shown()).toEqual([]);
  fill('c', 'a');
  expect([shown(), games.addItem('none')]).toEqual([['c', 'a'], false]);
  games.removeItem('c');
  expect(shown()).toEqual(['a']);
  games.clearPanel();
  expect(shown()).toEqual([]);
});

test('a folded group keeps its first items in view', () => {
  fill('1', 'a', 'b');
  games.setVisible(2);
  expect(shown()).toEqual(['1', 'a', 'eo_cvpanel_el_open']);
  all('.eo_cvpanel_el_open')[0].click();
  expect(shown()).toEqual(['1', 'a', 'b', 'eo_cvpanel_el_close']);
  all('.eo_cvpanel_el_close')[0].click();
  expect(shown()).toEqual(['1', 'a', 'eo_cvpanel_el_open']);
  games.setVisible(3);
  expect(shown()).toEqual(['1', 'a', 'b']);
  games.initPanel();
  expect(shown()).toEqual(['eo_cvpanel_el_open']);
});

test('a click asks for an item and chooses nothing by itself; the chosen one does not ask', () => {
  fill('1', 'a');
  all('[data-pid=games] > [data-sid=a]')[0].click();
  expect([asked, marked('cl_active_t2')]).toEqual([[{ m_pid: 'games', m_sid: 'a', m_id: 1 }], []]);
  menu.setSelect('games', 'a');
  all('[data-pid=games] > [data-sid=a]')[0].click();
  expect(asked).toHaveLength(1);
});

test('the whole menu has one choice; the last game stays marked while another tab is shown', () => {
  games.initSetUnSet(true);
  fill('1', 'a');
  menu.setSelect('games', 'a');
  menu.setSelect('chat', '1');
  expect([marked('cl_active_t2'), marked('cl_active_t2_unset')]).toEqual([['chat 1'], ['games a']]);
  games.setSelect('1'); // as the games tab does it
  expect([marked('cl_active_t2'), marked('cl_active_t2_unset')]).toEqual([['games 1'], []]);
  menu.setSelect('games', 'none');
  expect([marked('cl_active_t2'), games.getSelectSid(), games.getSelectId()]).toEqual([[], '', -1]);
});

test('without an item the last one is chosen, else the first', () => {
  menu.setSelect('games', '');
  expect(marked('cl_active_t2')).toEqual([]);
  fill('b', 'a');
  games.setSelect('');
  expect(games.getSelectSid()).toBe('b');
  games.setSelectId(1);
  games.setSelect('');
  expect(games.getSelectSid()).toBe('a');
});

test('items are named after their game, their group, or both', () => {
  fill('a');
  games.updateLanguage();
  expect(all('.eo_el_text, .eo_cvpanel_name').map((one) => one.textContent)).toEqual([
    '<prf_navigator_games>',
    '<a_prefix_game_name>',
    '<prf_navigator_chat>',
    '<prf_navigator_user_in>',
    '<prf_navigator_user_out>',
  ]);
});
