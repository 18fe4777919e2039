import { CTBaseConst } from '../../base/CTBaseConst';
import { gamePage } from '../../games/sdk/gamePage.fixture';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTCacheUsers } from '../../overall/struct/CTCacheUsers';
import { CTControlGame, type TGameLobby } from '../../overall/struct/games/CTControlGame';
import { CVLayer } from '../../visuals/CVLayer';
import { DevGame } from './DevGame';
import { RecordedServer } from './RecordedServer';
import recording from './recording.txt?raw';

const CHIP =
  '<g id="vmid_game_poker_svg_coin"><use class="eo_chip" width="35" height="26"/><text class="eo_text" x="17.5" y="15"/></g>';
const MIDDLE = `<!-- include deck --><!-- include beats -->
  <g class="vmcl_chips" transform="translate(450 440)"><g class="eo_coins"><rect class="eo_design_view" width="100" height="34"/></g></g>`;
const SOUNDS = ['lib_card_go', 'lib_card_table', 'lib_card_bets'];

/** What the table needs of a lobby. */
function devLobby(uid: number): TGameLobby {
  const cacheUsers = new CTCacheUsers();
  CElementsConst.initCacheUsers(cacheUsers);
  const lobby = {
    cacheUsers,
    cacheGames: { getGame: () => null },
    user: { id: uid, getUserGRating: () => 0 },
    getRatingRoom: () => 0,
    getShared: () => ({ getGameData: () => null, saveGameData: () => false }),
    view: { beginAuthorization: () => undefined, load: (id: string) => CTBaseConst.getTemplateHTMLs(id) },
  };
  // The cast through unknown turns off type checking, so a lobby member that the host needs and
  // this object lacks shows up only at run time.
  return lobby as unknown as TGameLobby;
}

/** A game from its first message to its result, played by a recording through the real host. Player 3 is asked to play. */
export function openDevTable(stage: HTMLElement, speed = 1, uid = 3) {
  const page = gamePage({ middle: MIDDLE });
  page.getElementById('vmid_game_svg_temlates')?.insertAdjacentHTML('beforeend', CHIP);
  // The cast keeps each entry a pair of id and audio; the Map constructor below does not accept
  // loose arrays of mixed type.
  const sounds = SOUNDS.map((id) => [id, CTSoundConst.getNewAudio(`sounds/${id}.mp3`)] as [string, HTMLAudioElement]);
  const game = new DevGame();
  const templates = page.getElementById('vm_game_html_temlates');
  game.init(page.getElementById('vm_game_container') as Element, new Map(), templates, new Map(sounds));
  const server = new RecordedServer(recording, speed);
  const host = new CTControlGame('durak_podkidnoy', 1, server.handler, game, devLobby(uid));
  host.run(new CVLayer(stage), false);
  return { game, host, server };
}
