import { CTBaseConst } from '../base/CTBaseConst';
import { readLobbyPage } from '../base/readLobbyPage';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTNode } from '../overall/object/CTNode';
import { openDevTable } from './table/openDevTable';

/**
 * The development table: a whole game, played by a recording through the real host. `npx vite` serves it as
 * /src/sketch/table.dev.html; its address takes `lang`, `speed`, `phone=1` and `uid` (3 plays, anybody else watches).
 */
const query = new URLSearchParams(location.search);
const SPRITES = ['lobby', 'libs/cards_sprite', 'libs/table_sprite', 'libs/table_poker_sprite'];

async function readText(path: string): Promise<string> {
  return (await fetch(path)).text();
}

async function loadSite(): Promise<void> {
  readLobbyPage(await readText('/sketch/lobby.html'));
  CELanguageConst.parsingLanguage(new CTNode(await readText('/config/lang/language.xml')));
  const holder = document.getElementById('vm_svg_dynamic_load_containers');
  for (const name of SPRITES) holder?.insertAdjacentHTML('beforeend', await readText(`/sketch/${name}.svg`));
}

/** What start-up does on a phone. */
function setPhone(): void {
  CTBaseConst.MOBILE = true;
  CTBaseConst.setSettingsGameResizeHand(true);
  document.documentElement.style.fontSize = '10px';
  document.getElementById('VM_root_layer')?.classList.add('vmcl_var_set_to_mobile', 'vmcl_small_screen');
  document.getElementById('VM_id_css_file_base_hover')?.remove();
}

if (query.has('phone')) setPhone();
CTEvent.initMOUSE_CLICK(query.has('phone'));
await loadSite();
CELanguageConst.setCurLanguage(query.get('lang') ?? 'ru');

const stage = document.querySelector('.dev_stage') as HTMLElement;
const open = () => openDevTable(stage, Number(query.get('speed') ?? 1), Number(query.get('uid') ?? 3));
let table = open();

function restart(): void {
  table.host.destroy();
  table = open();
}

function onPress(id: string, action: () => void): void {
  document.getElementById(id)?.addEventListener('click', action);
}

onPress('dev_again', restart);
onPress('dev_stop', () => table.game.m_table?.getTableV().stopAnimQueue());
onPress('dev_lang', () => {
  CELanguageConst.setCurLanguage(CELanguageConst.getCurLanguage() === 'ru' ? 'en' : 'ru');
  table.host.updateLanguage();
});
CElementsConst.initFunShowUserInfo(() => undefined);
