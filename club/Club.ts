import { EventEmitter } from 'node:events';
import { Chat } from './chat/Chat';
import { Faults } from './Faults';
import { games } from './games/games';
import { Halls } from './Halls';
import { keepNewest } from './keepNewest';
import { Lobby } from './lobby/Lobby';
import { watchPresence } from './members/contacts';
import type { Member } from './members/Member';
import { Members } from './members/Members';
import { watchSocialFriends } from './platforms/socialFriends';
import { Random } from './Random';
import type { Session } from './Session';
import type { Service } from './services/Service';
import { services } from './services/services';
import type { Game } from './tables/Game';
import { Tournaments } from './tournaments/Tournaments';
import type { XmlNode } from './wire/XmlNode';

export interface ClubOptions {
  /** Length of a minute in ms: tests that must not wait shorten it. */
  readonly minute: number;
  /** The minute by which a silent client is waited for. It stays long on a fast clock: a busy machine is no lost line. */
  readonly patience: number;
  /** The same seed shuffles the same cards. */
  readonly seed: number;
  /** The open answer already brings the list of games. */
  readonly handsAtOpen: boolean;
  /** Robots come to players who wait at a table, and play among themselves. */
  readonly hasRobots: boolean;
  /** Tournaments follow each other by themselves. */
  readonly hasTimetable: boolean;
  /** A test's own games, in place of the club's. */
  readonly games?: readonly Game[];
  /** Takes each line of the log as it is written. */
  readonly onLog?: (line: string) => void;
}

/** A request as it arrived, with its secrets masked. */
export interface Arrival {
  readonly path: string;
  readonly channel: string;
  readonly request: string;
}

interface ClubEvents {
  signIn: [session: Session, member: Member];
  signOut: [session: Session, member: Member, isLost: boolean];
  end: [session: Session];
  close: [];
}

/** The practice club: members, sessions and everything that happens between them, all in memory. */
export class Club extends EventEmitter<ClubEvents> {
  readonly options: ClubOptions;
  /** The games that have rooms here. */
  readonly games: readonly Game[];
  readonly random: Random;
  readonly faults = new Faults();
  readonly sessions = new Set<Session>();
  readonly members: Members;
  readonly halls: Halls;
  readonly lobby: Lobby;
  readonly tournaments: Tournaments;
  readonly chat: Chat;
  readonly arrived: Arrival[] = [];
  readonly lines: string[] = [];
  /** Mails to the club's support and to members, by field. */
  readonly mails: Record<string, string>[] = [];
  /** Ids of the orders that were paid or declined on the payment page, and tokens of the stores' purchases. */
  readonly orders = new Set<string>();
  /** Finds services whose path is not fixed: rooms and tables. */
  findService: (path: string) => Service | undefined = () => undefined;

  private m_lastItem = 0;

  constructor(options: Partial<ClubOptions> = {}) {
    super();
    this.options = {
      minute: 60_000,
      patience: 60_000,
      seed: Date.now(),
      handsAtOpen: false,
      hasRobots: false,
      hasTimetable: false,
      ...options,
    };
    this.games = this.options.games ?? games;
    this.random = new Random(this.options.seed);
    this.members = new Members(this);
    this.halls = new Halls(this);
    this.lobby = new Lobby(this);
    this.chat = new Chat(this);
    this.tournaments = new Tournaments(this);
    if (this.options.hasTimetable) this.tournaments.timetable.begin();
    watchPresence(this);
    watchSocialFriends(this);
  }

  /** Number for a thing that somebody receives. */
  nextItem(): number {
    return ++this.m_lastItem;
  }

  service(path: string): Service | undefined {
    return services.get(path) ?? this.findService(path);
  }

  findSession(hash: string): Session | undefined {
    for (const session of this.sessions) if (session.hash === hash) return session;
    return undefined;
  }

  /** Pushes a command to everybody whose session is open, guests too. */
  broadcast(path: string, ...content: XmlNode[]): void {
    for (const session of this.sessions) if (session.isOpen) session.push(path, ...content);
  }

  /** Nothing is sent: the newest mails stay here. */
  mail(fields: Record<string, string>): void {
    keepNewest(this.mails, fields);
  }

  log(text: string): void {
    const line = `${new Date().toTimeString().slice(0, 8)} ${text.replace(/[^\P{Cc}\n]/gu, '?')}`;
    keepNewest(this.lines, line);
    this.options.onLog?.(line);
  }

  /** Ends all sessions and stops all clocks. Members keep what they have. */
  close(): void {
    for (const session of [...this.sessions]) session.end('the club closes');
    this.emit('close');
  }
}
