/*
 * Makes a set of slides and backdrops in each language from every XML file at the top of the
 * slides folder. Shared parts are put in first; then `pagesOf` reads each slide, fills its marks
 * and looks up where its control lies in the picture of each layout. Sprites and texts come from
 * `files`, so both must be in there before `helpSlides` is called. A missing text, an unknown spot
 * or a mark without a meaning stops the build with the page's path.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expandIncludes } from '../expandIncludes.ts';
import { readTexts } from '../readTexts.ts';
import type { SiteFiles } from '../SiteFiles.ts';
import { backdropPage, slidePage } from './slidePages.ts';
import {
  CHAIN,
  LANGUAGES,
  type Language,
  layoutsOf,
  pictureOf,
  SKINS,
  type Skin,
  type Spots,
  sceneOf,
  skinOf,
} from './slidePlan.ts';
import { SPOTS } from './spotSelectors.ts';

interface Sources {
  readonly sprites: string;
  readonly texts: string;
  readonly spots: Spots;
}

/** The pages of the slides, a set for each file of `site/help/slides`; `files` lends its sprites and texts. */
export function helpSlides(site: string, files: SiteFiles): SiteFiles {
  const all = readTexts(join(site, 'help/slides'), '.xml');
  const whole = (set: string, xml: string): string => expandIncludes(xml, (part) => all.get(`parts/${part}`), set);
  // A name with a slash lies in a subfolder, such as `parts/`, and serves only for including.
  const sets = [...all].filter(([name]) => !name.includes('/')).map(([set, xml]) => [set, whole(set, xml)]);
  // This comes before `spots.json` is read, so a site without slides needs no such file.
  if (sets.length === 0) return new Map();
  const sources: Sources = {
    sprites: String(files.get('sketch/lobby.svg')),
    texts: String(files.get('config/lang/language.xml')),
    spots: JSON.parse(readFileSync(join(site, 'help/slides/spots.json'), 'utf8')),
  };
  return new Map(sets.flatMap(([set, xml]) => LANGUAGES.flatMap((language) => pagesOf(set, language, xml, sources))));
}

function pagesOf(set: string, language: Language, xml: string, sources: Sources): [string, string][] {
  const path = (name: string): string => `help/active/${set}/${language}/${name}.html`;
  // One scene has a picture for each layout of the set. Slides and backdrops both get theirs here,
  // so the spots belong to the picture that is shown.
  const pictures = (skin: Skin) =>
    layoutsOf(set).map((layout) => [layout, pictureOf(set, language, sceneOf(set, skin), layout)] as const);
  const slide = (name: string): string => {
    // `finish_help` and `finish` share one text: without `_help` both look for the slide "finish".
    // The name "help" has no underscore and stays as it is.
    const { spot, text } = readSlide(xml, name.replace('_help', ''), language, path(name));
    // A layout without this spot keeps its entry, with undefined as the value; a slide without a
    // spot has that in all layouts.
    const spots = pictures(skinOf(name)).map(([layout, picture]) => [layout, sources.spots[picture]?.[spot]] as const);
    return slidePage(language, name, fillMarks(text, language, sources, path(name)), new Map(spots));
  };
  const backdrop = (skin: Skin): string => backdropPage(language, new Map(pictures(skin)), sources.sprites);
  return [
    ...[...CHAIN, 'finish'].map((name): [string, string] => [path(name), slide(name)]),
    ...SKINS.map((skin): [string, string] => [path(skin), backdrop(skin)]),
  ];
}

/** `<slide name="3" spot="hand"><ru>…</ru><en>…</en></slide>`; without a spot all is dimmed. */
function readSlide(xml: string, name: string, language: Language, path: string): { spot: string; text: string } {
  // `name` must come first and `spot` right behind it. A slide that is not found leaves `inner`
  // empty and so fails below for want of a text.
  const [, spot = '', inner = ''] =
    new RegExp(`<slide name="${name}"(?: spot="(\\w+)")?>(.*?)</slide>`, 's').exec(xml) ?? [];
  const text = inLanguage(inner, language);
  if (!text) throw new Error(`${path} has no text`);
  if (spot && !(spot in SPOTS)) throw new Error(`${path} points at the unknown spot "${spot}"`);
  return { spot, text };
}

/**
 * Takes the first element of the language and stops at its first closing tag; an empty element
 * gives an empty string.
 */
function inLanguage(xml: string, language: Language): string | undefined {
  return new RegExp(`<${language}>(.*?)</${language}>`, 's').exec(xml)?.[1];
}

/** "{svg:cog}" is an icon of the lobby, "{card:12}" a card, "{KEY}" a text of the client. */
function fillMarks(text: string, language: Language, { sprites, texts }: Sources, path: string): string {
  return text.replace(/\{(?:(svg|card):)?(\w+)\}/g, (mark, kind: string | undefined, name: string) => {
    const at = texts.indexOf(`<text id="${name}">`);
    if (kind === 'card') return `<img class="vmcl_slide_card" src="../../../img/cards/vm_lib_card_${name}.png" alt="">`;
    if (kind === 'svg' && sprites.includes(`id="vm_lobby_icon_${name}"`)) return icon(name);
    // The search starts at the key, so the first element of the language is its own. A key without
    // that language would get the text of a later key.
    if (!kind && at >= 0) return inLanguage(texts.slice(at), language) ?? '';
    throw new Error(`${path}: nothing stands for ${mark}`);
  });
}

function icon(name: string): string {
  const svg = `<svg class="vmcl_help_icon_height_60"><use href="#vm_lobby_icon_${name}"/></svg>`;
  return `<span class="vmcl_inline"><span class="vmcl_help_icon_1">${svg}</span></span>`;
}
