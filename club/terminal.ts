/*
 * Reads lines from standard input and runs them against the server one after another, each awaited
 * before the next. Stopping and starting concern the server's connections and are handled here;
 * other words go to the club's shared commands.
 */
import { createInterface } from 'node:readline';
import type { ClubServer } from './ClubServer';
import type { Command } from './commands/Command';
import { commands, runCommand } from './commands/runCommand';

/**
 * Texts for `help` only: these have no `run`, as `answer` and the reading loop carry them out.
 */
const OWN_COMMANDS: readonly Omit<Command, 'run'>[] = [
  { usage: 'help', does: 'lists the commands; WHO is a login, a nick or a number' },
  { usage: 'stop', does: 'breaks all connections and takes no new ones' },
  { usage: 'start', does: 'takes them again' },
  { usage: 'quit', does: 'closes the club' },
];
const USAGE_WIDTH = 40;

/** Takes the club's commands from the terminal, one a line, until it ends. */
export async function readCommands(server: ClubServer): Promise<void> {
  const input = createInterface({ input: process.stdin });
  for await (const line of input) {
    // `say "two words"` gives two words, the second without its quotes. A blank line matches
    // nothing and gives an empty list.
    const words = line.match(/"[^"]*"|\S+/g)?.map((word) => word.replaceAll('"', '')) ?? [];
    if (words[0] === 'quit') break;
    try {
      const result = await answer(server, words);
      if (result !== undefined) console.log(result);
    } catch (error) {
      // A failed command is printed and reading goes on.
      console.log(error instanceof Error ? error.message : error);
    }
  }
  input.close();
}

async function answer(server: ClubServer, words: string[]): Promise<unknown> {
  if (words.length === 0) return undefined;
  if (words[0] === 'stop') return server.stop();
  if (words[0] === 'start') return server.start();
  if (words[0] === 'help') return [...OWN_COMMANDS, ...commands].map(describe).join('\n');
  return runCommand(server.club, words);
}

function describe({ usage, does }: Omit<Command, 'run'>): string {
  return `${usage.padEnd(USAGE_WIDTH)}  ${does}`;
}
