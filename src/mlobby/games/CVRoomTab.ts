import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CEIconList } from '../../overall/elements/lists/CEIconList';
import { CEListElement } from '../../overall/elements/lists/CEListElement';
import { CESwimWin } from '../../overall/elements/windows/CESwimWin';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTRoomData } from '../../overall/struct/games/CTRoomData';
import { CVObject } from '../../visuals/CVObject';

/** A tab of the rooms. Several rooms behind it open as a list. "event_item_change_room" names the one that is wanted. */
export class CVRoomTab extends CHIconLabel {
  private m_rooms: readonly CTRoomData[] = [];
  private m_room = 0;
  private m_list: CEIconList | null = null;
  private m_popup: CESwimWin | null = null;

  constructor(
    display: Element,
    readonly m_number: number,
  ) {
    super(display);
    this.initClass(`cl_rooms_tab_b ${CEListElement.DEF_NAME_CL_ACTIVE}`);
    this.unSelect();
    CElementsConst.addObjectComment(display, CELanguageConst.COMMENT_BUTTON_ROOM + m_number);
  }

  override onDestroy(): void {
    if (this.m_display) CElementsConst.delObjectComment(this.m_display);
    this.m_popup?.destroy();
    this.m_list = null;
    super.onDestroy();
  }

  /** `room`: the one whose tables are shown, whatever tab it is in. */
  setRooms(rooms: readonly CTRoomData[], room: number): void {
    this.m_rooms = rooms;
    this.m_room = room;
    CVObject.setVisibleD(this.m_display, rooms.length > 0);
    this.setText(this.getName());
    const count = this.getHtmlObject('eo_count');
    const users = rooms.reduce((sum, one) => sum + one.m_userCount, 0);
    if (count) count.textContent = users > 0 ? String(users) : '';
    const isCurrent = rooms.some((one) => one.m_id === room);
    if (isCurrent) this.setSelect();
    else this.unSelect();
    this.m_display?.setAttribute('aria-pressed', String(isCurrent));
  }

  override onItemClick(): void {
    const [first, second] = this.m_rooms;
    if (second) this.openList();
    else if (first) this.choose(first.m_id);
  }

  private getName(): string {
    return CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_BUTTON_ROOMS + this.m_number);
  }

  private openList(): void {
    const layer = this.m_display?.closest('.vm_cl_layer_common');
    const popup = this.m_popup ?? this.createPopup();
    if (!layer || !popup || popup.isOpen()) return;
    this.m_list?.removeAll();
    for (const [index, room] of this.m_rooms.entries()) {
      const item = this.m_list?.getNewElement();
      if (!item) continue;
      item.setText(`${this.getName()} ${index + 1}`);
      if (room.m_id === this.m_room) item.setSelect();
      this.m_list?.addItemElAppend(item, room.m_id);
    }
    CVObject.appendChildLUL(layer, popup.display());
    popup.openSwimWin(this.m_display, 0, 1);
    this.m_list?.getItemEid(this.m_room)?.getElement().scrollIntoView({ block: 'nearest' });
  }

  private createPopup(): CESwimWin | null {
    const layer = CTBaseConst.getTemplateHTMLs('vm_rooms_combolist');
    const box = CVObject.getHtmlObj(layer, 'eo_win_list_rooms');
    if (!layer || !box) return null;
    this.m_list = new CEIconList(box);
    this.m_list.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickRoom));
    this.m_popup = new CESwimWin(layer, this.m_list);
    return this.m_popup;
  }

  private onClickRoom(event: CTEvent<number>): void {
    this.m_popup?.closeSwimWin();
    this.choose(event.context);
  }

  private choose(room: number): void {
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_ITEM_CHANGE_ROOM, 0, room, null, this));
  }
}
