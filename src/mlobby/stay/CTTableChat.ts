import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import { readClubMessage, readLine, storeLine, takeLine } from '../chat/chatLines';
import type { CVNavigatorGames } from '../games/CVNavigatorGames';

/** The chat of one table, for as long as the player is there. */
export class CTTableChat extends CTObject {
  /** Number of the last message of the club that was shown. */
  private m_sys = -2;

  /** Commands of the server by method. */
  private readonly m_commands = new Map<string, (command: CTNode) => void>([
    [CNConst.METHOD_CHAT_MESSAGE, (command) => this.onMessage(command)],
    [CNConst.METHOD_CHAT_SYSMESSAGE, (command) => this.onSysMessage(command)],
    [CNConst.METHOD_CHAT_USRBAN, (command) => this.onBan(command)],
  ]);

  constructor(
    private readonly m_tab: CVNavigatorGames,
    private readonly m_handler: CNHandler,
    /** The table's room in the chat. */
    private readonly m_room: string,
  ) {
    super();
    this.listenTo(m_handler, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onCommand);
    this.subscribe();
  }

  override onDestroy(): void {
    this.m_handler.sockSend(CNConst.METHOD_CHAT_UNSUBSCRIBE, requestNode('room', { id: this.m_room }));
    this.m_handler.destroy();
    super.onDestroy();
  }

  subscribe(): void {
    const request = requestNode('room', { id: this.m_room, password: '' });
    this.m_handler.sockSend(CNConst.METHOD_CHAT_SUBSCRIBE, request, '', (event) => {
      if (event.error || !event.context.response) return;
      this.m_tab.m_screen.m_game_tools.clearText();
      for (const message of event.context.response.getNodes('history.message') ?? []) this.show(message);
    });
  }

  /** Sends what stands in the input line. */
  send(): void {
    const tools = this.m_tab.m_screen.m_game_tools;
    const text = takeLine(this.m_tab.m_view, () => tools.getTextSend());
    if (!text) return;
    const message = requestNode('message', { roomid: this.m_room, param: '...', text });
    if (this.m_handler.sockSend(CNConst.METHOD_CHAT_MESSAGE, message) > 0) tools.clearTextSend();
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
    this.m_tab.m_people.cache.addChat(m_id, m_nick, m_status, m_color, m_ids, online, m_vuid);
  }

  private show(message: CTNode): void {
    const line = readLine(message);
    if (!line) return;
    this.m_tab.m_screen.m_game_tools.addText(storeLine(line), line.nick, line.text, line.status, line.color);
  }

  /** The club numbers its messages, and may send one again. */
  private onSysMessage(command: CTNode): void {
    const message = childNode(command, 'message');
    const id = readInt(command, 'id');
    if (!message || id === this.m_sys) return;
    this.m_sys = id;
    this.m_tab.m_screen.m_game_tools.addText(0, '', readClubMessage(message), '', 0);
  }

  private onBan(command: CTNode): void {
    const user = childNode(command, 'user');
    if (!user) return;
    this.m_tab.m_screen.m_game_tools.blockUserMess(CElementsConst.getAllLidmMessage(user.getAttr('uid')));
  }
}
