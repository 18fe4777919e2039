import { CTBaseConst } from '../../base/CTBaseConst';

const FILES = new Map([
  [1, '/sounds/s_type_warning.mp3'],
  [2, '/sounds/s_type_error.mp3'],
  [4, '/sounds/s_type_button.wav'],
  [8, '/sounds/s_type_game_list.wav'],
  [16, '/sounds/s_type_game_list.wav'],
  [32, '/sounds/s_type_message.mp3'],
  [64, '/sounds/s_type_error_swim.mp3'],
  [128, '/sounds/s_type_game_list.wav'],
  [256, '/sounds/s_type_game_list.wav'],
  [512, '/sounds/s_type_win_message.mp3'],
  [1024, '/sounds/s_type_message.mp3'],
  [2048, '/sounds/s_type_game_list.wav'],
]);

/** The client's sounds by type, and the switch for all sounds, those of the games included. */
export class CTSoundConst {
  /** A refused action. */
  static readonly SOUND_TYPE_WARNING = 1;
  /** An error box. */
  static readonly SOUND_TYPE_ERROR = 2;
  static readonly SOUND_TYPE_BUTTON = 4;
  static readonly SOUND_TYPE_TABS = 8;
  /** Another game was chosen. */
  static readonly SOUND_TYPE_GAME_LIST = 16;
  /** A message came in. */
  static readonly SOUND_TYPE_MESSAGE = 32;
  /** A notice beside a field. */
  static readonly SOUND_TYPE_ERROR_SWIM = 64;
  static readonly SOUND_TYPE_CLICK_LINK = 128;
  static readonly SOUND_TYPE_CLICK_PLAGIN = 256;
  /** A message box. */
  static readonly SOUND_TYPE_WIN_MESSAGE = 512;
  static readonly SOUND_TYPE_SEND_MES = 1024;
  static readonly SOUND_TYPE_CLICK_FILTR = 2048;

  /** Type → its own audio object, also where types share a file. */
  private static readonly m_sounds = new Map<number, HTMLAudioElement>();
  /** Bits of the types that may play. */
  private static readonly m_mask_sound = 0xffffff;
  private static m_enabled_sound = true;

  static getNewAudio(path: string): HTMLAudioElement | null {
    if (!path) return null;
    try {
      const audio = new Audio();
      audio.crossOrigin = 'anonymous';
      audio.src = CTBaseConst.pathGet(path);
      return audio;
    } catch {
      return null; // a web view without audio stays silent
    }
  }

  /** The sounds load with `loadAudio`, or when they are first played. */
  static createAudio(): void {
    // else an iPhone stops the player's music for each of them, and sounds although it is silenced
    Object.assign(Reflect.get(navigator, 'audioSession') ?? {}, { type: 'ambient' });
    for (const [type, path] of FILES) {
      const audio = CTSoundConst.getNewAudio(path);
      if (!audio) continue;
      audio.preload = 'none';
      CTSoundConst.m_sounds.set(type, audio);
    }
  }

  /** Each in a task of its own: a slow phone takes 20 ms for one, and would show and press nothing until the last. */
  static loadAudio(): void {
    for (const audio of CTSoundConst.m_sounds.values())
      setTimeout(() => {
        audio.preload = 'auto';
      });
  }

  static getTypeStr(type: number): string {
    return FILES.get(type) ?? '';
  }

  static getSoundObject(type: number): HTMLAudioElement | null {
    if (!(type & CTSoundConst.m_mask_sound)) return null;
    return CTSoundConst.m_sounds.get(type) ?? null;
  }

  /** Plays from the beginning, also what is playing already. */
  static playSoundObject(audio: HTMLAudioElement | null): void {
    if (!audio || !CTSoundConst.m_enabled_sound || audio.error) return;
    if (audio.currentTime > 0) {
      audio.pause();
      audio.currentTime = 0;
    }
    // browsers refuse to play before the player's first gesture
    audio.play().catch(() => undefined);
  }

  static playSoundType(type: number): void {
    CTSoundConst.playSoundObject(CTSoundConst.getSoundObject(type));
  }

  static isEnabled(): boolean {
    return CTSoundConst.m_enabled_sound;
  }

  static setSound(enabled: boolean): void {
    CTSoundConst.m_enabled_sound = enabled;
  }
}
