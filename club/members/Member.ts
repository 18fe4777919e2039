import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Item } from './Item';
import type { Payment, Tariff } from './Payment';
import type { Refill } from './Refill';

/** What the player fills in, as plain text. `avatar` is a number, `color` six hexadecimal digits at most. */
export interface Profile {
  nick: string;
  name: string;
  email: string;
  gender: string;
  birthday: string;
  phone: string;
  avatar: string;
  color: string;
  country: string;
  language: string;
  city: string;
  hobby: string;
  credo: string;
  meet: string;
  furl: string;
}

export type Status = 'ordinary' | 'club' | 'vip' | 'blocked';

/** Where the member sits or watches. */
export interface Place {
  readonly handle: string;
  readonly room: number;
  readonly table: number;
}

export interface Photo {
  readonly type: string;
  readonly data: Buffer;
}

export class Member {
  readonly profile: Profile;
  readonly registered = new Date();
  session: Session | null = null;
  /** Takes the place of the password when it is first used. */
  mailedPassword = '';
  isRobot = false;
  status: Status = 'ordinary';
  /** Days of paid status after the day of payment. */
  statusDays = 0;
  statusPaid = new Date();
  coins = 1000;
  rating = 0;
  /** Rating by game number. */
  readonly ratings = new Map<number, number>();
  /** What the ratings have gained on the day of the last game, by game number. */
  gains = { day: '', byGame: new Map<number, number>() };
  readonly games = new Map<string, { win: number; draw: number; lose: number }>();
  /** First, second and third places, and tournaments played, by the game's name. */
  readonly tournaments = new Map<string, { win1: number; win2: number; win3: number; count: number }>();
  photo: Photo | null = null;
  nickChanged: Date | null = null;
  readonly contacts = new Map<number, 'friend' | 'enemy'>();
  /** Newest first. */
  items: Item[] = [];
  /** What happened while the member was away: type and param of the messages beside the items. */
  news: { type: number; param: string }[] = [];
  tickets: number[] = [];
  readonly refills = new Map<number, Refill>();
  readonly payments = new Map<Tariff, Payment>();
  readonly offers = new Map<Tariff, Payment>();
  isMuted = false;
  /** Only the cash desk is open, until a payment comes in. */
  isLimited = false;
  place: Place | null = null;
  /**
   * After a fast registration: the device that made the account, and the key by which any device signs in.
   * `email` is the address that was offered as the future login.
   */
  device: { readonly id: string; readonly sign: string; email?: string } | null = null;
  /** Of a member who came through a platform: their id with its prefix, and the addresses of their photo and page there. */
  social: { readonly vid: string; purl: string; readonly lurl: string } | null = null;

  constructor(
    readonly uid: number,
    public login: string,
    public password: string,
    nick: string,
  ) {
    this.profile = {
      ...{ nick, name: '', email: login.includes('@') ? login : '', gender: '0', birthday: '1899-00-00', phone: '' },
      ...{ avatar: String((uid % 8) + 1), color: 'ffffff', country: '', language: 'ru', city: '', hobby: '' },
      ...{ credo: '', meet: '', furl: '0' },
    };
  }

  get nick(): string {
    return this.profile.nick;
  }

  /** Whether the member signs in with this. */
  knows(password: string): boolean {
    if (password && password === this.mailedPassword) this.changePassword(password);
    return password === this.password;
  }

  changePassword(password: string): void {
    this.password = password;
    this.mailedPassword = '';
  }

  get isOnline(): boolean {
    return this.isRobot || this.session !== null;
  }

  get isBlocked(): boolean {
    return this.status === 'blocked';
  }

  /** Only a paid status opens tables with a password. */
  get mayLockTables(): boolean {
    return this.status === 'club' || this.status === 'vip';
  }

  /** Ids of the things that show beside the avatar. */
  get things(): string {
    return [...new Set(this.items.map((item) => item.thing))].join(',');
  }

  /** The member as lists and tables of a game describe players. */
  describe(game: number): XmlNode {
    const { avatar, color } = this.profile;
    const rating = this.ratings.get(game) ?? 0;
    return el('user', {
      ...{ uid: this.uid, id: '', nick: encodeText(this.nick), color, icon: avatar, status: this.status },
      ...{ rating, ratingr: 0, rg: gradeOf(rating), things: this.things, vid: this.social?.vid ?? '' },
    });
  }

  /** The attributes by which the chat describes a member. */
  describeInChat(): Record<string, string | number> {
    const { avatar, color } = this.profile;
    const vdat = [this.status, color, avatar, this.things, this.social?.vid ?? ''].join(';');
    return { uid: this.uid, nick: encodeText(this.nick), id: '', vdat };
  }
}

/** Grade 1 to 6, which lists and seats draw as a star. */
export function gradeOf(rating: number): number {
  return Math.min(6, 1 + Math.floor(rating / 100));
}
