import { randomBytes, randomInt } from 'node:crypto';
import type { Club } from './Club';
import type { Member } from './members/Member';
import { Order } from './Order';
import { codes, Refusal } from './Refusal';
import type { Line } from './wire/Line';
import type { Keys } from './wire/pack';
import { el, type XmlNode } from './wire/XmlNode';

/** One client's session, from its creation over HTTP to the end of its WebSocket. */
export class Session implements Keys {
  readonly sid = randomBytes(4).toString('hex');
  readonly key = randomBytes(64).toString('hex');
  readonly hash = randomBytes(4).toString('hex');
  readonly order = new Order();
  member: Member | null = null;
  line: Line | null = null;
  /** How many picture codes it has asked for. */
  pictures = 0;
  private m_isOpen = false;
  private m_hasEnded = false;
  private m_pinger?: NodeJS.Timeout;
  /** Values of pings that wait for their pong. */
  private readonly m_pings = new Set<number>();
  private m_heard = Date.now();

  constructor(
    readonly club: Club,
    readonly ip: string,
  ) {}

  get isOpen(): boolean {
    return this.m_isOpen;
  }

  /** Requests may still be on their way then. */
  get hasEnded(): boolean {
    return this.m_hasEnded;
  }

  /** The signed-in member; guests are refused. */
  get player(): Member {
    if (!this.member) throw new Refusal(codes.guest, 'not signed in');
    return this.member;
  }

  checkKeys(request: XmlNode): void {
    if (request.get('sid') !== this.sid || request.get('key') !== this.key) {
      throw new Refusal(codes.badRequest, 'sid or key of another session');
    }
  }

  /** The session can be found from here on; a client that does not connect soon has lost it. */
  begin(): void {
    this.club.sessions.add(this);
    setTimeout(() => this.line ?? this.end('never connected'), this.club.options.patience).unref();
  }

  /** From here on the server pings, and ends the session when it hears no pong for two minutes. */
  open(): void {
    if (this.m_isOpen) throw new Refusal(codes.badRequest, 'opened twice');
    this.m_isOpen = true;
    this.m_heard = Date.now();
    this.m_pinger = setInterval(() => this.ping(), this.club.options.minute / 2);
    setImmediate(() => this.ping());
  }

  /** Sends a server command: the path names the service and the method. */
  push(path: string, ...content: XmlNode[]): void {
    this.pushNumbered(undefined, path, ...content);
  }

  /** The same with a number of its own, which system messages carry. */
  pushNumbered(id: number | undefined, path: string, ...content: XmlNode[]): void {
    this.line?.write(el('csc', id === undefined ? { path } : { id, path }, ...content));
  }

  pong(value: number): void {
    if (this.m_pings.delete(value)) this.m_heard = Date.now();
    else this.club.log(`${this}: pong ${value} without a ping`);
  }

  signIn(member: Member): void {
    this.signOut();
    this.member = member;
    member.session?.dropFor(this);
    member.session = this;
    this.club.log(`${this} signed in`);
    this.club.emit('signIn', this, member);
  }

  /** A member whose connection is lost, or who signs in elsewhere, keeps the seat at a table for a while. */
  signOut(isLost = false): void {
    const member = this.member;
    if (!member) return;
    this.club.log(`${this} signed out`);
    this.member = null;
    member.session = null;
    this.club.emit('signOut', this, member, isLost);
  }

  end(reason: string): void {
    if (!this.club.sessions.delete(this)) return;
    this.m_hasEnded = true;
    clearInterval(this.m_pinger);
    this.signOut(true);
    this.club.emit('end', this);
    this.club.log(`${this} ended: ${reason}`);
    this.line?.close();
  }

  toString(): string {
    return this.member ? `${this.member.nick} (${this.hash})` : `guest ${this.hash}`;
  }

  /** The same account signed in elsewhere: that session takes over. */
  private dropFor(other: Session): void {
    this.push('/lobby/ldrop', el('session', { id: this.member?.uid ?? 0, ip: other.ip }));
    this.signOut(true);
  }

  private ping(): void {
    if (Date.now() - this.m_heard > this.club.options.patience * 2) {
      this.end('no pong for two minutes');
      return;
    }
    const value = randomInt(1, 1_000_000_000);
    this.m_pings.add(value);
    this.push('/lobby/ping', el('timer', { value }));
  }
}
