/*
 * Checks the tops through the text that writeTopUsers gives, on clubs with a fixed seed.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { Club } from '../Club';
import { gameNumbers } from '../games/gameNumbers';
import { changeRating } from '../members/changes';
import { writeTopUsers } from './topUsers';

test('members stand in the tops by their ratings, with what they have gained today', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const club = new Club({ seed: 1 });
  const anna = club.members.add('anna', 'secret', 'Anna');
  // Finds Anna's row inside one top only, since the pattern may not cross a closing tag; undefined
  // means she is not in it.
  const rowOf = (code: string): string | undefined =>
    new RegExp(`<top code="${code}">((?!</top>).)*?(<usr [^>]*uid="${anna.uid}"[^>]*>)`).exec(writeTopUsers(club))?.[2];
  // Puts a robot at 450, above Anna's 440, so she has to come second.
  club.members.robots[0]?.ratings.set(gameNumbers.debertz, 450);
  changeRating(anna, gameNumbers.debertz, 440);
  // A day later the 440 is the starting point, and today's gain is 0 again.
  vi.setSystemTime(Date.now() + 86_400_000);
  expect(rowOf('debertz')).toMatch(/place="2".* val="440" ch="0"/);
  changeRating(anna, gameNumbers.debertz, 430);
  changeRating(anna, gameNumbers.shahmati, 100);
  expect(rowOf('debertz')).toMatch(/val="430" ch="-10"/);
  // The ratings add up here: 430 and 100 make 530, which is 90 above yesterday's 440.
  expect(rowOf('1')).toMatch(/place="1".* val="530" ch="90"/);
  expect(rowOf('nardid')).toBeUndefined();
});

test('no two tops begin with the same ten robots', () => {
  const tops = writeTopUsers(new Club({ seed: 1 })).split('</top>');
  // The last piece is what follows the final closing tag, so it is dropped.
  const leaders = tops.slice(0, -1).map((top) => String(top.match(/uid="\d+"/g)?.slice(0, 10)));
  expect(new Set(leaders).size).toBe(leaders.length);
});
