import { expect, test, vi } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTNode } from '../../overall/object/CTNode';
import { CTUserItem } from '../../overall/struct/CTUserItem';
import { storeGameUser } from '../../overall/struct/storeGameUser';
import { part, pressOk } from '../lobbyForms.fixture';
import { countCabinets, gift, isSeen, press, shown, useCabinet } from './cabinet.fixture';

const { scene, signIn, open, request } = useCabinet();
const answer = (method: string, xml: string, error = 0): void =>
  scene.club.account.answer(method, `<a>${xml}</a>`, error);
const rows = (name: string) =>
  [...part(name).querySelectorAll('tr')].slice(1).map((row) => [...row.cells].map((cell) => cell.textContent));
const INFO = '<user nick="Oskar" avatar="2" rating="130" status="vip" gender="1" language="en"/>';

test('what a list has told shows at once, and the answer fills in the rest', async () => {
  signIn();
  scene.club.lobby.cacheUsers.addInfoGame('7', '', 'Oskar', 'vip', 0, '', '', 2, 55);
  await open(7);
  expect([shown('eo_nick_val'), shown('eo_rating_val'), isSeen('eo_contact')]).toEqual(['Oskar', '', true]);
  expect([request('info')?.getAttr('id'), request('info')?.getAttr('type')]).toEqual(['7', 'fun']);
  answer('info', INFO);
  expect(['eo_rating_val', 'eo_gender_val', 'eo_language_val'].map(shown)).toEqual(['130', 'мужской', 'English']);
  expect([isSeen('eo_btn_send'), part('eo_btn_cancel'), part('eo_city_val').disabled]).toEqual([true, undefined, true]);
});

test('the rating in one game, as its tables tell it, is never shown as the whole one', async () => {
  signIn();
  await open(7);
  answer('info', INFO);
  pressOk();
  storeGameUser(scene.club.lobby.cacheUsers, new CTNode('<user uid="7" nick="Oskar" rating="55"/>'));
  await open(7);
  expect(shown('eo_rating_val')).toBe('130');
});

test('each tab asks for what it lacks, again after a failure, and not while the cache is fresh', async () => {
  signIn();
  await open(7);
  const tabs = ['binfo', 'dopinfo', 'stat', 'stat_tur', 'things'].map((name) => `eo_btab_${name}`);
  expect([shown('eo_uid_val'), isSeen('eo_contact')]).toEqual(['', false]);
  answer('info', '', 1001);
  press(...tabs);
  expect(scene.club.account.waiting()).toEqual(['info', 'personal', 'stat', 'rate', 'sttur', 'list']);
  vi.spyOn(scene.club.lobby, 'getCodeGame').mockReturnValue('shahmati');
  answer('info', INFO);
  answer('personal', '<user city="York" birthday="1900-05-10"/>');
  answer('rate', '<rating><game id="3" rating="10"/><game id="4" rating="12"/></rating>');
  answer('stat', '<games><game name="shahmati" win="3" lose="1"/><game name="x" win="0"/></games>');
  answer('sttur', '<games><game name="shashki" win1="0" win3="x"/><game name="shahmati" win1="2"/></games>');
  answer('list', `<items>${gift(1)}<item thing="0" id="2"/></items>`);
  pressOk();
  await open(7);
  press(...tabs);
  expect([scene.club.account.waiting(), shown('eo_city_val'), shown('eo_yar_val')]).toEqual([[], 'York', '---']);
  expect(rows('eo_stat_div')).toEqual([
    ['Шахматы', '3', '', '1', '12'],
    ['', '0', '', '', '0'],
  ]);
  expect(rows('eo_stat_tur_div')).toEqual([['Шахматы', '2', '', '']]);
  const bought = Object.assign(new CTUserItem(), { m_id: '2', m_id_item: '8', m_user_to: '7' });
  for (const item of [bought, bought]) CElementsConst.sendAddNewThing(item);
  expect([document.querySelectorAll('.vmcl_thing').length, isSeen('eo_del_thing')]).toEqual([2, false]);
});

test.each([
  ['vuid="ml12" lurl="https://my.example/oskar"', 'https://my.example/oskar'],
  ['vuid="ml12" lurl="javascript:alert(1)"', '#'],
  ['vuid="ml12" lurl="https://my.example/oskar" furl="2"', '#'],
  ['vuid="ml" lurl="https://my.example/oskar"', '#'],
])('with %s the link to the network leads to %s', async (attributes, address) => {
  signIn();
  await open(7);
  answer('info', `<user nick="Oskar" ${attributes}/>`);
  expect([part('eo_url_social').getAttribute('href'), isSeen('eo_url_social')]).toEqual([address, address !== '#']);
});

test('the buttons lead to the lobby’s operations for that player', async () => {
  signIn();
  await open(7);
  answer('info', INFO);
  const spies = { onShowBalancePay: vi.fn(), onClickPravatMess: vi.fn(), sendMessageSupport: vi.fn() };
  Object.assign(scene.club.view, spies);
  const addContact = vi.spyOn(scene.club.account.user, 'doAddContact');
  press('eo_open_pay', 'eo_private_chat', 'eo_black', 'eo_btn_send', 'vm_eo_ok_view');
  expect(spies.onShowBalancePay).toHaveBeenCalledWith(null, 'Oskar', 7);
  expect(spies.onClickPravatMess).toHaveBeenCalledWith('7', 'Oskar');
  expect(addContact).toHaveBeenCalledWith('7', false);
  const complaint =
    'User uid = 5  send complain about profile to support:\n\nuid = 7\nnick = Oskar\nname = \nhobby = \ncredo = \nmeet = ';
  expect(spies.sendMessageSupport).toHaveBeenCalledWith('', complaint, -1, true, 'MESSAGE_TYPE_BADPLAYER');
  vi.spyOn(CElementsConst, 'isBlack').mockReturnValue(true);
  scene.club.account.user.dispatchEvent('event_fb_list_update');
  expect([isSeen('eo_black'), isSeen('eo_black_del')]).toEqual([false, true]);
});

test('the sender of a gift opens above the profile and ends with it; the own gift opens nothing', async () => {
  signIn();
  await open(9, 'things');
  answer('list', `<items>${gift(1)}${gift(2, 'user_from="5"')}</items>`);
  press('vmcl_thing', 'eo_th_from_v');
  expect(countCabinets()).toBe(1);
  document.querySelector<HTMLElement>('.vmcl_thing')?.click();
  press('eo_th_from_v');
  expect(countCabinets()).toBe(2);
  scene.club.view.onCloseLK();
  expect([countCabinets(), scene.club.view.getNavigator('lkuser')]).toEqual([0, null]);
  expect(CElementsConst.m_things_eventor.isListType(CElementsConst.EVENT_THING)).toBe(false);
});

test('an opener keeps one window, which ends with the session; a guest is asked to sign in', async () => {
  const { view } = scene.club;
  view.showProfile('7', view.layerModal());
  expect([countCabinets(), isSeen('vm_eo_password')]).toEqual([0, true]);
  press('vm_eo_close_view');
  signIn();
  for (const uid of ['7', '8']) view.showProfile(uid, view.layerModal());
  await vi.waitFor(() => expect(countCabinets()).toBe(1), 20_000);
  expect(scene.club.account.sent.at(-1)?.request.getAttr('id')).toBe('8');
  scene.club.restart();
  expect(countCabinets()).toBe(0);
});
