/*
 * Keeps a table going from hand to hand: it asks the seats that can play, deals to those who do
 * not stay silent, and after the hand checks every seat before it asks again. With fewer than two
 * able seats it rests in the state `nogame` until a seat wakes it. Both halves share the sitter's
 * `stat`: 'outgame' keeps a seat from being asked or dealt to, while a timer runs that removes its
 * member.
 */
import type { XmlNode } from '../../wire/XmlNode';
import { PokerCourse } from './PokerCourse';
import type { Sitter } from './Sitter';

// Seconds: to agree to a hand, to sit out, and to find new chips.
const AGREEING = 5;
const SITTING_OUT = 300;
const WITHOUT_CHIPS = 60;
/** Robots play so many hands at a table, each a few more than its neighbour. */
const ROBOT_HANDS = 26;

const canPlay = ({ seat, stat }: Sitter): boolean => seat.isReady && seat.coins > 0 && stat !== 'outgame';

/** A table at which hand follows hand while two can play. Players buy their chips, and take them along when they go. */
export class CashCourse extends PokerCourse {
  readonly isOpen = true;
  readonly spareSeats = 1;
  readonly level = {};

  override onSit(seat: number): void {
    super.onSit(seat);
    const sitter = this.sitterAt(seat);
    sitter.seat.buy(this.m_table.stake);
    this.m_announcer.report(sitter);
  }

  override play(seat: number, turn: XmlNode): XmlNode[] {
    const sitter = this.sitterAt(seat);
    const action = turn.get('action');
    if (this.isIn(seat) || !this.sideActions(sitter).includes(action)) return super.play(seat, turn);
    if (action === 'in_wait') this.sitOut(sitter, SITTING_OUT);
    else if (action === 'add_coins') this.addCoins(sitter);
    else {
      // `sideActions` has let through only `out_wait` and `reset_coins` to here. The two branches
      // above tell the table themselves.
      if (action === 'out_wait') this.comeBack(sitter);
      else sitter.seat.payBack(sitter.seat.coins - this.m_table.stake);
      this.tell(sitter, action);
    }
    return [];
  }

  /**
   * With a stake of 100, a seat in play with 40 coins gets `in_wait` and `add_coins`, one sitting
   * out with 150 gets `out_wait` and `reset_coins`, and one sitting out with none can only add
   * coins.
   */
  protected sideActions({ stat, seat: { coins } }: Sitter): string[] {
    const { stake } = this.m_table;
    const actions = stat !== 'outgame' ? ['in_wait'] : coins > 0 ? ['out_wait'] : [];
    return coins === stake ? actions : [...actions, coins < stake ? 'add_coins' : 'reset_coins'];
  }

  protected bigBlind(): number {
    return 2 * this.m_table.conditions.chpr;
  }

  /** The difference goes through the account, as far as that reaches. */
  protected setStack({ seat }: Sitter, coins: number): void {
    if (coins > seat.coins) seat.buy(coins - seat.coins);
    else seat.payBack(seat.coins - coins);
  }

  protected begin(): void {
    const able = this.sitters.filter(canPlay);
    if (able.length < 2) {
      this.rest();
      return;
    }
    this.clear('begin');
    this.m_announcer.tellState();
    this.ask(able, {
      action: 'game_new',
      seconds: AGREEING,
      robotSeconds: 0,
      onEnd: (silent) => this.dealTo(able, silent),
    });
  }

  protected finish(): void {
    this.m_announcer.tellState();
    const awake = this.sitters.filter(({ stat }) => stat !== 'outgame');
    this.askToGoOn(awake, (silent) => this.endHand(silent));
  }

  private rest(): void {
    if (this.state === 'nogame') return;
    this.clear('nogame');
    this.m_announcer.tellState();
    for (const sitter of this.sitters) this.offer(sitter);
    this.m_table.tellHost();
    // Somebody may have come while the others were asked.
    this.wake();
  }

  private dealTo(asked: readonly Sitter[], silent: readonly Sitter[]): void {
    // Must come before the filter, as `canPlay` drops those who now sit out. Whoever sat down
    // after the question is not in `asked` and waits for the next hand.
    for (const sitter of silent) this.sitOut(sitter, SITTING_OUT);
    const players = this.sitters.filter((sitter) => asked.includes(sitter) && canPlay(sitter));
    if (players.length < 2) this.rest();
    else this.deal(players);
  }

  private endHand(silent: readonly Sitter[]): void {
    for (const sitter of this.sitters) {
      if (sitter.player) sitter.hands++;
      // The robot at place 0 goes after 26 hands, the one at place 3 after 29, so robots that came
      // together do not leave together.
      if (sitter.isRobot && sitter.hands >= ROBOT_HANDS + sitter.place) this.m_table.leave(sitter.seat.member);
      else if (sitter.stat !== 'outgame') this.checkSeat(sitter, silent.includes(sitter));
    }
    if (!this.m_table.isClosed) this.begin();
  }

  private checkSeat(sitter: Sitter, isSilent: boolean): void {
    // A robot whose purchase fails is still at 0 and sits out like anybody without chips. That
    // test precedes the one for silence, so an empty seat gets the shorter time.
    if (sitter.isRobot && sitter.seat.coins === 0) this.addCoins(sitter);
    if (sitter.seat.coins === 0) this.sitOut(sitter, WITHOUT_CHIPS);
    else if (isSilent || sitter.hasMissed) this.sitOut(sitter, SITTING_OUT);
  }

  private sitOut(sitter: Sitter, seconds: number): void {
    const { timers } = this.m_table.host;
    sitter.stat = 'outgame';
    sitter.outUntil = Date.now() + seconds * timers.second;
    // An earlier timer would otherwise go on and remove the member too soon.
    sitter.stopLeaving();
    sitter.stopLeaving = timers.after(seconds, () => this.m_table.remove(sitter.seat.member));
    this.agree(sitter.place);
    this.tell(sitter, 'in_wait');
  }

  private comeBack(sitter: Sitter): void {
    sitter.stat = '';
    sitter.hasMissed = false;
    sitter.stopLeaving();
    this.wake();
  }

  private addCoins(sitter: Sitter): void {
    const { seat } = sitter;
    // Read before the purchase changes `coins`. With a stake of 100, a seat out with 0 buys 100
    // and is back; one out with 40 buys 60 and stays out until `out_wait`.
    const wasOut = seat.coins === 0 && sitter.stat === 'outgame';
    const isPaid = seat.buy(this.m_table.stake - seat.coins);
    if (isPaid && wasOut) this.comeBack(sitter);
    this.tell(sitter, 'add_coins', !isPaid);
  }

  /** A reported turn empties the client's offer, so a new one follows. */
  private tell(sitter: Sitter, action: string, isUnpaid = false): void {
    this.m_announcer.report(sitter, { action, ...(isUnpaid && { errm: 1 }) });
    this.offer(sitter);
  }
}
