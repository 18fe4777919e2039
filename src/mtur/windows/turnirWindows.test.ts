import { afterEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { readLobbyPage } from '../../base/readLobbyPage';
import { copyTemplate } from '../../overall/elements/lobbyTemplate.fixture';
import { CTEvent } from '../../overall/events/CTEvent';
import { CEDialogWinTurResult } from './CEDialogWinTurResult';
import { CEDialogWinTurTote } from './CEDialogWinTurTote';
import { CETurResultElement } from './CETurResultElement';

readLobbyPage(await (await fetch('/sketch/lobby.html')).text());
CTEvent.initMOUSE_CLICK(false);

afterEach(() => document.body.replaceChildren());

const find = (part: string): HTMLInputElement => document.querySelector(`.${part}`) as HTMLInputElement;
const prize = (text: string) => ({ getNameLang: (bank: number) => text.replace('BANK', String(bank)) });

function openTote(old: number, step: number, min: number, max: number) {
  const [onOk, onClear] = [vi.fn(), vi.fn()];
  const win = new CEDialogWinTurTote(document.body.appendChild(copyTemplate(CEDialogWinTurTote.ID_TEMPLATE)));
  const actions = [CTEvent.CBind(null, onOk), CTEvent.CBind(null, onClear)] as const;
  win.initTote(old, step, min, max, '<b>Ann</b>', '', '41', '', 'Bet', 'On whom?', ...actions);
  return { win, onOk, onClear };
}

test.each([
  [10, 10, 1000, '47', 40],
  [10, 10, 1000, '5', 10],
  [10, 10, 1000, '2000', 1000],
  [10, 10, 1000, '', 10],
  [30, 30, 1000, '1000', 990],
  [0, 1, 1000, '999', 999],
  [10, 15, 1000, '15', 20],
  [10, 0, 1000, '3', 0],
])('in steps of %i from %i to %i, %j is a bet of %i', (step, min, max, typed, bet) => {
  const { win, onOk } = openTote(50, step, min, max);
  find('eo_new_bet').value = typed;
  find('vm_eo_ok_view').click();
  expect(onOk.mock.calls).toEqual([['41', bet, 50]]);
  expect(win.isDestroy()).toBe(true);
});

test('a bet begins at the lowest whole step, and plus and minus keep to the limits', () => {
  openTote(0, 10, 15, 45);
  const press = (part: string): string => {
    find(`eo_btn_${part}`).click();
    return find('eo_new_bet').value;
  };
  expect(find('eo_new_bet').value).toBe('20');
  expect(['minus', 'plus', 'plus', 'plus', 'minus'].map(press)).toEqual(['20', '30', '40', '40', '30']);
  expect(find('eo_clear_bet').disabled).toBe(true);
});

test('who cannot afford the smallest bet can still take the old one back', () => {
  const { win, onClear } = openTote(50, 10, 100, 90);
  expect([find('vm_eo_ok_view').disabled, find('eo_new_bet').disabled]).toEqual([true, true]);
  find('eo_clear_bet').click();
  expect(onClear.mock.calls).toEqual([['41', 50]]);
  expect([win.isDestroy(), document.body.childElementCount]).toEqual([true, 0]);
});

test.each([
  [
    ['a share of BANK', 'a ticket', 'more'],
    ['+a share of 380', '+a ticket'],
  ],
  [
    ['', 'a ticket'],
    ['', '+a ticket'],
  ],
  [[], ['', '']],
])('the prizes %j read %j', (prizes, lines) => {
  const badge = new CETurResultElement(CTBaseConst.getTemplateHTMLs(CETurResultElement.ID_TEMPLATE));
  document.body.append(badge.display() as Element);
  badge.setWins([prize('old'), prize('old')]);
  badge.setWins(prizes.map(prize), 380);
  expect([find('eo_tur_win_1').textContent, find('eo_tur_win_2').textContent]).toEqual(lines);
});

test('a result box has one badge, in which a nick is text and a place beyond the third changes no cup', () => {
  const win = new CEDialogWinTurResult(document.body.appendChild(copyTemplate('vm_dialog_win_base')));
  win.initBase('Result', 'Well done', true);
  win.visibleWin(2, '41', 'Ann', 1, '', [prize('coins')]);
  win.visibleWin(4, '42', '<i>Bob', 1, '', []);
  expect(document.querySelectorAll('.vm_eo_text_view > .vmcl_place')).toHaveLength(1);
  expect(find('eo_name_view').textContent).toBe('<i>Bob');
  expect(document.querySelectorAll('.cl_tur_cobok_2, .cl_tur_place_2')).toHaveLength(2);
});
