import type { Club } from '../Club';
import { chooseOutcome, OUTCOMES, STEPS } from '../platforms/outcomes';
import { el } from '../wire/XmlNode';
import { type Command, findMember, readChoice, readNumber } from './Command';

/** Faults on demand, lost connections, and what the club has seen of its clients. PATH ends with the method. */
export const faultCommands: Command[] = [
  {
    usage: 'refuse PATH CODE',
    run: ({ faults }, path, code) => {
      faults.refused.set(path ?? '', readNumber(code));
    },
  },
  {
    usage: 'ignore PATH',
    run: ({ faults }, path) => {
      faults.unanswered.add(path ?? '');
    },
  },
  {
    usage: 'garble PATH',
    run: ({ faults }, path) => {
      faults.garbled.add(path ?? '');
    },
  },
  {
    usage: 'spoil badSignature|strangeElement|holdPack|splitPack [PACKS]',
    run: ({ faults }, fault, packs) => {
      const choices = ['badSignature', 'strangeElement', 'holdPack', 'splitPack'] as const;
      faults.add(readChoice(fault, choices), readNumber(packs, 1));
    },
  },
  {
    usage: 'silence',
    run: ({ faults }) => {
      faults.silent = true;
    },
  },
  {
    usage: 'closeat connect|open|never',
    run: ({ faults }, moment) => {
      faults.closeAt = readChoice(moment, ['connect', 'open', 'never']);
    },
  },
  {
    usage: `outcome ${STEPS.join('|')} ${OUTCOMES.join('|')}|ask`,
    run: (club, step, word) => chooseOutcome(club, readChoice(step, STEPS), readChoice(word, [...OUTCOMES, 'ask'])),
  },
  { usage: 'heal', run: ({ faults }) => faults.clear() },
  { usage: 'cut [WHO]', run: cut },
  { usage: 'timeout WHO', run: (club, who) => findMember(club, who).session?.push('/lobby/ltimeout') },
  {
    usage: 'drop WHO',
    run: (club, who) => {
      const { uid, session } = findMember(club, who);
      session?.push('/lobby/ldrop', el('session', { id: uid, ip: '203.0.113.7' }));
    },
  },
  { usage: 'arrived [PATH]', run: (club, path) => club.arrived.filter((one) => !path || one.path === path) },
  { usage: 'mails', run: (club) => club.mails },
  { usage: 'log', run: (club) => club.lines },
];

/** Loses the connection of one member, or of everybody. */
function cut(club: Club, who?: string): void {
  const chosen = who === undefined ? [...club.sessions] : [findMember(club, who).session];
  for (const session of chosen) session?.end('cut on demand');
}
