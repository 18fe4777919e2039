import { request } from 'node:http';
import { afterEach, beforeEach, expect, onTestFinished, test } from 'vitest';
import { Club } from './Club';
import { ClubServer } from './ClubServer';
import { runCommand } from './commands/runCommand';
import { perform } from './perform';
import { TestPlayer } from './TestPlayer';
import { el } from './wire/XmlNode';

let server: ClubServer;

beforeEach(async () => {
  server = new ClubServer(new Club({ minute: 1000, seed: 1 }), 'club/wire');
  await server.start();
});

afterEach(async () => {
  await server.stop();
  server.club.close();
});

test('a guest gets the list of games', async () => {
  const guest = await TestPlayer.enter(server);
  const answer = await guest.ask('/lobby/hlist', el('room', { currency: 'all', type: 'all' }));
  expect(answer.child('ok')?.child('hands')?.children[0]?.get('name')).toBe('durak_podkidnoy');
});

test('any new login becomes a member, a known one needs its password', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  expect(anna.uid).toBeGreaterThan(1000);
  const other = await TestPlayer.enter(server);
  await expect(other.signIn('Anna', 'guess')).rejects.toThrow('refused with 1002');
  await other.signIn('ANNA', 'anna');
  expect(other.uid).toBe(anna.uid);
  expect((await anna.pushed('/lobby/ldrop')).child('session')?.int('id')).toBe(anna.uid);
});

test.each([
  [
    'a number that leaves a gap',
    (player: TestPlayer) => player.sendPack('<ccs id="99" path="/lobby/hlist"/>', 7),
    /pack 7 after/,
  ],
  [
    'a command id that was used',
    (player: TestPlayer) => player.sendPack('<ccs id="1" path="/lobby/hlist"/>'),
    /command 1 by/,
  ],
  ['a command to nowhere', (player: TestPlayer) => player.sendPack('<csc id="99" path="/lobby/hlist"/>'), /to "csc"/],
])('a pack with %s loses the connection', async (_name, send, complaint) => {
  const player = await TestPlayer.enter(server, 'anna');
  send(player);
  await player.closed();
  expect(server.club.lines.some((line) => complaint.test(line))).toBe(true);
});

test('a session that has ended takes nothing more', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  const [session] = [...server.club.sessions];
  session?.end('a lost line');
  const request = el('room', { id: 'common' });
  const command = { channel: 'socket', address: 'ccs', path: '/chat/subscribe', content: [request] } as const;
  expect(() => session && perform(session, command)).toThrow('has ended');
  await expect(anna.post('/user/author', el('user'))).rejects.toThrow('101401');
});

test('requests are refused by unknown name and on the wrong road', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  await expect(anna.ask('/lobby/dance')).rejects.toThrow('101404');
  await expect(anna.ask('/user/prof_get', el('user'))).rejects.toThrow('101400');
  await expect(anna.post('/lobby/hlist', el('room'))).rejects.toThrow('101400');
});

test('no secret reaches the log or the list of arrivals', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  await expect(anna.signIn('anna', 'S3cret')).rejects.toThrow();
  const { lines, arrived } = server.club;
  const written = JSON.stringify([lines, arrived]);
  expect(written).not.toContain(anna.keys.key);
  expect(written).not.toContain('%53%33%63');
  expect(written).toContain('***');
});

test('a client that hears pings and answers stays, a silent one goes', async () => {
  const strict = new ClubServer(new Club({ minute: 1000, patience: 3000 }));
  await strict.start();
  onTestFinished(async () => {
    await strict.stop();
    strict.club.close();
  });
  const anna = await TestPlayer.enter(strict, 'anna');
  const mute = await TestPlayer.enter(strict, 'mute');
  mute.sendPack = () => undefined;
  await mute.closed();
  expect(await anna.ask('/lobby/hlist')).toBeTruthy();
});

test('the members outlive a stop of the club, the sessions do not', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  const { port } = server;
  await server.stop();
  await anna.closed();
  await server.start();
  expect(server.port).toBe(port);
  await expect(TestPlayer.enter(server).then((guest) => guest.signIn('anna', 'x'))).rejects.toThrow('1002');
});

test('the network file leads back to where it was asked for', async () => {
  const answer = await fetch(`http://localhost:${server.port}/config/net.xml?ver=1`);
  const want = `<proxy host="localhost" port="${server.port}" http="http://localhost:${server.port}/net"/>`;
  expect(await answer.text()).toContain(want);
});

test.each([
  ['/pack.ts?ver=3', 200],
  ['/no.ts', 404],
  ['/../Club.ts', 404],
  ['/%2e%2e/Club.ts', 404],
  ['/..%2fClub.ts', 404],
  ['/%', 400],
  ['//', 400],
])('only files of the client are served: %s answers %i', async (path, status) => {
  const got = await new Promise((resolve) => {
    request({ port: server.port, path }, (answer) => resolve(answer.statusCode)).end();
  });
  expect(got).toBe(status);
});

test('a command that lacks a word is answered with its usage', () => {
  expect(() => runCommand(server.club, ['status', 'anna'])).toThrow('status WHO ordinary|club|vip|blocked');
});

test('faults strike on demand and heal', async () => {
  const anna = await TestPlayer.enter(server, 'anna');
  runCommand(server.club, ['refuse', '/lobby/hlist', '17']);
  await expect(anna.ask('/lobby/hlist')).rejects.toThrow('refused with 17');
  runCommand(server.club, ['heal']);
  runCommand(server.club, ['spoil', 'splitPack']);
  expect(await anna.ask('/lobby/hlist')).toBeTruthy();
  runCommand(server.club, ['spoil', 'holdPack']);
  const answer = anna.ask('/lobby/hlist'); // leaves with the list that the change below brings
  runCommand(server.club, ['count', 'durak_podkidnoy', '1', '5', '4', '1']);
  expect((await anna.pushed('/lobby/lupdate')).child('hands')?.children).toHaveLength(1);
  expect(await answer).toBeTruthy();
});
