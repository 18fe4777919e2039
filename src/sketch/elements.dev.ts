import { CTBaseConst } from '../base/CTBaseConst';
import { readLobbyPage } from '../base/readLobbyPage';
import { ComboBox } from '../overall/elements/controls/ComboBox';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTNode } from '../overall/object/CTNode';
import { CVFrame } from '../visuals/CVFrame';
import { hearKeys } from '../visuals/pressByKey';
import { controls } from './sections/controls';
import { lists } from './sections/lists';
import type { TSection } from './sections/TSection';
import { windows } from './sections/windows';

/**
 * The development page: every element live, in each theme and language and on a phone. `npx vite` serves it as
 * /src/sketch/elements.dev.html; its address takes `theme`, `lang` and `phone=1`.
 */
const SECTIONS: TSection[] = [...controls, ...lists, ...windows];

const THEMES = ['dusk', 'def', 'green', 'brown', 'black', 'multi'];
const SIZES = ['100 %', '360 × 640', '640 × 360'];

const query = new URLSearchParams(location.search);
const frame = new CVFrame();

async function readText(path: string): Promise<string> {
  return (await fetch(path)).text();
}

async function loadSite(): Promise<void> {
  const [page, sprites, texts] = await Promise.all(
    ['/sketch/lobby.html', '/sketch/lobby.svg', '/config/lang/language.xml'].map(readText),
  );
  readLobbyPage(page);
  document.getElementById('vm_svg_dynamic_load_containers')?.insertAdjacentHTML('beforeend', sprites);
  CELanguageConst.parsingLanguage(new CTNode(texts));
}

function setTheme(theme: string): void {
  document.body.className = `vmcl_body_set_all_vars_${theme}`;
}

function setLanguage(code: string): void {
  CELanguageConst.setCurLanguage(code);
  for (const element of document.querySelectorAll<HTMLElement>('[data-en]')) {
    element.dataset.ru ??= element.textContent ?? '';
    element.textContent = (code === 'en' ? element.dataset.en : element.dataset.ru) ?? '';
  }
}

/** What start-up does on a phone. */
function setPhone(): void {
  CTBaseConst.MOBILE = true;
  hearKeys(document);
  document.documentElement.style.fontSize = '10px';
  document.getElementById('VM_root_layer')?.classList.add('vmcl_var_set_to_mobile', 'vmcl_small_screen');
  document.getElementById('VM_id_css_file_base_hover')?.remove();
}

/** Any size but the first shows the page once more, as large as a phone's screen. */
function setSize(size: string): void {
  query.delete('size');
  if (size === SIZES[0]) {
    location.search = String(query);
    return;
  }
  const [width, height] = size.split(' × ');
  const phone = Object.assign(document.createElement('iframe'), { width, height, className: 'dev_phone' });
  phone.src = `${location.pathname}?${query}&phone=1`;
  document.querySelector('.dev_phone, .dev_sections')?.replaceWith(phone);
}

function addChoice(bar: HTMLElement, name: string, entries: string[], choose: (entry: string) => void): void {
  bar.insertAdjacentHTML('beforeend', `<select class="form-select" aria-label="${name}"><option></option></select>`);
  const list = new ComboBox(bar.lastElementChild as HTMLSelectElement);
  list.initComboBox();
  for (const entry of entries) list.addItem(entry, entry);
  list.setSelectedItem(query.get(name) ?? entries[0]);
  const onChange = () => {
    query.set(name, String(list.selectedItemData));
    choose(String(list.selectedItemData));
  };
  list.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(null, onChange));
}

function addSections(to: HTMLElement): void {
  for (const { ru, en, show } of SECTIONS) {
    const section = to.appendChild(document.createElement('section'));
    section.innerHTML = `<h2 data-en="${en}">${ru}</h2><div></div>`;
    show(section.lastElementChild as HTMLElement, frame);
  }
}

const isPhone = query.has('phone');
if (isPhone) setPhone();
CTEvent.initMOUSE_CLICK(isPhone);
await loadSite();
frame.create(document.getElementById('VM_root_layer'));
frame.layerCommon().innerHTML = '<div class="dev_bar"></div><div class="dev_sections"></div>';
const [bar, sections] = frame.layerCommon().children as unknown as HTMLElement[];
addChoice(bar, 'theme', THEMES, setTheme);
addChoice(bar, 'lang', ['ru', 'en'], setLanguage);
if (!isPhone) addChoice(bar, 'size', SIZES, setSize);
addSections(sections);
setTheme(query.get('theme') ?? THEMES[0]);
setLanguage(query.get('lang') ?? 'ru');
