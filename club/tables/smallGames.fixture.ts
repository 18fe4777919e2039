import { readFields, readScores, readSeat } from '../games/position';
import { codes, Refusal } from '../Refusal';
import { el, type XmlNode } from '../wire/XmlNode';
import { between, oneOf } from './Conditions';
import type { CourseRules, Result, Round, RoundRules } from './Game';

// The smallest games that ask of the tables what real ones do.

function checkTurn(seat: number, onTurn: number): void {
  if (seat !== onTurn) throw new Refusal(codes.wrongMove, 'not on turn');
}

/** A board: each turn takes one or two sticks, in two messages. Who takes the last one wins. */
export const sticks: RoundRules = {
  conditions: { places: oneOf([2]), sticks: between(1, 99, 7, [5]), turntime: oneOf([10, 600], 600) },
  begin({ conditions, position }) {
    const fields = readFields(position, ['sticks', 'turn']);
    let [left, onTurn, held] = [Number(fields.sticks ?? conditions.own.sticks), readSeat(fields.turn ?? '1', 2), 0];
    const steps = (): XmlNode[] => [1, 2].filter((take) => take <= left).map((take) => el('step', { take }));
    return {
      dealSeconds: 2,
      ask(seat) {
        if (seat !== onTurn) return null;
        return held ? { own: el('turn', { commit: 1 }), isSameTurn: true } : { own: [el('turn'), ...steps()] };
      },
      play(seat, turn) {
        checkTurn(seat, onTurn);
        const take = held;
        held = turn.int('take');
        if (held) return { seat, turn: el('turn', { held }), isPrivate: true };
        [left, onTurn] = [left - take, 1 - seat];
        return { seat, turn: el('turn', { take }), seconds: 3 };
      },
      *think() {
        for (;;) yield el('turn', held ? { commit: 1 } : { take: left % 3 || 1 });
      },
      onReturn(seat) {
        if (seat === onTurn) held = 0;
      },
      describe: () => [el('board', { left })],
      describeSeat: () => [],
      get isOver() {
        return left === 0;
      },
      get result(): Result {
        return { outcomes: onTurn === 0 ? ['lose', 'win'] : ['win', 'lose'] };
      },
    };
  },
};

/** Hidden tiles: each seat draws one and lays it face down. The higher one wins. */
export const tiles: RoundRules = {
  conditions: { places: oneOf([2]) },
  begin({ random }) {
    const hands = random.shuffle([11, 22, 33, 44]).slice(0, 2);
    let onTurn = 0;
    const shown = (seat: number, viewer: number): number => (seat === viewer && hands[seat]) || 0;
    return {
      ask: (seat) =>
        seat === onTurn ? { own: el('turn', { add: shown(seat, seat) }), others: el('turn', { countadd: 1 }) } : null,
      play(seat) {
        checkTurn(seat, onTurn++);
        return { seat, turn: (viewer) => el('turn', { set: shown(seat, viewer) }) };
      },
      think: () => el('turn'),
      describe: () => [],
      describeSeat: (seat, viewer, moment) => [el('cards', { deal: shown(seat, moment === 'end' ? seat : viewer) })],
      get isOver() {
        return onTurn === 2;
      },
      result: { outcomes: hands.map((tile) => (tile === Math.max(...hands) ? 'win' : 'lose')) },
    };
  },
};

interface PointsRound extends Round {
  readonly scores: number[];
  readonly number: number;
}

/** Payment by points: in each of two rounds the first seat takes points from the second. A point is worth a chip. */
export const points: RoundRules<PointsRound> = {
  conditions: { places: oneOf([2]), chcn: oneOf([50]) },
  begin({ conditions: { chpr, chcn }, last, position }) {
    let scores = position ? readScores(position, 2) : (last?.scores ?? [0, 0]);
    let isOver = false;
    const number = (last?.number ?? 0) + 1;
    const settle = (): Result => ({
      outcomes: scores.map((score) => (score > 0 ? 'win' : 'lose')),
      cash: scores.map((score) => (chcn + score) * chpr),
      points: scores,
    });
    return {
      number,
      ask: (seat) => (seat === 0 ? { own: el('turn') } : null),
      play(seat, turn) {
        scores = scores.map((score, one) => score + turn.int('take') * (one === seat ? 1 : -1));
        isOver = true;
        return { seat, turn };
      },
      think: () => el('turn', { take: 1 }),
      breakOff: ({ reason }, usual) => (reason === 'finish' ? settle() : usual),
      describe: () => [],
      describeSeat: (seat) => [el('game', { score: scores[seat] ?? 0 })],
      get scores() {
        return scores;
      },
      get isOver() {
        return isOver;
      },
      get result() {
        return number === 2 ? settle() : null;
      },
    };
  },
};

/** A course of its own: players come and go with coins at their seats, and push them to each other at any time. */
export const pushing: CourseRules = {
  conditions: { places: oneOf([10]), chcn: oneOf([20]), gametime: oneOf([0]) },
  isRated: false,
  lead: (table) => ({
    isOpen: true,
    spareSeats: 1,
    absence: 5,
    get isRunning() {
      return table.members.length > 1;
    },
    isIn: () => false,
    onSit: (seat) => table.seats[seat]?.buy(table.stake),
    onArrive: (_session, viewer) => table.tellSeat(viewer, 'tn_offer', () => [el('turn', { actions: 'push' })]),
    onLeft: () => table.tell('change_state'),
    play(seat, turn) {
      const [from, to, coins] = [table.seats[seat], table.seats[turn.int('to')], turn.int('coins')];
      if (!from || !to || coins > from.coins) throw new Refusal(codes.wrongMove, 'nothing to push');
      from.coins -= coins;
      to.coins += coins;
      table.tell('change_state');
      return [];
    },
    describe: () => [],
    describeSeat: (seat) => [el('game', { balance: table.seats[seat]?.coins ?? 0 })],
  }),
};
