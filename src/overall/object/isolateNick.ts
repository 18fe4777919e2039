/** Characters that choose a direction of writing, and the letters of scripts that run to the left. */
const TURNING = /\p{Bidi_Control}|[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/u;
/** Those that begin or end an isolated piece of text. */
const BORDERS = /[\u2066-\u2069]/g;

/** A nick as it stands among other words: whatever turns its direction leaves those alone. */
export function isolateNick(nick: string): string {
  return TURNING.test(nick) ? `\u2068${nick.replace(BORDERS, '')}\u2069` : nick;
}

/** The same for the one to whom a line of a chat is addressed: its first words up to the colon. */
export function isolateAddress(line: string): string {
  return line.replace(/^(\S+ )(.+?)(?=:\s)/, (_all, to: string, nick: string) => to + isolateNick(nick));
}

/** The text as the others expect it, without the borders. */
export function joinIsolated(text: string): string {
  return text.replace(BORDERS, '');
}
