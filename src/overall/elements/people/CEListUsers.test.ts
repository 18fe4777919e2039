/*
 * Fills a list of players from a template row and checks what stands in the page: order, buttons,
 * marks, highlight and nick. The list, its container and the record of clicks are made anew before
 * each test. The hooks on `CElementsConst` make player 2 a friend, player 3 blacklisted and 'vk4'
 * a friend from the network, and they are taken out again afterwards. Presses are real DOM events;
 * what the list raises for them is collected in `clicks`.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CTContact } from '../../struct/CTContact';
import { CTSOCUser } from '../../struct/CTSOCUser';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CEListUsers } from './CEListUsers';
import type { CEUserElement } from './CEUserElement';

const BUTTONS = ['profile', 'private_chat', 'contact', 'contact_del', 'black', 'black_del', 'goto'];
const MARKS = ['left', 'left_frnd', 'left_frnd_soc'];
const ROW = `<div><span class="eo_avatar"><img class="eo_image_view"></span><span class="eo_nick"></span>
  ${MARKS.map((name) => `<i class="eo_${name}"></i>`).join('')}<i class="eo_left_wait"></i><svg class="eo_star_grate"/></svg>
  <span class="eo_control_buttons">${BUTTONS.map((name) => `<button class="eo_${name}"></button>`).join('')}</span></div>`;

let container: HTMLElement;
let list: CEListUsers;
let clicks: unknown[];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  document.body.innerHTML = `<section></section><template>${ROW}</template>`;
  container = document.querySelector('section') as HTMLElement;
  const template = document.querySelector('template')?.content.firstElementChild ?? null;
  list = new CEListUsers(container, template, true);
  clicks = [];
  // The target is the row and the context names what was pressed in it, so an entry reads like
  // ['5', 'black'].
  const note = (event: CTEvent): number => clicks.push([(event.target as CEUserElement).getEid(), event.context]);
  list.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(null, note));
  CElementsConst.initFunFriendsBlack(
    (uid) => uid === '2',
    (uid) => uid === '3',
  );
  CElementsConst.initFunFriendsSoc(
    (vuid) => vuid === 'vk4',
    () => null,
  );
});

afterEach(() => {
  list.destroy();
  CElementsConst.initFunFriendsBlack(null, null);
  CElementsConst.initFunFriendsSoc(null, null);
});

const user = (m_id: string, fields: Partial<CTUserInfo> = {}): CTUserInfo =>
  Object.assign(new CTUserInfo(), { m_id, m_nick: `n${m_id}`, m_avatar: 1, ...fields });
const order = (): string => [...container.querySelectorAll('.eo_nick')].map((nick) => nick.textContent).join();
const part = (name: string, row = 0): HTMLElement =>
  container.children[row].querySelector(`.eo_${name}`) as HTMLElement;
/**
 * Looks at the first row only. `checkVisibility` also counts hidden ancestors, and with this
 * option `visibility: hidden` as well as `display: none`.
 */
const shown = (names: string[]): string[] =>
  names.filter((name) => part(name).checkVisibility({ visibilityProperty: true }));

// The signed-in player is '1' in each case, so only the first case is the player's own row, with
// neither buttons nor mark. `goto` appears in none of them; a later test gets it through
// `setSocialFriend`.
test.each([
  ['the signed-in player', '1', '', [], []],
  ['a friend', '2', '', ['profile', 'private_chat', 'contact_del', 'black'], ['left_frnd']],
  ['a player on the black list', '3', '', ['profile', 'private_chat', 'contact', 'black_del'], ['left']],
  ['a friend from the network', '4', 'vk4', ['profile', 'private_chat', 'contact', 'black'], ['left_frnd_soc']],
  ['anybody else', '5', '', ['profile', 'private_chat', 'contact', 'black'], ['left']],
])('the row of %s has its buttons and mark', (_, id, m_vuid, buttons, marks) => {
  list.addEl(user(id, { m_vuid }), '1');
  expect([shown(BUTTONS), shown(MARKS)]).toEqual([buttons, marks]);
});

test('players stand in the order asked for, the newest before its equals', () => {
  // A positive result puts the row before the other one, the reverse of `Array.sort`. Player 6 has
  // the higher rank and so stands first.
  const byStatus = (row: CEUserElement, other: CEUserElement): number =>
    (row.getData() as CTUserInfo).getCurRangStatus() - (other.getData() as CTUserInfo).getCurRangStatus();
  for (const [id, m_status] of [
    ['5', 'club'],
    ['6', 'vip'],
    ['7', 'club'],
  ])
    list.addEl(user(id, { m_status }), '', byStatus);
  expect(order()).toBe('n6,n7,n5');
  list.selectEid('5');
  // All three are equal in status, so the result shows how the map is read: by number, 5, 9, 10,
  // each going before its equals, which gives 10, 9, 5. Ids compared as text would come as 10, 5,
  // 9 and end as 9, 5, 10.
  const users = ['10', '9', '5'].map((id): [string, CTUserInfo] => [id, user(id)]);
  list.setElsSort(new Map(users), '', byStatus);
  expect([order(), list.getSelect()?.getEid()]).toEqual(['n10,n9,n5', '5']);
  list.setElsSort(new Map(users.slice(0, 1)), '', byStatus);
  expect(list.getSelect()).toBeNull();
});

