import type { Random } from '../Random';

const RUSSIAN = ['приятно видеть! Сыграем?', 'удачной игры!', 'я тут всегда, заходи почаще.', 'хорошая мысль :)'];
const ENGLISH = [
  'good to see you! Shall we play?',
  'good luck at the table!',
  'I am always here, come again.',
  'well said :)',
];

/** A friendly word in the language of what was said. */
export function replyOf(random: Random, text: string): string {
  return random.pick(/[а-яё]/i.test(text) ? RUSSIAN : ENGLISH);
}
