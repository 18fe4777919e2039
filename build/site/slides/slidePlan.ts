// What the sets of slides have in common: their pages, their backdrops, and the shapes of the frame that shows them.

export const LANGUAGES = ['ru', 'en'] as const;
export type Language = (typeof LANGUAGES)[number];

/** The tour of the lobby; every other set is named after its game. */
export const BASE = 'base';
export const GAME_SETS = ['bkozel', 'debertz', 'stoodno', 'thousand', 'ugolki'];

/** The pages in the order in which they are read outside the guide. */
export const CHAIN = ['help', ...Array.from({ length: 21 }, (_none, number) => String(number)), 'finish_help'];

/** What each backdrop shows: in the tour of the lobby, and in a game's set. */
const SCENES = {
  skin0: ['room', 'table'],
  skin1: ['guest', 'room'],
  skin7: ['create', 'create'],
  skin16: ['table', 'room'],
  skin18: ['menu', 'table'],
} as const;
export type Skin = keyof typeof SCENES;
export type Scene = (typeof SCENES)[Skin][number];
export const SKINS = Object.keys(SCENES) as Skin[];

const OWN_SKINS: Record<string, Skin> = {
  1: 'skin1',
  7: 'skin7',
  16: 'skin16',
  17: 'skin16',
  18: 'skin18',
  19: 'skin18',
};

export const skinOf = (slide: string): Skin => OWN_SKINS[slide] ?? 'skin0';
export const sceneOf = (set: string, skin: Skin): Scene => SCENES[skin][set === BASE ? 0 : 1];

/** A screen's size in pixels, how large the guide shows it, and the frames that it is for. */
export const LAYOUTS = {
  desk: { width: 1200, height: 680, scale: 0.73 },
  wide: { width: 844, height: 340, scale: 0.95, media: '(max-height: 400px) and (min-aspect-ratio: 2/1)' },
  tall: { width: 390, height: 760, scale: 0.95, media: '(max-aspect-ratio: 1/1)' },
} as const;
export type Layout = keyof typeof LAYOUTS;

/** To keep the pictures few, only the tour of the lobby has those of a phone. */
export const layoutsOf = (set: string): Layout[] => (set === BASE ? ['desk', 'wide', 'tall'] : ['desk']);

/** The name of a picture in `site/help/backdrops`, and its key in `site/help/slides/spots.json`. */
export const pictureOf = (set: string, language: Language, scene: Scene, layout: Layout): string =>
  `${set}/${scene}_${layout}_${language}`;

/** Left, top, width and height of a control in a picture. */
export type Spot = readonly [number, number, number, number];
export type Spots = Record<string, Record<string, Spot>>;
