import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { WebSocket } from 'ws';
import protocol from '../protocol.json';
import type { ClubServer } from './ClubServer';
import { eightDigits, type Keys, readPack, writePack } from './wire/pack';
import { encodeText } from './wire/playerText';
import { signature } from './wire/signature';
import { el, XmlNode } from './wire/XmlNode';

type Address = 'ccs' | 'ccp';

/** A client without a screen, for tests of the club. */
export class TestPlayer {
  keys: Keys = protocol;
  uid = 0;
  /** Commands of the server that nobody has waited for yet. */
  readonly pushes: XmlNode[] = [];
  private m_id = 0;
  private m_pack = 0;
  private m_socket?: WebSocket;
  private readonly m_answers = new Map<number, (answer: XmlNode) => void>();
  private m_onPush: () => void = () => undefined;

  private constructor(private readonly m_port: number) {}

  /** A guest, or a member when a name is given; the password is the name. */
  static async enter({ port }: ClubServer, name?: string): Promise<TestPlayer> {
    const player = new TestPlayer(port);
    await player.create();
    await player.connect();
    if (name) await player.signIn(name);
    return player;
  }

  async signIn(login: string, password = login): Promise<XmlNode> {
    const { sid, key } = this.keys;
    const account = { login: encodeText(login), password: encodeText(password), loctopday: 1 };
    const answer = await this.post('/user/author', el('user', { sid, key, ...account }));
    this.uid = answer.child('user')?.int('id') ?? 0;
    return answer;
  }

  /** Sends a request over the WebSocket; an error answer rejects with its code. */
  async ask(path: string, request?: XmlNode, address: Address = 'ccs'): Promise<XmlNode> {
    const id = ++this.m_id;
    const answered = new Promise<XmlNode>((resolve) => this.m_answers.set(id, resolve));
    this.sendPack(el(address, { id, path }, ...(request ? [request] : [])).toString());
    return checked(await answered);
  }

  /** Sends a request over HTTP; the answer is its root element. */
  async post(path: string, request: XmlNode, address = 'ccp'): Promise<XmlNode> {
    const id = ++this.m_id;
    const body = `<data>${request}</data>`;
    const [len, rox] = [eightDigits(body.length), eightDigits(id)];
    const { sid, key, hash } = this.keys;
    const headers = {
      ...{ 'x-codepacklen': len, 'x-codepackrox': rox, 'x-codepackhsh': hash },
      ...{ 'x-codepackval': signature(len, rox, sid, key) },
      ...{ 'x-codecmd': address, 'x-codecmdid': String(id), 'x-codecmdpath': path },
    };
    const answer = await fetch(`http://localhost:${this.m_port}/net`, { method: 'POST', headers, body });
    return checked(XmlNode.parse(await answer.text()));
  }

  /** The next push with this path and method, or one that has come already. */
  pushed(path: string): Promise<XmlNode> {
    return this.pushedBy((one) => one === path);
  }

  async pushedBy(isWanted: (path: string) => boolean): Promise<XmlNode> {
    for (;;) {
      const at = this.pushes.findIndex((push) => isWanted(push.get('path')));
      const [push] = at < 0 ? [] : this.pushes.splice(at, 1);
      if (push) return push;
      await new Promise<void>((resolve) => {
        this.m_onPush = resolve;
      });
    }
  }

  sendPack(commands: string, number = ++this.m_pack): void {
    this.m_socket?.send(`${writePack(this.keys, number, commands)}\0`);
  }

  /** Resolves when the server has closed the connection. */
  async closed(): Promise<void> {
    if (this.m_socket && this.m_socket.readyState !== WebSocket.CLOSED) await once(this.m_socket, 'close');
  }

  leave(): void {
    this.m_socket?.terminate();
  }

  private async create(): Promise<void> {
    const session = (await this.post('/session/create', el('session'), 'ccr')).child('session');
    if (!session) throw new Error('no session in the answer');
    this.keys = { sid: session.get('sid'), key: session.get('key'), hash: session.get('hsh') };
  }

  private async connect(): Promise<void> {
    const socket = new WebSocket(`ws://localhost:${this.m_port}`);
    this.m_socket = socket;
    let received = '';
    socket.on('message', (data) => {
      const packs = (received + data).split('\0');
      received = packs.pop() ?? '';
      for (const pack of packs) for (const element of readPack(this.keys, pack).commands) this.receive(element);
    });
    await once(socket, 'open');
    const mdid = createHash('md5').update(protocol.program).digest('hex');
    const { sid, key } = this.keys;
    await this.ask(
      '/session/open',
      el('session', { sid, key, url: '', code: 'none', myfriend: '', project: 0, mdid }),
      'ccp',
    );
  }

  private receive(element: XmlNode): void {
    if (element.name !== 'csc') {
      this.m_answers.get(element.int('id'))?.(element);
      this.m_answers.delete(element.int('id'));
    } else if (element.get('path') === '/lobby/ping') {
      this.sendPack(el('ccs', { id: ++this.m_id, path: '/lobby/pong' }, ...element.children).toString());
    } else {
      this.pushes.push(element);
      this.m_onPush();
    }
  }
}

function checked(answer: XmlNode): XmlNode {
  const error = answer.name === 'error' ? answer : answer.child('error');
  if (error) throw new Error(`refused with ${error.get('code')}`);
  return answer;
}
