/*
 * Checks how user records are read, shown, copied and graded. Statuses and social ids are tested
 * through the static functions of the record class, list and chat users through parsing small XML
 * elements, and the own account through its subclass, whose copy has to carry the base fields as
 * well as its own.
 */
import { afterEach, expect, test } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTNode } from '../object/CTNode';
import { CTUserInfo } from './CTUserInfo';
import { CTUserItem } from './CTUserItem';
import { CTUserSelfInfo } from './CTUserSelfInfo';

afterEach(() => {
  CTBaseConst.SOCIAL_CLIENT = '';
});

// Gold ranks above vip and so passes the club check, yet its mask is 0 and its limits are the
// ordinary ones. The word "constructor" has to count as an unknown status, although a plain object
// used as a table would find an inherited member under it.
test.each([
  ['ordinary', 1, false, 1, '', 0xffffff, 10, 5],
  ['club', 2, true, 2, 'w', 0x12, 20, 20],
  ['vip', 3, true, 4, 'g', 0x12, 100, 100],
  ['gold', 4, true, 0, '', 0xffffff, 10, 5],
  ['blocked', 0, false, 0, '', 0xffffff, 10, 5],
  ['club_eu', 0, false, 0, '', 0xffffff, 10, 5],
  ['constructor', 0, false, 0, '', 0xffffff, 10, 5],
])('status %s', (status, rank, isClubUp, mask, tariff, color, friends, black) => {
  const user = new CTUserInfo();
  user.m_status = status;
  expect(user.getCurRangStatus()).toBe(rank);
  expect(user.isClubUp()).toBe(isClubUp);
  expect(CTUserInfo.getStatusMask(status)).toBe(mask);
  expect(CTUserInfo.getPayTypeOfStatus(status)).toBe(tariff);
  expect(CTUserInfo.getColorNick(status, 0x12)).toBe(color);
  expect(CTUserInfo.getMaxRowFriends(status)).toBe(friends);
  expect(CTUserInfo.getMaxRowBlack(status)).toBe(black);
});

test('a nick never becomes markup', () => {
  // Only "<" is replaced; a ">" left alone cannot open a tag.
  expect(CTUserInfo.getHtmlNickBase('<b>Ann</b>', 'vip')).toBe(
    '<font class="vmcl_av_nick_vip">&#60;b>Ann&#60;/b></font>',
  );
  expect(new CTUserInfo().getHtmlNick()).toBe('<font class="vmcl_av_nick_orinary"></font>');
});

test('a user of a list is read with what it leaves out', () => {
  // The colour is hexadecimal, so "ff" is 255. A missing icon is still parsed and overwrites the
  // initial -1 with 0, while a missing "rg" is skipped and leaves the grade at -1.
  const user = CTUserInfo.parseUserDesc(new CTNode('<user uid="7" nick="%c0" color="ff" rating="12" ratingr="3"/>'));
  expect(user).toMatchObject({ m_id: '7', m_nick: 'А', m_color: 255, m_avatar: 0, m_rating_real: 3, m_grating: -1 });
  expect(CTUserInfo.parseUserDesc(new CTNode('<user rg="x"/>')).m_grating).toBe(0);
});

// The fields of "vdat" go by position: status, colour, avatar, things, social id. A short list
// keeps the initial values for the rest, as the avatar -1 shows, and a sixth field is ignored.
test.each([
  ['<u uid="7" nick="a" vdat="club;ff"/>', { m_status: 'club', m_color: 255, m_avatar: -1, m_things: '', m_vuid: '' }],
  ['<u uid="7" vdat="vip;0;3;1,2;vk1;x"/>', { m_avatar: 3, m_things: '1,2', m_vuid: 'vk1' }],
  ['<u uid="7"/>', null],
  ['<u vdat="vip"/>', null],
])('the chat user %s', (xml, want) => {
  const user = CTUserInfo.parseUserChat(new CTNode(xml));
  if (want) expect(user).toMatchObject(want);
  else expect(user).toBeNull();
});

// After "vk" a following "ug" goes too, but after "ya" it stays as part of the id; "v" and "t1123"
// come back whole.
test.each([
  ['vk123', '123'],
  ['vkug123', '123'],
  ['vkugth123', 'th123'],
  ['vk1', '1'],
  ['t1123', 't1123'],
  ['v', 'v'],
  ['yaug123', 'ug123'],
])('the network’s own id of %s is %s', (vuid, want) => {
  expect(CTUserInfo.getVUIDSocial(vuid)).toBe(want);
});

// For "vk" and "f1" the page is built from the id, whereas "ok" needs the given address, and one
// that starts with "javascript:" yields an empty string.
test.each([
  ['vkug5', '', 'https://vk.com/id5'],
  ['f15', '', 'https://www.facebook.com/profile.php?id=5'],
  ['ok5', 'https://ok.example/5', 'https://ok.example/5'],
  ['ok5', 'javascript:alert(1)', ''],
  ['ml5', '', ''],
  ['ya5', 'https://ya.example/5', ''],
  ['v', 'https://a.example', ''],
])('the page of %s with the address %j', (vuid, lurl, want) => {
  expect(CTUserInfo.getUrlLKSocial(vuid, lurl)).toBe(want);
});

test('rights that Mail.ru lists by name become bits', () => {
  expect(CTUserInfo.converStrToBitSettingsML('photos,stream')).toBe(4 + 8192);
  // Names are split at commas without trimming, so " stream" with its space matches nothing and
  // adds no bit.
  expect(CTUserInfo.converStrToBitSettingsML('photos, stream')).toBe(4);
});

test('a copy has lists of its own and does not say who is online', () => {
  const user = new CTUserSelfInfo();
  user.m_itemsAll = [new CTUserItem()];
  user.m_rating_game = new Map([['f_durak', 1]]);
  Object.assign(user, { m_online: true, m_regdate: '2024-01-01', m_rating_real: 5, m_login: 'anna' });
  const copy = user.clone();
  expect(copy).toMatchObject({ m_online: false, m_regdate: '', m_rating_real: 0, m_login: 'anna' });
  // The array is copied but its items are shared: pop shortens only the copy's list and returns
  // the very object that the original holds.
  expect(copy.m_itemsAll?.pop()).toBe(user.m_itemsAll[0]);
  copy.m_rating_game?.clear();
  expect([user.m_itemsAll.length, user.m_rating_game.size]).toEqual([1, 1]);
});

// Month 13 gives no date, and the ordinary status fails whatever its date.
test.each([
  ['vip', '2024-03-01', true],
  ['vip', '2024-13-01', false],
  ['ordinary', '2024-03-01', false],
])('a paid status %s of %s has an end: %s', (status, date, want) => {
  const user = new CTUserSelfInfo();
  user.m_status = status;
  user.m_statusData = date;
  expect(user.isStatusLeft()).toBe(want);
});
