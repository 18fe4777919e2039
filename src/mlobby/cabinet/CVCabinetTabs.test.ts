import { expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { readText } from '../../overall/struct/requestNode';
import { part, pressOk } from '../lobbyForms.fixture';
import { enter, isSeen, press, shown, useCabinet } from './cabinet.fixture';

const { scene, signIn, open, request } = useCabinet();
const onPage = (page: string, name: string) => part(page).querySelector<HTMLInputElement>(`.${name}`);

function enterVK(profile: Record<string, string> = {}): void {
  signIn(profile);
  Object.assign(CTBaseConst, { SOCIALS: true, SOCIAL_CLIENT: 'vk' });
}

test('inside a network its data are shown and stay as they are; the rest is saved', async () => {
  enterVK({ birthday: '1900-5-12', country: 'RUS' });
  await open();
  const fields = ['eo_day_val', 'eo_mont_val', 'eo_yar_val', 'eo_city_val'].map((name) => onPage('eo_div_soc', name));
  expect(fields.map((field) => field?.matches(':disabled'))).toEqual([true, true, true, true]);
  expect([shown('eo_gender_soc_val'), fields[3]?.value]).toEqual(['женский', 'Pskov']);
  expect(part('eo_furl_soc_l').textContent).toBe(`Скрыть мою страницу в ${CElementsConst.getSocilName('vk')}`);
  enter('eo_city_val', 'York');
  enter('eo_phone_val', '5');
  expect(isSeen('eo_btn_commit')).toBe(false);
  press('eo_furl_soc_v');
  enter('eo_hobby_val', 'Горы');
  pressOk();
  const saved = ['furl', 'hobby', 'city', 'phone'].map((name) => readText(request('prof_set') as never, name));
  expect(saved).toEqual(['1', 'Горы', 'Pskov', '7|123']);
});

test.each([
  ['vuid="vk7"', false, '1900-05-10', true, '....-05-10'],
  ['vuid="vk7" furl="1"', false, '0000-00-00', false, '----'],
  ['vuid="vk7" furl="1"', true, '1987-11-30', true, '1987-11-30'],
  ['vuid="fb7"', true, 'soon', false, '----'],
])('another player with %s (a friend: %s), born %s', async (attributes, isFriend, birthday, hasLink, born) => {
  enterVK();
  vi.spyOn(CElementsConst, 'isFriendsSoc').mockReturnValue(isFriend);
  await open(7);
  scene.club.account.answer('info', `<a><user nick="Oskar" ${attributes}/></a>`);
  scene.club.account.answer('personal', `<a><user birthday="${birthday}" country="RUS"/></a>`);
  const values = ['eo_bridge_val', 'eo_country_val'].map((name) => onPage('eo_profil_base_see', name)?.value);
  expect([isSeen('eo_url_social'), isSeen('eo_open_pay'), ...values]).toEqual([hasLink, false, born, 'Россия']);
});
