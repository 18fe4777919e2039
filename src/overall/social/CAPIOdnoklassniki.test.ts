import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CAPIOdnoklassniki } from './CAPIOdnoklassniki';

const setWindowSize = vi.fn();
const UI = { getPageInfo: vi.fn(), setWindowSize };

beforeEach(() => {
  const Util = { getRequestParameters: () => ({ api_server: 'server', apiconnection: 'connection' }) };
  const init = (_server: string, _connection: string, onDone: () => void) => onDone();
  vi.stubGlobal('FAPI', { init, Util, UI });
  CAPIOdnoklassniki.initOKAPI();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  setWindowSize.mockClear();
});

test('a started interface is asked about its page', () => {
  expect(CAPIOdnoklassniki.isInitOK()).toBe(true);
  expect(UI.getPageInfo).toHaveBeenCalledOnce();
});

test.each([
  [950, { innerHeight: 1000, offsetTop: 100 }, [800, 880]],
  [800, { innerHeight: 1000, offsetTop: 100 }, null],
  [700, '{"innerHeight":650}', [800, 650]],
  [700, 'no JSON', [800, 650]],
])('a view %i high on the page %j gets the frame %j', (height, info, want) => {
  vi.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(height);
  CAPIOdnoklassniki.API_callback('getPageInfo', 'ok', info);
  expect(setWindowSize.mock.calls[0] ?? null).toEqual(want);
});
