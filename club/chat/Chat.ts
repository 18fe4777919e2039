import type { Club } from '../Club';
import type { Member } from '../members/Member';
import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el } from '../wire/XmlNode';
import { ChatRoom } from './ChatRoom';
import { replyOf } from './robotTalk';

/** The club's chat rooms. A room appears with its first visitor and goes with the last. */
export class Chat {
  private readonly m_rooms = new Map<string, ChatRoom>();
  private m_systemMessage = 0;

  constructor(private readonly m_club: Club) {
    const [host] = m_club.members.robots;
    if (host) this.open('common').robots.push(host);
    m_club.on('signOut', (session) => {
      for (const room of [...this.m_rooms.values()]) {
        if (room.id.startsWith('cclub')) this.leave(session, room.id);
        else room.becomeGuest(session);
      }
    });
    m_club.on('end', (session) => {
      for (const id of [...this.m_rooms.keys()]) this.leave(session, id);
    });
  }

  /** The room for somebody who enters it at once: one without anybody would stay for good. */
  open(id: string): ChatRoom {
    const room = this.m_rooms.get(id) ?? new ChatRoom(id);
    this.m_rooms.set(id, room);
    return room;
  }

  isIn(session: Session, id: string): boolean {
    return this.m_rooms.get(id)?.has(session) ?? false;
  }

  leave(session: Session, id: string): void {
    const room = this.m_rooms.get(id);
    room?.leave(session);
    if (room?.isEmpty) this.m_rooms.delete(id);
  }

  /** A line for everybody in the room, the speaker included. A robot that is spoken to answers. Nobody hears it later. */
  say(speaker: Member, roomid: string, text: string, param = ''): void {
    const room = this.m_rooms.get(roomid);
    if (!room) return;
    room.say(el('message', { roomid, ...describeSpeaker(speaker), text: encodeText(text), param }));
    const robot = room.robots.find((one) => one !== speaker && text.includes(one.nick));
    if (!robot) return;
    // the client writes "To NICK:" in its own language, whatever the speaker's is
    const words = text.replace(new RegExp(`^\\S+ ${robot.nick}:|${robot.nick}`), '');
    this.later(() => this.say(robot, roomid, `${speaker.nick}, ${replyOf(this.m_club.random, words)}`));
  }

  /** A line for one member only; false when that member is away. Black lists are the clients' matter. */
  whisper(speaker: Member, hearer: Member | undefined, text: string, param = ''): boolean {
    if (!hearer?.isOnline) return false;
    const message = el('message', { ...describeSpeaker(speaker), text: encodeText(text), param, mult: 0 });
    hearer.session?.push('/chat/message', message);
    const isRefusal = param.startsWith('sys_');
    if (hearer.isRobot && !isRefusal)
      this.later(() => this.whisper(hearer, speaker, replyOf(this.m_club.random, text)));
    return true;
  }

  /** A message of the club to everybody. */
  announce(text: string): void {
    const message = el('message', { text: encodeText(text) });
    const id = ++this.m_systemMessage;
    for (const session of this.m_club.sessions) session.pushNumbered(id, '/chat/sysmessage', message);
  }

  /** Silences a member and takes the member's lines off every screen. */
  ban(member: Member): void {
    member.isMuted = true;
    for (const room of this.m_rooms.values()) room.forget(member);
    this.m_club.broadcast('/chat/usrban', el('user', { uid: member.uid }));
  }

  private later(step: () => void): void {
    setTimeout(step, this.m_club.options.minute / 40).unref();
  }
}

function describeSpeaker({ uid, nick, status, profile }: Member): Record<string, string | number> {
  return { uid, nick: encodeText(nick), chatcolor: profile.color, status };
}
