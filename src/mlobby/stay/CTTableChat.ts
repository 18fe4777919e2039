import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEGameTools } from '../../overall/elements/tables/CEGameTools';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTRequests } from '../../overall/struct/CTRequests';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import type { CVLobby } from '../CVLobby';
import { readClubMessage, readLine, sendLine, storeLine, takeLine } from '../chat/chatLines';

/** Milliseconds after which a room that has not let the player in is asked again. */
const TIME_AGAIN = 5000;

/** The chat of one table, for as long as the player is there. */
export class CTTableChat extends CTObject {
  /** Number of the last message of the club that was shown. */
  private m_sys = -2;
  private readonly m_requests: CTRequests;
  /** The player has been told that the room has not let them in. */
  private m_refused = false;
  private m_timer: ReturnType<typeof setTimeout> | undefined;

  /** Commands of the server by method. */
  private readonly m_commands = new Map<string, (command: CTNode) => void>([
    [CNConst.METHOD_CHAT_MESSAGE, (command) => this.onMessage(command)],
    [CNConst.METHOD_CHAT_SYSMESSAGE, (command) => this.onSysMessage(command)],
    [CNConst.METHOD_CHAT_USRBAN, (command) => this.onBan(command)],
  ]);

  constructor(
    private readonly m_view: CVLobby,
    private readonly m_tools: CEGameTools,
    /** Ends with the chat. */
    private readonly m_handler: CNHandler,
    /** The table's room in the chat. */
    private readonly m_room: string,
  ) {
    super();
    this.m_requests = new CTRequests(m_handler);
    this.listenTo(m_handler, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onCommand);
    this.subscribe();
  }

  override onDestroy(): void {
    this.m_handler.sockSend(CNConst.METHOD_CHAT_UNSUBSCRIBE, requestNode('room', { id: this.m_room }));
    clearTimeout(this.m_timer);
    this.m_requests.destroy();
    super.onDestroy();
  }

  subscribe(): void {
    const request = requestNode('room', { id: this.m_room, password: '' });
    const onEnd = (error: number, room: CTNode | null): void => (error || !room ? this.onRefuse() : this.onEnter(room));
    clearTimeout(this.m_timer);
    this.m_requests.send(CNConst.METHOD_CHAT_SUBSCRIBE, request, onEnd, { topic: this.m_room });
  }

  /** Sends what stands in the input line. */
  send(): void {
    const text = takeLine(this.m_view, () => this.m_tools.getTextSend());
    if (!text) return;
    const message = requestNode('message', { roomid: this.m_room, param: '...', text });
    if (sendLine(this.m_handler, message, (notice) => this.tell(notice))) this.m_tools.clearTextSend();
  }

  private onEnter(room: CTNode): void {
    this.m_refused = false;
    this.m_tools.clearText();
    for (const message of room.getNodes('history.message') ?? []) this.show(message);
  }

  /** No box: it would cover the game. */
  private onRefuse(): void {
    if (!this.m_refused) this.tell(CELanguageConst.getLanguageStr('LOBBY_CHAT_TABLE_AGAIN'));
    this.m_refused = true;
    this.m_timer = setTimeout(() => this.subscribe(), TIME_AGAIN);
  }

  private tell(text: string): void {
    this.m_tools.addText(0, '', text, '', 0);
  }

  private onCommand(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (response) this.m_commands.get(method)?.(response);
  }

  /** The service tells of every room. */
  private onMessage(command: CTNode): void {
    for (const node of command.getChildren() ?? []) {
      if (node.getAttr('roomid') !== this.m_room) continue;
      if (node.isName('message')) this.show(node);
      else this.storeUser(node, node.isName('enter'));
    }
  }

  private storeUser(node: CTNode, online: boolean): void {
    const user = CTUserInfo.parseUserChat(node);
    if (!user) return;
    const { m_id, m_nick, m_status, m_color, m_ids, m_vuid } = user;
    this.m_view.lobby().cacheUsers.addChat(m_id, m_nick, m_status, m_color, m_ids, online, m_vuid);
  }

  private show(message: CTNode): void {
    const line = readLine(message);
    if (!line) return;
    this.m_tools.addText(storeLine(line), line.nick, line.text, line.status, line.color);
  }

  /** The club numbers its messages, and may send one again. */
  private onSysMessage(command: CTNode): void {
    const message = childNode(command, 'message');
    const id = readInt(command, 'id');
    if (!message || id === this.m_sys) return;
    this.m_sys = id;
    this.tell(readClubMessage(message));
  }

  private onBan(command: CTNode): void {
    const user = childNode(command, 'user');
    if (!user) return;
    this.m_tools.blockUserMess(CElementsConst.getAllLidmMessage(user.getAttr('uid')));
  }
}
