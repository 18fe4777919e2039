import { afterEach, beforeEach, vi } from 'vitest';
import { CTYandexAPI } from './CTYandexAPI';
import { CTYandexStore } from './CTYandexStore';

export const GUEST = { signature: '', getUniqueID: () => '7', getName: () => 'Al', getPhoto: (size: string) => size };
export const PLAYER = { ...GUEST, signature: 'signed' };

/** A page of Yandex Games for each test of a file, on which all goes well. The client has not started it yet. */
export function useYandex() {
  const payments = { getCatalog: vi.fn(), purchase: vi.fn(), getPurchases: vi.fn(), consumePurchase: vi.fn() };
  const sdk = { getPlayer: vi.fn(), getPayments: vi.fn(), auth: { openAuthDialog: vi.fn() } };
  const init = vi.fn();
  beforeEach(() => {
    init.mockResolvedValue(sdk);
    sdk.getPlayer.mockResolvedValue(PLAYER);
    sdk.getPayments.mockResolvedValue(payments);
    sdk.auth.openAuthDialog.mockResolvedValue(undefined);
    payments.getPurchases.mockResolvedValue([]);
    vi.stubGlobal('YaGames', { init });
  });
  afterEach(() => {
    CTYandexAPI.cacnleGetPlayer();
    Object.assign(CTYandexAPI, { m_ysdk_api: null, m_player: null, m_object: new CTYandexStore() });
    vi.unstubAllGlobals();
    vi.resetAllMocks();
  });
  return { init, sdk, payments };
}

/** Lets the platform's answers, which are all at hand, come through. */
export async function settle(): Promise<void> {
  for (let turn = 0; turn < 20; turn++) await Promise.resolve();
}
