import { chatter } from '../chat/chatter';
import { writeLetters } from '../chat/writeLetters';
import { type Command, findMember, readNumber } from './Command';

export const chatCommands: Command[] = [
  {
    usage: 'say WHO TEXT',
    does: 'says it in the common room of the chat',
    run: (club, who, ...words) => club.chat.say(findMember(club, who), 'common', words.join(' ')),
  },
  {
    usage: 'whisper WHO TO_WHOM TEXT',
    does: 'writes a private line',
    run: (club, who, to, ...words) => club.chat.whisper(findMember(club, who), findMember(club, to), words.join(' ')),
  },
  {
    usage: 'letters TO_WHOM WRITERS LINES',
    does: 'has so many robots write so many private lines each',
    run: (club, to, writers, lines) => writeLetters(club, findMember(club, to), readNumber(writers), readNumber(lines)),
  },
  {
    usage: 'announce TEXT',
    does: 'shows everybody a message of the club',
    run: (club, ...words) => club.chat.announce(words.join(' ')),
  },
  {
    usage: 'ban WHO',
    does: 'silences somebody and takes their lines off the screens',
    run: (club, who) => club.chat.ban(findMember(club, who)),
  },
  {
    usage: 'unban WHO',
    does: 'lets them speak again',
    run: (club, who) => {
      findMember(club, who).isMuted = false;
    },
  },
  {
    usage: 'chatter LINES_PER_SECOND SECONDS',
    does: 'has all robots talk in the common room',
    run: (club, rate, seconds) => chatter(club, readNumber(rate), readNumber(seconds)),
  },
];
