import { afterEach, describe, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import { CTNode } from '../object/CTNode';
import { CTUserItem } from '../struct/CTUserItem';
import { CElementsConst } from './CElementsConst';

afterEach(() => {
  CElementsConst.initFunSendEmailSupport(null);
  CElementsConst.initFunChatBlock(null, '');
  CElementsConst.initFunThingSmall(null, null, null);
  CTBaseConst.SOCIALS = false;
  CTBaseConst.SOCIAL_CLIENT = '';
});

describe('hooks', () => {
  test('every service is neutral until its owner installs it, and again after that', () => {
    const answers = () => [
      CElementsConst.isFriend('5'),
      CElementsConst.isBlack('5'),
      CElementsConst.isBilet('cup'),
      CElementsConst.isFriendsSoc('vk5'),
    ];
    expect(answers()).toEqual([false, false, false, false]);
    expect(CElementsConst.isActiveFlashWindow()).toBe(true);
    expect(CElementsConst.getThingUrl('3')).toBe('');
    const yes = () => true;
    CElementsConst.initFunFriendsBlack(yes, yes);
    CElementsConst.initFunIsBilet(yes);
    CElementsConst.initFunFriendsSoc(yes, () => null);
    expect(answers()).toEqual([true, true, true, true]);
    CElementsConst.initFunFriendsBlack(null, null);
    CElementsConst.initFunIsBilet(null);
    CElementsConst.initFunFriendsSoc(null, null);
    expect(answers()).toEqual([false, false, false, false]);
  });

  test.each([['0'], [''], ['abc'], ['-4']])('no profile opens for the user id %j', (uid) => {
    const show = vi.fn();
    CElementsConst.initFunShowUserInfo(show);
    CElementsConst.showWinUserInfo(uid);
    CElementsConst.showWinUserInfo('12');
    CElementsConst.initFunShowUserInfo(null);
    expect(show.mock.calls).toEqual([[12]]);
  });

  test('all listeners hear of a new thing in the order in which they came', () => {
    const heard: unknown[] = [];
    const first = CTEvent.CBind({}, (event: CTEvent) => heard.push(1, event.context));
    const second = CTEvent.CBind({}, (event: CTEvent) => heard.push(2, event.context));
    const item = new CTUserItem();
    CElementsConst.addEventThings(first);
    CElementsConst.addEventThings(second);
    CElementsConst.sendAddNewThing(item);
    CElementsConst.removeEventThings(first);
    CElementsConst.removeEventThings(second);
    CElementsConst.sendAddNewThing(item);
    expect(heard).toEqual([1, item, 2, item]);
  });
});

test.each([
  [0, false, '00:00'],
  [59, true, '00:00:59'],
  [3599, false, '59:59'],
  [3600, false, '01:00:00'],
  [360000, false, '100:00:00'],
])('%i seconds with hours %j are %s', (seconds, hours, text) => {
  expect(CElementsConst.getTimeStr(seconds, hours)).toBe(text);
});

describe('chat', () => {
  test('a banned name is masked wherever it stands, and reported once when the player sends it', () => {
    const mail = vi.fn();
    const text = 'в kozyrland играют,\nв К-о.з ы р л а н д и Cardopolis тоже';
    expect(CElementsConst.checkMessageUser(text)).toBe(text);
    CElementsConst.initFunSendEmailSupport(mail);
    const masked = 'в ********* играют,\nв *-*.* * * * * * * и ********** тоже';
    expect(CElementsConst.checkMessageUser(text, false)).toBe(masked);
    expect(mail).not.toHaveBeenCalled();
    expect(CElementsConst.checkMessageUser(text)).toBe(masked);
    const talk = 'козырни королём, a card or a pair';
    expect(CElementsConst.checkMessageUser(talk)).toBe(talk);
    expect(mail.mock.calls).toEqual([['', text, 2024]]);
  });

  test('a tournament lets through its players and the administrators, and holds the rest until it ends', () => {
    const released = vi.fn();
    CElementsConst.initFunChatBlock(released, '7,100-200,300-250,abc,0');
    expect(CElementsConst.isVisibleMessChat('')).toBe(true);
    CElementsConst.setActiveBlockChat([1, '2']);
    CElementsConst.delBlockChat(2);
    const uids = ['1', '2', '', '7', '99', '100', '200', '275', 'abc'];
    expect(uids.filter((uid) => CElementsConst.isVisibleMessChat(uid))).toEqual(['1', '7', '100', '200', '275']);
    const held = { text: 'psst' };
    CElementsConst.addPrivatMessSteck(null);
    CElementsConst.addPrivatMessSteck(held);
    CElementsConst.setDisableBlockChat();
    CElementsConst.setDisableBlockChat();
    expect(released.mock.calls).toEqual([[[held]], [[]]]);
    expect(CElementsConst.isVisibleMessChat('99')).toBe(true);
  });

  test('the store finds messages by number and sender, and keeps the newest when it is full', () => {
    const show = vi.fn();
    const add = (uid: string) => CElementsConst.addGlobalMessage(uid, '', 'hi', 'Anna', 0, 'club');
    const first = add('41');
    add('42');
    expect(CElementsConst.getAllLidmMessage('41')).toEqual([first]);
    CElementsConst.initFunShowMessageInfo(show);
    for (const lidm of [String(first), '', 'x', '0']) CElementsConst.showWinMessageInfo(lidm);
    expect(show.mock.calls.map(([mess]) => mess.m_lidm)).toEqual([first]);
    let last = 0;
    for (let i = 0; i < 9998; i++) last = add('43');
    expect(last).toBe(first + 9999);
    expect(CElementsConst.getAllLidmMessage('41')).toEqual([]);
    expect(CElementsConst.getAllLidmMessage('43')).toHaveLength(500);
    CElementsConst.initFunShowMessageInfo(null);
  });
});

describe('pictures', () => {
  CTBaseConst.parseParamUrl(
    new CTNode('<net><url id="URL_PATH_AVATAR" value="//pic"/><url id="MAX_COUNT_AVATARS" value="12"/></net>'),
  );

  test.each([
    [0, 12345, '//pic/45/00012345.jpg'],
    [9, 12345, '//pic/45/000012345soc.jpg'],
    [0, '1234567890', '//pic/90/34567890.jpg'],
    [10, 1, 'img/svg/avatars/avatar_10.svg'],
    [13, 1, 'img/svg/avatars/avatar_1.svg'],
    [-1, 1, 'img/svg/avatars/avatar_1.svg'],
  ])('picture %i of user %s lies at %s', (image, uid, url) => {
    expect(CElementsConst.getUrlAvatar(image, uid)).toBe(url);
  });

  test.each([0, 9])('where the club keeps no photos, picture %i is a drawn one', (image) => {
    vi.spyOn(CTBaseConst, 'getParametrStr').mockReturnValue('');
    expect(CElementsConst.getUrlAvatar(image, 5, false)).toBe('img/svg/avatars/avatar_1.svg');
    vi.restoreAllMocks();
  });

  test('only a photo is asked for anew', () => {
    expect(CElementsConst.getUrlAvatar(0, 1, false)).toMatch(/\.jpg\?\d{13}/);
    expect(CElementsConst.getUrlAvatar(2, 1, false)).toMatch(/2\.svg$/);
  });

  test.each([
    [false, '', [1, 2, 3, 4, 5, 6, 7, 8]],
    [true, 'vk', [0, 1, 2, 3, 4, 5, 6, 7, 8, 11, 12, 9]],
    [true, 'ok', [1, 2, 3, 4, 5, 6, 7, 8, 11, 12, 9]],
  ])('in a network (%j, "%s") players choose from %j', (socials, client, numbers) => {
    CTBaseConst.SOCIALS = socials;
    CTBaseConst.SOCIAL_CLIENT = client;
    expect(CElementsConst.getArrAvatars()).toEqual(numbers);
  });

  test('smileys come from the pictures of their panel, the first of equal codes wins', () => {
    const panel = document.createElement('div');
    panel.innerHTML =
      '<img src="/a.svg" data-sm-code=":)" data-un-code="☺"><b></b><img src="/b.svg" data-sm-code=":)">';
    CElementsConst.initSmails(panel);
    expect(CElementsConst.getSmails().map((smail) => smail.m_src)).toEqual(['/a.svg', '/b.svg']);
    expect(CElementsConst.getSmile(':)', false)?.m_src).toBe('/a.svg');
    expect(CElementsConst.getSmile('☺')?.getTemplate()).toEqual(panel.firstChild);
    expect(CElementsConst.getSmile('☹')).toBeNull();
  });

  test('names from networks keep only the allowed characters', () => {
    expect(CElementsConst.delSymbols('Анна 🙂-1', 'Ан-1а')).toBe('Анна-1');
    expect(CElementsConst.delSymbols(null, 'a')).toBe('');
  });
});
