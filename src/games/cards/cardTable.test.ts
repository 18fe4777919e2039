/*
 * Tests the shared pieces of a card table together on a built page: flights, hands, tricks, card
 * choice, trump sign and scores. Flights only join the table's queue when they are called, so a
 * test reports its moves first, lets them finish with `land` and then compares what lies where.
 * Hands and spots are compared as one string, seat by seat.
 */
import { afterEach, expect, test } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { gamePage } from '../sdk/gamePage.fixture';
import { closeTable, openTable } from '../sdk/table.fixture';
import { CECardChoice } from './CECardChoice';
import { CECardsDeck } from './CECardsDeck';
import { CECardsHand } from './CECardsHand';
import { CESeatScore } from './CESeatScore';
import { CETrumpSign } from './CETrumpSign';
import { moveCards, playCard, returnCard, showing } from './cardFlights';
import { cardSpot, layTrick, sortedHand } from './cardHands';
import { collectTrick } from './collectTrick';
import { dealCards } from './dealCards';

afterEach(closeTable);

/** A table for three, put together from the shared pieces as a game of tricks does it. */
function openTricks() {
  // The numbers 0 to 2 are those under which the spots are looked up below.
  const spots = [0, 1, 2].map((n) => `<!-- include played n=${n} -->`).join('');
  const page = gamePage({
    middle: `<!-- include deck --><!-- include trump name=GAMES_TEXT_TRUMP -->${spots}`,
    seat_back: '<!-- include seat_cards n={{n}} side={{side}} -->',
    hand: '<!-- include info_own --><!-- include hand_450 -->',
    seat_info: '<!-- include score n={{n}} --><!-- include won n={{n}} -->',
  });
  const opened = openTable({ page, places: 3, seats: { 1: 1, 2: 2, 3: 3 } });
  const { view } = opened;
  return {
    ...opened,
    hands: [0, 1, 2].map((n) => sortedHand(view.getResInTable(`eo_hand_${n}`), CECardsHand.VECTOR_SORT_RANG_TYPE2)),
    spots: [0, 1, 2].map((n) => cardSpot(view.getResInTable(`eo_card_h_${n}`))),
    deck: new CECardsDeck(view.getResInTable('eo_deck')),
  };
}

/**
 * Cards of one hand are joined by commas, and an empty hand leaves nothing between the bars: ' |
 * 30 | ' is a single card at the middle seat.
 */
const cardsOf = (hands: readonly CECardsHand[]): string => hands.map((hand) => hand.getCards()).join(' | ');

test('cards that are reported during the deal fly after it, and the next lead stays when the trick goes', () => {
  const { view, hands, spots, deck, land, text } = openTricks();
  const taker = new CESeatScore(view.getPlaceV(1));
  const dealt = [
    [9, 12, 20],
    [0, 0, 0],
    [0, 0, 0],
  ];
  dealCards(view, deck, [null, ...hands.map((m_hand, i) => ({ m_hand, m_cards: dealt[i] }))]);
  // `showing` replaces what the spot holds. A next lead that landed before the trick was collected
  // would take the place of the 21.
  const play = (seat: number, card: number): void =>
    playCard(view, hands[seat], showing(spots[seat], [card]), card, 200);
  let trick = '';
  for (const [seat, card] of [20, 21, 22].entries()) play(seat, card);
  // Queued behind the third flight and ahead of the collecting, this step is the one moment at
  // which the whole trick can be read.
  view.addStep(() => {
    trick = cardsOf(spots);
  });
  collectTrick(view, spots, taker, { pause: 600, time: 300, onEnd: () => taker.setRound(1, 14) });
  // Reported while nothing has moved yet, but queued behind the trick's flight, so the 30 remains
  // as the only card on the spots.
  play(1, 30);
  // The score is written by `onEnd`, so it must still be empty before the queue has run.
  expect(text('eo_rscore_1')).toBe('');
  land();
  // Seat 0 has lost its 20. Seat 1 played 21 and 30 from three backs and keeps one, seat 2 played
  // once and keeps two.
  expect([trick, cardsOf(spots), cardsOf(hands)]).toEqual(['20 | 21 | 22', ' | 30 | ', '12,9 | 0 | 0,0']);
  expect([text('eo_rscore_1'), text('eo_vsatka_list_1'), view.getLayerAnim().children.length]).toEqual(['14', '1', 0]);
});