test('a list that is shown again reuses its rows and drops those left over', () => {
  list.setEls([user('5'), user('6'), user('7')]);
  // Kept to see that the second `setEls` writes into the same element instead of making a new one.
  const first = container.firstElementChild;
  list.setEls([user('8'), user('9')], '9');
  expect([order(), container.firstElementChild === first, list.getItem(1)?.isSelf()]).toEqual(['n8,n9', true, true]);
  list.updateSelfId('8');
  expect([list.getItem(0)?.isSelf(), list.getItem(1)?.isSelf()]).toEqual([true, false]);
  list.delEl('8');
  list.setEls([]);
  expect(container.children).toHaveLength(0);
});

test('the rows of a long list are empty until they come near the view, but know their players', async () => {
  container.style.cssText = 'height: 100px; overflow: auto';
  // With rows 20px high about five fit into the 100px, so most of the thousand are far from the
  // view.
  document.head.insertAdjacentHTML('beforeend', '<style id="rows">section div > div { height: 20px }</style>');
  const users = Array.from({ length: 1000 }, (_, i) => user(`${i + 1}`));
  const isEmpty = (id: string): boolean | undefined => list.getItemEid(id)?.isEmpty();
  list.setElsSort(new Map(users.map((one) => [one.m_id, one])), '999');
  expect([isEmpty('1'), isEmpty('999'), list.getItemEid('999')?.isSelf()]).toEqual([false, true, true]);
  // Row 999 is still empty here. The selection, the new nick and the grade have to be kept until
  // the scroll fills it.
  list.selectEid('999');
  list.updateUser(user('999', { m_nick: 'Anna', m_grating: 3 }), '999');
  container.scrollTop = container.scrollHeight;
  await expect.poll(() => isEmpty('999')).toBe(false);
  const last = list.getItemEid('999')?.display();
  expect(last?.querySelector('.eo_nick')?.textContent).toBe('Anna');
  expect(last?.querySelector('svg')?.getAttribute('class')).toBe('vmcl_satr_rate_3');
  expect(last?.querySelector<HTMLElement>('.eo_control_buttons')?.style.display).toBe('none');
  // One press is enough, since the row is already selected; otherwise the first press would only
  // highlight it.
  last?.querySelector<HTMLElement>('.eo_nick')?.click();
  expect(clicks).toEqual([['999', 'avatar']]);
  expect(isEmpty('500')).toBe(true);
  list.addEl(user('1001'));
  expect(isEmpty('1001')).toBe(false);
  list.clearList();
  // Rows added one by one are filled even when they are out of view.
  for (const one of users.slice(0, 101)) list.addEl(one);
  expect(list.getListElements().some((row) => row.isEmpty())).toBe(false);
  document.getElementById('rows')?.remove();
});

test('a row that is pressed in a strip stays in view while the one open before it closes', () => {
  const width = 'section { display: flex; width: 320px; overflow: auto } div { flex: none; width: 100px }';
  container.insertAdjacentHTML('beforebegin', `<style>${width} .cl_active { width: 300px }</style>`);
  list.setEls(['5', '6', '7', '8', '9'].map((id) => user(id)));
  const press = (id: string): DOMRect | undefined => {
    const row = list.getItemEid(id)?.display();
    row?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
    return row?.getBoundingClientRect();
  };
  press('6');
  // With 6 open at 300px, 7 begins at 400, which is 100 from the left edge of the view. When 6
  // shrinks to 100px, 7 begins at 200, which a scroll position of 300 would leave outside, so the
  // list has to scroll back.
  container.scrollLeft = 300;
  expect(press('7')?.left).toBeGreaterThanOrEqual(container.getBoundingClientRect().left);
});

test('a changed player is shown anew in place, from a copy', () => {
  const record = user('5');
  list.setEls([record, user('6')]);
  // The rows hold clones, so a change to the record shows only after `updateUser`, which returns
  // false for a player without a row.
  record.m_nick = 'Anna';
  expect(order()).toBe('n5,n6');
  expect([list.updateUser(record), list.updateUser(user('7'))]).toEqual([true, false]);
  expect(order()).toBe('Anna,n6');
});

// Grades are cut to whole numbers, so 6.9 gives 6; those outside 1 to 6 fall back to star 0.
test.each([
  [0, '0'],
  [-1, '0'],
  [1, '1'],
  [6.9, '6'],
  [7, '0'],
])('grade %f gives star %s', (m_grating, star) => {
  list.addEl(user('5', { m_grating }));
  expect(container.querySelector('svg')?.getAttribute('class')).toBe(`vmcl_satr_rate_${star}`);
});

