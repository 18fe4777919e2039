/*
 * Builds two kinds of HTML page as strings: a backdrop, which is a still picture of the club for
 * each layout, and a slide, which shows that backdrop in a frame and lays its text over it. Both
 * go through one shell, whose relative addresses fit only pages of the same folder depth. For a
 * slide, the spots become media rules in the head that place the text, and the name decides the
 * backdrop and the neighbours in the navigation.
 */
import { chooseSide, placeText, placeTextBeneath } from './placeText.ts';
import { CHAIN, LAYOUTS, type Language, type Layout, type Spot, skinOf } from './slidePlan.ts';

const WORDS = {
  ru: { title: 'Экскурсия по клубу', back: 'Назад', next: 'Дальше', play: 'К игре', screen: 'Экран клуба' },
  en: { title: 'Club tour', back: 'Back', next: 'Next', play: 'Go to the game', screen: 'A screen of the club' },
};
/**
 * No frame is both wide and tall, as one needs a ratio of at least 2/1 and the other of at most
 * 1/1; desk takes what is left.
 */
const { wide, tall } = LAYOUTS;
/** The frames of each layout, and of no other. */
const ONLY = { desk: `not ((${wide.media}) or ${tall.media})`, wide: wide.media, tall: tall.media };

function page(language: Language, head: string, body: string): string {
  return `<!DOCTYPE html>
<html lang="${language}">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${WORDS[language].title}</title>
<link rel="icon" href="../../../../favicon.svg">
<link rel="stylesheet" href="../../../../css/varcolors.css">
<link rel="stylesheet" href="../../../slides.css">
${head}</head>
<body>
${body}
</body>
</html>
`;
}

/** A still picture of the club, by layout, with the lobby's sprites for the slides to borrow. */
export function backdropPage(language: Language, pictures: ReadonlyMap<Layout, string>, sprites: string): string {
  const address = (layout: Layout): string => `../../../backdrops/${pictures.get(layout)}.webp`;
  // The desk picture is the fallback in the img, so it needs no source, but the map must hold it.
  const phones = [...pictures.keys()].filter((layout) => layout !== 'desk');
  const sources = phones.map((layout) => `<source media="${ONLY[layout]}" srcset="${address(layout)}">`);
  const picture = `<picture>${sources.join('')}<img src="${address('desk')}" alt="${WORDS[language].screen}"></picture>`;
  return page(
    language,
    '',
    `<div id="vm_svg_dynamic_load_containers">${sprites}</div>\n<div id="VM_root_layer">${picture}</div>`,
  );
}

/** `spots`: the control that the text explains, in each of the backdrop's pictures that shows it. */
export function slidePage(
  language: Language,
  name: string,
  text: string,
  spots: ReadonlyMap<Layout, Spot | undefined>,
): string {
  const words = WORDS[language];
  const link = name === 'finish_help' ? `<p><a href="/" target="_top">${words.play}</a></p>` : '';
  // The text goes in as it is, so it must be finished HTML. As the backdrop is inert, it takes
  // neither clicks nor focus.
  const body = `<div id="VM_root_layer">
<iframe id="VM_active_help_iframe_skin" src="${skinOf(name)}.html" title="${words.screen}" scrolling="no" inert></iframe>
<div id="VM_layer_help_bk"></div>
<div id="VM_layer_help">
<svg class="vmcl_slide_arrow" viewBox="0 0 24 24" aria-hidden="true"><path d="M12 21V4M5 11l7-7 7 7"/></svg>
<main class="vmcl_slide_text vmcl_scroll_type1">${text}${link}</main>
</div>
<nav id="VM_layer_help_nav" style="display: none">${navigation(language, name)}</nav>
</div>
<script type="module">import { initActiveHelp } from '../../../help.js'; initActiveHelp();</script>`;
  return page(language, `<style>\n${pointAt(spots)}</style>\n`, body);
}

function pointAt(spots: ReadonlyMap<Layout, Spot | undefined>): string {
  const rule = (media: string, styles: string): string => `@media ${media} {\n  ${styles}\n}\n`;
  const desk = spots.get('desk');
  // A set with a desk picture alone shows it in all frames, so the desk placement also serves wide
  // ones, and in tall ones the text goes beneath. The size counts layouts, even those whose spot
  // is undefined.
  if (spots.size === 1) {
    const across = desk ? rule(`not ${tall.media}`, placeText('desk', desk, chooseSide('desk', desk))) : '';
    return across + rule(tall.media, placeTextBeneath(desk));
  }
  const rules = [...spots].map(([layout, spot]) =>
    spot ? rule(ONLY[layout], placeText(layout, spot, chooseSide(layout, spot))) : '',
  );
  return rules.join('');
}

function navigation(language: Language, name: string): string {
  const { back, play, next } = WORDS[language];
  // Slide "5" stands at 6, between "4" and "6". "finish" borrows the last place, so it leads back
  // to "20" and has no next.
  const place = CHAIN.indexOf(name === 'finish' ? 'finish_help' : name);
  const link = (address: string, label: string): string =>
    `<a class="eo_button_load_old_url" href="${address}">${label}</a>`;
  // Past either end of the chain the neighbour is undefined and its link is left out; page "0" is
  // a string, hence still true.
  const step = (to: string | undefined, label: string): string => (to ? link(`${to}.html`, label) : '');
  return step(CHAIN[place - 1], back) + link('/', play) + step(CHAIN[place + 1], next);
}
