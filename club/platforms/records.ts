/*
 * Turns a practice person into the profile that VK, Mail.ru or OK would send, each with its own
 * field names, codes for sex and order of dates. The functions only build objects; where a person
 * lacks a value the field is undefined, and `JSON.stringify` leaves it out.
 */
import type { Person } from './people';

// A person as each network describes them. `site` is the club's own address, where their pictures lie.

const photoOf = (site: string, { id }: Person): string => `${site}/platform/photos/${id}`;
const pageOf = ({ id }: Person): string => `https://network.example/${id}`;
/**
 * Pads days and months, 7 to "07"; a four-digit year passes unchanged.
 */
const two = (value: number): string => String(value).padStart(2, '0');

/**
 * The date is not padded: [7, 3, 1991] gives "7.3.1991", and a hidden year gives "12.5". Sex is 1
 * for female, 2 for male and 0 when unknown.
 */
export function describeVK(site: string, person: Person): object {
  const { id, first, last, sex, born, city } = person;
  return {
    ...{ id: Number(id), first_name: first, last_name: last, nickname: '', bdate: born?.join('.') },
    sex: sex ? { female: 1, male: 2 }[sex] : 0,
    photo_100: first ? photoOf(site, person) : `${site}/images/question_c.gif`,
    ...(city && { city, country: { id: 1 } }),
  };
}

/**
 * The date is padded, "07.03.1991". Sex has two values here, so an unknown one reads 0 like male.
 */
export function describeML(site: string, person: Person): object {
  const { id, first, last, sex, born, city } = person;
  return {
    ...{ uid: id, first_name: first, last_name: last, nick: first, birthday: born?.map(two).join('.') },
    ...{ sex: sex === 'female' ? 1 : 0, pic: photoOf(site, person), link: pageOf(person) },
    ...(city && { location: { country: { id: '24' }, city: { name: city.title } } }),
  };
}

/**
 * The date runs backwards, "1991-03-07", or "05-12" without a year. `map` has made a new array, so
 * `reverse` leaves the person's own `born` alone.
 */
export function describeOK(site: string, person: Person): object {
  const { id, first, last, sex, born, city, locale } = person;
  const photo = first ? photoOf(site, person) : `${site}/stub_50x50.gif`;
  return {
    ...{ uid: id, first_name: first, last_name: last, name: `${first} ${last}`.trim(), gender: sex, locale },
    ...{ birthday: born?.map(two).reverse().join('-'), pic_1: photo, pic_2: photo },
    url_profile: pageOf(person),
    ...(city && { location: { country: 'RUSSIAN_FEDERATION', city: city.title } }),
  };
}
