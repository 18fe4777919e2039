import type { Club } from '../Club';
import { chatCommands } from './chatCommands';
import { faultCommands } from './faultCommands';
import { gameCommands } from './gameCommands';
import { memberCommands } from './memberCommands';
import { tournamentCommands } from './tournamentCommands';

export const commands = [...memberCommands, ...chatCommands, ...gameCommands, ...tournamentCommands, ...faultCommands];

/** Runs a command by its word; throws when there is none or when it cannot be done. */
export function runCommand(club: Club, [name, ...words]: readonly string[]): unknown {
  const command = commands.find(({ usage }) => usage.split(' ')[0] === name);
  if (!command) throw new Error(`there is no command "${name ?? ''}"`);
  const [, ...needed] = command.usage.split(' ').filter((word) => !word.startsWith('['));
  if (words.length < needed.length) throw new Error(`It takes more words: ${command.usage}`);
  return command.run(club, ...words);
}
