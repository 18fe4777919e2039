/*
 * Answers with one element per game in the member's records, carrying that game's name and counts,
 * and refuses a uid that finds no member.
 */
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';

/** Games won, drawn and lost, game by game. */
export function gameStatistics({ club }: Session, request: XmlNode): XmlNode[] {
  const member = club.members.byUid(request.int('id'));
  if (!member) throw new Refusal(codes.badRequest, 'statistics of nobody');
  return [el('games', {}, ...[...member.games].map(([name, counts]) => el('game', { name, ...counts })))];
}
