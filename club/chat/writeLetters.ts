import type { Club } from '../Club';
import type { Member } from '../members/Member';

/** So many robots write so many private lines each. */
export function writeLetters(club: Club, hearer: Member, writers: number, lines: number): void {
  const { robots } = club.members;
  for (let index = 0; index < writers; index++) {
    const robot = robots[index] ?? club.members.addRobot();
    for (let line = 1; robot && line <= lines; line++) club.chat.whisper(robot, hearer, `Line ${line} :)`);
  }
}
