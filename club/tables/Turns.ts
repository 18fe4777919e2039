import { el, type XmlNode } from '../wire/XmlNode';
import type { Clock } from './Clock';
import type { Moment, Nodes, Offer, Report, Round, Thinking } from './Game';
import type { Match } from './Match';
import { think } from './think';

/** An offer that has gone out and has not been answered. */
interface OpenOffer extends Offer {
  readonly text: string;
}

const listOf = (nodes: Nodes | undefined): XmlNode[] => [nodes ?? []].flat();

/** One round at a table, from "rd_begin" to "rd_end": offers, reports and the pauses between them, clocks and robots. */
export class Turns {
  private readonly m_seats: readonly number[];
  private readonly m_offers = new Map<number, OpenOffer>();
  /** Seats in the middle of a turn, whose clocks stand only while something moves. */
  private readonly m_onTurn = new Set<number>();
  /** By seat: what was shown last. */
  private m_shown: string[] = [];
  /** When all that moves has come to rest, in ms. */
  private m_restAt = 0;
  /** Each ends something that waits: the pause after a report, a robot's thinking. */
  private readonly m_waiting: (() => void)[] = [];
  /** The clocks stand while players ask each other something. */
  private m_isHeld = false;
  private m_isEnded = false;

  constructor(
    private readonly m_match: Match,
    readonly round: Round,
    private readonly m_clocks: readonly Clock[],
  ) {
    this.m_seats = [...m_clocks.keys()];
  }

  begin(): void {
    this.tellRound('rd_begin', 'begin');
    this.m_shown = this.m_seats.map((seat) => this.show(seat));
    this.pause(this.round.dealSeconds ?? 0);
  }

  /** Tells of the round's end, once. */
  end(): void {
    if (this.m_isEnded) return;
    this.m_isEnded = true;
    this.halt();
    this.m_offers.clear();
    this.tellRound('rd_end', 'end');
  }

  get isOn(): boolean {
    return !this.m_isEnded && !this.round.isOver;
  }

  /** Makes a move and gives the answer for its player. */
  play(seat: number, turn: XmlNode, isForced = false): XmlNode[] {
    const played = this.round.play(seat, turn, isForced);
    if ('answer' in played) return listOf(played.answer);
    this.m_onTurn.delete(seat);
    this.m_offers.delete(seat);
    this.report(played);
    if (played.endsOffer) this.report({ seat, turn: el('turn'), isPrivate: true });
    return [];
  }

  /** The club moves for a player whose time is up. */
  skip(seat: number): void {
    this.move(seat, this.round.skip ? this.round.skip(seat) : this.round.think(seat), true);
  }

  onReturn(seat: number): void {
    if (!this.isOn || !this.round.onReturn) return;
    this.round.onReturn(seat);
    if (this.m_offers.has(seat)) this.renewOffer(seat);
  }

  hold(): void {
    this.m_isHeld = true;
    this.stopClocks();
  }

  /** The clocks go on, and every client hears what is open and how much time is left for it. */
  release(): void {
    if (!this.m_isHeld) return;
    this.m_isHeld = false;
    if (this.m_offers.size === 0) return;
    if (this.m_restAt === 0) for (const seat of this.m_onTurn) this.m_clocks[seat]?.resume();
    this.m_match.table.tell('tn_offer', (viewer) => this.writeOpenOffers(viewer));
  }

  /** The open offers for somebody who has just come; nothing when there are none. */
  writeOpenOffers(viewer: number): XmlNode[] {
    return this.m_offers.size > 0 ? [this.writeOffers([...this.m_offers.keys()], viewer)] : [];
  }

  /** Tells of a turn, together with every seat that it has changed or left without its offer. */
  private report({ seat, turn, seconds = 0, isWhole, isPrivate }: Report): void {
    const { table } = this.m_match;
    this.halt();
    const shown = this.m_seats.map((one) => this.show(one));
    const ended = isPrivate ? [] : this.findEnded(seat);
    const isTold = (one: number): boolean =>
      isWhole || one === seat || ended.includes(one) || shown[one] !== this.m_shown[one];
    const seats = this.m_seats.filter(isTold);
    const write = (viewer: number): XmlNode[] => {
      const made = typeof turn === 'function' ? turn(viewer) : turn;
      const turnOf = (one: number): Nodes => (one === seat ? made : ended.includes(one) ? el('turn') : []) ?? [];
      return seats.map((one) => this.writeSeat(one, viewer, 'report', turnOf(one)));
    };
    for (const one of seats) this.m_offers.delete(one); // the client takes a reported seat for answered
    if (isPrivate) table.tellSeat(seat, 'tn_make', write);
    else {
      this.m_shown = shown;
      table.tell('tn_make', write);
    }
    this.pause(seconds);
  }

