import type { Table } from '../../tables/Table';
import { el, type XmlNode } from '../../wire/XmlNode';
import type { Hand, Made } from './Hand';
import type { Sitter } from './Sitter';

export type Values = Record<string, string | number>;

/** What there is to tell of a poker table. */
export interface Scene {
  readonly state: string;
  /** From the deal until the next hand is called. */
  readonly hand: Hand | null;
  readonly dealer: number;
  readonly sitters: readonly Sitter[];
  /** More attributes of the `pokers` node. */
  readonly level: Values;
}

/** Writes and sends the messages of a poker table, each with no more than its viewer may know. */
export class Announcer {
  constructor(
    private readonly m_table: Table,
    private readonly m_scene: Scene,
  ) {}

  /** With `ratings`, the game for one winner is over. */
  tellState(ratings?: XmlNode): void {
    const game = ratings ? el('game', {}, this.describe({ endgame: 1 }), ratings) : el('game', {}, this.describe());
    this.m_table.tell('change_state', (viewer) => {
      const users = this.m_scene.sitters.map((sitter) => this.user(sitter, ...this.describeSeat(sitter, viewer)));
      return [game, el('users', {}, ...users)];
    });
  }

  /** An action outside the hand, or without one only the seat's new state. */
  report(sitter: Sitter, turn?: Values): void {
    this.m_table.tell('tn_make', () => [this.user(sitter, this.game(sitter), ...(turn ? [el('turn', turn)] : []))]);
  }

  /** Only the owner sees what an exchange has brought. */
  reportMove(sitter: Sitter, { action, drawn }: Made): void {
    this.m_table.tell('tn_make', (viewer) => {
      const cards = action === 'fold' || drawn.length > 0 ? this.cards(sitter, viewer) : [];
      const own = viewer === sitter.place && { cards: drawn.join(), combs: cards[0]?.get('combs') ?? '' };
      const exchange = drawn.length > 0 && (own || { cards: drawn.map(() => 0).join() });
      return [this.user(sitter, this.game(sitter), ...cards, el('turn', { action, ...exchange }))];
    });
  }

  /** The seat is to act, and everybody learns of it. */
  writeTurn(sitter: Sitter, viewer: number, timer: XmlNode, turn: Values): XmlNode[] {
    const user = this.user(sitter, timer, this.game(sitter), el('turn', viewer === sitter.place ? turn : {}));
    return [el('users', {}, user)];
  }

  /** An offer for this player alone. */
  offer(sitter: Sitter, actions: readonly string[]): void {
    const user = this.user(sitter, this.game(sitter), el('turn', { actions: actions.join() }));
    this.m_table.tellSeat(sitter.place, 'tn_offer', () => [el('users', {}, user)]);
  }

  describe(more: Values = {}): XmlNode {
    const { state, hand, level } = this.m_scene;
    const { round = 0, bank = 0, pot = 0, board = [] } = hand ?? {};
    return el('pokers', { state, round, bank, pot, table_cards: board.join(), ...level, ...more });
  }

  describeSeat(sitter: Sitter, viewer: number): XmlNode[] {
    const win: Values = this.m_scene.state === 'finish' ? { win: sitter.player?.win ?? 0 } : {};
    return [this.game(sitter, win), ...this.cards(sitter, viewer)];
  }

  private cards({ player, place }: Sitter, viewer: number): XmlNode[] {
    const { hand } = this.m_scene;
    if (!hand || !player) return [];
    const isShown = hand.isShown && player.stat !== 'fold';
    if (!isShown && viewer !== place)
      return [el('cards', { deal: player.stat === 'fold' ? '' : hand.seen(player).join() })];
    const { code, five, core } = hand.best(player);
    return [
      el('cards', { deal: player.cards.join(), combs: code, ...(isShown && { b5: five.join(), bc: core.join() }) }),
    ];
  }

  private game(sitter: Sitter, more: Values = {}): XmlNode {
    const { stat, player, place, seat, isLoser, outUntil } = sitter;
    const { hand, dealer } = this.m_scene;
    const time = Math.max(0, Math.round((outUntil - Date.now()) / this.m_table.host.timers.second));
    return el('game', {
      ...{ stat, ...more, balance: seat.coins, allbet: player?.allbet ?? 0, bet: player?.bet ?? 0 },
      ...{ turn: Number(!!player && hand?.turn === player), current: Number(place === dealer) },
      ...(stat === 'outgame' && { time }),
      ...(isLoser && { loser: 1 }),
    });
  }

  private user({ seat, place }: Sitter, ...content: XmlNode[]): XmlNode {
    return el('user', this.m_table.describeMember(seat.member).attributes, el('place', { id: place + 1 }, ...content));
  }
}
