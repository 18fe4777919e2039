import type { Club } from '../Club';
import type { Member, Photo } from '../members/Member';

/** Somebody in the practice networks, with the same id in each. All of them are friends of each other. */
export interface Person {
  readonly id: string;
  /** For `/on/vk?user=anna`. */
  readonly name: string;
  readonly first: string;
  readonly last: string;
  readonly sex?: 'male' | 'female';
  /** Day, month, and the year unless it is hidden. */
  readonly born?: readonly number[];
  /** Of a person in Russia. */
  readonly city?: { readonly id: number; readonly title: string };
  readonly locale: string;
}

const MOSCOW = { id: 1, title: 'Москва' };
const KAZAN = { id: 60, title: 'Казань' };

export const PEOPLE: readonly Person[] = [
  {
    id: '101',
    name: 'anna',
    first: 'Анна',
    last: 'Ильина',
    sex: 'female',
    born: [7, 3, 1991],
    city: MOSCOW,
    locale: 'ru_RU',
  },
  { id: '102', name: 'boris', first: 'Борис', last: 'Орлов', sex: 'male', born: [12, 5], city: KAZAN, locale: 'ru_RU' },
  { id: '103', name: 'kate', first: 'Kate', last: 'Miller', sex: 'female', born: [30, 11, 1987], locale: 'en_US' },
  { id: '104', name: 'nobody', first: '', last: '', locale: 'ru_RU' },
];

/** So many robots are everybody's friends in every network, under their numbers in the club. */
const ROBOT_FRIENDS = 3;

/** By name or id. */
export function findPerson(who: string | null): Person {
  return PEOPLE.find(({ id, name }) => who === id || who === name) ?? PEOPLE[0];
}

/** The member behind a social id such as "vk101". */
export function findSocialMember({ members }: Club, vid: string): Member | undefined {
  const robot = members.robots.slice(0, ROBOT_FRIENDS).find(({ uid }) => vid.slice(2) === String(uid));
  return robot ?? [...members.all].find(({ social }) => social?.vid === vid);
}

/** What a network knows of a person's friends: who they are, and whether they have played in the club. */
export function friendsOf(club: Club, network: string, me: Person): (Person & { isAppUser: boolean })[] {
  const robots = club.members.robots
    .slice(0, ROBOT_FRIENDS)
    .map(({ uid, nick }) => ({ id: String(uid), name: nick, first: nick, last: '', locale: 'ru_RU' }));
  const friends = [...PEOPLE.filter((person) => person !== me), ...robots];
  return friends.map((person) => ({ ...person, isAppUser: !!findSocialMember(club, network + person.id) }));
}

/** The club's copy of that photo, by social id. */
export function portraitOf(vid: string): Photo {
  return { type: 'image/svg+xml', data: Buffer.from(drawPortrait(vid.slice(2))) };
}

/** The photo of somebody in a network, by their id. */
export function drawPortrait(id: string): string {
  const hue = (Number.parseInt(id, 10) * 67) % 360 || 0;
  const figure = '<circle cx="50" cy="38" r="18"/><path d="M14 100a36 38 0 0 1 72 0z"/>';
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="hsl(${hue} 45% 55%)"/><g fill="#fff" opacity=".85">${figure}</g></svg>`;
}
