import { once } from 'node:events';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Club } from './Club';
import { findPhoto } from './forms/cabinetForms';
import { isScript, receiveForm, runScript } from './forms/receiveForm';
import { writeNetwork } from './network';
import { findPage } from './pages/findPage';
import { TOP_USERS, writeTopUsers } from './pages/topUsers';
import { receivePack } from './receivePack';
import { receivePost } from './receivePost';
import type { Session } from './Session';
import { sendFile, sendText } from './sendFile';
import { Line } from './wire/Line';
import { hashOf } from './wire/pack';

const MAX_BODY = 1_000_000;
const COMMAND_HEADERS = ['len', 'rox', 'hsh', 'val'].map((name) => `x-codepack${name}`);
const CORS = {
  'access-control-allow-origin': '*', // sessions are known by their signature, never by a cookie
  'access-control-allow-headers': [
    'content-type',
    'x-codecmd',
    'x-codecmdid',
    'x-codecmdpath',
    ...COMMAND_HEADERS,
  ].join(),
};

/** One port for everything: the client's files, commands and forms over HTTP, and the WebSocket. */
export class ClubServer {
  private m_http: Server | null = null;
  private readonly m_sockets = new Set<WebSocket>();
  private m_port = 0;

  constructor(
    readonly club: Club,
    private readonly m_files = 'dist',
  ) {}

  get port(): number {
    return this.m_port;
  }

  /** Port 0 takes a free one the first time and the same one after a stop. */
  async start(port = this.m_port): Promise<void> {
    const http = createServer((request, response) => void this.respond(request, response));
    http.listen(port);
    await once(http, 'listening');
    const sockets = new WebSocketServer({ server: http, maxPayload: MAX_BODY });
    sockets.on('connection', (socket, request) => this.connect(socket, addressOf(request)));
    this.m_http = http;
    this.m_port = (http.address() as AddressInfo).port;
  }

  /** Cuts every connection. Members and what they own stay for the next start. */
  async stop(): Promise<void> {
    const http = this.m_http;
    if (!http) return;
    this.m_http = null;
    for (const session of [...this.club.sessions]) session.end('the club stops');
    const closed = once(http, 'close');
    http.close();
    http.closeAllConnections();
    for (const socket of this.m_sockets) socket.terminate();
    await closed;
  }

  /** A client that hears nothing over its line asks `/net` whether anybody is there. */
  private async respond(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const [path = ''] = (request.url ?? '').split('?');
    for (const [name, value] of Object.entries(CORS)) response.setHeader(name, value);
    try {
      const url = new URL(request.url ?? '/', 'http://club');
      if (request.method === 'OPTIONS') response.writeHead(204).end();
      else if (request.method === 'POST') this.reply(response, await this.post(url.pathname, request));
      else if (url.pathname === '/net') this.reply(response, '');
      else if (url.pathname === '/config/net.xml') this.reply(response, writeNetwork(request.headers.host ?? ''));
      else if (url.pathname === TOP_USERS) this.reply(response, writeTopUsers(this.club));
      else if (isScript(url.pathname)) this.reply(response, runScript(this.club, url.pathname, url.searchParams));
      else await this.sendPage(url, response);
    } catch (error) {
      this.club.log(`${request.method} ${path}: ${error instanceof Error ? error.message : error}`);
      response.writeHead(400).end();
    }
  }

  private async sendPage(url: URL, response: ServerResponse): Promise<void> {
    const page = await findPage(this.club, this.m_files, url, `http://${response.req.headers.host}`);
    const photo = findPhoto(this.club, url.pathname);
    // a member's picture keeps its address when it is replaced
    if (photo) response.writeHead(200, { 'content-type': photo.type, 'cache-control': 'no-cache' }).end(photo.data);
    else if (page) sendText(page.type, page.text, response);
    else await sendFile(this.m_files, url, response);
  }

  /** The answer to a command or a form, null for none. */
  private async post(path: string, request: IncomingMessage): Promise<string | null> {
    const body = await readBody(request);
    if (!request.headers['x-codecmd']) return receiveForm(this.club, path, request.headers['content-type'] ?? '', body);
    return receivePost(this.club, request.headers, body.toString(), addressOf(request));
  }

  private reply(response: ServerResponse, text: string | null): void {
    if (text === null) return; // the client's own time limit ends the wait
    response.setHeader('cache-control', 'no-store');
    const markup = text.startsWith('<!doctype html') ? 'html' : 'xml';
    response.setHeader('content-type', `text/${text.startsWith('<') ? markup : 'plain'}; charset=utf-8`);
    response.end(text);
  }

  /** The first pack says whose connection it is. */
  private connect(socket: WebSocket, ip: string): void {
    const { club } = this;
    let session: Session | undefined;
    const fail = (reason: string): void => {
      club.log(`${session ?? ip}: connection refused: ${reason}`);
      socket.close(1008);
    };
    this.m_sockets.add(socket);
    socket.on('close', () => {
      this.m_sockets.delete(socket);
      session?.end('connection closed');
    });
    socket.on('error', (error) => club.log(`${session ?? ip}: ${error.message}`));
    if (club.faults.closeAt === 'connect') fail('fault on demand');
    socket.on('message', (data, isBinary) => {
      const frame = data.toString();
      try {
        if (isBinary) throw new Error('a binary frame');
        session ??= this.greet(socket, frame);
        receivePack(session, frame);
      } catch (error) {
        fail(error instanceof Error ? error.message : String(error));
      }
    });
  }

  private greet(socket: WebSocket, frame: string): Session {
    if (this.club.faults.closeAt === 'open') throw new Error('fault on demand');
    const session = this.club.findSession(hashOf(frame));
    if (!session) throw new Error('a pack for no session');
    if (session.line) throw new Error('a second connection for one session');
    session.line = new Line(socket, session, this.club.faults);
    return session;
  }
}

function addressOf(request: IncomingMessage): string {
  return request.socket.remoteAddress?.replace('::ffff:', '') ?? '';
}

async function readBody(request: IncomingMessage): Promise<Buffer> {
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of request) {
    size += part.length;
    if (size > MAX_BODY) throw new Error('the body is too long');
    parts.push(part);
  }
  return Buffer.concat(parts);
}
