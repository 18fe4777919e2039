import type { Member } from '../../members/Member';
import { codes, Refusal } from '../../Refusal';
import type { Session } from '../../Session';
import type { Course } from '../../tables/Game';
import type { Table } from '../../tables/Table';
import { Vote } from '../../tables/Vote';
import { el, type XmlNode } from '../../wire/XmlNode';
import { Announcer, type Scene, type Values } from './Announcer';
import { Croupier } from './Croupier';
import { Deck } from './Deck';
import { Hand } from './Hand';
import { type Position, readPosition } from './position';
import { Sitter } from './Sitter';
import type { Variant } from './variants';

// Seconds: for players to watch a showdown, after which robots have seen enough, and before a table that fills begins.
const SHOWDOWN = 25;
const ROBOT_SHOWDOWN = 10;
const GATHERING = 1;

/** A question to the seats: whether they go on, or play a new game. */
interface Question {
  readonly action: 'game_new' | 'continue';
  readonly seconds: number;
  /** Robots agree after so long, or when all people have. */
  readonly robotSeconds: number;
  /** Takes those who have said nothing. */
  readonly onEnd: (silent: readonly Sitter[]) => void;
}

/** What all poker tables have in common: players who come and go, hand after hand, and a question between two hands. */
export abstract class PokerCourse implements Course, Scene {
  readonly absence = 120;
  dealer = -1;
  abstract readonly isOpen: boolean;
  abstract readonly level: Values;
  protected readonly m_announcer: Announcer;
  /** The state of the table while no hand lies on it. */
  private m_idle: 'nogame' | 'begin' | 'finish' = 'nogame';
  private m_croupier: Croupier | null = null;
  private readonly m_sitters: (Sitter | undefined)[] = [];
  private m_open: { readonly action: string; readonly vote: Vote } | null = null;
  private m_stopWaiting: () => void = () => undefined;

  constructor(
    protected readonly m_table: Table,
    private readonly m_variant: Variant,
  ) {
    this.m_announcer = new Announcer(m_table, this);
  }

  /** Called a moment after somebody has become able to play, while the table waits for players. */
  protected abstract begin(): void;
  /** The pots are paid, and nobody has been told yet. */
  protected abstract finish(): void;
  protected abstract bigBlind(position: Position): number;
  protected abstract setStack(sitter: Sitter, coins: number): void;
  /** What a player who is not in the hand may do. */
  protected abstract sideActions(sitter: Sitter): string[];

  get hand(): Hand | null {
    return this.m_croupier?.hand ?? null;
  }

  get state(): string {
    return this.hand?.state ?? this.m_idle;
  }

  get sitters(): Sitter[] {
    return this.m_sitters.filter((sitter) => sitter !== undefined);
  }

  get isRunning(): boolean {
    return this.state !== 'nogame' && this.state !== 'begin';
  }

  isIn(seat: number): boolean {
    return this.keepsSeat(seat);
  }

  /** The seat is in a hand that is being played. */
  keepsSeat(seat: number): boolean {
    return this.state !== 'finish' && !!this.m_sitters[seat]?.hasCards;
  }

  onSit(seat: number): void {
    const taken = this.m_table.seats[seat];
    if (taken) this.m_sitters[seat] = new Sitter(seat, taken);
    this.wake();
  }

  onArrive(session: Session, viewer: number): void {
    const offer = this.m_croupier?.writeOffer(viewer);
    if (offer) this.m_table.send(session, 'tn_offer', () => offer);
    if (viewer < 0) return;
    this.offer(this.sitterAt(viewer));
    this.wake();
  }

  /** The clock of an open turn runs on: a reload must not cost the hand. */
  onLost(seat: number): void {
    if (this.m_open?.action === 'continue') this.agree(seat);
  }

  onLeave(seat: number): void {
    this.m_croupier?.giveUp(this.sitterAt(seat));
    this.sitterAt(seat).stopLeaving();
  }

  onLeft(seat: number, _member: Member): void {
    this.m_sitters[seat] = undefined;
    this.m_croupier?.goOn();
    this.agree(seat);
  }

  onClose(): void {
    this.stop();
  }

  /** A slow client may agree to a question that is long over. */
  play(seat: number, turn: XmlNode): XmlNode[] {
    const action = turn.get('action');
    if (action === this.m_open?.action) this.agree(seat);
    else if (action === 'game_new' || action === 'continue') return [];
    else if (this.m_croupier) this.m_croupier.play(this.sitterAt(seat), turn);
    else throw new Refusal(codes.wrongMove, 'no hand is on');
    return [];
  }

  describe(): XmlNode[] {
    return [this.m_announcer.describe()];
  }

