import type { CEChatInput } from '../../overall/elements/chat/CEChatInput';
import type { CEGameTools } from '../../overall/elements/tables/CEGameTools';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import type { CVLobby } from '../CVLobby';
import { readClubMessage, readLine, sendLine, storeLine, takeLine } from '../chat/chatLines';
import { CTPanelChat } from './CTPanelChat';

/** The chat of one table of a room, for as long as the player is there. */
export class CTTableChat extends CTPanelChat<CEGameTools> {
  /** Number of the last message of the club that was shown. */
  private m_sys = -2;

  constructor(view: CVLobby, tools: CEGameTools, handler: CNHandler, room: string) {
    super(view, tools, handler, room);
    this.m_commands.set(CNConst.METHOD_CHAT_SYSMESSAGE, (command) => this.onSysMessage(command));
    this.subscribe();
  }

  /** Sends what stands in the input line. */
  send(): void {
    const text = takeLine(this.m_view, () => this.m_tools.getTextSend());
    if (!text) return;
    const message = requestNode('message', { roomid: this.m_room, param: '...', text });
    if (sendLine(this.m_view, this.m_handler, message, (notice) => this.tell(notice))) this.m_tools.clearTextSend();
  }

  protected getInput(): CEChatInput | null {
    return this.m_tools.m_input_chat;
  }

  protected onEnter(room: CTNode): void {
    this.m_tools.clearText();
    for (const message of room.getNodes('history.message') ?? []) this.show(message);
  }

  protected onPresence(node: CTNode, isHere: boolean): void {
    const user = CTUserInfo.parseUserChat(node);
    if (!user) return;
    const { m_id, m_nick, m_status, m_color, m_ids, m_vuid } = user;
    this.m_view.lobby().cacheUsers.addChat(m_id, m_nick, m_status, m_color, m_ids, isHere, m_vuid);
  }

  protected show(message: CTNode): void {
    const line = readLine(message);
    if (line) this.m_tools.addText(storeLine(line), line.nick, line.text, line.status, line.color);
  }

  protected tell(text: string): void {
    this.m_tools.addText(0, '', text, '', 0);
  }

  /** The club numbers its messages, and may send one again. */
  private onSysMessage(command: CTNode): void {
    const message = childNode(command, 'message');
    const id = readInt(command, 'id');
    if (!message || id === this.m_sys) return;
    this.m_sys = id;
    this.tell(readClubMessage(message));
  }
}
