import { afterEach, beforeEach, expect, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { TestLobby } from '../base/TestLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CNCommandPack } from '../overall/network/CNCommandPack';
import { type CNCallback, callAnswer } from '../overall/network/callAnswer';
import { CTSoundConst } from '../overall/sound/CTSoundConst';

/** A request to one of the club's scripts. */
export interface TAsked {
  readonly url: string;
  readonly fields: [string, string][];
  answer(text: string | null, error?: number): void;
}

export function toAsked(url: string, form: unknown, callback?: CNCallback<string> | null): TAsked {
  const answer = (text: string | null, error = 0): void => {
    if (callback) callAnswer(callback, new CTEvent('', error, new CNCommandPack<string>(url, form, text)));
  };
  return { url, fields: form instanceof URLSearchParams ? [...form] : [], answer };
}

/** A lobby for each test of a file. The test plays the club's scripts; a setting that is not given reads as its name. */
export function useLobby(settings: Record<string, string> = {}): { club: TestLobby; asked: TAsked[] } {
  const scene = { club: null as unknown as TestLobby, asked: [] as TAsked[] };
  beforeEach(() => {
    CTEvent.initMOUSE_CLICK(false);
    // those of many lobbies keep a busy machine from the code that a window waits for
    vi.spyOn(CTSoundConst, 'loadAudio').mockReturnValue();
    scene.club = TestLobby.opened();
    scene.asked.length = 0;
    vi.spyOn(CTBaseConst, 'getParametrStr').mockImplementation((id) => settings[id] ?? id);
    vi.spyOn(scene.club.lobby, 'urlSend').mockImplementation((url, form, callback) =>
      scene.asked.push(toAsked(url, form, callback)),
    );
  });
  afterEach(() => {
    vi.useRealTimers();
    CELanguageConst.setCurLanguage('ru');
    scene.club.destroy();
    vi.restoreAllMocks();
    Object.assign(CTBaseConst, { SOCIALS: false, SOCIAL_CLIENT: '', MOBILE: false });
    CTBaseConst.setPlatform('');
  });
  return scene;
}

/** The last part of the page with that class: that of the window on top. */
export function part(name: string): HTMLInputElement {
  return [...document.querySelectorAll<HTMLInputElement>(`.${name}`)].at(-1) as HTMLInputElement;
}

/** Waits for a window whose code comes on demand. */
export function opened(name: string): Promise<void> {
  return vi.waitFor(() => expect(part(name)).toBeDefined(), 20_000);
}

export function fill(values: Record<string, string>): void {
  for (const [name, value] of Object.entries(values)) part(name).value = value;
}

export function pressOk(): void {
  part('vm_eo_ok_view').click();
}

/** All that the window on top says, its notice included. */
export function topText(): string {
  return document.querySelector('#VM_layer_modal > :last-child')?.textContent ?? '';
}
