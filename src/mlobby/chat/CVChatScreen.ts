import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEChatInput } from '../../overall/elements/chat/CEChatInput';
import { CETextSmail } from '../../overall/elements/chat/CETextSmail';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CELongUsers } from '../../overall/elements/people/CELongUsers';
import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import { sortChatUsers } from './sortChatUsers';

/** What the chat tab shows: the text of a room, the line to write in, the people, and the way to the other room. */
export class CVChatScreen extends CVObject {
  static readonly EID_EXIT = 'eid_exit_chat';
  static readonly EID_COMMON = 'eid_common_chat';
  static readonly EID_CLUB = 'eid_club_chat';

  readonly m_text: CETextSmail;
  readonly m_input: CEChatInput;
  readonly m_users: CELongUsers;
  /** Common and club, in the order of the rooms' numbers. */
  private readonly m_rooms: CHIconLabel[];
  private readonly m_exit: CHIconLabel;
  private readonly m_header: CHIconLabel;
  private readonly m_content: CVLayer;
  readonly m_dialogs: CEDialogs;
  private readonly m_wait = CTBaseConst.getTemplateHTMLs(CElementsConst.VM_WAIT_LOADER_1);

  constructor(tab: HTMLElement) {
    super();
    this.create(CTBaseConst.getHtmlsIdLobby('VM_lobby_global_chat_div'));
    this.m_content = new CVLayer(addLayer(tab, 'vm_cl_layer_common'));
    this.m_dialogs = new CEDialogs(addLayer(tab, 'vm_cl_layer_modal'));
    this.listenTo(this.m_dialogs, CEDialogs.EVENT_NOEPTY_DIALOG, () => this.m_content.setLock());
    this.listenTo(this.m_dialogs, CEDialogs.EVENT_EPTY_DIALOG, () => this.m_content.setUnLock());
    this.m_text = new CETextSmail(this.find('eo_chat_text'));
    this.m_input = new CEChatInput(this.find('eo_chat_input'));
    const list = this.find('eo_list_users');
    CVObject.removeAllChildren(list);
    const row = CTBaseConst.getTemplateHTMLs('vm_lib_template_user_el');
    if (!row) throw new Error('The chat has no row for its people');
    this.m_users = new CELongUsers(list, row, sortChatUsers);
    this.m_rooms = [
      this.createButton('eo_chat_common', CVChatScreen.EID_COMMON),
      this.createButton('eo_chat_club', CVChatScreen.EID_CLUB),
    ];
    this.m_exit = this.createButton('eo_chat_exit', CVChatScreen.EID_EXIT);
    this.m_header = new CHIconLabel(this.find('eo_header_list'));
    this.updateLanguage();
    if (this.m_display) this.m_content.addChild(this.m_display);
  }

  override onDestroy(): void {
    this.m_dialogs.clearDialogs();
    const buttons = [...this.m_rooms, this.m_exit, this.m_header];
    for (const part of [this.m_text, this.m_input, this.m_users, ...buttons]) part.destroy();
    super.onDestroy();
  }

  updateLanguage(): void {
    const [common, club] = this.m_rooms;
    common.setText(CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_CHAT_NAME_COMMON));
    club.setText(CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_CHAT_NAME_CLUB));
    this.m_exit.setTitle(CELanguageConst.getLanguageStr(CELanguageConst.COMMENT_SHOW_EXIT_CHAT));
    this.m_header.setText(CELanguageConst.getLanguageStr(CELanguageConst.CHAT_LIST_PARTY));
    this.m_input.updateLanguage();
    this.m_users.updateLanguage();
  }

  /** Marks the button of the room. */
  setRoom(room: number): void {
    this.m_rooms.forEach((button, index) => {
      if (index === room) button.setSelect();
      else button.unSelect();
    });
  }

  /** A client for one game has one room. */
  hideRooms(): void {
    CVObject.setVisible(this.m_rooms[0]?.display()?.parentElement, false);
  }

  /** Covers the tab until `hideWait`. */
  showWait(): void {
    if (this.m_wait && !this.m_wait.parentNode) this.m_dialogs.addChild(this.m_wait);
  }

  hideWait(): void {
    if (this.m_wait?.parentNode) this.m_dialogs.removedDialog(this.m_wait);
  }

  private createButton(className: string, eid: string): CHIconLabel {
    const button = new CHIconLabel(this.find(className), eid);
    button.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.dispatchEvent));
    return button;
  }

  private find(className: string): HTMLElement {
    const part = this.getHtmlObject(className);
    if (!part) throw new Error(`The chat has no ${className}`);
    return part;
  }
}

function addLayer(tab: HTMLElement, className: string): HTMLElement {
  const layer = tab.ownerDocument.createElement('div');
  layer.className = className;
  CVObject.appendChildLUL(tab, layer);
  return layer;
}
