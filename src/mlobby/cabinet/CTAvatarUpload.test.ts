import { expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNHttpFileLoader } from '../../overall/network/CNHttpFileLoader';
import { part, topText } from '../lobbyForms.fixture';
import { isSeen, useCabinet } from './cabinet.fixture';

const { scene, signIn, open } = useCabinet({ URL_PATH_AVATAR: '/avatars' });

/** Chooses a file of that size; the script's outcome is an answer or the loader's error. */
async function upload(size: number, outcome: string | number) {
  signIn();
  await open();
  vi.spyOn(CNHttpFileLoader.prototype, 'read').mockReturnValue(String(outcome));
  const load = vi.spyOn(CNHttpFileLoader.prototype, 'load').mockImplementation(function (this: CNHttpFileLoader) {
    this.eventCast(CNHttpFileLoader.EVENT_DATA, Number(outcome) || 0);
    return true;
  });
  const chosen = new DataTransfer();
  chosen.items.add(new File([new Uint8Array(size)], 'me.jpg'));
  part('eo_avatar_load_file').files = chosen.files;
  part('eo_avatar_load_file').dispatchEvent(new Event('change'));
  return load;
}

test('a picture of the largest size is posted, shows at once and waits for the save', async () => {
  const load = await upload(512_000, '<ok/>');
  const [url, form, , time] = load.mock.calls[0];
  expect([url, [...(form as FormData).keys()], time]).toEqual([
    'URL_SCRIPT_AVATAR',
    ['Filedata', 'key', 'type'],
    10_000,
  ]);
  expect(document.querySelector('.vmcl_av_pick img')?.getAttribute('src')).toMatch(/^\/avatars\/05\/00000005\.jpg\?./);
  expect([isSeen('eo_btn_commit'), scene.club.account.user.m_avatar]).toEqual([true, 3]);
});

test.each([
  [512_001, '<ok/>', 'LOBBY_ERROR_LOAD_IMG_SIZE'],
  [1, '<error/>', 'LOBBY_ERROR_LOAD_IMG_FORMAT'],
  [1, 'no xml', 'LOBBY_ERROR_LOAD_IMG_FORMAT'],
  [1, 3, 'LOBBY_ERROR_LOAD_IMG_CONNECT'],
  [1, 2, 'Error: 2'],
])('%i bytes with the outcome %j show %s once and empty the chooser', async (size, outcome, words) => {
  await upload(size, outcome);
  expect(topText()).toContain(CELanguageConst.getLanguageStr(words) || words);
  expect([scene.club.view.layerModal().getLengthChildren(), part('eo_avatar_load_file').value]).toEqual([2, '']);
  expect(isSeen('eo_btn_commit')).toBe(false);
});

test('a club without the script is not blamed on the picture', async () => {
  vi.mocked(CTBaseConst.getParametrStr).mockReturnValue('');
  expect(await upload(1, '<ok/>')).not.toHaveBeenCalled();
  expect(topText()).toContain(CELanguageConst.getLanguageStr('LOBBY_ERROR_LOAD_IMG_CONNECT'));
});
