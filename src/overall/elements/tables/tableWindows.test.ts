import { beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import { copyTemplate } from '../lobbyTemplate.fixture';
import { CEDialogWinAvatar } from '../windows/CEDialogWinAvatar';
import type { CEDialogWinOk } from '../windows/CEDialogWinOk';
import { CEDialogWinWait } from '../windows/CEDialogWinWait';
import { CEWinInputData } from '../windows/CEWinInputData';
import { CEGameResultWin } from './CEGameResultWin';
import { CEWinGameScore } from './CEWinGameScore';

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  document.body.replaceChildren();
});

function press(win: CEDialogWinOk, part: string): void {
  win.getHtmlObject(part)?.click();
}

test('the password window refuses an empty field and hands over a filled one', () => {
  const open = (fun: () => void) => {
    const win = new CEWinInputData(copyTemplate('vm_dialog_win_input_data'));
    win.initInput('Table', 'Ask', false, 'OK', 'Cancel', true, CTEvent.CBind(null, fun));
    win.setInputData('Password', '', 'Type the password');
    document.body.append(win.display() as Element);
    return win;
  };
  const enter = vi.fn();
  const win = open(enter);
  press(win, 'vm_eo_ok_view');
  expect(win.getHtmlObject('vmcl_tooltip')?.textContent).toBe('Type the password');
  expect(enter).not.toHaveBeenCalled();
  const field = win.getHtmlObject('eo_email_input') as HTMLInputElement;
  expect([field.maxLength, win.getHtmlObject('eo_input_name')?.textContent]).toEqual([64, 'Password']);
  field.value = 'abc';
  press(win, 'vm_eo_ok_view');
  expect(enter.mock.calls).toEqual([['abc']]);
  const second = open(enter);
  press(second, 'vm_eo_ok_view');
  press(second, 'vm_eo_cancel_view');
  expect(document.body.children).toHaveLength(0);
});

test('the score window shows nicks as text, one row for each player', () => {
  const win = new CEWinGameScore(copyTemplate(CElementsConst.VM_LIB_WIN_GAME_RESULT));
  const columns = [
    { code: 'name', name: 'Player' },
    { code: 'score', name: 'Score' },
  ];
  win.initScore('Score', 'OK', columns, [{ name: '<i>Anna', score: '7' }, { name: 'Boris' }]);
  const rows = [...(win.getHtmlObject<HTMLTableElement>('eo_result_table')?.rows ?? [])];
  expect(rows.map((row) => [...row.cells].map((cell) => cell.textContent))).toEqual([
    ['Player', 'Score'],
    ['<i>Anna', '7'],
    ['Boris', ''],
  ]);
  expect([...rows[0].cells].map((cell) => cell.className)).toEqual(['vmcl_winscore_th_name', 'vmcl_winscore_th_score']);
});

test('the result window can be published, leaves the page after any press and can be shown again', () => {
  const win = new CEGameResultWin(copyTemplate(CElementsConst.VM_LIB_WIN_GAME_RESULT));
  const [closed, post] = [vi.fn(), vi.fn()];
  win.addEventListener(CElementsConst.EVENT_OK, CTEvent.CBind(null, closed));
  const publish = win.getHtmlObject('eo_publish_post') as HTMLElement;
  for (const fun of [null, CTEvent.CBind(null, post)]) {
    win.initResult('Over', 'Thanks', 'OK', [document.createElement('tr')], fun, 'Publish', 'result');
    document.body.append(win.display() as Element);
    expect(publish.style.visibility).toBe(fun ? 'visible' : 'hidden');
    expect(win.getHtmlObject('eo_result_table')?.children).toHaveLength(1);
    press(win, fun ? 'eo_publish_post' : 'vm_eo_close_view');
    expect([document.body.children.length, win.isDestroy()]).toEqual([0, false]);
  }
  expect(post.mock.calls).toEqual([['result']]);
  expect(closed).toHaveBeenCalledTimes(2);
});

test('an offer shows who makes it; the picture opens the profile', () => {
  const show = vi.fn();
  CElementsConst.initFunShowUserInfo(show);
  const win = new CEDialogWinAvatar(copyTemplate(CElementsConst.VM_LIB_DIALOG_AVATAR));
  win.initAvatar('<b>Anna', '/img/svg/avatars/avatar_1.svg', '25', '', 'Draw', 'Do you agree?');
  expect(win.getHtmlObject('eo_name_view')?.textContent).toBe('<b>Anna');
  const said = win.display()?.getAttribute('aria-describedby')?.split(' ');
  const words = said?.map((id) => win.display()?.querySelector(`#${id}`)?.textContent);
  expect(words).toEqual(['<b>Anna', 'Do you agree?']);
  press(win, 'eo_image_view');
  win.destroy();
  press(win, 'eo_image_view');
  CElementsConst.initFunShowUserInfo(null);
  expect(show.mock.calls).toEqual([[25]]);
});

test('the waiting window only shows its texts', () => {
  const win = new CEDialogWinWait(copyTemplate(CElementsConst.VM_LIB_DIALOG_WAIT));
  win.initWait('Draw', 'Waiting');
  expect(win.display()?.textContent?.replace(/\s/g, '')).toBe('DrawWaiting');
  expect(win.display()?.ariaLabel).toBe('Draw. Waiting');
});
