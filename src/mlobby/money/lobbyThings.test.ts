import { beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import type { TestLobby } from '../../base/TestLobby';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTThing } from '../../overall/struct/CTThing';
import { CTUserItem } from '../../overall/struct/CTUserItem';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { CVLobby } from '../CVLobby';
import { useLobby } from '../lobbyForms.fixture';

const scene = useLobby();
let club: TestLobby;
let view: CVLobby;

beforeEach(() => {
  club = scene.club;
  view = club.view;
  club.signIn();
});

const notice = (): string | null | undefined => club.find('#VM_layer_common .vmcl_toast .vm_eo_name_view')?.textContent;
const receive = (m_type: number, item: Partial<CTUserItem>): void =>
  club.account.user.dispatchEvent(CTUser.EVENT_ITEMS_CHANGE, 0, {
    m_type,
    m_obj: Object.assign(new CTUserItem(), { m_game: 'durak_podkidnoy', m_place: '2' }, item),
  });

test.each([
  [0, { m_user_from_nick: 'Boris $&' }, 'Boris $& дарит вам подарок'],
  [0, {}, 'Вам подарок'],
  [2, {}, 'Вам подарок'],
  [3, {}, 'Вы заняли 2 место в топе дня: Дурак подкидной. Поздравляем!'],
  [0, { m_type: CTUserItem.TYPE_THING_TOP_DAY }, 'Вы заняли 2 место в топе дня: Дурак подкидной. Поздравляем!'],
  [0, { m_type: CTUserItem.TYPE_THING_TUR }, 'Вы заняли 2 место в турнире: Дурак подкидной. Поздравляем!'],
  [0, { m_type: CTUserItem.TYPE_THING_BIRTHDAY }, 'Вам подарок'],
])('a thing of kind %i with %j is announced beside the lobby', (kind, item, text) => {
  receive(kind, item);
  expect(notice()).toBe(text);
});

test('a notice follows the language', () => {
  receive(0, { m_user_from_nick: 'Boris' });
  CELanguageConst.setCurLanguage('en');
  const english = notice();
  CELanguageConst.setCurLanguage('ru');
  expect([english, notice()]).toEqual([expect.stringMatching(/^Boris [a-z ]+$/), 'Boris дарит вам подарок']);
});

test.each([
  ['a room', () => Object.assign(view, { isLocationGame: () => true })],
  ['a tournament', () => Object.assign(view.m_turnirs, { isLocationTurnirTable: () => true })],
])('at a table of %s a thing only leaves a mark, which leads to it', (_, sitDown) => {
  sitDown();
  const show = vi.fn();
  Object.assign(view, { onShowUserInfo: show });
  receive(2, {});
  expect(notice()).toBeUndefined();
  club.find('.vmcl_container_tabs .cl_actions')?.click();
  expect([show.mock.calls, club.find('.vmcl_container_tabs .cl_actions')]).toEqual([[[5, 'things']], null]);
});

test('signs of things come with the catalogue', () => {
  const rose = Object.assign(new CTThing(), { m_type: 'rose' });
  vi.spyOn(club.lobby, 'getThingData').mockImplementation((id) => (id === '7' ? rose : null));
  vi.spyOn(club.lobby, 'isInitThingsXml').mockReturnValue(true);
  view.onLoadThings(new CTEvent('', 1));
  expect(CElementsConst.getThingSmallUrl('7')).toBe('');
  view.onLoadThings(new CTEvent(''));
  expect(['7', '8'].map((id) => CElementsConst.getThingSmallUrl(id))).toEqual(['img/svg/things15x15/rose.svg', '']);
  CElementsConst.initFunThingSmall(null, null, null);
});

test('who shows other players hears of their changes, each once', () => {
  const [one, two] = [vi.fn(), vi.fn()];
  const listeners = [one, two, one].map((fun) => CTEvent.CBind(null, fun));
  for (const listener of listeners) CElementsConst.addFunCacheUsers(listener);
  const event = new CTEvent('', 0, '7');
  view.onUpdateCash(event);
  CElementsConst.delFunCacheUsers(CTEvent.CBind(null, one));
  view.onUpdateCash(event);
  expect([one.mock.calls, two.mock.calls]).toEqual([[[event]], [[event], [event]]]);
});

test('friends in a network are there only inside that network', () => {
  const ask = vi.fn();
  Object.assign(view, { onSetNewTab: ask });
  view.onOpenSocialFrnds();
  expect(ask).not.toHaveBeenCalled();
  vi.spyOn(CTBaseConst, 'isSocials').mockReturnValue(true);
  view.onOpenSocialFrnds();
  expect(ask.mock.calls).toMatchObject([[{ context: { m_pid: 'sfrends' } }]]);
});

test('friends are for players who have signed in', () => {
  const open = vi.fn();
  Object.assign(view, { onOpenFrndList: open });
  view.showFriends();
  expect([open.mock.calls.length, view.m_win_authorization]).toEqual([1, null]);
  club.account.user.doLogout();
  view.showFriends();
  expect([open.mock.calls.length, view.m_win_authorization]).toEqual([1, expect.anything()]);
});
