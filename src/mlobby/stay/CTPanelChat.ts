import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEChatInput } from '../../overall/elements/chat/CEChatInput';
import type { CEGameTools } from '../../overall/elements/tables/CEGameTools';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTRequests } from '../../overall/struct/CTRequests';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import type { CVLobby } from '../CVLobby';
import { settleLine, takeLostLines } from '../chat/chatLines';

/** Milliseconds after which a room that has not let the player in is asked again. */
const TIME_AGAIN = 5000;

/** A room of the chat that a side panel shows. The player is in it from `subscribe` until it is destroyed. */
export abstract class CTPanelChat<Tools extends CEGameTools> extends CTObject {
  /** Key of the text that says that the room does not answer. */
  protected m_again_text = 'LOBBY_CHAT_TABLE_AGAIN';
  private readonly m_requests: CTRequests;
  /** The player has been told that the room has not let them in. */
  private m_refused = false;
  private m_timer: ReturnType<typeof setTimeout> | undefined;

  /** Commands of the server by method. */
  protected readonly m_commands = new Map<string, (command: CTNode) => void>([
    [CNConst.METHOD_CHAT_MESSAGE, (command) => this.onMessage(command)],
    [CNConst.METHOD_CHAT_USRBAN, (command) => this.onBan(command)],
  ]);

  constructor(
    protected readonly m_view: CVLobby,
    protected readonly m_tools: Tools,
    /** Ends with the chat. */
    protected readonly m_handler: CNHandler,
    protected readonly m_room: string,
  ) {
    super();
    this.m_requests = new CTRequests(m_handler);
    this.listenTo(m_handler, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onCommand);
    // who leaves a room gives the line up
    const getTyped = (): string | null => (this.isDestroy() ? null : this.getInput()?.getTextSend() || null);
    m_view.m_forms.watch(this, { id: m_room, getTyped, isPlain: true, getRoot: () => this.getInput()?.display() });
  }

  override onDestroy(): void {
    this.m_handler.sockSend(CNConst.METHOD_CHAT_UNSUBSCRIBE, requestNode('room', { id: this.m_room }));
    clearTimeout(this.m_timer);
    this.m_requests.destroy();
    super.onDestroy();
  }

  /** The line that was being written there when the connection was lost stands in its place again. */
  subscribe(): void {
    const line = this.m_view.m_forms.take<string>(this.m_room);
    if (line) this.getInput()?.setTextSend(line);
    const request = requestNode('room', { id: this.m_room, password: '' });
    const onEnd = (error: number, room: CTNode | null): void => {
      if (error || !room) this.onRefuse();
      else this.enter(room);
      this.m_refused = !!error || !room;
    };
    clearTimeout(this.m_timer);
    this.m_requests.send(CNConst.METHOD_CHAT_SUBSCRIBE, request, onEnd, { topic: this.m_room });
  }

  /** Where the player writes. */
  protected abstract getInput(): CEChatInput | null;

  /** The room has let the player in, and tells who is there and what was said. */
  protected abstract onEnter(room: CTNode): void;

  /** Somebody has come or gone. */
  protected abstract onPresence(node: CTNode, isHere: boolean): void;

  protected abstract show(message: CTNode): void;

  /** A line of the client's own. */
  protected abstract tell(text: string): void;

  private enter(room: CTNode): void {
    this.onEnter(room);
    for (const notice of takeLostLines(this.m_view, this.m_room, room)) this.tell(notice);
  }

  /** No box: it would cover the game. */
  private onRefuse(): void {
    if (!this.m_refused) this.tell(CELanguageConst.getLanguageStr(this.m_again_text));
    this.m_timer = setTimeout(() => this.subscribe(), TIME_AGAIN);
  }

  private onCommand(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (response && !event.error) this.m_commands.get(method)?.(response);
  }

  /** The service tells of every room. */
  private onMessage(command: CTNode): void {
    for (const node of command.getChildren() ?? []) {
      if (node.getAttr('roomid') !== this.m_room) continue;
      if (node.isName('message')) {
        settleLine(this.m_view, node);
        this.show(node);
      } else this.onPresence(node, node.isName('enter'));
    }
  }

  private onBan(command: CTNode): void {
    const user = childNode(command, 'user');
    if (user) this.m_tools.blockUserMess(CElementsConst.getAllLidmMessage(user.getAttr('uid')));
  }
}
