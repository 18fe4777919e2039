import { expect, test } from 'vitest';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTUser } from './CTUser';
import { TestAccount } from './TestAccount';

const LISTS =
  '<mpc><ok><friendslist><user id="1" uid="10" nick="%c0" status="vip"/><user id="2" uid="11" nick="b"/></friendslist>' +
  '<enemieslist><user id="3" uid="12" nick="c"/><user id="4" uid="11" nick="b"/></enemieslist></ok></mpc>';

const online = (id: string, state = 'online') =>
  `<mpc><ok><contacts id="${id}"><friends><contact user="10" state="${state}"/></friends></contacts></ok></mpc>`;

function loadLists(account: TestAccount): void {
  account.user.askProfile('prof_fb');
  account.answer('prof_fb', LISTS);
}

function open(): TestAccount {
  const account = TestAccount.signedIn();
  loadLists(account);
  account.answer('contact_online', online('5'));
  return account;
}

test('the lists come first, then who of them is online', () => {
  const account = TestAccount.signedIn();
  const events = account.record(CTUser.EVENT_FB_LIST_UPDATE, CTUser.EVENT_FB_STATUS_UPDATE);
  loadLists(account);
  account.user.doAddContact('20', true);
  expect(account.waiting()).toEqual(['contact_online']);
  account.answer('contact_online', online('005'));
  expect(account.user.m_contacts?.get('10')).toEqual({
    m_id: '1',
    m_uid: '10',
    m_nick: 'А',
    m_status: 'vip',
    m_friend: true,
    m_online: true,
  });
  expect([account.user.isFriend('10'), account.user.isBlack('11'), CElementsConst.isBlack('12')]).toEqual([
    true,
    true,
    true,
  ]);
  expect(events.map(([type]) => type)).toEqual([CTUser.EVENT_FB_LIST_UPDATE, CTUser.EVENT_FB_STATUS_UPDATE]);
  account.user.destroy();
});

test('a profile that is loaded again does not turn online friends offline', () => {
  const account = open();
  loadLists(account);
  expect(account.user.m_contacts?.get('10')?.m_online).toBe(true);
  expect(account.waiting()).toEqual([]);
});

test('a player who came back asks for the list, and opens it when it is not theirs', () => {
  const account = TestAccount.signedIn();
  account.user.m_freplace = true;
  loadLists(account);
  account.answer('contact_obtain', online('6'));
  account.answer('contact_online', online('6'));
  expect(account.user.m_fopenn_contacts).toBe(false);
});

test.each([
  ['ordinary', true, 10, CTUser.EVENT_FB_MAX_FRIENDS],
  ['gold', true, 10, CTUser.EVENT_FB_MAX_FRIENDS],
  ['club', true, 20, CTUser.EVENT_FB_MAX_FRIENDS],
  ['vip', false, 100, CTUser.EVENT_FB_MAX_BLACK],
  ['ordinary', false, 5, CTUser.EVENT_FB_MAX_BLACK],
])('the %s player’s list (friends: %s) ends at %i', (status, friend, limit, type) => {
  const account = open();
  account.user.m_status = status;
  account.user.m_contacts?.clear();
  const events = account.record(type);
  for (let i = 0; i <= limit; i++) {
    account.user.doAddContact(`${100 + i}`, friend);
    if (events.length > 0) break;
    const kind = friend ? 'friend' : 'enemy';
    account.answer('contact_add', `<mpc><ok><contact id="5" user="${100 + i}" nick="n" type="${kind}"/></ok></mpc>`);
  }
  expect(account.user.getCountList(friend)).toBe(limit);
  expect(events).toHaveLength(1);
});

test.each([
  ['of the other list moves', '<contact id="5" user="12" nick="c" type="friend" state="online"/>', 0, true],
  ['already there counts as added', '<contact id="5" user="12" type="friend"/>', 12, true],
  ['of another owner is ignored', '<contact id="6" user="12" type="friend"/>', 0, false],
  ['of no kind is ignored', '<contact id="5" user="12" type="pal"/>', 0, false],
  ['that was refused is told of', '<contact id="5" user="12" type="friend"/>', 17, false],
])('an added contact %s', (_, xml, error, added) => {
  const account = open();
  const events = account.record(CTUser.EVENT_FB_LIST_UPDATE);
  const failures = account.record(CTUser.EVENT_NO_ANSWER);
  account.user.doAddContact('12', true);
  account.answer('contact_add', `<mpc><ok>${xml}</ok></mpc>`, error);
  expect(account.user.isFriend('12')).toBe(added);
  expect(events).toHaveLength(added ? 1 : 0);
  expect(failures.map(([, code]) => code)).toEqual(error === 17 ? [17] : []);
});

test('a deleted contact leaves its list once', () => {
  const account = open();
  const events = account.record(CTUser.EVENT_FB_LIST_UPDATE);
  for (let i = 0; i < 2; i++) {
    account.user.doDelContact('10', true);
    account.answer('contact_del', '<mpc><ok><contact id="5" user="10"/></ok></mpc>');
  }
  expect(account.user.isContact('10')).toBe(false);
  expect(events).toHaveLength(1);
});

test.each([
  ['<user uid="10" state="offline"/><user uid="99" state="online"/>', false, 1],
  ['<user uid="10" state="away"/>', true, 1],
  ['<user uid="99" state="offline"/>', true, 0],
  ['', true, 0],
])('the presence push %j', (xml, isOnline, told) => {
  const account = open();
  const events = account.record(CTUser.EVENT_FB_STATUS_UPDATE);
  account.push('/chat/contactstate', xml);
  expect(account.user.m_contacts?.get('10')?.m_online).toBe(isOnline);
  expect(events).toHaveLength(told);
});
