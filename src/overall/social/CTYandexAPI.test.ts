/*
 * Drives `CTYandexAPI` through sign-in, purchase and the confirming of earlier purchases against a
 * fake platform. The lobby's requests are caught in `scene.asked`, where a test answers them by
 * hand. The store opens after a sign-in, which is why the purchase tests begin with `openStore`.
 */
import { expect, test, vi } from 'vitest';
import { useLobby } from '../../mlobby/lobbyForms.fixture';
import { CTYandexAPI } from './CTYandexAPI';
import { GUEST, PLAYER, settle, useYandex } from './yandex.fixture';

const scene = useLobby();
const { init, sdk, payments } = useYandex();
/**
 * What follows `&nocash=` is cut off, so that the bodies can be compared as fixed text.
 */
const bodies = () => vi.mocked(scene.club.lobby.urlSend).mock.calls.map(([, body]) => `${body}`.split('&nocash=')[0]);
const getPlayer = (dialog = true) => new Promise((resolve) => CTYandexAPI.getPlayer(dialog, resolve));

async function openStore(): Promise<void> {
  await getPlayer();
  CTYandexAPI.initPayments(scene.club.view);
  await settle();
}

test.each([
  ['without its page object', () => vi.stubGlobal('YaGames', undefined)],
  ['after a refused start', () => init.mockRejectedValueOnce(new Error('no'))],
])('%s there is no player, and the next try starts anew', async (_case, prepare) => {
  prepare();
  expect(await getPlayer()).toBeNull();
  vi.stubGlobal('YaGames', { init });
  // The second call is served from the stored player, hence the single `sdk.getPlayer` call
  // expected below.
  expect([await getPlayer(), await getPlayer()]).toEqual([PLAYER, PLAYER]);
  expect(sdk.getPlayer.mock.calls).toEqual([[{ signed: true, scopes: false }]]);
});

test.each([
  [true, true, PLAYER, 1],
  [true, false, null, 1],
  [false, true, null, 0],
])('a guest, with dialog %s and consent %s, becomes %o', async (dialog, agrees, player, dialogs) => {
  // Only the first read gives a guest; after consent the player is read again.
  sdk.getPlayer.mockResolvedValueOnce(GUEST);
  if (!agrees) sdk.auth.openAuthDialog.mockRejectedValue(new Error('closed'));
  expect(await getPlayer(dialog)).toBe(player);
  expect(sdk.auth.openAuthDialog).toHaveBeenCalledTimes(dialogs);
});

test.each([
  ['<ok value="token"/>', 0, [['token']]],
  ['<error id="102"/>', 102, []],
  ['<error id="0"/>', -1, []],
  ['Gateway on fire', -2, []],
])('the answer %s to a purchase gives %i', async (answer, code, consumed) => {
  const onResult = vi.fn();
  await openStore();
  // The plus sign shows that the signature is encoded: `a+b` must leave as `a%2Bb`.
  payments.purchase.mockResolvedValue({ signature: 'a+b' });
  CTYandexAPI.sendPay('yandex_pay_3', 'payload', onResult);
  await settle();
  scene.asked[0].answer(answer);
  expect(payments.purchase).toHaveBeenCalledWith({ id: 'yandex_pay_3', developerPayload: 'payload' });
  expect([bodies(), onResult.mock.calls, payments.consumePurchase.mock.calls]).toEqual([
    ['&sign=a%2Bb'],
    [[code]],
    consumed,
  ]);
});

test('earlier purchases are confirmed after the sign-in, one list at a time', async () => {
  // The platform's list is an array that carries its own signature.
  payments.getPurchases.mockResolvedValue(Object.assign([{}, {}], { signature: 'list' }));
  await openStore();
  CTYandexAPI.updatePurchaseUser();
  await settle();
  expect(bodies()).toEqual(['&sign=list&version=list']);
  scene.asked[0].answer('<ok value="a,b"/>');
  CTYandexAPI.updatePurchaseUser();
  // Two reads, not three: the call made while the first list waited was turned away, the one after
  // the answer was let through.
  expect([payments.consumePurchase.mock.calls, payments.getPurchases.mock.calls.length]).toEqual([[['a'], ['b']], 2]);
});
