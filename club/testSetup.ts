/*
 * Runs a small HTTP server beside the tests, through which they open, command and close practice
 * clubs. A request's path names the action or the port of a club, and its body holds the values as
 * a JSON list. Clubs stay registered by port until closed, and the teardown closes those that are
 * left.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import type { TestProject } from 'vitest/node';
import { buildClient, removeClient } from '../journeys/buildClient';
import { Club } from './Club';
import { ClubServer } from './ClubServer';
import { runCommand } from './commands/runCommand';
import type { TestOptions } from './testClient';

const clubs = new Map<number, ClubServer>();
/**
 * Kept whole, with `hasClient`, so that `renew` can open a like club.
 */
const chosen = new WeakMap<ClubServer, TestOptions>();

/** Vitest's global setup: tests open practice clubs of their own through one control address (see `testClient.ts`). */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const control = createServer(async (request, response) => {
    response.setHeader('access-control-allow-origin', '*');
    try {
      const values = JSON.parse(await text(request));
      response.end(JSON.stringify({ result: await answer(request.url?.slice(1) ?? '', values) }));
    } catch (error) {
      // Failures travel as ordinary answers, and the asking side throws them again.
      response.end(JSON.stringify({ error: String(error) }));
    }
  });
  control.listen(0, '127.0.0.1');
  // The port is chosen by the system and known only after this.
  await once(control, 'listening');
  project.provide('clubControl', `http://127.0.0.1:${(control.address() as AddressInfo).port}`);
  return async () => {
    // `close` deletes from the map during the loop, which a Map's iterator allows.
    for (const port of clubs.keys()) await close(port);
    control.close();
    control.closeAllConnections();
    await removeClient();
  };
}

/** `open` and `close` with their value, or the port of a club with the words of a command. */
async function answer(path: string, values: unknown[]): Promise<unknown> {
  if (path === 'open') return open(values[0] as TestOptions);
  if (path === 'close') return close(Number(values[0]));
  const server = clubs.get(Number(path));
  if (!server) throw new Error(`no club on port ${path}`);
  if (values[0] === 'stop') return server.stop();
  if (values[0] === 'start') return server.start();
  // The old club must have left the port before the new one can take it.
  if (values[0] === 'renew') return close(server.port).then(() => open(chosen.get(server) ?? {}, server.port));
  return runCommand(server.club, values.map(String));
}

async function open(choice: TestOptions, port = 0): Promise<number> {
  const { hasClient, ...options } = choice;
  // Seed 1 applies unless the test names its own.
  const server = new ClubServer(new Club({ seed: 1, ...options }), hasClient ? await buildClient() : undefined);
  await server.start(port);
  chosen.set(server, choice);
  clubs.set(server.port, server);
  return server.port;
}

async function close(port: number): Promise<void> {
  const server = clubs.get(port);
  // Removed before the first await, so a second call finds nothing and does nothing.
  clubs.delete(port);
  await server?.stop();
  server?.club.close();
}
