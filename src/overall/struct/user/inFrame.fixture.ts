import { onTestFinished, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { VKAPIJScript } from '../../social/VKAPIJScript';
import type { TFrameIdentity } from './socialRequests';
import { TestAccount } from './TestAccount';

export const VOUCHED = { aid: '7', vuid: '100', akey: 'key', project: '3', loctopday: '1', language: 'ru' };
export const WELCOME = '<mpc><ok><user id="5" limit="1"/><dopsoc reg="0"/></ok></mpc>';

/** Until the test ends the client runs in that network's frame, or with a code such as "v1" signs in through it. */
export function enterNetwork(code: string): void {
  CTBaseConst.SOCIAL_CLIENT = code;
  CTBaseConst.SOCIALS = CTBaseConst.isSocialsIN();
  onTestFinished(() => {
    Object.assign(CTBaseConst, { SOCIAL_CLIENT: '', SOCIALS: false, TYPE_SINGLE_GAME: false });
    CTBaseConst.setPlatform('');
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });
}

/** A member with the id 5, signed in inside that network. */
export function signInFrom(code: string, told: Partial<TFrameIdentity> = {}, account = new TestAccount()): TestAccount {
  enterNetwork(code);
  account.user.doRegLoginSocial({ ...VOUCHED, ...told });
  account.answer('vkreg', WELCOME);
  onTestFinished(() => account.user.reset());
  return account;
}

/** VK on a computer, which answers each method at once with the "response" that `respond` gives. */
export function stubVK(respond: (method: string, params: Record<string, string>) => unknown) {
  const VK = {
    init: vi.fn(),
    callMethod: vi.fn(),
    api: vi.fn((method: string, params: Record<string, string>, callback: (answer: unknown) => void) =>
      callback({ response: respond(method, params) }),
    ),
  };
  vi.stubGlobal('VK', VK);
  VKAPIJScript.initVK('');
  return VK;
}
