/*
 * Plays whole games of each durak variant with seeded random numbers, so a failure comes back in
 * the same round and at the same move. playOut asks choiceOf which seats may move, applies one
 * move through play and clears a finished trick with endTrick. The first test lets random legal
 * moves run through the rules, the second measures the robot against them.
 */
import { expect, test } from 'vitest';
import { Random } from '../../Random';
import { shortPack } from '../cards';
import { chooseMove } from './robot';
import {
  type Choice,
  choiceOf,
  type Durak,
  deal,
  endTrick,
  isOver,
  isTrickOver,
  losers,
  type Move,
  play,
  variants,
} from './rules';

/**
 * Compared with the text from cardsOf, which sorts by number, so shortPack has to be in ascending
 * order.
 */
const WHOLE_PACK = shortPack.join();

type Player = (game: Durak, seat: number) => Move | null;

/**
 * An empty add list still yields the end move, and a beat list without covering cards still yields
 * take.
 */
function listMoves({ lead = [], add, transfer = [], beat }: Choice): Move[] {
  return [
    ...lead.map((card) => ({ kind: 'lead', card }) as const),
    ...transfer.map((card) => ({ kind: 'transfer', card }) as const),
    ...(add ?? []).map((card) => ({ kind: 'add', card }) as const),
    ...(beat ?? []).flatMap(({ attack, by }) => by.map((card) => ({ kind: 'beat', card, attack }) as const)),
    ...(add ? [{ kind: 'end' } as const] : []),
    ...(beat ? [{ kind: 'take' } as const] : []),
  ];
}

const anyLegal =
  (random: Random): Player =>
  (game, seat) => {
    const choice = choiceOf(game, seat);
    return choice && random.pick(listMoves(choice));
  };

/** Plays to the end and watches that no card is lost or doubled on the way. */
function playOut(start: Durak, players: readonly Player[], random: Random): Durak {
  let game = start;
  for (let moves = 0; !isOver(game); moves++) {
    if (moves > 3000) throw new Error('the game does not end');
    // Several seats can be asked at once, for instance the defender and those who add, so a random
    // one goes first.
    const asked = game.hands.flatMap((_hand, seat) => (choiceOf(game, seat) ? [seat] : []));
    const seat = random.pick(asked);
    const next = play(game, seat, players[seat]?.(game, seat) as Move);
    if (!next) throw new Error(`an offered move is refused at move ${moves}`);
    game = isTrickOver(next) ? endTrick(next) : next;
    if (game.pairs.length !== 1 && cardsOf(game) !== WHOLE_PACK) throw new Error(`a card is lost by move ${moves}`);
  }
  return game;
}

function cardsOf({ hands, deck, discard, pairs }: Durak): string {
  const table = pairs.flatMap(({ attack, beaten }) => [attack, beaten ?? []].flat());
  return [...hands.flat(), ...deck, ...discard, ...table].sort((one, other) => one - other).join();
}

test.each(Object.entries(variants))(
  'a thousand random games of %s end with every card accounted for',
  (_name, variant) => {
    const random = new Random(7);
    for (let round = 0; round < 1000; round++) {
      // Seats run 2, 3, 4 in turn. Round 2 has four seats in teams, round 5 four seats without.
      const seats = 2 + (round % 3);
      const game = deal(variant, seats, seats === 4 && round % 2 === 0, random);
      playOut(game, Array(seats).fill(anyLegal(random)), random);
    }
  },
  30_000,
);

test.each(Object.entries(variants))('a robot wins most games of %s against any legal card', (_name, variant) => {
  const random = new Random(11);
  let won = 0;
  for (let round = 0; round < 100; round++) {
    const end = playOut(deal(variant, 2, false, random), [chooseMove, anyLegal(random)], random);
    // The robot sits at seat 0. A draw leaves no losers, joins to an empty text and does not count
    // as won.
    if (losers(end).join() === '1') won++;
  }
  expect(won).toBeGreaterThanOrEqual(70);
});
