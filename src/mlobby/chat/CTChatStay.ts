import type { CTEvent } from '../../overall/events/CTEvent';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { requestNode } from '../../overall/struct/requestNode';

/** Hears what a room has answered. */
export interface IChatVisitor {
  /** `again`: the player was in the room already. */
  onEnter(room: CTNode, again: boolean): void;
  onRefuse(error: number): void;
}

/** Holds the player's place in the one chat room that the lobby shows. */
export class CTChatStay {
  /** The room that the player is in or has asked for; empty: none. */
  private m_room = '';
  private m_is_in = false;
  /** Number of the newest request; the answers to older ones come too late. */
  private m_request = 0;

  constructor(
    private readonly m_handler: CNHandler,
    private readonly m_visitor: IChatVisitor,
  ) {}

  /** The room has let the player in. */
  isIn(): boolean {
    return this.m_is_in;
  }

  isAsked(): boolean {
    return this.m_room !== '';
  }

  /** Leaves another room for this one; reads the room anew when the player is in it already. */
  enter(room: string): void {
    if (room !== this.m_room) this.leave();
    const request = ++this.m_request;
    const answer = (event: CTEvent<CNCommandPack>): void => {
      if (request === this.m_request) this.onAnswer(event);
    };
    const node = requestNode('room', { id: room, password: '' });
    const sent = this.m_handler.sockSend(CNConst.METHOD_CHAT_SUBSCRIBE, node, '', answer);
    if (sent > 0) this.m_room = room;
  }

  /** False when there is no room to leave. */
  leave(): boolean {
    if (!this.m_room) return false;
    this.m_handler.sockSend(CNConst.METHOD_CHAT_UNSUBSCRIBE, requestNode('room', { id: this.m_room }));
    this.forget();
    return true;
  }

  private onAnswer({ error, context }: CTEvent<CNCommandPack>): void {
    if (error || !context.response) {
      this.forget();
      this.m_visitor.onRefuse(error);
      return;
    }
    const again = this.m_is_in;
    this.m_is_in = true;
    this.m_visitor.onEnter(context.response, again);
  }

  private forget(): void {
    this.m_room = '';
    this.m_is_in = false;
    this.m_request++;
  }
}
