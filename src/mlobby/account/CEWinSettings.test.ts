import { afterEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CVLobby } from '../CVLobby';
import { opened, part, pressOk, topText, useLobby } from '../lobbyForms.fixture';

const scene = useLobby({ VK_GROUP_URL: 'vk.example/club', OK_GROUP_URL: '' });
const GROUPS = [
  ...['eo_size_mobil_rem', 'eo_settings_game', 'eo_rotations_mobil', 'eo_size_social_ok'],
  ...['eo_scroll_social', 'eo_social_group_goto', 'eo_old_flash_ver'],
];

afterEach(() => {
  CTBaseConst.setSizeRemAuto(0);
  CTBaseConst.FLASH_OLD_VER_URL = '';
  CTSoundConst.setSound(true);
  document.documentElement.style.fontSize = '';
  vi.unstubAllGlobals();
});

const stored = (): unknown => scene.club.shared.getGameData(CVLobby.NAME_LOBBY);

function open(): Promise<void> {
  scene.club.view.onClickSettings();
  return opened('eo_body_setings');
}

function onPhone(): void {
  CTBaseConst.MOBILE = true;
  CTBaseConst.setSizeRemAuto(10);
  CTBaseConst.setSizeRemCur(10);
}

function inNetwork(code: string): void {
  Object.assign(CTBaseConst, { SOCIALS: true, SOCIAL_CLIENT: code });
}

function step(block: string, button: string, times: number): void {
  for (let count = 0; count < times; count++) part(block).querySelector<HTMLElement>(`.${button}`)?.click();
}

test.each<[string, object, () => unknown, unknown]>([
  ['colors_3', { m_indfon: 3 }, () => document.body.className, 'vmcl_body_set_all_vars_brown'],
  ['chat_2', { m_workchat: 2 }, CTBaseConst.isDisableChat, true],
  ['chat_one_my', { m_my_mess: true }, CTBaseConst.getChatMesOnlyMy, true],
  ['speek_1', { m_dynamic: false }, CTSoundConst.isEnabled, false],
  ['game_hand_one_click', { m_settings_game_one_click_app: true }, CTBaseConst.getSettingsGameOneClick, true],
  ['game_hand_resize', { m_settings_game_resize_hand_app: true }, CTBaseConst.getSettingsGameResizeHand, true],
])('%s counts at once, is stored beside the rest and shown the next time', async (name, field, read, want) => {
  onPhone();
  scene.club.shared.saveGameData(CVLobby.NAME_LOBBY, { m_chat_id: 2 });
  await open();
  part(`eo_setings_${name}`).click();
  expect([read(), stored()]).toEqual([want, { m_chat_id: 2, ...field }]);
  pressOk();
  expect(scene.club.view.m_windows.size).toBe(0);
  await open();
  expect(part(`eo_setings_${name}`).checked).toBe(true);
});

test.each<[string, () => void, string[]]>([
  ['the site', () => undefined, ['eo_old_flash_ver']],
  ['a phone', onPhone, ['eo_size_mobil_rem', 'eo_settings_game']],
  ['VK', () => inNetwork('vk'), ['eo_scroll_social', 'eo_social_group_goto']],
  ['OK', () => inNetwork('ok'), ['eo_size_social_ok', 'eo_scroll_social']],
])('%s has groups of its own', async (_name, arrange, groups) => {
  arrange();
  await open();
  expect(GROUPS.filter((group) => part(group).style.display !== 'none')).toEqual(groups);
});

test('the language changes the window itself', async () => {
  await open();
  (part('vm_eo_box') as unknown as HTMLSelectElement).selectedIndex = 1;
  part('vm_eo_box').dispatchEvent(new Event('change', { bubbles: true }));
  expect([topText().replace('Русский', ''), stored()]).toEqual([
    expect.not.stringMatching(/[а-я]/),
    { m_language_value: 'en' },
  ]);
});

test('letters grow up to their bound, and go back to the automatic size', async () => {
  onPhone();
  await open();
  step('eo_size_mobil_rem', 'eo_btn_plus', 3);
  expect([document.documentElement.style.fontSize, stored()]).toEqual(['12px', { m_mobile_size_rem_app: 12 }]);
  step('eo_size_mobil_rem', 'eo_button_reset', 1);
  expect([document.documentElement.style.fontSize, stored()]).toEqual(['10px', { m_mobile_size_rem_app: '0' }]);
});

test('the frame of OK takes one step beyond its bound, and no more', async () => {
  inNetwork('ok');
  CTBaseConst.setOKSizeCur(1937);
  await open();
  step('eo_size_social_ok', 'eo_btn_plus', 3);
  expect(stored()).toEqual({ m_social_ok_size_app: 2037 });
});

test.each([
  [false, 'откроется при следующем запуске'],
  [true, 'Не получилось переключить'],
])('a network’s page is asked for the previous client (it fails: %s)', async (fails, told) => {
  const setcookie = vi.fn(() => {
    if (fails) throw new Error('no cookies');
  });
  vi.stubGlobal('setcookie', setcookie);
  inNetwork('vk');
  CTBaseConst.FLASH_OLD_VER_URL = '1';
  await open();
  part('eo_button_load_old').click();
  expect(setcookie.mock.calls).toEqual([['load_flash_old_version', 'flash', 604_800_000]]);
  expect([topText(), part('eo_button_load_old')]).toEqual([expect.stringContaining(told), undefined]);
});
