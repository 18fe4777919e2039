/*
 * Tests the durak rules on small hand-made tricks: first what a seat may do at one moment, then
 * what a trick leaves behind, then dealing, given positions and the exchange with clients. `trick`
 * builds a state in the middle of play without dealing, `mayPlay` and `line` bring actual and
 * expected choices into the same text, and `playAll` feeds each state into the next move.
 */
import { expect, test } from 'vitest';
import { Random } from '../../Random';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { el } from '../../wire/XmlNode';
import { type Card, shortPack } from '../cards';
import { choiceOf, type Durak, deal, endTrick, isTrickOver, type Move, play, variants } from './rules';
import { durak_podkidnoy } from './wire';

/** Cards by name: "6P" is the six of spades, "AC" the ace of hearts. */
function cards(names: string): Card[] {
  const ranks = '23456789TJQKA';
  return Array.from(names.matchAll(/(\S)(\S)/g), ([, rank = '', suit = '']) => {
    // Cards are numbered from 1, with 13 to a suit: 6P is 0 * 13 + 4 + 1 = 5, and 6C is 3 * 13 + 4
    // + 1 = 44.
    return 'PTBC'.indexOf(suit) * 13 + ranks.indexOf(rank) + 1;
  });
}

const card = (name: string): Card => cards(name)[0] ?? 0;

/** A game with hearts as trumps in which seat 0 has led the given cards against seat 1. */
function trick(variant: keyof typeof variants, hands: string[], led: string, more: Partial<Durak> = {}): Durak {
  const held = hands.map(cards);
  // The smaller of the variant's limit and the defender's hand: against 9P alone it is 1, so 8T
  // cannot join 8P.
  const room = Math.min(variants[variant].most, held[1]?.length ?? 0);
  return {
    ...{ variant: variants[variant], isTeam: false, trump: card('6C'), deck: [], hands: held, discard: [] },
    ...{ pairs: cards(led).map((attack) => ({ attack, beaten: null })), attacker: 0, defender: 1, room },
    ...{ isTaking: false, done: [], ...more },
  };
}

/** What a seat may add, transfer or beat with, as one line. */
function mayPlay(game: Durak, seat: number): string {
  const choice = choiceOf(game, seat);
  const { add, transfer, beat } = choice ?? {};
  // JSON drops keys that are undefined, so a seat without a choice gives {}, the same text as
  // `line()`.
  return JSON.stringify({ add, transfer, beat: beat?.map(({ by }) => by) });
}

/**
 * Leaving an argument out differs from giving an empty one: `['']` for `beat` becomes [[]], one
 * attack card that nothing in the hand beats. The keys must keep the order of `mayPlay`, since the
 * texts are compared.
 */
const line = (add?: string, transfer?: string, beat?: string[]): string =>
  JSON.stringify({
    add: add === undefined ? add : cards(add),
    transfer: transfer === undefined ? transfer : cards(transfer),
    beat: beat?.map(cards),
  });

const SIX_EIGHTS_AND_NINES = '8P 8T 8B 9P 9T 9B';

// Where six attack cards lie, the defender holds seven, so the hand is not what stops a further
// card. For a transfer the next player needs a card for 8P and one for the added 8T: QP KP is
// enough, QP alone is not. An empty hand is passed over, which would bring the attack back to the
// defender.
test.each([
  [
    'all but the defender add ranks that lie on the table',
    trick('podkidnoy', ['7T', '8P 9P', '7B KT'], '7P'),
    2,
    line('7B'),
  ],
  [
    'the defender beats with a higher card or a trump',
    trick('podkidnoy', ['7T', '6P 8P 6C AT'], '7P'),
    1,
    line(undefined, undefined, ['8P 6C']),
  ],
  ['no more is added than the defender can beat', trick('podkidnoy', ['8T', '9P'], '8P'), 0, line()],
  [
    'six attack cards are the most',
    trick('podkidnoy', ['9C', '6P 7P TP JP QP KP AP'], SIX_EIGHTS_AND_NINES),
    0,
    line(),
  ],
  [
    'unless the variant has no limit',
    trick('dozavala', ['9C', '6P 7P TP JP QP KP AP'], SIX_EIGHTS_AND_NINES),
    0,
    line('9C'),
  ],
  [
    'more is added when the defender takes',
    trick('podkidnoy', ['8T KP', '9P TP'], '8P', { isTaking: true }),
    0,
    line('8T'),
  ],
  [
    'the attack goes on with a card of its rank',
    trick('perevodnoy', ['TP JP', '8T 9T', 'QP KP'], '8P'),
    1,
    line(undefined, '8T', ['']),
  ],
  [
    'but not to somebody with too few cards',
    trick('perevodnoy', ['TP JP', '8T 9T', 'QP'], '8P'),
    1,
    line(undefined, undefined, ['']),
  ],
  [
    'nor to oneself, when the others have played their last cards',
    trick('perevodnoy', ['', '8T 9T'], '8P'),
    1,
    line(undefined, undefined, ['']),
  ],
  ['without additions the leader lays down a rank first', trick('prostoy', ['8T', '9P TP'], '8P'), 0, line('8T')],
  ['and the defender waits for it', trick('prostoy', ['8T', '9P TP'], '8P'), 1, line()],
  ['then nobody else adds', trick('prostoy', ['KT', '9P TP', '8T'], '8P'), 2, line()],
  [
    'partners do not attack each other',
    trick('podkidnoy', ['7T', '8P 9P', '7B', '7C'], '7P', { isTeam: true }),
    3,
    line(),
  ],
])('%s', (_rule, game, seat, want) => {
  expect(mayPlay(game, seat)).toBe(want);
});

