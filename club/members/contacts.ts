import type { Club } from '../Club';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Member } from './Member';

const LIMITS = {
  friend: { ordinary: 10, club: 20, vip: 100, blocked: 10 },
  enemy: { ordinary: 5, club: 20, vip: 100, blocked: 5 },
};

/** Tells members when somebody from their contacts comes or goes. */
export function watchPresence(club: Club): void {
  const tell = (state: 'online' | 'offline') => (_session: Session, member: Member) => {
    const content = el('user', { uid: member.uid, state });
    for (const session of club.sessions) {
      if (session.member?.contacts.has(member.uid)) session.push('/chat/contactstate', content);
    }
  };
  club.on('signIn', tell('online'));
  club.on('signOut', tell('offline'));
}

export function listContacts(session: Session, request: XmlNode): XmlNode[] {
  const { club, player } = session;
  checkOwner(player, request);
  const contacts = [...player.contacts.keys()].flatMap((uid) => club.members.byUid(uid) ?? []);
  const states = contacts.map((member) => el('contact', { user: member.uid, state: stateOf(member) }));
  return [el('ok', {}, el('contacts', { id: player.uid }, el('friends', {}, ...states)))];
}

export function addContact({ club, player }: Session, request: XmlNode): XmlNode[] {
  checkOwner(player, request);
  const type = contactType(request);
  const other = club.members.byUid(request.int('user'));
  if (!other || other === player) throw new Refusal(codes.badRequest, 'a contact with nobody');
  const count = [...player.contacts.values()].filter((one) => one === type).length;
  if (count >= LIMITS[type][player.status]) throw new Refusal(codes.badRequest, `the ${type} list is full`);
  player.contacts.set(other.uid, type);
  const attributes = { id: player.uid, user: other.uid, nick: encodeText(other.nick), type, state: stateOf(other) };
  return [el('ok', {}, el('contact', attributes))];
}

export function deleteContact({ player }: Session, request: XmlNode): XmlNode[] {
  checkOwner(player, request);
  const user = request.int('user');
  if (player.contacts.get(user) !== contactType(request)) throw new Refusal(codes.nothingToDo, 'not in that list');
  player.contacts.delete(user);
  return [el('ok', {}, el('contact', { id: player.uid, user }))];
}

function checkOwner(player: Member, request: XmlNode): void {
  if (request.int('id') !== player.uid) throw new Refusal(codes.badRequest, 'the contacts of another member');
}

function contactType(request: XmlNode): 'friend' | 'enemy' {
  const type = request.get('type');
  if (type !== 'friend' && type !== 'enemy') throw new Refusal(codes.badRequest, `a contact of type "${type}"`);
  return type;
}

function stateOf(member: Member): string {
  return member.isOnline ? 'online' : 'offline';
}
