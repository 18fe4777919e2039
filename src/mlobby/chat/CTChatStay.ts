import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTRequests } from '../../overall/struct/CTRequests';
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
  private readonly m_requests: CTRequests;

  constructor(
    handler: CNHandler,
    private readonly m_visitor: IChatVisitor,
  ) {
    this.m_requests = new CTRequests(handler);
  }

  destroy(): void {
    this.m_requests.cancel();
  }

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
    this.m_room = room;
    const node = requestNode('room', { id: room, password: '' });
    const onEnd = (error: number, answer: CTNode | null): void => this.onAnswer(error, answer);
    this.m_requests.send(CNConst.METHOD_CHAT_SUBSCRIBE, node, onEnd, { topic: 'room' });
  }

  /** False when there is no room to leave. */
  leave(): boolean {
    if (!this.m_room) return false;
    this.m_requests.tell(CNConst.METHOD_CHAT_UNSUBSCRIBE, requestNode('room', { id: this.m_room }));
    this.forget();
    return true;
  }

  private onAnswer(error: number, answer: CTNode | null): void {
    if (error || !answer) {
      // a silent room may still let the player in
      if (error === CTRequests.ERROR_SILENCE) this.leave();
      else this.forget();
      this.m_visitor.onRefuse(error);
      return;
    }
    const again = this.m_is_in;
    this.m_is_in = true;
    this.m_visitor.onEnter(answer, again);
  }

  private forget(): void {
    this.m_room = '';
    this.m_is_in = false;
    this.m_requests.cancel();
  }
}