/**
 * Throws at the first refused move, so that a failure names the seat and the move instead of
 * showing up later as a wrong state.
 */
function playAll(game: Durak, ...moves: [seat: number, move: Move][]): Durak {
  return moves.reduce((before, [seat, move]) => {
    const after = play(before, seat, move);
    if (!after) throw new Error(`seat ${seat} may not ${move.kind}`);
    return after;
  }, game);
}

test('a beaten trick is discarded, and who has beaten it attacks', () => {
  // Seat 0 draws first, which uses up the three cards of the deck before the others get any.
  const start = trick('podkidnoy', ['KT', '9P TP', 'KB'], '8P', { deck: cards('6T 7T 8T') });
  const beaten = playAll(start, [1, { kind: 'beat', card: card('9P'), attack: card('8P') }]);
  expect(isTrickOver(beaten)).toBe(false); // the leader has the last word
  const next = endTrick(playAll(beaten, [0, { kind: 'end' }]));
  expect(next).toMatchObject({ discard: cards('8P 9P'), attacker: 1, defender: 2 });
  expect(next.hands).toEqual([cards('KT 6T 7T 8T'), cards('TP'), cards('KB')]);
});

test('who takes the cards is passed over', () => {
  // 8B joins the hand of seat 1, which loses its chance to attack: seat 2 leads next, against seat
  // 0.
  const taken = playAll(trick('podkidnoy', ['KT', '9P TP', 'KB'], '8B'), [1, { kind: 'take' }]);
  expect(isTrickOver(taken)).toBe(true);
  expect(endTrick(taken)).toMatchObject({
    hands: [cards('KT'), cards('9P TP 8B'), cards('KB')],
    attacker: 2,
    defender: 0,
  });
});

test('who says too late that there is nothing to add is not refused', () => {
  expect(play(trick('podkidnoy', ['8T', '9P'], '8P'), 0, { kind: 'end' })).not.toBeNull();
});

test('a transferred attack is for the next player to beat', () => {
  const start = trick('perevodnoy', ['TP JP', '8T 9T', 'QP KP'], '8P');
  // Who transfers becomes the attacker, and the room now follows the next hand, QP KP, so it is 2.
  expect(playAll(start, [1, { kind: 'transfer', card: card('8T') }])).toMatchObject({
    attacker: 1,
    defender: 2,
    room: 2,
  });
});

test('the whole pack can be dealt, the trump to one of the hands', () => {
  const { hands, deck, trump } = deal(variants.allcards, 3, false, new Random(1));
  expect(deck).toEqual([]);
  expect(hands.map((hand) => hand.length)).toEqual([12, 12, 12]);
  // Sorted together, the hands must equal the pack, so no card is missing or dealt twice.
  expect(hands.flat().sort((one, other) => one - other)).toEqual(shortPack);
  expect(hands.flat()).toContain(trump);
});

test('where all cards are dealt, the trump can fall to any seat', () => {
  const games = Array.from({ length: 40 }, (_none, seed) => deal(variants.allcards, 4, false, new Random(seed)));
  expect(new Set(games.map(({ hands, trump }) => hands.findIndex((hand) => hand.includes(trump)))).size).toBe(4);
});

test('robots play a given position to its end', () => {
  // Positions write suits as s and h, unlike `cards`. `turn: 2` is seat 1, whose 7h is a trump
  // that 6s cannot beat.
  const round = beginRound(durak_podkidnoy, { position: 'hands: 6s / 7h; trump: 6h; turn: 2' });
  playOut(round, 2);
  expect(round.result?.outcomes).toEqual(['lose', 'win']);
});

test.each([
  ['deck: 6s', 'needs "hands"'],
  ['hands: 6s / 7s', 'needs "deck" or "trump"'],
  ['hands: 6s / 7s / 8s; trump: 6h', 'has not 2 parts'],
  ['hands: 6s / 7s; deck: 7s', 'given twice'],
  ['hands: 6s / ; deck: 7s', 'every seat needs a card'],
])('the position "%s" is refused', (position, reason) => {
  expect(() => beginRound(durak_podkidnoy, { position })).toThrow(reason);
});

test('the offers and reports of a trick as the clients read them', () => {
  const round = beginRound(durak_podkidnoy, { seed: 3 });
  // An offer goes only to the seat on turn, which tells who leads in this deal.
  const leader = round.ask(0) ? 0 : 1;
  const [offer] = ownOffer(round, leader);
  expect(offer?.get('maxset')).toBe('6');
  expect(offer?.get('set')).toMatch(/^\d+([,;]\d+){5}$/);
  const lead = Number.parseInt(offer?.get('set') ?? '', 10);
  expect(round.play(leader, el('turn', { set: lead, place: leader + 1 }), false)).toMatchObject({
    turn: el('turn', { set: lead }),
  });
  expect(`${round.describe(-1, 'context')}`).toContain(`deckcount="24" beatcount="0" cards="${lead}"`);
  round.play(1 - leader, el('turn', { beat: 0 }), false);
  for (const seat of [leader]) if (round.ask(seat)) round.play(seat, el('turn', { add: 0 }), false);
  // The pack of 36 less two hands of six leaves 24, and the leader draws one for the card led,
  // hence 23. The defender has taken it and holds seven, so it draws none, and nothing is
  // discarded.
  expect(round.follow?.()?.turn).toEqual(el('turn', { commit: 2, deckcount: 23, beatcount: 0 }));
  expect(
    round
      .describeSeat(1 - leader, leader, 'report')
      .at(-1)
      ?.get('deal'),
  ).toBe('0,0,0,0,0,0,0');
});