test('a refused card comes back, also when it is still on its way', () => {
  const { view, hands, spots, land } = openTricks();
  hands[0].setCards([5, 6]);
  // Both flights are queued before either starts: the 5 first leaves the hand for the spot, then
  // goes back and leaves the spot empty.
  playCard(view, hands[0], showing(spots[0], [5]), 5, 200);
  returnCard(view, spots[0], hands[0], 5, [5, 6], 200);
  land();
  expect(cardsOf([hands[0], spots[0]])).toBe('5,6 | ');
});

// Columns: what the hand holds, the faces that arrive, and what lies in hand and spot afterwards.
// From a hidden hand any two backs leave, and cards that the hand lacks arrive all the same.
test.each([
  ['an open hand', [5, 6, 7], [7, 5], '6 | 7,5'],
  ['a hidden hand', [0, 0, 0], [7, 5], '0 | 7,5'],
  ['an open hand, closed', [5, 6, 7], [0, 0], '6 | 0,0'],
  ['a hand that lacks them', [], [7, 5], ' | 7,5'],
])('two cards leave %s together', (_name, held, faces, want) => {
  const { view, hands, spots, land } = openTricks();
  hands[1].setCards(held);
  moveCards(view, hands[1], spots[1], [7, 5], faces, 500);
  land();
  expect(cardsOf([hands[1], spots[1]])).toBe(want);
});

// With seat 0 to move, seat 2 is 0 steps back and shows the last card, 8; seat 1 is 1 step back
// and shows 7; seat 0 is 2 steps back, beyond the two cards, and stays empty.
test.each([
  [0, [7, 8], ' | 7 | 8'],
  [1, [7, 8], '8 |  | 7'],
  [2, [], ' |  | '],
])('with seat %i to move the trick %j lies as "%s"', (toMove, cards, want) => {
  const { spots } = openTricks();
  // An old card on each spot shows whether the seats without a card are really emptied.
  for (const spot of spots) spot.setCards([40]);
  layTrick(spots, cards, toMove);
  expect(cardsOf(spots)).toBe(want);
});

// The presses go to 5, 6 and 6. On a phone the first 6 only moves the choice away from the 5, and
// the second one plays.
test.each([
  [false, [true, true, true]],
  [true, [false, false, true]],
])('on a phone: %s, presses on one card and twice on another play: %j', (phone, want) => {
  const { view, hands } = openTricks();
  CTBaseConst.MOBILE = phone;
  CTBaseConst.setSettingsGameOneClick(false);
  const choice = new CECardChoice(view.getPlaceV(0), hands[0]);
  const countOpen = () => hands[0].display()?.querySelectorAll('[role=button]').length;
  hands[0].setCards([5, 6, 7]);
  choice.open([5, 6]);
  expect([countOpen(), [5, 6, 6].map((id) => choice.press(id))]).toEqual([2, want]);
  choice.close();
  // On a phone the last press is a first tap again: the 6 chosen before must not outlive the
  // closing.
  expect([countOpen(), hands[0].getSetCards(), choice.press(6)]).toEqual([0, [], !phone]);
});

test.each([
  [3, ['eo_trump_3']],
  [0, []],
  [5, []],
])('the sign of suit %i shows %j', (suit, want) => {
  const { view, text } = openTricks();
  const sign = new CETrumpSign(view.getResInTable('eo_trumps'));
  // Shows another sign first, so that suits 0 and 5 have something to hide.
  sign.setSuit(1);
  sign.setSuit(suit);
  const shown = [...document.querySelectorAll('.eo_trumps use')].filter((use) => use.checkVisibility());
  expect([shown.map((use) => use.getAttribute('class')), text('vmcl_trump_t')]).toEqual([want, 'trumps']);
});

test('a score of 0 shows, and a free seat has none', () => {
  const { view, text } = openTricks();
  const score = new CESeatScore(view.getPlaceV(0));
  // 0 is falsy in JavaScript, so a plain truth test on the score would leave the counter empty.
  score.setScore(0);
  expect(text('eo_score_0')).toBe('0');
  score.clear();
  expect(text('eo_score_0')).toBe('');
});

test('all 36 cards in the own hand lie in two rows that show every rank', () => {
  const { hands } = openTricks();
  // Starts from 1, as id 0 would be a hidden card.
  hands[0].setCards(Array.from({ length: 36 }, (_, i) => i + 1));
  const places = hands[0].getCards().map((_, i) => hands[0].getObjCard(i)?.m_pos);
  // The set keeps each height once: two values mean exactly two rows.
  expect([...new Set(places.map((place) => place?.y))]).toEqual([0, 56]);
  expect(Number(places[1]?.x) - Number(places[0]?.x)).toBe(24);
});
