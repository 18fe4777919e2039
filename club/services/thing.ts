import { el, type XmlNode } from '../wire/XmlNode';
import { byProgram, type Service } from './Service';

const DAY = 24 * 3600;

/** What the things of config/things.xml cost: they are sold by the week. */
const THINGS = Array.from({ length: 20 }, (_none, index) => describe(index + 1));

function describe(id: number): XmlNode {
  const always = { avl_from: '', avl_till: '', exs_from: '', exs_till: '', functional: '', added: '2024-01-01' };
  return el('thing', { id, ...always, unit: 7 * DAY, unit_price: 50 + 10 * id, unit_min: 1, unit_max: 8, unit_def: 4 });
}

export const thing: Service = new Map([['list', byProgram(() => [el('ok', {}, el('things', {}, ...THINGS))])]]);
