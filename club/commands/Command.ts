import type { Club } from '../Club';
import type { Member } from '../members/Member';

/** A word of the terminal and of the tests with what follows it. What `run` returns is shown. */
export interface Command {
  /** The command's word, then what it takes, in brackets what can be left out. WHO is a login, a nick or a number. */
  readonly usage: string;
  /** In half a line, for the terminal's "help". */
  readonly does: string;
  readonly run: (club: Club, ...words: string[]) => unknown;
}

export function findMember(club: Club, who: string): Member {
  const member = club.members.byLogin(who) ?? club.members.byNick(who) ?? club.members.byUid(Number(who));
  if (!member) throw new Error(`nobody is called "${who}"`);
  return member;
}

export function readNumber(word: string | undefined, byDefault?: number): number {
  const value = word === undefined ? byDefault : Number(word);
  if (value === undefined || Number.isNaN(value)) throw new Error(`"${word ?? ''}" is no number`);
  return value;
}

export function readChoice<T extends string>(word: string | undefined, choices: readonly T[]): T {
  const choice = choices.find((one) => one === word);
  if (!choice) throw new Error(`"${word ?? ''}" is none of ${choices.join(', ')}`);
  return choice;
}
