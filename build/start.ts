/*
 * Each await holds back the next step: the server starts only after the build, and commands are
 * read only once the port is open.
 */
import { build } from 'vite';
import { Club } from '../club/Club';
import { ClubServer } from '../club/ClubServer';
import { readCommands } from '../club/terminal';

// Builds the client and opens the practice club around it, until the terminal says "quit" or Ctrl+C is pressed.

await build({ logLevel: 'warn' });
const club = new Club({ hasRobots: true, hasTimetable: true, onLog: (line) => console.log(line) });
const server = new ClubServer(club);
/**
 * A PORT that is missing, zero or not a number gives 8080.
 */
const port = Number(process.env.PORT) || 8080;
await server.start(port).catch((error: NodeJS.ErrnoException) => {
  const reason = { EADDRINUSE: 'is taken', EACCES: 'needs root' }[error.code ?? ''];
  if (!reason) throw error;
  // The port offered is never below 8080: a refused 80 gives 8080, a taken 8080 gives 8081.
  console.error(`Port ${port} ${reason}. Choose another one: PORT=${Math.max(port + 1, 8080)} npm start`);
  process.exit(1);
});
console.log(`
  Velmora is open at http://localhost:${server.port}
  Sign in with any new name and password.

  "help" lists what can be done from here; Ctrl+C closes the club.
`);
if (process.stdin.isTTY) {
  await readCommands(server);
  process.exit();
}
