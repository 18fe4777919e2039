import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CVToolsListUsers } from '../../overall/elements/people/CVToolsListUsers';
import { CEGameTools } from '../../overall/elements/tables/CEGameTools';
import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTObject } from '../../overall/object/CTObject';
import { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { newBox } from '../lobbyWindows';
import { CVListGames } from './CVListGames';
import { CVListRooms } from './CVListRooms';

const TOOLS = 'VM_lobby_game_tools_right';

/** What a message box says and does. */
export interface TGameBox {
  readonly text: string;
  /** Text key of the title. */
  readonly title?: string;
  /** Text key of the first button, and the seconds after which it acts by itself. */
  readonly ok?: string;
  readonly seconds?: number;
  readonly onOk?: () => void;
  /** The box has a second button. */
  readonly onCancel?: () => void;
}

/** What the games tab shows: the list of games, a room or a table, and over it the boxes that belong to them. */
export class CVGamesScreen extends CTObject {
  readonly m_games = new CVListGames();
  readonly m_rooms = new CVListRooms();
  /** The panel beside the rooms. */
  readonly m_tools = new CVToolsListUsers();
  /** The panel beside a running game, the same for every stay. */
  readonly m_game_tools = new CEGameTools();
  /** Takes the window of a running game. */
  readonly m_table: CVLayer;
  private readonly m_content: CVLayer;
  private readonly m_dialogs: CEDialogs;
  private readonly m_rooms_layer: HTMLElement;
  private readonly m_games_layer: HTMLElement;
  private readonly m_wait: HTMLElement | null;

  constructor(
    root: HTMLElement,
    private readonly m_view: CVLobby,
  ) {
    super();
    this.m_content = new CVLayer(newLayer(root, 'vm_cl_layer_common'));
    this.m_dialogs = new CEDialogs(newLayer(root, 'vm_cl_layer_modal'));
    this.m_dialogs.addEventListeners(
      CEDialogs.EVENT_NOEPTY_DIALOG,
      CTEvent.CBind(this, () => this.m_content.setLock()),
      CEDialogs.EVENT_EPTY_DIALOG,
      CTEvent.CBind(this, () => this.m_content.setUnLock()),
    );
    this.m_rooms_layer = newDiv(root, 'vmcl_lobby_tab_rooms');
    this.m_games_layer = newDiv(root, 'vmcl_lobby_tab_game');
    this.m_table = new CVLayer(newLayer(this.m_games_layer, 'vm_cl_layer_common'));
    this.m_wait = m_view.load(CElementsConst.VM_WAIT_LOADER_1);
    this.m_games.create(CTBaseConst.getHtmlsIdLobby('VM_lobby_games_div'));
    this.m_rooms.create(CTBaseConst.getHtmlsIdLobby('VM_lobby_list_rooms'));
    this.addTools(this.m_tools, this.m_rooms_layer);
    this.addTools(this.m_game_tools, this.m_games_layer);
    this.showGames();
  }

  override onDestroy(): void {
    this.m_dialogs.clearDialogs();
    for (const part of [this.m_games, this.m_rooms, this.m_tools, this.m_game_tools]) part?.destroy();
    super.onDestroy();
  }

  showGames(): void {
    this.showRooms();
    this.m_rooms.removeParentChild();
    prepend(this.m_rooms_layer, this.m_games);
    this.keepFocus();
  }

  showRoom(): void {
    this.showRooms();
    this.m_games.removeParentChild();
    prepend(this.m_rooms_layer, this.m_rooms);
    this.keepFocus();
  }

  showTable(): void {
    CVObject.removeChildLUL(this.m_rooms_layer);
    this.m_content.addChild(this.m_games_layer);
  }

  /** Covers the tab until `hideWait`. */
  showWait(): void {
    if (this.m_wait) this.m_dialogs.addChild(this.m_wait);
  }

  hideWait(): void {
    if (this.m_wait?.parentNode) this.m_dialogs.removedDialog(this.m_wait);
    this.keepFocus();
  }

  /** A box or the wait loader is open. */
  isLock(): boolean {
    return this.m_dialogs.getLengthChildren() > 0;
  }

  addWindow(window: CVObject): void {
    const box = window.display();
    if (box) this.m_dialogs.addChild(box);
  }

  /** The box goes by itself once it is answered. */
  showBox({ title, onCancel, ...content }: TGameBox): CEDialogWinBase {
    const cancel = onCancel && CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL;
    const box = newBox(this.m_view, { ...content, name: title, cancel, onCancel });
    this.addWindow(box);
    return box;
  }

  private keepFocus(): void {
    this.m_view.m_focus.keep(this.m_rooms_layer);
  }

  private showRooms(): void {
    CVObject.removeChildLUL(this.m_games_layer);
    if (this.m_rooms_layer.parentNode !== this.m_content.getLayer()) this.m_content.addChild(this.m_rooms_layer);
  }

  private addTools(tools: CVToolsListUsers, layer: HTMLElement): void {
    const root = CTBaseConst.getHtmlsIdLobby(TOOLS);
    if (tools.createTools(root, this.m_view)) CVObject.appendChildLUL(layer, root);
  }
}

function newDiv(near: Node, className: string): HTMLElement {
  const box = (near.ownerDocument ?? document).createElement('div');
  box.className = className;
  return box;
}

function newLayer(root: HTMLElement, className: string): HTMLElement {
  const layer = newDiv(root, className);
  CVObject.appendChildLUL(root, layer);
  return layer;
}

/** Left of the panel. */
function prepend(layer: HTMLElement, view: CVObject): void {
  const root = view.display();
  if (root && root.parentNode !== layer) CVObject.prependLUL(layer, root);
}
