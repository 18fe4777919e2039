import type { Club } from '../Club';

/** All robots talk in the common room at once, so many lines a second. */
export function chatter(club: Club, rate: number, seconds: number): void {
  const start = Date.now();
  let said = 0;
  const timer = setInterval(() => {
    const due = Math.min(rate * seconds, ((Date.now() - start) / 1000) * rate);
    for (; said < due; said++) club.chat.say(club.random.pick(club.members.robots), 'common', `Line ${said + 1} :)`);
    if (said >= rate * seconds) clearInterval(timer);
  }, 10);
  club.once('close', () => clearInterval(timer));
}