test('a nick never becomes markup', () => {
  const m_nick = '<img src=x onerror=alert(1)>';
  list.setEls([user('5', { m_nick }), user('6')]);
  // A contact's nick is shown inside markup for colour and status, so this way in is checked as
  // well as `setEls`.
  list.getItem(1)?.setContact(new CTContact('1', '6', m_nick, 'vip', true, false));
  expect(order()).toBe(`${m_nick},${m_nick}`);
  expect(container.querySelector('[onerror]')).toBeNull();
});

test('a press highlights a row until one of its buttons, or another place, is pressed', () => {
  list.setEls([user('5'), user('6')]);
  const isActive = (): boolean => container.children[0].classList.contains('cl_active');
  // The first press only highlights and raises no click; a second one on the same row reports
  // 'avatar'. A press on the picture, at the end, reports it at once.
  part('nick').click();
  expect([isActive(), clicks]).toEqual([true, []]);
  part('nick').click();
  expect([isActive(), clicks]).toEqual([true, [['5', 'avatar']]]);
  part('black').click();
  expect([isActive(), clicks[1]]).toEqual([false, ['5', 'black']]);
  // Unlike `black`, the chat button leaves the row highlighted.
  part('private_chat').click();
  expect([isActive(), clicks[2]]).toEqual([true, ['5', 'p_chat']]);
  part('nick', 1).click();
  expect(isActive()).toBe(false);
  part('image_view').click();
  expect(clicks[3]).toEqual(['5', 'avatar']);
});

test('a row that has gone does not listen to the page any more', () => {
  list.setEls([user('5')]);
  part('nick').click();
  // Taken before the list is cleared, as the container has no rows afterwards. A row that still
  // listened would take the click below as the second press and report 'avatar'.
  const nick = part('nick');
  list.clearList();
  document.body.click();
  nick.click();
  expect(clicks).toEqual([]);
});

test.each([
  ['club', true, false, '#000000', 'cl_contact_online', '<font class="vmcl_av_nick_club">Ann</font>'],
  ['vip', false, false, '#997777', 'cl_contact_offline', '<b>Ann</b>'],
  ['vip', false, true, '#777777', '', '<b>Ann</b>'],
  ['ordinary', false, false, '#777777', 'cl_contact_offline', '<font class="vmcl_av_nick_orinary">Ann</font>'],
])('a contact: %s, online %s, black %s', (status, online, black, color, mark, nick) => {
  list.addEl(user('6'));
  list.getItem(0)?.setContact(new CTContact('1', '6', 'Ann', status, !black, online), black);
  expect(part('nick').innerHTML).toBe(`<font color="${color}">${nick}</font>`);
  // What is left without `eo_left` is the online mark, which a player on the black list does not
  // get.
  expect(part('left').className.replace('eo_left', '').trim()).toBe(mark);
  expect(shown(['avatar', 'left_frnd', 'contact_del', 'black_del'])).toEqual([black ? 'black_del' : 'contact_del']);
});

test('a friend from the network can be followed while online', () => {
  list.addEl(user('6'));
  const friend = Object.assign(new CTSOCUser(), { m_id: '6', m_nick: 'Ann', m_online: true });
  list.getItem(0)?.setSocialFriend(friend);
  expect(shown(BUTTONS)).toEqual(['profile', 'private_chat', 'goto']);
  // The same object goes in again, so the row has to be refreshed even though the reference has
  // not changed.
  list.getItem(0)?.setSocialFriend(Object.assign(friend, { m_online: false }));
  expect(shown(BUTTONS)).toEqual(['profile', 'private_chat']);
});

const byNick = (row: CEUserElement, other: CEUserElement): number =>
  (row.getData() as CTUserInfo).m_nick <= (other.getData() as CTUserInfo).m_nick ? 1 : -1;

test('a player who has changed moves to the right place, and so do those who come later', () => {
  list.setElsSort(new Map(['2', '4', '6', '8'].map((id) => [id, user(id)])), '', byNick);
  list.selectEid('6');
  // No order is passed here: the list goes by the one it was filled with. The nick 'n0' moves 6 to
  // the front, and 3 then lands between 2 and 4.
  list.updateUser(user('6', { m_nick: 'n0' }));
  list.addEl(user('3'), '', byNick);
  expect([order(), list.getSelect()?.getEid()]).toEqual(['n0,n2,n3,n4,n8', '6']);
});

test('a screen reader gets the nick as the name of a row', () => {
  list.addEl(user('5', { m_nick: '<b>Anna' }));
  expect(container.firstElementChild?.getAttribute('aria-label')).toBe('<b>Anna');
});
