/*
 * Writes the HTML page that plays a platform around the client. The frame found by name supplies
 * the launch parameters, which become the query of the iframe's address. Above it a header links
 * to the practice people and offers an outcome for each step; the script sends a changed choice to
 * the server without reloading. Choices are kept in the club's faults and not in the page, so they
 * outlast it and hold for the other platforms too.
 */
import type { Club } from '../Club';
import { el } from '../wire/XmlNode';
import { FRAMES, type Frame } from './frames';
import { chooseOutcomes, OUTCOMES, STEPS } from './outcomes';
import { findPerson, PEOPLE } from './people';

/** On a phone every frame fills the screen, whatever size the client asks for. */
const STYLE = `:root { color-scheme: light dark } body { margin: 0; font: 14px/1.5 sans-serif }
header { display: flex; flex-wrap: wrap; gap: .3em 1em; justify-content: center; padding: .6em }
iframe { display: block; width: 800px; height: 650px; margin: auto; border: 0 }
.phone header { display: none } .phone iframe { position: fixed; width: 100%; height: 100% }
@media (pointer: coarse) and ((width < 800px) or (height < 650px)) {
  header { display: none } iframe { position: fixed; width: 100% !important; height: 100% !important } }`;

/** A choice in the head of the page counts at once. */
const SCRIPT = `onchange = ({ target: { name, value } }) =>
  fetch('/platform/choose?' + new URLSearchParams({ [name]: value }))`;

/** The page of a platform with the client in its frame; null when there is no such platform. */
export function writeFramePage(club: Club, name: string, site: string, asked: URLSearchParams): string | null {
  const frame = FRAMES.get(name);
  if (!frame) return null;
  // Must come before the header is written, which marks the outcomes now in force as selected.
  chooseOutcomes(club, asked);
  const launch = frame.launch({ site, person: findPerson(asked.get('user')), asked });
  // The presence of `debug` counts, not its value: `?debug=0` also passes on `debug=1`.
  const pairs = Object.entries({ ...launch, ...(asked.has('debug') && { debug: '1' }) });
  // Values are encoded, since some hold JSON or a whole address; names go in as they are and must
  // need no encoding.
  const query = pairs.map(([key, value]) => `${key}=${encodeURIComponent(value)}`).join('&');
  const client = el('iframe', { src: `/?${query}`, title: 'Velmora', allow: 'fullscreen; clipboard-write' });
  // HTML ignores the slash of a self-closed iframe and would take the rest of the page for its
  // content, hence the explicit closing tag.
  return `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${frame.title}</title><link rel="icon" href="/favicon.svg"><style>${STYLE}</style><script>${SCRIPT}</script>
<body class="${frame.isPhone ? 'phone' : ''}">${writeHead(club, frame)}${String(client).replace(/\/>$/, '></iframe>')}`;
}

function writeHead({ faults }: Club, { title }: Frame): string {
  // The link replaces the whole query, so `access` or `debug` are lost on a change of person,
  // while the chosen outcomes remain in the club.
  const people = PEOPLE.map(({ name }) => `<a href="?user=${name}">${name}</a>`);
  const choices = STEPS.map((step) => {
    // With nothing chosen no option is marked and the browser shows the leading dash. The dash is
    // no outcome, so picking it takes the choice back.
    const options = OUTCOMES.map((one) => `<option${faults.outcomes.get(step) === one ? ' selected' : ''}>${one}`);
    return `<label>${step} <select name="${step}"><option>–${options.join('')}</select></label>`;
  });
  return `<header><b>${title} (practice)</b>${people.join('')}${choices.join('')}</header>`;
}
