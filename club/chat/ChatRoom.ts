import type { Member } from '../members/Member';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';

const HISTORY = 30;

/** A room that tells everybody in it what is said and who comes and goes. Guests are there unseen. */
export class ChatRoom {
  /** Robots that sit here. */
  readonly robots: Member[] = [];
  private readonly m_visitors = new Map<Session, Member | null>();
  private m_history: XmlNode[] = [];

  constructor(readonly id: string) {}

  get isEmpty(): boolean {
    return this.m_visitors.size === 0 && this.robots.length === 0;
  }

  /** The room as a newcomer sees it. */
  describe(): XmlNode[] {
    const members = [...this.robots, ...[...this.m_visitors.values()].filter((member) => member !== null)];
    const users = members.map((member) => el('user', member.describeInChat()));
    return [el('users', {}, ...users), el('history', {}, ...this.m_history)];
  }

  has(session: Session): boolean {
    return this.m_visitors.has(session);
  }

  enter(session: Session): void {
    const known = this.m_visitors.get(session);
    this.m_visitors.set(session, session.member);
    if (session.member && known !== session.member) this.tellOthers('enter', session.member, session);
  }

  leave(session: Session): void {
    this.becomeGuest(session);
    this.m_visitors.delete(session);
  }

  /** Who signs out goes on reading. */
  becomeGuest(session: Session): void {
    const member = this.m_visitors.get(session);
    if (!member) return;
    this.m_visitors.set(session, null);
    this.tellOthers('leave', member, session);
  }

  say(message: XmlNode): void {
    this.m_history = [...this.m_history, message].slice(-HISTORY);
    for (const session of this.m_visitors.keys()) session.push('/chat/message', message);
  }

  /** Takes back everything that the member has said. */
  forget(member: Member): void {
    this.m_history = this.m_history.filter((message) => message.int('uid') !== member.uid);
  }

  private tellOthers(name: 'enter' | 'leave', member: Member, except: Session): void {
    const content = el(name, { roomid: this.id, ...member.describeInChat() });
    for (const session of this.m_visitors.keys()) if (session !== except) session.push('/chat/message', content);
  }
}
