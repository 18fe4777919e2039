import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { CTSoundConst } from './CTSoundConst';

beforeAll(() => CTSoundConst.createAudio());
afterEach(() => {
  CTSoundConst.setSound(true);
  vi.restoreAllMocks();
});

test('the sounds load when they are told to', async () => {
  const audio = CTSoundConst.getSoundObject(CTSoundConst.SOUND_TYPE_BUTTON);
  await new Promise((done) => setTimeout(done, 300));
  expect(audio?.readyState).toBe(HTMLMediaElement.HAVE_NOTHING);
  CTSoundConst.loadAudio();
  await expect.poll(() => audio?.readyState).toBeGreaterThan(HTMLMediaElement.HAVE_NOTHING);
});

test('every sound of the table can be played', async () => {
  for (let type = 1; type <= CTSoundConst.SOUND_TYPE_CLICK_FILTR; type *= 2) {
    const audio = CTSoundConst.getSoundObject(type);
    if (!audio) throw new Error(`type ${type} has no sound`);
    audio.muted = true;
    await audio.play();
    expect(audio.error).toBeNull();
    expect(audio.duration).toBeLessThan(1);
    audio.pause();
  }
});

test('on an iPhone they neither stop the player’s music nor sound while it is silenced', () => {
  const audioSession = { type: 'auto' };
  vi.stubGlobal('navigator', { audioSession });
  CTSoundConst.createAudio();
  vi.unstubAllGlobals();
  expect(audioSession.type).toBe('ambient');
});

test.each([0, 3, 4096])('%i names no sound', (type) => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  CTSoundConst.playSoundType(type);
  expect(play).not.toHaveBeenCalled();
  expect(CTSoundConst.getTypeStr(type)).toBe('');
});

test('the switch silences the sounds of the games too', () => {
  const play = vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const own = CTSoundConst.getNewAudio('/sounds/lib_card_go.mp3');
  CTSoundConst.setSound(false);
  CTSoundConst.playSoundObject(own);
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
  expect(play).not.toHaveBeenCalled();
  CTSoundConst.setSound(true);
  CTSoundConst.playSoundObject(own);
  expect(play).toHaveBeenCalledOnce();
});

test('a sound that is heard again starts from its beginning, on an audio object of its type', () => {
  vi.spyOn(HTMLMediaElement.prototype, 'play').mockResolvedValue();
  const audio = CTSoundConst.getSoundObject(CTSoundConst.SOUND_TYPE_TABS);
  expect(audio).not.toBe(CTSoundConst.getSoundObject(CTSoundConst.SOUND_TYPE_GAME_LIST));
  const clock = vi.spyOn(HTMLMediaElement.prototype, 'currentTime', 'set');
  vi.spyOn(HTMLMediaElement.prototype, 'currentTime', 'get').mockReturnValue(0.03);
  CTSoundConst.playSoundObject(audio);
  expect(clock).toHaveBeenCalledWith(0);
});

test('no path, no sound', () => {
  expect(CTSoundConst.getNewAudio('')).toBeNull();
});
