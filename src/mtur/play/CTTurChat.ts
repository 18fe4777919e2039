import { CTBaseConst } from '../../base/CTBaseConst';
import { learnWriter, parseLine, sendLine, storeLine, takeLine } from '../../mlobby/chat/chatLines';
import { CTPanelChat } from '../../mlobby/stay/CTPanelChat';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEChatInput } from '../../overall/elements/chat/CEChatInput';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { requestNode } from '../../overall/struct/requestNode';
import type { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';
import type { CETurGameTools } from './CETurGameTools';

/** One of a tournament's two chats. Who is in the tournament's own room and does not play counts as a watcher. */
export class CTTurChat extends CTPanelChat<CETurGameTools> {
  constructor(
    private readonly m_turnir: CVNavigatorTurnir,
    handler: CNHandler,
    room: string,
    /** The room of the tournament; else that of a table. */
    private readonly m_is_turnir: boolean,
  ) {
    super(m_turnir.m_lobby, m_turnir.m_game_tools, handler, room);
    if (m_is_turnir) this.m_again_text = 'TUR_CHAT_AGAIN';
    this.listenTo(this.m_tools, CElementsConst.EVENT_SEND_MESSAGE, this.onSend);
    this.subscribe();
  }

  /** Null without a session. */
  static open(turnir: CVNavigatorTurnir, room: string, isTurnir: boolean): CTTurChat | null {
    const handler = turnir.m_lobby.lobby().session?.handler('/chat/');
    return handler ? new CTTurChat(turnir, handler, room, isTurnir) : null;
  }

  protected getInput(): CEChatInput | null {
    return this.m_is_turnir ? this.m_tools.m_input_chat_tur : this.m_tools.m_input_chat;
  }

  protected onEnter(room: CTNode): void {
    if (this.m_is_turnir) {
      this.m_turnir.m_watchers.clear();
      for (const node of room.getNodes('users.user') ?? []) this.onPresence(node, true);
    } else {
      this.m_tools.clearText();
      for (const message of room.getNodes('history.message') ?? []) this.show(message);
    }
  }

  protected onPresence(node: CTNode, isHere: boolean): void {
    const user = this.m_is_turnir ? this.learn(node) : null;
    if (!user) return;
    if (!isHere) this.m_turnir.m_watchers.del(user.m_id);
    else if (!this.m_turnir.m_players.isActive(user.m_id)) this.m_turnir.m_watchers.set(user);
  }

  /** While a tournament keeps its players to themselves, they do not see what others write. */
  protected show(message: CTNode): void {
    const said = parseLine(message);
    const line = { ...said, status: learnWriter(this.m_view.lobby().cacheUsers, said) };
    const isVisible = CElementsConst.isVisibleMessChat(line.uid);
    CTBaseConst.logDEB(`\naddmessage${isVisible ? '' : ' block'}(uid=${line.uid}):`, `${line.text}\n`)();
    if (!isVisible) return;
    const writer = { m_id: line.uid, m_nick: line.nick, m_status: line.status, m_color: line.color };
    const user = Object.assign(new CTUserInfo(), writer);
    const link = this.m_view.getBlockParam(line.param, 'url');
    this.m_tools.addMessage(
      storeLine(line),
      this.m_is_turnir,
      user,
      line.text,
      link,
      this.m_view.getLocationText(link),
    );
  }

  protected tell(text: string): void {
    this.m_tools.addMessage(0, this.m_is_turnir, new CTUserInfo(), text);
  }

  /** The record that the lobby keeps of the user; null for a node that describes nobody. */
  private learn(node: CTNode): CTUserInfo | null {
    const user = CTUserInfo.parseUserChat(node);
    if (!user) return null;
    const { m_id, m_vuid, m_nick, m_status, m_color, m_things, m_ids, m_avatar } = user;
    const { cacheUsers } = this.m_view.lobby();
    return cacheUsers.addInfoGame(m_id, m_vuid, m_nick, m_status, m_color, m_things, m_ids, m_avatar, null, 1);
  }

  private onSend(event: CTEvent<boolean>): void {
    if (event.context !== this.m_is_turnir) return;
    const typed = this.getInput()?.getTextSend() ?? '';
    const text = takeLine(this.m_view, () => typed, false);
    if (!text) return;
    const place = typed.includes(CElementsConst.CHAT_URL_CONST) && { param: this.m_view.getLocationUrl() };
    const message = requestNode('message', { roomid: this.m_room, ...place, text });
    if (!sendLine(this.m_view, this.m_handler, message, (notice) => this.tell(notice))) return;
    this.getInput()?.clearTextSend();
  }
}
