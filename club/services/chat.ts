import { addContact, deleteContact, listContacts } from '../members/contacts';
import { listSocialFriends } from '../platforms/socialFriends';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { decodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { byProgram, bySocket, type Service } from './Service';

const MAX_TEXT = 250;

export const chat: Service = new Map([
  ['subscribe', bySocket(subscribe)],
  ['unsubscribe', bySocket(unsubscribe)],
  ['message', bySocket(message)],
  ['contact_online', byProgram(listContacts)],
  ['contact_obtain', byProgram(listContacts)],
  ['contact_offline', byProgram(() => [])],
  ['contact_add', byProgram(addContact)],
  ['contact_del', byProgram(deleteContact)],
  ['frnd_list', byProgram(listSocialFriends)],
]);

function subscribe(session: Session, request: XmlNode): XmlNode[] {
  const id = request.get('id');
  if (!/^\w+$/.test(id)) throw new Refusal(codes.badRequest, `chat room "${id}"`);
  if (id.startsWith('cclub') && !isClubber(session)) throw new Refusal(codes.badRequest, 'not yet in the club room');
  const room = session.club.chat.open(id);
  room.enter(session);
  return room.describe();
}

/** The club room is open to paying members, to rich ones and to those who have been here for three days. */
function isClubber({ player }: Session): boolean {
  const days = (Date.now() - player.registered.getTime()) / 86_400_000;
  return player.status === 'club' || player.status === 'vip' || player.coins >= 2000 || days >= 3;
}

function unsubscribe(session: Session, request: XmlNode): XmlNode[] {
  session.club.chat.leave(session, request.get('id'));
  return [];
}

/** A line for a room, or for one member when it names no room. */
function message(session: Session, request: XmlNode): XmlNode[] {
  const { club, player } = session;
  const text = decodeText(request.get('text'));
  const param = request.get('param');
  if (!text || text.length > MAX_TEXT) throw new Refusal(codes.badRequest, `a line of ${text.length} characters`);
  if (param.length > MAX_TEXT) throw new Refusal(codes.badRequest, `a link of ${param.length} characters`);
  if (player.isMuted) throw new Refusal(codes.badRequest, 'banned from the chat');
  const room = request.get('roomid');
  if (room) {
    if (!club.chat.isIn(session, room)) throw new Refusal(codes.badRequest, `a line to "${room}" from outside`);
    club.chat.say(player, room, text, param);
    return [];
  }
  if (request.get('mult') !== '0') throw new Refusal(codes.badRequest, 'a line to nobody');
  const isHeard = club.chat.whisper(player, club.members.byUid(request.int('uid')), text, param);
  return [el('result', { resbad: isHeard ? '' : request.int('uid') })];
}
