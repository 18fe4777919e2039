import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { loadStyles } from '../../visuals/loadStyles.fixture';

let club: TestLobby;

beforeAll(() => loadStyles());

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = TestLobby.opened();
  const root = Object.assign(document.createElement('div'), { id: 'VM_root_layer' });
  root.append(club.view.layerCommon());
  document.body.replaceChildren(root);
});
afterEach(() => club.destroy());

test.each([
  ['a phone', 390, 844],
  ['a phone on its side', 844, 390],
  ['a desktop', 1280, 800],
])('on %s a notice of a gift covers nothing of a page without a side panel', async (device, width, height) => {
  club.find('#VM_root_layer')?.classList.toggle('vmcl_var_set_to_mobile', device !== 'a desktop');
  await page.viewport(width, height);
  const tab = club.find('#VM_lobby_tabs_container') as Element;
  tab.innerHTML = '<div class="vm_cl_tab_content"></div>';
  const notices = club.find('.vmcl_toasts') as Element;
  notices.innerHTML = '<div class="vmcl_win vmcl_toast"><div class="eo_obj_window">A gift</div></div>';
  const [page_box, notice] = [tab, notices.children[0]].map((part) => part.getBoundingClientRect());
  expect(notice.height).toBeGreaterThan(0);
  expect(notice.bottom <= page_box.top || notice.left >= page_box.right).toBe(true);
});
