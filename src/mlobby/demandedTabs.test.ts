import { afterEach, expect, test } from 'vitest';
import { TestLobby } from '../base/TestLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { DEMANDED_TABS } from './demandedTabs';
import { signIn } from './messages/messages.fixture';

let club: TestLobby;
afterEach(() => club.destroy());

test('every tab can be made', async () => {
  club = TestLobby.opened();
  signIn(club);
  const missing: string[] = [];
  for (const [pid, demand] of DEMANDED_TABS) {
    const tab = (await demand.load())?.createTab(club.view, pid);
    if (!tab) missing.push(pid);
    tab?.destroy();
  }
  expect(missing).toEqual([]);
});

/** Opened from the player's own menu. */
const PERSONAL = ['PRIVATE_MES', 'FRENDS', 'BLACKS', 'SFRENDS'] as const;

test('every tab has its item in the menu, with a name', () => {
  club = TestLobby.opened();
  const items = [...document.querySelectorAll<HTMLElement>('#vm_panel_navigator .eo_cvpanel')].filter(
    (group) => group.querySelector('.eo_el_text')?.textContent,
  );
  const reached = [
    ...items.map((group) => group.dataset.pid),
    ...PERSONAL.map((name) => CVLobbyConst[`PID_TAB_${name}`]),
  ];
  expect(items.length).toBeGreaterThan(0);
  expect([...DEMANDED_TABS.keys()].filter((pid) => !reached.includes(pid))).toEqual([]);
});
