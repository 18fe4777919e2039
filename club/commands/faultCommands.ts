import type { Club } from '../Club';
import { chooseOutcome, OUTCOMES, STEPS } from '../platforms/outcomes';
import { el } from '../wire/XmlNode';
import { type Command, findMember, readChoice, readNumber } from './Command';

/** Faults on demand, lost connections, and what the club has seen of its clients. PATH ends with the method. */
export const faultCommands: Command[] = [
  {
    usage: 'refuse PATH CODE',
    does: 'answers requests such as /lobby/hlist with this error',
    run: ({ faults }, path, code) => {
      faults.refused.set(path ?? '', readNumber(code));
    },
  },
  {
    usage: 'ignore PATH',
    does: 'never answers them',
    run: ({ faults }, path) => {
      faults.unanswered.add(path ?? '');
    },
  },
  {
    usage: 'garble PATH',
    does: 'answers them with something unreadable',
    run: ({ faults }, path) => {
      faults.garbled.add(path ?? '');
    },
  },
  {
    usage: 'spoil badSignature|strangeElement|holdPack|splitPack [PACKS]',
    does: 'sends the next packs with this fault',
    run: ({ faults }, fault, packs) => {
      const choices = ['badSignature', 'strangeElement', 'holdPack', 'splitPack'] as const;
      faults.add(readChoice(fault, choices), readNumber(packs, 1));
    },
  },
  {
    usage: 'silence',
    does: 'sends nothing over the WebSocket any more',
    run: ({ faults }) => {
      faults.silent = true;
    },
  },
  {
    usage: 'closeat connect|open|never',
    does: 'closes each WebSocket at this moment',
    run: ({ faults }, moment) => {
      faults.closeAt = readChoice(moment, ['connect', 'open', 'never']);
    },
  },
  {
    usage: `outcome ${STEPS.join('|')} ${OUTCOMES.join('|')}|ask`,
    does: 'chooses how a step on a platform ends',
    run: (club, step, word) => chooseOutcome(club, readChoice(step, STEPS), readChoice(word, [...OUTCOMES, 'ask'])),
  },
  { usage: 'heal', does: 'ends all these faults', run: ({ faults }) => faults.clear() },
  { usage: 'cut [WHO]', does: 'breaks the connection of one member, or all', run: cut },
  {
    usage: 'timeout WHO',
    does: 'tells somebody that their session has run out',
    run: (club, who) => findMember(club, who).session?.push('/lobby/ltimeout'),
  },
  {
    usage: 'drop WHO',
    does: 'tells somebody that they have signed in elsewhere',
    run: (club, who) => {
      const { uid, session } = findMember(club, who);
      session?.push('/lobby/ldrop', el('session', { id: uid, ip: '203.0.113.7' }));
    },
  },
  {
    usage: 'arrived [PATH]',
    does: 'lists the requests that have come',
    run: (club, path) => club.arrived.filter((one) => !path || one.path === path),
  },
  { usage: 'mails', does: 'lists the mails that would have been sent', run: (club) => club.mails },
  { usage: 'log', does: "shows the club's log", run: (club) => club.lines },
];

/** Loses the connection of one member, or of everybody. */
function cut(club: Club, who?: string): void {
  const chosen = who === undefined ? [...club.sessions] : [findMember(club, who).session];
  for (const session of chosen) session?.end('cut on demand');
}
