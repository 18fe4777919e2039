import { expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';

import {
  answer,
  box,
  click,
  club,
  factory,
  findTab,
  frames,
  GAME,
  sent,
  settle,
  signIn,
  sitDown,
  TABLES,
  tab,
  useGamesTab,
} from './gamesTab.fixture';

useGamesTab();

test('the table has a chat of its own', async () => {
  await signIn();
  await sitDown();
  const room = `${GAME}345`;
  const line = (text: string, id = room): string =>
    `<message roomid="${id}" uid="77" nick="Max" status="club" text="${text}"/>`;
  const lines = (): (string | null)[] =>
    [...document.querySelectorAll('.vmcl_chat_text')].map((one) => one.textContent?.trim() ?? '');
  club.account.answer('subscribe', `<msc><users/><history>${line('one')}</history></msc>`);
  club.account.push('/chat/message', line('two'));
  club.account.push('/chat/message', line('elsewhere', 'common'));
  expect(lines()).toEqual(['one', 'two']);
  const input = document.querySelector('.vmcl_lobby_tab_game .eo_input_text');
  if (input) input.textContent = 'hi';
  click('.vmcl_lobby_tab_game .eo_chat_send');
  expect(sent('message')).toBe(`<message roomid="${room}" param="..." text="%68%69"/>`);
  tab.setExitGame();
  await settle();
  expect(sent('unsubscribe')).toBe(`<room id="${room}"/>`);
});

test('a line that was being written at the table is there again when the player is', async () => {
  const line = (): HTMLElement | null => club.find('.vmcl_lobby_tab_game .eo_input_text');
  await signIn();
  await sitDown();
  line()?.append('well pla');
  club.restart();
  findTab();
  await signIn();
  await sitDown();
  expect(line()?.textContent).toBe('well pla');
});

test('who has left a table with a half line begins the next stay with an empty one', async () => {
  const line = (): HTMLElement | null => club.find('.vmcl_lobby_tab_game .eo_input_text');
  await signIn();
  await sitDown();
  line()?.append('well pla');
  tab.setExitGame();
  await settle();
  await sitDown();
  expect(line()?.textContent).toBe('');
});

test('a line that was being written when the seat was lost waits at that table', async () => {
  const line = (): HTMLElement | null => club.find('.vmcl_lobby_tab_game .eo_input_text');
  await signIn();
  await sitDown();
  line()?.append('well pla');
  club.account.push(`/${GAME}/1/345/tupdate`, '<pl_del><user uid="5"/></pl_del>');
  await settle();
  expect(line()).toBeNull();
  await sitDown();
  expect(line()?.textContent).toBe('well pla');
});

test('who has lost the seat reads why before the offer of coins', async () => {
  await signIn();
  await sitDown();
  factory.games[0].farewell = 'Not enough coins';
  vi.spyOn(club.account.user, 'setBalanceRefund').mockReturnValue(true); // they are still too few
  club.account.push(`/${GAME}/1/345/tupdate`, '<pl_del><user uid="5"/></pl_del>');
  club.lobby.showWindowRefundPay(15);
  await settle();
  const boxes = [...(club.find('#VM_layer_modal')?.children ?? [])];
  expect(boxes.map((box) => box.matches(':has(.eo_coins_free)'))).toEqual([true, false]);
});

test('notices keep off a table for as long as it is in view', async () => {
  const isMarked = (): boolean => !!club.find('.vmcl_at_table');
  await signIn();
  expect(isMarked()).toBe(false);
  await sitDown();
  expect(isMarked()).toBe(true);
  tab.setExitGame();
  await settle();
  expect(isMarked()).toBe(false);
});

test('the other tables of the room can be seen from a table, and one of them taken instead', async () => {
  await signIn();
  await sitDown();
  const open = (): void => {
    expect(club.find('.vmcl_lobby_tab_game .eo_b_windiw_tables')?.style.display).not.toBe('none');
    click('.vmcl_lobby_tab_game .eo_b_windiw_tables');
    answer('getnotify', TABLES);
  };
  open();
  club.account.push(`/${GAME}/1/345/gbegin`, '');
  expect(club.find('.vmcl_win .eo_tables_list')).toBeNull();
  club.account.push(`/${GAME}/1/345/rnotify`, '');
  open();
  club.account.push(`/${GAME}/1/rupdate`, '<table_add><table id="400" vars="2;78;;;;;10;0;0;1;;"/></table_add>');
  await frames();
  const names = [...document.querySelectorAll('.vmcl_win .vmcl_tr .eo_num')].map((cell) => cell.textContent);
  expect(names.sort()).toEqual(['№345', '№346', '№400']);
  [...document.querySelectorAll<HTMLElement>('.vmcl_win .vmcl_tr')]
    .find((one) => one.textContent?.includes('№400'))
    ?.querySelector('.eo_play')
    ?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
  await settle();
  expect([sent('tleave'), sent('tjoin')]).toEqual([
    `<table id="345" room="1" handle="${GAME}"/>`,
    `<table id="400" room="1" handle="${GAME}"/>`,
  ]);
  expect(club.find('.vmcl_win .eo_tables_list')).toBeNull();
  // the seat is taken: the player is at no table now, and sees the room
  answer('tjoin', '<error code="101108"/>', 101108);
  expect([box(), sent('renter')]).toEqual(['За этим столом уже нет мест.', `<room id="1" handle="${GAME}"/>`]);
});

test('players of a card game for more than two must not write to each other', async () => {
  await signIn();
  await sitDown();
  factory.games[0].isFree = false;
  expect(['77', '78', '99'].map((uid) => tab.isBlockGamePrivatMess(uid))).toEqual([true, false, false]);
  factory.games[0].isFree = true;
  expect(tab.isBlockGamePrivatMess('77')).toBe(false);
});

test('a table chat that is refused says so and asks again; a refused line is told', async () => {
  await signIn();
  await sitDown();
  const text = (): string | undefined => club.find('.vmcl_lobby_tab_game .eo_chat_text')?.textContent;
  vi.useFakeTimers();
  answer('subscribe', '<error code="5"/>', 5);
  expect(text()).toContain('не отвечает');
  vi.advanceTimersByTime(5000);
  answer('subscribe', '<users/><history/>');
  expect(text()).toBe('');
  club.find('.vmcl_lobby_tab_game .eo_input_text')?.append('привет');
  vi.spyOn(CTBaseConst, 'sendChatMess').mockReturnValue(true);
  click('.vmcl_lobby_tab_game .eo_chat_send');
  answer('message', '<error code="5"/>', 5);
  expect(text()).toContain('не принял ваше сообщение: «привет»');
});
