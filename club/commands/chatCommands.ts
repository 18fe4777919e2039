import { chatter } from '../chat/chatter';
import { writeLetters } from '../chat/writeLetters';
import { type Command, findMember, readNumber } from './Command';

export const chatCommands: Command[] = [
  {
    usage: 'say WHO TEXT',
    run: (club, who, ...words) => club.chat.say(findMember(club, who), 'common', words.join(' ')),
  },
  {
    usage: 'whisper WHO TO_WHOM TEXT',
    run: (club, who, to, ...words) => club.chat.whisper(findMember(club, who), findMember(club, to), words.join(' ')),
  },
  {
    usage: 'letters TO_WHOM WRITERS LINES',
    run: (club, to, writers, lines) => writeLetters(club, findMember(club, to), readNumber(writers), readNumber(lines)),
  },
  { usage: 'announce TEXT', run: (club, ...words) => club.chat.announce(words.join(' ')) },
  { usage: 'ban WHO', run: (club, who) => club.chat.ban(findMember(club, who)) },
  {
    usage: 'unban WHO',
    run: (club, who) => {
      findMember(club, who).isMuted = false;
    },
  },
  {
    usage: 'chatter LINES_PER_SECOND SECONDS',
    run: (club, rate, seconds) => chatter(club, readNumber(rate), readNumber(seconds)),
  },
];
