import { afterEach, beforeEach, expect, vi } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTNode } from '../../overall/object/CTNode';
import { CTThing } from '../../overall/struct/CTThing';
import { part, useLobby } from '../lobbyForms.fixture';

const countries = await (await fetch('/config/lang/language_country.xml')).text();
const PROFILE = {
  ...{ id: '5', login: 'anna', password: 'secret', nick: 'Anna', email: 'anna@club.example', status: 'club' },
  ...{ gender: '2', avatar: '3', color: 'ff00', phone: '7|123', birthday: '1990-5-12', country: '000', city: 'Pskov' },
};

/** A lobby for each test, with a catalogue that knows every thing but 0. */
export function useCabinet(settings: Record<string, string> = {}) {
  const scene = useLobby({ CONST_ADMIN_NICK: 'admin,', ID_TYPE_GAME: '', ID_TYPE_CLIENT: '', ...settings });
  beforeEach(() => {
    CELanguageConst.parsingCountries(new CTNode(countries));
    const m_name = new Map(Object.entries({ ru: 'Роза', en: 'Rose' }));
    const getThing = (m_id: string) => Object.assign(new CTThing(), { m_id, m_name, m_src: 'rose', m_finit: 1 });
    CElementsConst.initFunThingSmall(null, null, (id) => (id === '0' ? null : getThing(id)));
  });
  afterEach(() => CElementsConst.initFunThingSmall(null, null, null));

  /** Signs Anna in; `items` are her things as the server lists them. */
  const signIn = (profile: Record<string, string> = {}, items = ''): void => {
    const { account, view } = scene.club;
    const fields = Object.entries({ ...PROFILE, limit: '1', ...profile }).map(([name, value]) => `${name}="${value}"`);
    account.user.doLogin('anna', 'secret', '1');
    account.answer('author', '<ok><user id="5" limit="1"/></ok>');
    view.showUser();
    account.answer('prof_get', `<a><ok><user ${fields.join(' ')}/></ok></a>`);
    account.answer('prof_it', `<a><ok><items>${items}</items></ok></a>`);
    account.sent.length = 0;
  };
  const open = async (uid = 5, tab = '', thing = 0): Promise<void> => {
    scene.club.view.onShowUserInfo(uid, tab, thing);
    await vi.waitFor(() => expect(countCabinets()).toBe(1), 20_000);
  };
  /** The element of the request that has waited longest. */
  const request = (method: string) => scene.club.account.sent.find(({ path }) => path.endsWith(method))?.request;
  return { scene, signIn, open, request };
}

export function countCabinets(): number {
  return document.querySelectorAll('.vmcl_lk').length;
}

/** As the player types or chooses. */
export function enter(name: string, value: string): void {
  const field: Element = part(name);
  if (field instanceof HTMLSelectElement)
    field.selectedIndex = [...field.options].findIndex((one) => one.text === value);
  else part(name).value = value;
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }));
}

export function press(...names: string[]): void {
  for (const name of names) part(name).click();
}

/** What a field or a list shows. */
export function shown(name: string): string {
  const field: Element = part(name);
  return field instanceof HTMLSelectElement ? field.selectedOptions[0].text : part(name).value;
}

export function isSeen(name: string): boolean {
  return part(name)?.checkVisibility({ visibilityProperty: true }) ?? false;
}

export function gift(id: number, more = 'user_from="7" user_from_nick="Oskar"'): string {
  return `<item thing="2" id="${id}" user_to="5" own_from="2026-03-08" ${more}/>`;
}
