/*
 * Connects players with their friends from a social network, on request and as they come and go.
 * `listSocialFriends` answers a list of social ids with the members behind them, and
 * `watchSocialFriends` listens to the club's sign-ins and sign-outs and pushes each to the
 * sessions concerned. Both rest on the social id, two letters of the network and then the person's
 * id, as in "vk101".
 */
import type { Club } from '../Club';
import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { findSocialMember } from './people';

/** Says who the player's friends from a network are in the club. */
export function listSocialFriends({ club, player }: Session, request: XmlNode): XmlNode[] {
  if (request.int('id') !== player.uid) throw new Refusal(codes.badRequest, 'the friends of another member');
  // Somebody who is no member gives an empty array, which `flatMap` drops, so the answer can be
  // shorter than the question. The `vid` is sent back to show which friend each entry belongs to.
  const friends = request.children.flatMap((node) => {
    const vid = node.get('id');
    const member = findSocialMember(club, vid);
    if (!member) return [];
    const { uid: id, status, profile, isOnline } = member;
    return el('frnd', { vid, id, nick: encodeText(member.nick), icon: profile.avatar, status, ison: Number(isOnline) });
  });
  return [el('ok', {}, el('friends', {}, ...friends))];
}

/** Tells the members from one network when another of them comes or goes. */
export function watchSocialFriends(club: Club): void {
  // Undefined for a session without a member and for a member without a network. That is why
  // `tell` returns early: two undefined values are equal, and the news would go to every such
  // session.
  const networkOf = (member: Member | null) => member?.social?.vid.slice(0, 2);
  const tell = (member: Member, path: string, content: XmlNode): void => {
    if (!member.social) return;
    for (const session of club.sessions) {
      // Sharing a network is enough, as friendship is not checked here. The member's own sessions
      // are left out.
      if (session.member !== member && networkOf(session.member) === networkOf(member)) session.push(path, content);
    }
  };
  club.on('signIn', (_session, member) => tell(member, '/chat/frndonline', member.describe(0)));
  club.on('signOut', (_session, member) =>
    tell(member, '/chat/contactstate', el('user', { uid: member.uid, state: 'offline' })),
  );
}