  /** The other seats whose open offers the turn has taken away. */
  private findEnded(seat: number): number[] {
    return this.m_seats.filter((one) => one !== seat && this.m_offers.has(one) && !this.round.ask(one));
  }

  /** Goes on when players have seen this and all that still moves from before. */
  private pause(seconds: number): void {
    const { timers } = this.m_match.table.host;
    const left = Math.max(seconds, (this.m_restAt - Date.now()) / timers.second);
    this.m_restAt = Date.now() + left * timers.second;
    if (left > 0) this.m_waiting.push(timers.after(left, () => this.goOn()));
    else this.goOn();
  }

  private goOn(): void {
    this.m_restAt = 0;
    const step = this.round.follow?.();
    if (step) this.report(step);
    else if (this.round.isOver) this.m_match.onRoundOver();
    else this.ask();
  }

  private stopClocks(): void {
    for (const clock of this.m_clocks) clock.stop();
  }

  private halt(): void {
    this.stopClocks();
    for (const stop of this.m_waiting.splice(0)) stop();
  }

  /** Offers a turn to every seat whose possibilities are new. */
  private ask(): void {
    const asked = this.m_seats.filter((seat) => this.renewOffer(seat));
    for (const seat of this.m_seats) this.setClock(seat);
    if (this.m_isHeld) this.stopClocks();
    if (asked.length > 0) this.m_match.table.tell('tn_offer', (viewer) => [this.writeOffers(asked, viewer)]);
    for (const [seat, offer] of this.m_offers) if (this.m_match.players[seat]?.isRobot) this.askRobot(seat, offer);
  }

  /** True when the seat has an offer that it has not been sent yet. */
  private renewOffer(seat: number): boolean {
    const before = this.m_offers.get(seat)?.text;
    const offer = this.round.ask(seat);
    if (!offer) {
      this.m_offers.delete(seat);
      return false;
    }
    const text = `${listOf(offer.own).join('')} ${offer.isOptional ?? false}`;
    this.m_offers.set(seat, { ...offer, text });
    return text !== before;
  }

  private setClock(seat: number): void {
    const offer = this.m_offers.get(seat);
    if (!offer || offer.isOptional) {
      this.m_onTurn.delete(seat);
      return;
    }
    if (offer.isSameTurn || this.m_onTurn.has(seat)) this.m_clocks[seat]?.resume();
    else this.m_clocks[seat]?.start();
    this.m_onTurn.add(seat);
  }

  private askRobot(seat: number, { text, isSameTurn, robotSeconds = 0, robotPause }: OpenOffer): void {
    const pause = robotPause ?? (isSameTurn ? 0.5 : 0.6 + Math.min(1.2, text.length / 80)); // more possibilities take longer
    const { timers } = this.m_match.table.host;
    this.m_waiting.push(timers.after(robotSeconds + pause, () => this.move(seat, this.round.think(seat), false)));
  }

  private move(seat: number, thinking: Thinking | null, isForced: boolean): void {
    if (thinking) this.m_waiting.push(think(this.m_match.table, thinking, (turn) => this.play(seat, turn, isForced)));
  }

  /** The seat as its player and as a watcher see it. */
  private show(seat: number): string {
    return [seat, -1].flatMap((viewer) => this.round.describeSeat(seat, viewer, 'report')).join('');
  }

  private tellRound(method: string, moment: Moment): void {
    this.m_match.table.tell(method, (viewer) => {
      const game = this.round.describe(viewer, moment);
      const users = el('users', {}, ...this.m_seats.map((seat) => this.writeSeat(seat, viewer, moment)));
      return game.length > 0 ? [el('game', {}, ...game), users] : [users];
    });
  }

  private writeOffers(seats: readonly number[], viewer: number): XmlNode {
    const write = (seat: number): XmlNode => {
      const offer = this.m_offers.get(seat);
      return this.writeSeat(seat, viewer, 'offer', (seat === viewer ? offer?.own : offer?.others) ?? el('turn'));
    };
    return el('users', {}, ...seats.map(write));
  }

  private writeSeat(seat: number, viewer: number, moment: Moment, turn?: Nodes): XmlNode {
    const content = [...this.m_match.describeSeat(seat, viewer, moment), ...listOf(turn)];
    return el('user', { uid: this.m_match.players[seat]?.uid ?? 0 }, el('place', { id: seat + 1 }, ...content));
  }
}