  describeSeat(seat: number, viewer: number): XmlNode[] {
    const { turntime, roundtime, gametime } = this.m_table.conditions;
    const clock = this.m_croupier?.clock;
    const isTurn = clock?.isRunning && this.hand?.turn?.seat === seat;
    const timer = isTurn ? clock.describe() : el('timer', { turntime, roundtime, gametime });
    return [timer, ...this.m_announcer.describeSeat(this.sitterAt(seat), viewer)];
  }

  protected sitterAt(seat: number): Sitter {
    const sitter = this.m_sitters[seat];
    if (!sitter) throw new Error(`nobody sits on seat ${seat + 1}`);
    return sitter;
  }

  protected wake(): void {
    if (this.state === 'nogame') this.wait(GATHERING, () => this.begin());
  }

  /** The course waits for one thing at a time. */
  protected wait(seconds: number, step: () => void): void {
    this.m_stopWaiting();
    this.m_stopWaiting = this.m_table.host.timers.after(seconds, step);
  }

  /** Whatever went on is over, and the last hand is off the table. */
  protected clear(state: 'nogame' | 'begin' | 'finish'): void {
    this.stop();
    this.m_croupier = null;
    this.m_idle = state;
    for (const sitter of this.sitters) {
      sitter.player = null;
      if (sitter.stat !== 'outgame') sitter.stat = '';
    }
  }

  /** Sends a player who is not in the hand all that they may do now. */
  protected offer(sitter: Sitter): void {
    if (this.keepsSeat(sitter.place)) return;
    const asked = this.m_open?.vote.waitsFor(sitter.place) ? [this.m_open.action] : [];
    const actions = asked[0] === 'game_new' ? asked : [...asked, ...this.sideActions(sitter)];
    if (actions.length > 0) this.m_announcer.offer(sitter, actions);
  }

  protected ask(sitters: readonly Sitter[], { action, seconds, robotSeconds, onEnd }: Question): void {
    const places = sitters.map(({ place }) => place);
    const end = (silent: readonly number[]): void => {
      this.m_open = null;
      // Not within the answer or the leaving that has ended the question.
      this.wait(0, () => onEnd(sitters.filter((one) => silent.includes(one.place) && this.sitters.includes(one))));
    };
    this.m_open = { action, vote: new Vote(this.m_table.host.timers, places, seconds, end) };
    this.wait(robotSeconds, () => (places.length > 0 ? this.agreeRobots() : end([])));
    for (const sitter of this.sitters) this.offer(sitter);
  }

  /** Waits until those who are there have seen the showdown. */
  protected askToGoOn(sitters: readonly Sitter[], onEnd: Question['onEnd']): void {
    const present = sitters.filter(({ seat }) => seat.isReady);
    this.ask(present, { action: 'continue', seconds: SHOWDOWN, robotSeconds: ROBOT_SHOWDOWN, onEnd });
  }

  /** The question waits for this seat no longer. */
  protected agree(seat: number): void {
    const vote = this.m_open?.vote;
    if (!vote?.waitsFor(seat)) return;
    vote.answer(seat, true);
    const isLast = !this.sitters.some(({ isRobot, place }) => !isRobot && vote.waitsFor(place));
    if (isLast && this.m_sitters[seat]?.isRobot === false) this.agreeRobots();
  }

  protected deal(sitters: readonly Sitter[]): void {
    const { m_table: table, m_variant: variant, m_announcer: announcer } = this;
    const position = readPosition(table.takePosition(), table.conditions, variant);
    const random = table.nextRandom();
    this.clear('begin');
    for (const sitter of sitters) this.setStack(sitter, position.stacks[sitter.place] ?? sitter.seat.coins);
    const from = position.dealer ?? this.dealer + 1;
    this.dealer = (sitters.find(({ place }) => place >= from) ?? sitters[0]).place;
    const hand = new Hand({
      ...{ variant, dealer: this.dealer, chip: table.conditions.chpr, bigBlind: this.bigBlind(position) },
      balances: new Map(sitters.map(({ place, seat }) => [place, seat.coins])),
      deck: new Deck(random, position.stacked),
    });
    for (const player of hand.players)
      Object.assign(this.sitterAt(player.seat), { player, stat: 'game', hasMissed: false });
    const hooks = { onFold: (sitter: Sitter) => this.offer(sitter), onFinish: () => this.finish() };
    this.m_croupier = new Croupier(hand, sitters, { table, announcer, random, orders: position.orders, ...hooks });
    this.m_croupier.begin();
    table.tellHost();
  }

  private agreeRobots(): void {
    for (const { isRobot, place } of this.sitters) if (isRobot) this.m_open?.vote.answer(place, true);
  }

  private stop(): void {
    this.m_stopWaiting();
    this.m_croupier?.stop();
    this.m_open?.vote.cancel();
    this.m_open = null;
  }
}
