import { writeDay } from './dates';
import type { Item } from './Item';
import type { Member } from './Member';

const DAY = 86_400_000;
/** Things from before the club opened; those that it gives count from 1. */
const FIRST_ITEM = 1_000_000;
const CUP = 21;
const GIFTS = 20;

/** By language: country and city, hobbies, mottos, company, and the words on a gift. */
const LIVES = {
  ru: {
    places: ['RUS Псков', 'RUS Казань', 'BLR Гродно', 'RUS Томск', 'KAZ Алматы', 'RUS Самара', 'ARM Ереван'],
    hobbies: ['Горы и старое кино', 'Рыбалка, баня, футбол', 'Сад и варенье', 'Детективы', 'Лыжи и гитара'],
    mottos: ['Бито!', 'Козыри берегу до конца.', 'Тише едешь - дальше будешь.', 'Главное - компания.'],
    company: ['С теми, кто не спешит', 'С сильными соперниками', 'Со всеми, кто здоровается'],
    words: ['Спасибо за игру!', 'Удачи за столом.', 'В другой раз отыграюсь!'],
  },
  en: {
    places: ['DEU Bremen', 'GBR York', 'SWE Malmo', 'CAN Halifax', 'NLD Leiden', 'AUT Graz', 'USA Portland'],
    hobbies: ['Sailing and crosswords', 'Jazz records', 'Baking, long walks', 'Model railways', 'Birdwatching'],
    mottos: ['One more hand.', 'Count the trumps.', 'Luck likes the patient.', 'Win kindly.'],
    company: ['Anybody who says hello', 'Quick players', 'Those who are better than me'],
    words: ['Thanks for the game!', 'Good luck at the table.', 'See you at the rematch!'],
  },
};
const WOMEN = /[аяa]$|^(Ingrid|Olive|Astrid|Ruth|Karin|Mabel|Odile|Vivian|Yvonne)/;
const MEN = ['Кузьма'];
/** The built-in pictures that suit a gender. */
const FACES = { 1: ['1', '3', '7'], 2: ['2', '4', '5', '6', '8'] };

/** Gives a robot a past, the same at every start: a profile, results, and things from other robots. */
export function giveLife(robot: Member, games: readonly string[], others: readonly Member[]): void {
  const { uid, nick } = robot;
  const pick = <T>(list: readonly T[], turn = 0): T | undefined => list[(uid * 11 + turn * 7) % list.length];
  const language = languageOf(robot);
  const life = LIVES[language];
  const [country, city] = pick(life.places)?.split(' ') ?? [];
  const gender = WOMEN.test(nick) && !MEN.includes(nick) ? 2 : 1;
  Object.assign(robot.profile, {
    ...{ name: nick, language, country, city, gender: String(gender), avatar: pick(FACES[gender]) },
    ...{ birthday: `${1955 + ((uid * 13) % 45)}-${1 + ((uid * 5) % 12)}-${1 + ((uid * 17) % 28)}` },
    ...{ hobby: pick(life.hobbies), credo: pick(life.mottos), meet: pick(life.company) },
  });
  robot.registered.setTime(Date.now() - (90 + ((uid * 397) % 1900)) * DAY - uid * 4_321_000);
  const played = [0, 1, 2, 3].flatMap((turn) => pick(games, turn) ?? []);
  for (const [turn, game] of played.entries()) giveResults(robot, game, turn);
  const givers = [0, 1, 2].slice(0, 1 + (uid % 3)).flatMap((turn) => pick(others, turn) ?? []);
  robot.items = givers.map((from, turn) =>
    oldItem(robot, turn, 1 + ((uid + turn * 7) % GIFTS), from, pick(LIVES[languageOf(from)].words, turn)),
  );
  if (robot.status !== 'ordinary' && played[0]) robot.items.push(oldCup(robot, played[0]));
}

/** A robot is at its best in the games of its past, and has 30 to 90 per cent of that in any other. */
export function firstRating({ uid, rating, games }: Member, game: { name: string; number: number }): number {
  const percent = games.has(game.name) ? 100 : 30 + ((uid * (game.number + 17) * 13) % 61);
  return Math.round((rating * percent) / 100);
}

function languageOf({ nick }: Member): 'ru' | 'en' {
  return /[а-я]/.test(nick) ? 'ru' : 'en';
}

function giveResults(robot: Member, game: string, turn: number): void {
  const { uid, rating } = robot;
  const lose = 12 + ((uid * 53 + turn * 31) % 140);
  robot.games.set(game, { win: Math.round(lose * (0.7 + rating / 400)), draw: (uid + turn * 3) % 9, lose });
  if (turn > 1) return;
  const places = { win1: Math.floor(rating / 150) + (robot.status === 'ordinary' ? 0 : 1), win2: (uid + turn) % 3 };
  robot.tournaments.set(game, { ...places, win3: 1 + (uid % 2), count: 12 + (lose % 20) });
}

function oldItem(robot: Member, turn: number, thing: number, from: Member | null, info = ''): Item {
  const since = new Date(Date.now() - (1 + turn * 5) * DAY - robot.uid * 1_234_000);
  return {
    id: FIRST_ITEM + robot.uid * 10 + turn,
    thing,
    from,
    since,
    till: new Date(since.getTime() + 60 * DAY),
    info,
  };
}

function oldCup(robot: Member, game: string): Item {
  const cup = oldItem(robot, 4, CUP, null);
  return { ...cup, info: ['tur', writeDay(cup.since), game, 1].join(':') };
}
