import type { Club } from './Club';
import type { Game } from './tables/Game';
import { el, type XmlNode } from './wire/XmlNode';

/** Lowest own rating that may sit down, room by room. */
const RATES = [0, 100, 200, 300];

export interface Hall {
  readonly id: number;
  readonly rate: number;
  users: number;
  play: number;
  see: number;
}

/** The rooms of every game, with how many people are in them. */
export class Halls {
  private readonly m_halls = new Map<string, Hall[]>();
  private readonly m_changed = new Set<string>();
  private readonly m_games: readonly Game[];

  constructor(club: Club) {
    this.m_games = club.games;
    for (const game of club.games) {
      const rates = game.isRated === false ? RATES.map(() => 0) : RATES;
      const halls = rates.map((rate, index) => ({ id: index + 1, rate, users: 0, play: 0, see: 0 }));
      this.m_halls.set(game.name, halls);
    }
    const timer = setInterval(() => this.tellChanges(club), club.options.minute / 20);
    club.once('close', () => clearInterval(timer));
  }

  of(game: string): readonly Hall[] {
    return this.m_halls.get(game) ?? [];
  }

  find(game: string, room: number): Hall | undefined {
    return this.of(game).find((hall) => hall.id === room);
  }

  /** Everybody learns of it within a few seconds. */
  count(game: string, room: number, counts: Partial<Pick<Hall, 'users' | 'play' | 'see'>>): void {
    const hall = this.find(game, room);
    if (!hall || Object.entries(counts).every(([name, count]) => hall[name as keyof Hall] === count)) return;
    Object.assign(hall, counts);
    this.m_changed.add(game);
  }

  /** All games, or some of them, with their rooms. */
  list(names: Iterable<string> = this.m_halls.keys()): XmlNode {
    const wanted = new Set(names);
    return el('hands', {}, ...this.m_games.filter((game) => wanted.has(game.name)).map((game) => this.describe(game)));
  }

  private describe(game: Game): XmlNode {
    const halls = this.of(game.name);
    const rooms = halls.map(({ id, rate, ...counts }) =>
      el('room', { id, rate, kind: 1, game: game.number, ...counts }),
    );
    return el('hand', { name: game.name, id: game.number }, ...rooms);
  }

  private tellChanges(club: Club): void {
    if (this.m_changed.size > 0) club.broadcast('/lobby/lupdate', this.list(this.m_changed));
    this.m_changed.clear();
  }
}
