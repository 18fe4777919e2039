/*
 * Makes the club's computer-played members, which are ordinary Member objects marked by isRobot.
 * The fixed table gives one robot per row, and its uid comes from the row's position; further
 * robots are worked out from a uid that the caller picks. Neither way stores anything here:
 * finished robots go to the caller by callback or as the return value.
 */
import { Member, type Status } from './Member';

/**
 * The order matters, since the first row gets uid 1 and the next uid 2. A row put in the middle
 * moves the uids of all below it.
 */
const ROBOTS: [nick: string, status: Status, rating: number, color: string][] = [
  ['Варвара', 'club', 240, 'ffc46b'],
  ['Oskar', 'ordinary', 130, 'ffffff'],
  ['Тимофей', 'ordinary', 60, 'ffffff'],
  ['Matilda', 'vip', 420, '9fd8ff'],
  ['Степан', 'ordinary', 0, 'ffffff'],
  ['Agata', 'club', 310, 'c8f08f'],
  ['Захар', 'ordinary', 90, 'ffffff'],
  ['Leonard', 'ordinary', 180, 'ffffff'],
  ['Марфа', 'ordinary', 20, 'ffffff'],
  ['Greta', 'ordinary', 110, 'ffffff'],
  ['Прохор', 'club', 330, 'ffb3a7'],
  ['Edwin', 'ordinary', 0, 'ffffff'],
  ['Ульяна', 'ordinary', 150, 'ffffff'],
  ['Bruno', 'vip', 380, 'd9c2ff'],
  ['Фёкла', 'ordinary', 40, 'ffffff'],
  ['Ingrid', 'ordinary', 210, 'ffffff'],
  ['Ермолай', 'ordinary', 70, 'ffffff'],
  ['Olive', 'club', 260, 'a7e8d8'],
  ['Глафира', 'ordinary', 0, 'ffffff'],
  ['Hugo', 'ordinary', 30, 'ffffff'],
  ['Кузьма', 'ordinary', 120, 'ffffff'],
  ['Astrid', 'ordinary', 300, 'ffffff'],
  ['Мирон', 'vip', 450, 'ffe48a'],
  ['Nora', 'ordinary', 10, 'ffffff'],
  ['Аглая', 'ordinary', 190, 'ffffff'],
  ['Felix', 'ordinary', 80, 'ffffff'],
  ['Лукьян', 'ordinary', 0, 'ffffff'],
  ['Wanda', 'ordinary', 50, 'ffffff'],
  ['Таисия', 'club', 350, 'c7d9ff'],
  ['Otto', 'ordinary', 140, 'ffffff'],
  ['Савелий', 'ordinary', 90, 'ffffff'],
  ['Ruth', 'ordinary', 220, 'ffffff'],
  ['Злата', 'ordinary', 0, 'ffffff'],
  ['Casper', 'ordinary', 60, 'ffffff'],
  ['Богдан', 'ordinary', 310, 'ffffff'],
  ['Hilda', 'ordinary', 20, 'ffffff'],
  ['Ярослава', 'ordinary', 170, 'ffffff'],
  ['Victor', 'ordinary', 100, 'ffffff'],
  ['Демьян', 'ordinary', 0, 'ffffff'],
  ['Paula', 'ordinary', 40, 'ffffff'],
];

const MORE_NICKS =
  `Арина Conrad Гордей Elsa Дарья Rupert Евсей Linnea Зоя Anton Игнат Clara Кира Emil Лада Frida Макар Gustav
  Нина Helga Остап Ivo Полина Jonas Родион Karin Серафима Lorenz Трофим Mabel Устин Nils Фаина Odile Харитон Piet Элла Rosa
  Юлиан Silas Ася Tilda Борис Ulrich Вера Vivian Глеб Walter Дина Yvonne`.split(/\s+/);

/** A robot beyond the first ones, for a busy club. */
export function extraRobot(uid: number, freeNick: (wanted: string) => string): Member {
  // The list holds 50 nicks, so uids 41 and 91 both want "Tilda"; freeNick has to settle such
  // repeats.
  const robot = new Member(uid, '', '', freeNick(MORE_NICKS[uid % MORE_NICKS.length] ?? ''));
  robot.isRobot = true;
  // Gives a steady rating from 0 to 249 without any random source: uid 41 makes 1517, which leaves
  // 17.
  robot.rating = (uid * 37) % 250;
  return robot;
}

/** The club's robots: always there, always ready to play. */
export function addRobots(add: (robot: Member) => void): void {
  for (const [index, [nick, status, rating, color]] of ROBOTS.entries()) {
    const robot = new Member(index + 1, '', '', nick);
    robot.isRobot = true;
    robot.status = status;
    robot.rating = rating;
    robot.profile.color = color;
    robot.coins = 100_000;
    // Comes last, so that the callback gets a robot with its status, rating, color and coins
    // already set.
    add(robot);
  }
}
